namespace Pembra;

/// <summary>What a series ends with. Behind it the game goes home.</summary>
public abstract class BattleEditorResultDialog : BaseDialog, IHardwareBackButtonHandler
{
    public void OnHardwareBackButtonPressed() => CloseDialog();

    protected static T Open<T>() where T : BattleEditorResultDialog => PopupManager.Open<T>($"UI/BattleTestEditor/{typeof(T).Name}");

    protected override void afterTweenIn() => Game.ShowHome();
}

public class BattleEditorResultView : BattleEditorResultDialog
{
    public SceneObject playerContainer = null!, enemyContainer = null!;
    public Button closeBtn = null!;
    public Text winTimes = null!, timeAverage = null!, timeMedian = null!;

    public static BattleEditorResultView Show() => Open<BattleEditorResultView>();

    public void SetData(List<BattleTestResultItemData> players, List<BattleTestResultItemData> enemies, int wins, int meanTime, int medianTime)
    {
        Fill(playerContainer, players);
        Fill(enemyContainer, enemies);
        (winTimes.text, timeAverage.text, timeMedian.text) = ($"{wins}", $"{meanTime}秒", $"{medianTime}秒");
    }

    static void Fill(SceneObject container, List<BattleTestResultItemData> units)
    {
        foreach (var (index, unit) in units.Index())
        {
            var cell = Template.Load("UI/BattleTestEditor/BattleEditorResultItemRender").Instantiate<BattleEditorResultItemRender>(container);
            cell.Node.LocalPosition = new(index * 90 - 110, 0, 0);
            cell.SetData(unit);
        }
    }
}

public class BattleEditorResultItemRender : Component
{
    public Text id = null!, commonAtkAverage = null!, commonAtkMedian = null!, skillAtkAverage = null!, skillAtkMedian = null!;
    public Text totalAtkAverage = null!, totalAtkMedian = null!;

    public void SetData(BattleTestResultItemData unit)
    {
        id.text = unit.descId;
        (commonAtkAverage.text, commonAtkMedian.text) = ($"{unit.commonAtkAverage}", $"{unit.commonAtkMedian}");
        (skillAtkAverage.text, skillAtkMedian.text) = ($"{unit.skillAtkAverage}", $"{unit.skillAtkMedian}");
        (totalAtkAverage.text, totalAtkMedian.text) = ($"{unit.totalAtkAverage}", $"{unit.totalAtkMedian}");
    }
}

public class BattleEditorWaveResultView : BattleEditorResultDialog
{
    public Button CloseBtn = null!;
    public Text WinTimes = null!, TimeAverage = null!, LivePlayer = null!, Reward = null!;

    public static BattleEditorWaveResultView Show() => Open<BattleEditorWaveResultView>();

    public void SetData(int wins, int meanTime, int meanSurvivors, string reward) =>
        (WinTimes.text, TimeAverage.text, LivePlayer.text, Reward.text) = ($"{wins}", $"{meanTime}", $"{meanSurvivors}", reward);
}
