/*
 * Shows the bag through the inherited list and collects lock changes until the player leaves.
 * ConfigListeners takes the starting locks from the cache, FollowLocks edits that set on events
 * from the details view, and onBack sends it if it differs. The drawer's buttons go through
 * InDrawer, and its movements through SlideDrawer.
 */
using static Pembra.NotificationCenter;

namespace Pembra;

/// <summary>Everything in the player's bag, with a drawer that leads to the sale, more room, the slots and the history.</summary>
public class ShowMyMonstersScreen : MonsterListScreen
{
    const float DrawerOpenX = -282, DrawerShutX = 260, SlideSeconds = 0.2f, GlimpseSeconds = 0.5f;

    public SceneObject BatchViewGo = null!;
    public Button BatchViewBtn = null!, MaskBtn = null!;
    public Button SaleViewBtn = null!, CardbagBtn = null!, EntangleBtn = null!, HistoryBtn = null!;

    /// <summary>The locks as the player has left them here. The picker doesn't get them: it would show those monsters disabled.</summary>
    HashSet<string> locked = [];
    Tween? slide;

    public static void Show() => Show(MonsterSceneType.Show_MyMonsters_SCREEN);

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        BatchViewGo.MoveContentOutOfScreen(left: false, animate: false);
        // The mask's active flag serves as the drawer's open state, so the two must change
        // together.
        BatchViewBtn.Click += () => SlideDrawer(open: !MaskBtn.Node.ActiveSelf);
        MaskBtn.Click += () => SlideDrawer(open: false);
        InDrawer(SaleViewBtn, () => PushScreen(MonsterSceneType.Monster_Sale_SCREEN));
        InDrawer(EntangleBtn, () => PushScreen(MonsterSceneType.SHOW_ENTANGLEMENT_SCREEN));
        InDrawer(HistoryBtn, () => PushScreen(MonsterSceneType.SHOW_MONSTER_HISTORY_SCREEN));
        InDrawer(CardbagBtn, () => _ = new CardbagCapacityCheckLogic(SelectView.RefreshCardbagCapacity));
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_CARD_LIST);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        Refresh();

        // A glimpse of the drawer tells the player that it is there.
        BatchViewGo.AnchoredX = DrawerOpenX;
        // The tween starts where it ends, so it only waits half a second before the drawer shuts;
        // a tap meanwhile replaces it through slide.
        slide = BatchViewGo.TweenAnchoredX(DrawerOpenX, GlimpseSeconds).OnComplete(() => SlideDrawer(open: false));
    }

    public override void ConfigListeners()
    {
        locked = MonsterCache.Instance.GetLockedMonsters();
        MonsterChangedFromDetailsView += FollowLocks;
    }

    public override void RemoveListeners() => MonsterChangedFromDetailsView -= FollowLocks;

    /// <summary>The screens behind the drawer sell monsters, buy them back and put them into slots.</summary>
    public override void OnRefresh() => ShowBag();

    public override void onBack()
    {
        // Sets are compared, so a monster locked and then unlocked again costs no call. After a
        // real change the screen closes in the callback of SetLocks.
        if (MonsterCache.Instance.GetLockedMonsters().SetEquals(locked)) Pop();
        else BagCalls.SetLocks(locked, this.WhileAlive(Pop));
    }

    protected override void OpenDetails(MonsterModel monster)
    {
        var details = MonsterDetailsView.ShowDetails(monster, isCollect: false, isInitSelect: false);
        StatNotification.SendShowMonsterDetail(monster.DescId);
        details.CloseDelegate = () =>
        {
            if (details.MonsterModified && this.IsAlive()) Refresh();
        };
    }

    void Refresh()
    {
        ShowBag();
        new CardbagCapacityCheckLogic(showCloseBtn: true, Refresh, null).CheckCapacity();
    }

    void ShowBag() => ShowList(new()
    {
        IncludeMagas = true,
        BattleTeamMonsters = Player.Instance.Team.GetTeamSet(),
        RenderType = MonsterViewRenderType.SHOW_MYMONSTERS_TYPE,
        SortDataType = LocalDataType.Monsters_ShowSort,
    });

    void FollowLocks(MonsterChangedFromDetailsType change, string? id)
    {
        // Refresh says nothing about locks and is skipped. Any other change than Locked takes the
        // id out of the set, so a new kind of change would need its own case.
        if (id != null && change != MonsterChangedFromDetailsType.Refresh)
            locked.Include(id, change == MonsterChangedFromDetailsType.Locked);
    }

    void InDrawer(Button button, Action action) => button.Click += () =>
    {
        SlideDrawer(open: false);
        action();
    };

    void SlideDrawer(bool open)
    {
        MaskBtn.Node.SetActive(open);
        // The old tween would go on writing AnchoredX against the new one, which starts from
        // wherever the drawer stands.
        slide?.Kill();
        slide = BatchViewGo.TweenAnchoredX(open ? DrawerOpenX : DrawerShutX, SlideSeconds);
    }
}
