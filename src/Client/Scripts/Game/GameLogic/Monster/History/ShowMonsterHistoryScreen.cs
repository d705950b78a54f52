/*
 * Fetches one list at each tab choice, tab 0 for those that came, and shows it while hiding the
 * other; an empty answer shows emptyField in place of both. RefreshHistory fetches those that left
 * once more, from CreateChildren until OnExit.
 */
namespace Pembra;

/// <summary>The monsters that came lately and those that left. It keeps nothing: each tab asks the server anew.</summary>
public class ShowMonsterHistoryScreen : SceneTabScreen
{
    public BaseList monsterGetList = null!, monsterOutList = null!;
    public Text emptyField = null!;

    public override void CreateChildren()
    {
        base.CreateChildren();
        NotificationCenter.RefreshHistory += FetchGone;
    }

    public override void OnExit()
    {
        // Without this the event would go on calling a closed screen.
        NotificationCenter.RefreshHistory -= FetchGone;
        if (Scene?.SceneAtlasKey == SceneAtlasKey) Scene.RemoveSceneAtlas();
    }

    public override void OnSelectHandler(int idx) => Fetch(came: idx == 0);

    void FetchGone() => Fetch(came: false);

    void Fetch(bool came) => BagCalls.GetHistory(came, rows => Show(rows, came), Refused);

    void Refused(RawResponse answer)
    {
        if (!this.IsAlive()) return;

        answer.IgnoreErrorWindow = true;    // this one takes its place
        answer.ErrorWindowCloseCallback = () => GenericDialog.ShowErrorCode($"{answer.errCode}");
    }

    void Show(List<MonsterHistoryData> rows, bool came)
    {
        // The answer can arrive after the screen has closed, when there is nothing left to fill.
        if (!this.IsAlive()) return;

        emptyField.Node.SetActive(rows.Count == 0);
        monsterGetList.Node.SetActive(rows.Count > 0 && came);
        monsterOutList.Node.SetActive(rows.Count > 0 && !came);
        (came ? monsterGetList : monsterOutList).SetListData(rows);
    }
}
