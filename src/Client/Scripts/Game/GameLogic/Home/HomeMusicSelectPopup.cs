/*
 * Builds rows numbered 0 to Home_Max_BGM inclusive and hands the id of a tapped row to
 * MusicManager, after which the popup removes itself.
 */
namespace Pembra;

public record MusicViewData(int id, string name, bool isSelected);

/// <summary>The list from which the player picks the home music.</summary>
public class HomeMusicSelectPopup : BaseView
{
    static readonly Vector2 FromButton = new(130, 260);

    public BaseList listView = null!;
    public Button lockBtn = null!;

    public static HomeMusicSelectPopup Show(Vector2 position) => SceneObjectHelper.CreateUI<HomeMusicSelectPopup>(
        "UI/HUD/HomeMusicSelectPopup", SceneManager.Instance.tipsLayer, new Vector3(position - FromButton, 0))!;

    public override void Init()
    {
        lockBtn.Click += Remove;
        listView.ItemClickedEvent += cell =>
        {
            MusicManager.ChangeHomeMusic(((MusicViewData)cell.data!).id);
            Remove();
        };
    }

    public override void CreateChildren()
    {
        int current = MusicManager.Home_BGM_Data;
        // Set before SetListData, so that the action is in place when the rows arrive. Ids start
        // at 0 and have no gaps, so the current id is also the index of the row to scroll to.
        listView.ListInitedAction = () => listView.ScrollToItemWithEffect(current, top: true, null);
        listView.SetListData(Enumerable.Range(0, MusicManager.Home_Max_BGM + 1)
            .Select(i => new MusicViewData(i, LocManager.DialogString($"event_music_{i}"), i == current)));
    }
}
