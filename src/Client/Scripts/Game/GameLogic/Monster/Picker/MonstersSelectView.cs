using static Pembra.NotificationCenter;

namespace Pembra;

/// <summary>The grid of cards in every screen where monsters are chosen or looked through. It never talks to the server.</summary>
public partial class MonstersSelectView : Component
{
    const int AllAttributes = 7;
    const float DealSeconds = 0.22f, DealDelay = 0.008f;

    /// <summary>One bit for each attribute that is shown. My monsters and the sale carry it over from visit to visit.</summary>
    static int filterType = AllAttributes;

    public TileList MonsterList = null!;
    public SceneObject Table = null!, SelectorHolder = null!, Capacity = null!, EmptyNote = null!;
    public Text CapacityTxt = null!;
    public LongPressToggle[] AttributeToggles = [];     // Divina, Phantom, Anima
    public Button SelectorMaskBtn = null!;
    public Color RoomColor = Color.White, FullColor = Color.White;
    public float ActionAreaHeight;

    readonly Dictionary<string, MonsterModel> selectedMonsters = [];
    readonly List<string> selectMonsterIds = [];
    readonly Dictionary<string, MonsterItemRenderInterfaceModel> modelPayloadDict = [];
    readonly List<List<MonsterModel>> sourceNoSortBefore = [], sourceNoSortAfter = [];
    List<MonsterModel> sourceNeedSort = [], monsterTileListSource = [];
    HashSet<string> teamDescIds = [];
    MonstersSelectViewModel viewModel = new();
    MonstersFilterSelectorInterface? selector;
    bool isDealt;
    float tableBottom;

    // A drag across the cards chooses those it passes or, when it began on a chosen one, lets them go.
    HashSet<string>? savedSelected;
    bool willDoRemove;
    string? savedId;

    /// <summary>The monsters in the grid, in its order.</summary>
    public IReadOnlyList<MonsterModel> Listed => monsterTileListSource;

    static MonsterCache Bag => MonsterCache.Instance;

    static MonstersSelectView() => GameClient.Restarted += () => filterType = AllAttributes;

    public static MonstersSelectView Create(SceneObject holder) =>
        SceneObjectHelper.CreateStretchUI<MonstersSelectView>("UI/Monster/MonstersSelectView", holder)!;

    protected override void Created()
    {
        MonsterList.Node.Width = MathF.Floor(MonsterList.Node.Parent!.Width / MonsterList.CellItemSize.X) * MonsterList.CellItemSize.X;
        tableBottom = Table.OffsetMin.Y;
        MonsterList.ItemSelectedSoundId = "";
        MonsterList.ItemClickedEvent += SelectMonsterItem;
        MonsterList.ItemLongPressedEvent += cell => LongPress(Card(cell));
        MonsterList.ItemDragOverCallback = cell => DragOver(Card(cell));
        MonsterList.ItemDragEndCallback = cell => viewModel.MonsterDragEnd?.Invoke(Card(cell));
        MonsterList.CellRenderBeforeSetDataCallback = cell => Card(cell).SelectViewParent = this;
        MonsterList.CellRenderCallback = cell => Draw(Card(cell));
        foreach (var (index, toggle) in AttributeToggles.Index())
        {
            toggle.onPress += _ => SwitchAttribute(index, !toggle.isOn);
            toggle.onLongPress += _ => ShowAttributes(1 << index);
        }
        SelectorMaskBtn.Click += CloseSelector;
        MonsterChangedFromDetailsView += FollowDetails;
        RawImageLoader.SaveTexture2Cache();
    }

    protected override void Frame()
    {
        Deal();
        if (!Pointer.IsDown) (savedSelected, savedId) = (null, null);   // the grid reports the end of a drag only over a card
    }

    protected override void Destroyed()
    {
        MonsterChangedFromDetailsView -= FollowDetails;
        RawImageLoader.ClearTextureCache();
    }

    public void Setup(MonstersSelectViewModel model)
    {
        viewModel = model;
        model.ShowLockedMonsters |= model.LockedMonsters != null;
        model.LockedMonsters ??= [];
        if (model.ExcludeLockedMonsters) model.ExcludeMonsters.UnionWith(model.LockedMonsters);
        teamDescIds = model.TeamCannotSelectSameDescId ? [.. Cached(model.BattleTeamMonsters).Select(member => member.DescId)] : [];

        Table.OffsetMin = Table.OffsetMin with { Y = tableBottom + (model.SaveSpaceForActionArea ? ActionAreaHeight : 0) };
        Capacity.SetActive(model.ShowBagCapacity);
        RefreshCardbagCapacity();
        SelectorHolder.SetActive(!model.HideSelector);
        selector ??= CreateSelector();  // a screen that sets the picker up anew keeps the order its player has chosen

        bool remembers = model.RenderType is MonsterViewRenderType.SHOW_MYMONSTERS_TYPE or MonsterViewRenderType.SALE_SELECT_TYPE;
        ShowAttributes(remembers ? filterType : AllAttributes);
        StatNotification.SendSingerEvent(StatsEventNames.LIST_CARDS);
    }

