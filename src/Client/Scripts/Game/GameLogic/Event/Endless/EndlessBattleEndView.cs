/*
 * Shows the result of an endless run in a dialog. CreateView opens it and fills it from an
 * EndlessBattleEndData, and the exit button removes it.
 */
namespace Pembra;

public class EndlessBattleEndData
{
    /// <summary>The waves that were cleared.</summary>
    public int CurrentWave;

    public int HighestWave;
    public int time;
    public required Rpc.EndlessBattleFinish endData;
}

/// <summary>How far a run got, and what it paid.</summary>
public class EndlessBattleEndView : BaseDialog
{
    public Text WaveTxt = null!, HighestWaveTxt = null!, TimeTxt = null!, EnergyTxt = null!;
    public Image TouchHint = null!;
    public SceneObject BestMark = null!;
    public Button ExitBtn = null!;

    protected override void Created()
    {
        TapPrompt.Show(TouchHint);
        ExitBtn.Click += () => PopupManager.RemoveDialog(this);
    }

    public static EndlessBattleEndView CreateView(EndlessBattleEndData run) =>
        PopupManager.Open<EndlessBattleEndView>("UI/Event/Routine/EndlessBattleEndView", view =>
        {
            view.WaveTxt.text = $"{run.CurrentWave}";
            view.HighestWaveTxt.text = $"{run.HighestWave}";
            view.TimeTxt.text = Numbers.Time(run.time);
            view.EnergyTxt.text = $"+{run.endData.EnergyObtained}";
            // HighestWave has to include this run already. With 12 cleared and a highest of 12 the
            // mark shows, also when an earlier run had reached 12; with 0 and 0 it stays hidden.
            view.BestMark.SetActive(run.CurrentWave > 0 && run.CurrentWave == run.HighestWave);
        });
}
