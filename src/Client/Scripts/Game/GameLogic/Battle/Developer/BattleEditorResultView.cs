/*
 * Shows the figures that a finished series of test battles hands over, without calculating any of
 * them. A caller opens a dialog with Show and then passes the results to SetData. The team view
 * adds one BattleEditorResultItemRender per unit, while the wave view only fills four texts. Their
 * shared base class opens them, closes them on the back button and brings up home.
 */
namespace Pembra;

/// <summary>What a series ends with. Behind it the game goes home.</summary>
public abstract class BattleEditorResultDialog : BaseDialog, IHardwareBackButtonHandler
{
    public void OnHardwareBackButtonPressed() => CloseDialog();

    /// <summary>
    /// The template path is built from the class name, so renaming a dialog class means renaming
    /// its template too.
    /// </summary>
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
        winTimes.text = $"{wins}";
        timeAverage.text = $"{meanTime}秒";
        timeMedian.text = $"{medianTime}秒";
    }

    static void Fill(SceneObject container, List<BattleTestResultItemData> units)
    {
        // Cells are added without removing earlier ones, so SetData is meant for one call per
        // opened dialog.
        foreach (var (index, unit) in units.Index())
        {
            var cell = Template.Load("UI/BattleTestEditor/BattleEditorResultItemRender").Instantiate<BattleEditorResultItemRender>(container);
            // Cells stand 90 apart, starting at -110, -20 and 70.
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
        commonAtkAverage.text = $"{unit.commonAtkAverage}";
        commonAtkMedian.text = $"{unit.commonAtkMedian}";
        skillAtkAverage.text = $"{unit.skillAtkAverage}";
        skillAtkMedian.text = $"{unit.skillAtkMedian}";
        // Totals arrive ready made, since a median of sums need not equal the sum of the medians
        // above.
        totalAtkAverage.text = $"{unit.totalAtkAverage}";
        totalAtkMedian.text = $"{unit.totalAtkMedian}";
    }
}

public class BattleEditorWaveResultView : BattleEditorResultDialog
{
    public Button CloseBtn = null!;
    public Text WinTimes = null!, TimeAverage = null!, LivePlayer = null!, Reward = null!;

    public static BattleEditorWaveResultView Show() => Open<BattleEditorWaveResultView>();

    public void SetData(int wins, int meanTime, int meanSurvivors, string reward)
    {
        WinTimes.text = $"{wins}";
        TimeAverage.text = $"{meanTime}";
        LivePlayer.text = $"{meanSurvivors}";
        Reward.text = reward;
    }
}