    public MonstersSelectViewModel GetViewData() => viewModel;

    public HashSet<string> GetLockedMonsters() => viewModel.LockedMonsters ?? [];

    public void RefreshCardbagCapacity()
    {
        if (viewModel.UseMonstersCollectionSource)
        {
            ShowCollectedShare(Bag.AllConfigMonsters.Values);
            return;
        }

        CapacityTxt.text = $"{MonsterCache.Count}/{Bag.CardbagCapacity}";
        CapacityTxt.Color = MonsterCache.Count < Bag.CardbagCapacity ? RoomColor : FullColor;
    }

    /// <summary>The album's cards have no id, so nothing is kept for them.</summary>
    public MonsterItemRenderInterfaceModel GetPayload(MonsterModel monster) => string.IsNullOrEmpty(monster.Id)
        ? new() { ShowLockImg = false }
        : modelPayloadDict.GetValueOrDefault(monster.Id) ?? (modelPayloadDict[monster.Id] = new() { ShowLockImg = false });

    static MonstersSelectItemRender Card(ItemRender cell) => (MonstersSelectItemRender)cell;

    static IEnumerable<MonsterModel> Cached(IEnumerable<string> ids) => ids.Select(MonsterCache.Get).OfType<MonsterModel>();

    void ShowCollectedShare(ICollection<MonsterModel> kinds)
    {
        int collected = kinds.Count(kind => Bag.HasCollected(kind.DescId));
        CapacityTxt.text = $"{collected}/{kinds.Count} ({collected * 100 / Math.Max(1, kinds.Count)}%)";
    }

    MonstersFilterSelectorInterface CreateSelector()
    {
        string path = viewModel.SelectorFilterType == FilterSelectorType.RarityFilter
            ? "UI/Monster/MonstersRarityFilterSelectorView"
            : "UI/Monster/MonstersSortFilterView";
        var made = SceneObjectHelper.CreateScaleToParentUI<MonstersFilterSelectorInterface>(path, SelectorHolder)!;
        made.SetSelectorData(viewModel, action =>
        {
            SelectorMaskBtn.Node.SetActive(action == SelectorActionType.ExpandInited);
            if (action != SelectorActionType.NewSelectorValue) return;

            isDealt = false;
            SortAndShow();
        });
        return made;
    }

    void CloseSelector()
    {
        SelectorMaskBtn.Node.SetActive(false);
        selector?.Collapse();
    }

    void SwitchAttribute(int index, bool on)
    {
        // A picker in a window above this one may have reset the shared bits.
        filterType = AttributeToggles.Index().Sum(toggle => toggle.Item.isOn ? 1 << toggle.Index : 0);
        ShowAttributes(on ? filterType | 1 << index : filterType & ~(1 << index));
        if (on) StatNotification.SendFilterMonster($"{MonsterAttribute.Divina + index}");
    }

    void ShowAttributes(int bits)
    {
        isDealt &= bits == filterType;
        filterType = bits;
        foreach (var (index, toggle) in AttributeToggles.Index()) toggle.setState((bits & 1 << index) != 0);
        showMonsters(monster => monster.Attribute is < MonsterAttribute.Divina or > MonsterAttribute.Anima
            || (bits & 1 << (int)monster.Attribute - 1) != 0);
    }

    void FollowDetails(MonsterChangedFromDetailsType change, string? id)
    {
        if (selector == null) return;

        if (id != null && change != MonsterChangedFromDetailsType.Refresh)
        {
            if (change == MonsterChangedFromDetailsType.Sold) viewModel.DoSoldMonster(id);
            else viewModel.DoLockedMonster(id, change == MonsterChangedFromDetailsType.Locked);
            if (change != MonsterChangedFromDetailsType.Unlock) Drop(id);
        }
        SwitchAttribute(0, AttributeToggles[0].isOn);
        RefreshCardbagCapacity();
    }

    /// <summary>A new order is dealt onto the table card by card.</summary>
    void Deal()
    {
        if (isDealt || MonsterList.tableView == null) return;

        isDealt = true;
        foreach (var (place, cell) in MonsterList.UsedItems().Index()) Card(cell).Pop(from: 0.6f, DealSeconds, place * DealDelay);
    }
}
