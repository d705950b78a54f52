/*
 * Opens the inherited list with the collection as its source, and with a look and a stored filter
 * of its own; OpenDetails decides which entries may be opened.
 */
namespace Pembra;

/// <summary>The album: a place for every kind of monster, filled once the player has owned one.</summary>
public class MonstersCollectScreen : MonsterListScreen
{
    public static void Show() => Show(MonsterSceneType.Monster_Collect_SCREEN);

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_CARD_GALARY);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        ShowList(new()
        {
            UseMonstersCollectionSource = true,
            RenderType = MonsterViewRenderType.COLLECT_TYPE,
            SortDataType = LocalDataType.Monsters_CollectionFilter,
        });
    }

    protected override void OpenDetails(MonsterModel monster)
    {
        // An entry whose DescId was not collected opens nothing; the check goes by kind, not by
        // the Id of a single monster.
        if (MonsterCache.Instance.HasCollected(monster.DescId))
            MonsterDetailsView.ShowDetails(monster, isCollect: true, isInitSelect: false);
    }
}
