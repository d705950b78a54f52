/*
 * Lists monsters in a grid and lets the player filter, order and choose them by the rules of a
 * MonstersSelectViewModel. Created wires the grid's events; Setup then takes the model and makes
 * the selector, without which nothing can be listed. From there ShowAttributes turns the attribute
 * bits into a predicate, showMonsters fills groups with it, and SortAndShow sorts, joins and
 * filters them for the grid. Taps and default drags meet in SelectMonsterItem and end in Toggle,
 * which changes the selection without listing anew. FollowDetails lists again after changes in the
 * details view.
 */
using static Pembra.NotificationCenter;

namespace Pembra;

/// <summary>The grid of cards in every screen where monsters are chosen or looked through. It never talks to the server.</summary>
public class MonstersSelectView : Component
{
    /// <summary>
    /// Three bits, 1 + 2 + 4, one for each attribute toggle.
    /// </summary>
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
    /// <summary>
    /// The keys of selectedMonsters in the order of choosing. Both must change together; the first
    /// id is the oldest and makes way in a swap.
    /// </summary>
    readonly List<string> selectMonsterIds = [];
    readonly Dictionary<string, MonsterItemRenderInterfaceModel> modelPayloadDict = [];
    /// <summary>
    /// Despite the names these groups are sorted too, each within itself; what is fixed is their
    /// place before or after sourceNeedSort.
    /// </summary>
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
    bool IsFull => selectedMonsters.Count >= viewModel.SelectCount;

    /// <summary>
    /// A static constructor runs once for the type, so the shared filter has a single subscription
    /// however many grids are made.
    /// </summary>
    static MonstersSelectView() => GameClient.Restarted += () => filterType = AllAttributes;

    public static MonstersSelectView Create(SceneObject holder) =>
        SceneObjectHelper.CreateStretchUI<MonstersSelectView>("UI/Monster/MonstersSelectView", holder)!;

    protected override void Created()
    {
        // Cuts the grid to whole columns: in a parent 1000 wide, cells of 180 give 5 * 180 = 900.
        MonsterList.Node.Width = MathF.Floor(MonsterList.Node.Parent!.Width / MonsterList.CellItemSize.X) * MonsterList.CellItemSize.X;
        // Kept before Setup moves the edge, so that a second Setup starts from the same height and
        // doesn't add ActionAreaHeight twice.
        tableBottom = Table.OffsetMin.Y;
        MonsterList.ItemSelectedSoundId = "";
        MonsterList.ItemClickedEvent += SelectMonsterItem;
        MonsterList.ItemLongPressedEvent += cell => LongPress(Card(cell));
        MonsterList.ItemDragOverCallback = cell => DragOver(Card(cell));
        MonsterList.ItemDragEndCallback = cell => viewModel.MonsterDragEnd?.Invoke(Card(cell));
        MonsterList.CellRenderBeforeSetDataCallback = cell => Card(cell).SelectViewParent = this;
        MonsterList.CellRenderCallback = cell => Draw(Card(cell));
        // The loop variables are new in each pass, so each handler keeps its own toggle. A press
        // asks for the opposite of isOn; a long press leaves one bit, 1 << 2 = 4 for the third
        // attribute.
        foreach (var (index, toggle) in AttributeToggles.Index())
        {
            toggle.onPress += _ => SwitchAttribute(index, !toggle.isOn);
            toggle.onLongPress += _ => ShowAttributes(1 << index);
        }
        SelectorMaskBtn.Click += CloseSelector;
        // The event is static and outlives the grid, so Destroyed has to take the handler off
        // again.
        MonsterChangedFromDetailsView += FollowDetails;
        RawImageLoader.SaveTexture2Cache();
    }

    protected override void Frame()
    {
        Deal();
        if (Pointer.IsDown) return;

        // The grid reports the end of a drag only over a card.
        savedSelected = null;
        savedId = null;
    }

    protected override void Destroyed()
    {
        MonsterChangedFromDetailsView -= FollowDetails;
        RawImageLoader.ClearTextureCache();
    }

    public void Setup(MonstersSelectViewModel model)
    {
        viewModel = model;
        // Must come before the next line, after which the set is never null and a screen that gave
        // none would have locks followed too.
        model.ShowLockedMonsters |= model.LockedMonsters != null;
        model.LockedMonsters ??= [];
        if (model.ExcludeLockedMonsters) model.ExcludeMonsters.UnionWith(model.LockedMonsters);
        // Left empty when the rule is off, so the DescId test in IsBarred then bars nobody.
        teamDescIds = model.TeamCannotSelectSameDescId ? [.. Cached(model.BattleTeamMonsters).Select(member => member.DescId)] : [];

        Table.OffsetMin = Table.OffsetMin with { Y = tableBottom + (model.SaveSpaceForActionArea ? ActionAreaHeight : 0) };
        Capacity.SetActive(model.ShowBagCapacity);
        RefreshCardbagCapacity();
        SelectorHolder.SetActive(!model.HideSelector);
        selector ??= CreateSelector();  // a screen that sets the picker up anew keeps the order its player has chosen

        // The other render types write all three bits into the shared filterType, so opening one
        // of them also clears what these two remember.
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
        // The colour changes at the capacity itself: 99/100 is still RoomColor, 100/100 is
        // FullColor.
        CapacityTxt.Color = MonsterCache.Count < Bag.CardbagCapacity ? RoomColor : FullColor;
    }

    /// <summary>The album's cards have no id, so nothing is kept for them.</summary>
    public MonsterItemRenderInterfaceModel GetPayload(MonsterModel monster)
    {
        if (string.IsNullOrEmpty(monster.Id)) return new() { ShowLockImg = false };
        // MarkDisabled writes Disabled here and ShowSelection reads it in a later call, so an id
        // must get the same object back each time.
        if (!modelPayloadDict.TryGetValue(monster.Id, out var payload))
        {
            payload = new() { ShowLockImg = false };
            modelPayloadDict[monster.Id] = payload;
        }
        return payload;
    }

    /// <summary>
    /// Hands out the live dictionary: a caller sees later taps in it, and a change made from
    /// outside would put it out of step with selectMonsterIds.
    /// </summary>
    public Dictionary<string, MonsterModel> GetSelectResult() => selectedMonsters;

    public List<string> GetSelectMonsterIds() => selectMonsterIds;

    /// <summary>Adds them to the selection without asking any rule; before or after <see cref="Setup"/>.</summary>
    public void PresetSelectMonsters(Dictionary<string, MonsterModel>? selection)
    {
        foreach (var (id, monster) in selection ?? [])
            if (selectedMonsters.TryAdd(id, monster)) selectMonsterIds.Add(id);
        ShowSelection();
    }

    public void Reset()
    {
        selectedMonsters.Clear();
        selectMonsterIds.Clear();
        ShowSelection();
    }

    /// <summary>A tap on the cell. The screen's gate is asked only about a tap that would change the selection.</summary>
    public void SelectMonsterItem(ItemRender cell)
    {
        var card = Card(cell);
        if (card.Model is not { } monster) return;

        // Toggle waits until the gate calls back, which may be after MonsterSelected has run, so
        // that handler can't count on a changed selection.
        if (Accepts(monster)) viewModel.RaiseSelectAction(monster, () => Toggle(monster));
        viewModel.MonsterSelected?.Invoke(card);
    }

    static MonstersSelectItemRender Card(ItemRender cell) => (MonstersSelectItemRender)cell;

    static IEnumerable<MonsterModel> Cached(IEnumerable<string> ids) => ids.Select(MonsterCache.Get).OfType<MonsterModel>();

    void ShowCollectedShare(ICollection<MonsterModel> kinds)
    {
        int collected = kinds.Count(kind => Bag.HasCollected(kind.DescId));
        // Integer division rounds down, so 2 of 3 gives 66%, and Max turns an empty list into 0%
        // instead of a division by zero.
        CapacityTxt.text = $"{collected}/{kinds.Count} ({collected * 100 / Math.Max(1, kinds.Count)}%)";
    }

    MonstersFilterSelectorInterface CreateSelector()
    {
        string path = viewModel.SelectorFilterType == FilterSelectorType.RarityFilter
            ? "UI/Monster/MonstersRarityFilterSelectorView"
            : "UI/Monster/MonstersSortFilterView";
        var made = SceneObjectHelper.CreateScaleToParentUI<MonstersFilterSelectorInterface>(path, SelectorHolder)!;
        // The mask is up only after ExpandInited; any other report takes it down. A new value
        // changes order or filter but not the groups, so SortAndShow is enough.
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
        // With the toggles on, off, on the bits are 1 + 4 = 5; switching the second on gives 5 | 2
        // = 7, switching the third off gives 5 & ~4 = 1.
        ShowAttributes(on ? filterType | 1 << index : filterType & ~(1 << index));
        if (on) StatNotification.SendFilterMonster($"{MonsterAttribute.Divina + index}");
    }

    void ShowAttributes(int bits)
    {
        // Compared before the field is overwritten: the same bits list the monsters again without
        // dealing the cards anew.
        if (bits != filterType) isDealt = false;
        filterType = bits;
        foreach (var (index, toggle) in AttributeToggles.Index()) toggle.setState((bits & 1 << index) != 0);
        // Attribute value 2 is tested against bit 1, the second toggle's. Values outside the three
        // pass whatever the bits are, so with all toggles off only such monsters remain.
        showMonsters(monster => monster.Attribute is < MonsterAttribute.Divina or > MonsterAttribute.Anima
            || (bits & 1 << (int)monster.Attribute - 1) != 0);
    }

    void FollowDetails(MonsterChangedFromDetailsType change, string? id)
    {
        // Before Setup there is no selector, and SortAndShow can't do without one.
        if (selector == null) return;

        if (id != null && change != MonsterChangedFromDetailsType.Refresh)
        {
            // The model's sets and the selection are brought up to date before the listing below,
            // because showMonsters reads both. Dropping a sold or locked monster this way doesn't
            // run SelectFinishAction.
            if (change == MonsterChangedFromDetailsType.Sold) viewModel.DoSoldMonster(id);
            else viewModel.DoLockedMonster(id, change == MonsterChangedFromDetailsType.Locked);
            if (change != MonsterChangedFromDetailsType.Unlock) Drop(id);
        }
        // Giving the first toggle its own state keeps the filter as it is and serves only to list
        // again.
        SwitchAttribute(0, AttributeToggles[0].isOn);
        RefreshCardbagCapacity();
    }

    /// <summary>A new order is dealt onto the table card by card.</summary>
    void Deal()
    {
        // Frame calls this again and again, so a deal asked for before the table view exists
        // simply waits.
        if (isDealt || MonsterList.tableView == null) return;

        isDealt = true;
        // The tenth card has place 9 and starts 9 * 0.008 = 0.072 seconds after the first.
        foreach (var (place, cell) in MonsterList.UsedItems().Index()) Card(cell).Pop(from: 0.6f, DealSeconds, place * DealDelay);
    }

    void showMonsters(Predicate<MonsterModel> predicate)
    {
        var model = viewModel;
        var locked = GetLockedMonsters();
        List<MonsterModel> source = model.UseMonstersCollectionSource ? [.. Bag.AllConfigMonsters.Values] : Bag.MonstersList;
        // Team members and chosen monsters come back below as groups of their own and would be
        // listed twice if they stayed here.
        if (model.ShowTeamMembersFirst) source.RemoveAll(monster => model.BattleTeamMonsters.Contains(monster.Id) || IsSelected(monster));
        if (model.IncludeMagas) source.AddRange(Bag.MagatamasList);

        List<MonsterModel> sameKind = [], fullRank = [];
        sourceNeedSort = [];
        foreach (var monster in source)
        {
            if (!predicate(monster) || model.ExcludeMonsters.Contains(monster.Id)) continue;
            // Held back for the last group, which is built from the locked ids below.
            if (model.ShowLockedCardLast && locked.Contains(monster.Id)) continue;

            // Full rank is asked first, so a full-rank card of the wanted DescId goes to the end
            // and not into sameKind.
            if (model.ShowFullRankCardLast && !monster.IsMaga() && monster.IsCardReachFullRank(fullExceed: true)) fullRank.Add(monster);
            else if (monster.DescId == model.ShowSameDescIdFirst) sameKind.Add(monster);
            else sourceNeedSort.Add(monster);
        }

        // A monster stands in the first group that claims it.
        HashSet<string> placed = [];
        // Each call runs at once and records its ids in placed, so the order of calls decides: a
        // chosen team leader stands among the chosen and is skipped in both team groups.
        List<MonsterModel> Group(IEnumerable<MonsterModel> members) =>
            [.. members.Where(monster => predicate(monster) && placed.Add(monster.Id))];

        sourceNoSortBefore.Clear();
        if (model.ShowTeamMembersFirst)
        {
            sourceNoSortBefore.Add(Group(selectedMonsters.Values));
            sourceNoSortBefore.Add(Group(Cached(model.BattleTeamMonsters.Where(model.BattleTeamLeaders.Contains))));
            sourceNoSortBefore.Add(Group(Cached(model.BattleTeamMonsters)));
        }
        sourceNoSortBefore.Add(sameKind);
        sourceNoSortAfter.Clear();
        sourceNoSortAfter.Add(fullRank);
        // Group checks only the predicate and placed, so the excluded ids are taken out here.
        if (model.ShowLockedCardLast) sourceNoSortAfter.Add(Group(Cached(locked.Except(model.ExcludeMonsters))));
        SortAndShow();
    }

    void SortAndShow()
    {
        List<List<MonsterModel>> groups = [.. sourceNoSortBefore, sourceNeedSort, .. sourceNoSortAfter];
        // Sorting each group before joining them keeps the groups apart: a weak team member still
        // precedes the strongest of the rest.
        monsterTileListSource = selector!.DoFilter([.. groups.SelectMany(selector.DoSort)]);
        MarkDisabled();
        if (viewModel.UseMonstersCollectionSource) ShowCollectedShare(monsterTileListSource);
        EmptyNote.SetActive(monsterTileListSource.Count == 0);

        // Read before the list is replaced, then put back within the new content height: 900
        // becomes 600 if the content is now 600 high. Without a table view it is 0 and no
        // scrolling follows.
        float scrolled = MonsterList.tableView?.ContentPosition.Y ?? 0;
        MonsterList.SetListData(monsterTileListSource);
        if (scrolled > 0) MonsterList.ScrollToEnd(new(0, Math.Clamp(MonsterList.tableView!.m_Content!.SizeDelta.Y, 0, scrolled)));
    }

    void MarkDisabled()
    {
        // IsFull is also true when SelectCount is 0, hence the first test: a list that is only
        // looked at isn't greyed out. Nor is one where a tap swaps, since a full selection still
        // takes another.
        bool noRoom = viewModel.SelectCount > 0 && IsFull && !viewModel.SelectAnotherToDeselect;
        foreach (var monster in monsterTileListSource) GetPayload(monster).Disabled = IsBarred(monster) || noRoom && !IsSelected(monster);
    }

    void Draw(MonstersSelectItemRender cell)
    {
        var monster = cell.Model!;
        bool isCaptain = !string.IsNullOrEmpty(monster.Id) && monster.Id == Player.Instance.CaptainMonsterId;
        bool inMain = viewModel.BattleMainTeamMonsters.Contains(monster.Id);
        bool inSub = viewModel.BattleSubTeamMonsters.Contains(monster.Id);
        cell.CheckMonster(IsSelected(monster));
        cell.SetState(viewModel.RenderType);
        // The next four tests give a card at most one mark, in the order captain, main team, sub
        // team, slot: a captain in the main team wears only the captain's.
        cell.ShowMark(MonsterItemRenderAction.ShowTeamAssistant, isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowTeamMember, inMain && !isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowTeamSubMember, inSub && !inMain && !isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowSlotMember, monster.IsEquiped && !inMain && !inSub && !isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowNewIcon, false);
        if (FTUEManager.IsInGuide) OfferToGuides(cell, monster);
    }

    void OfferToGuides(MonstersSelectItemRender cell, MonsterModel monster)
    {
        var teams = Player.Instance.Team;
        if (!teams.IsTeamMember(monster.Id))
        {
            Offer(GuideConst.M_MONSTER_VIEW, GuideConst.T_MONSTER_SELECT, ready: true);
            Offer(GuideConst.M_MONSTER_VIEW_SECOND, GuideConst.T_MONSTER_SELECT, ready: true);
        }
        if (teams.IsTeamLeader(0, monster.Id, TeamType.pve))
            Offer(GuideConst.M_ENHANCE_MONSTER_VIEW, GuideConst.T_MONSTER_VIEW_SELECT, ready: true);
        if (viewModel.RenderType == MonsterViewRenderType.MERGE_SELECT_MATERIALS && monster.IsMaga())
            Offer(GuideConst.M_ENHANCE_MATERIAL_VIEW, GuideConst.T_MATERIAL_VIEW_SELECT, ready: false);

        void Offer(string moduleKey, string touchKey, bool ready)
        {
            if (FTUEManager.GetGuideModule(moduleKey) is not { } module) return;
            module.AddGuide(touchKey, cell.Node);
            // Only raises the flag: a call with ready false adds the touch target and leaves the
            // module's readiness as it was.
            module.IsModuleReady |= ready;
        }
    }

    /// <summary>
    /// ContainsKey throws on a null key, so a monster without an id has to be answered first.
    /// </summary>
    bool IsSelected(MonsterModel monster) => monster.Id != null && selectedMonsters.ContainsKey(monster.Id);

    /// <summary>Refused, and shown so.</summary>
    bool IsBarred(MonsterModel monster) =>
        viewModel.LockedMonsters?.Contains(monster.Id) == true
        || viewModel.NotSelectTeamLeaders && viewModel.BattleTeamLeaders.Contains(monster.Id)
        || teamDescIds.Contains(monster.DescId) && !viewModel.BattleTeamMonsters.Contains(monster.Id);

    bool Accepts(MonsterModel monster)
    {
        if (IsSelected(monster)) return !viewModel.SelectAnotherToDeselect || viewModel.CanDeselectSelf;
        // A team member refused for want of CanReplaceTeamMember isn't greyed out, because
        // MarkDisabled asks only IsBarred and whether there is room.
        if (IsBarred(monster) || !viewModel.CanReplaceTeamMember && viewModel.BattleTeamMonsters.Contains(monster.Id)) return false;
        // A full selection takes a new monster only if an older one can make way; with nothing
        // chosen there is no first id for Toggle to drop.
        return !IsFull || viewModel.SelectAnotherToDeselect && selectMonsterIds.Count > 0;
    }

    void Toggle(MonsterModel monster)
    {
        if (!Accepts(monster)) return;  // the gate may have taken its time

        // Read before the change, as IsSelected answers the opposite afterwards and the pop and
        // the finish test still need to know.
        bool leaves = IsSelected(monster);
        if (leaves) Drop(monster.Id);
        else
        {
            if (IsFull) Drop(selectMonsterIds[0]);
            selectedMonsters[monster.Id] = monster;
            selectMonsterIds.Add(monster.Id);
        }

        ShowSelection();
        // Only cells in use are searched, so a monster that has none changes without a pop.
        MonsterList.UsedItems().Select(Card).FirstOrDefault(cell => cell.Model == monster)?.Pop(from: leaves ? 0.92f : 1.14f, DealSeconds);
        bool isDone = leaves ? viewModel.SelectAnotherToDeselect : IsFull;
        if (isDone) viewModel.SelectFinishAction?.Invoke();
    }

    void Drop(string id)
    {
        // An id that isn't chosen is ignored, so FollowDetails can pass any monster's.
        if (selectedMonsters.Remove(id)) selectMonsterIds.Remove(id);
    }

    void ShowSelection()
    {
        // One tap can change the other cards as well: taking the last place disables the unchosen
        // ones, and freeing it enables them.
        MarkDisabled();
        foreach (var cell in MonsterList.UsedItems().Select(Card))
        {
            cell.CheckMonster(IsSelected(cell.Model!));
            cell.SetDisableState(GetPayload(cell.Model!).Disabled);
        }
    }

    void DragOver(MonstersSelectItemRender cell)
    {
        viewModel.MonsterDragOver?.Invoke(cell);
        // A screen's own drag handler replaces the default one; it doesn't run beside it.
        if (viewModel.MonsterDragOver != null || !viewModel.UseDefaultDragToSelect || cell.Model is not { } monster) return;

        if (savedSelected == null)
        {
            // A copy, because the taps made during the drag change selectMonsterIds while the
            // later cards must be judged by how it stood at the start.
            savedSelected = [.. selectMonsterIds];
            willDoRemove = savedSelected.Contains(monster.Id);
        }
        if (monster.Id == savedId || savedSelected.Contains(monster.Id) != willDoRemove) return;

        savedId = monster.Id;
        SelectMonsterItem(cell);
    }

    void LongPress(MonstersSelectItemRender cell)
    {
        // With a handler from the screen the details don't open, even if ShowDetailsLongPressed is
        // set.
        if (viewModel.MonsterLongPressed != null) viewModel.MonsterLongPressed(cell);
        else if (viewModel.ShowDetailsLongPressed) MonsterDetailsView.ShowDetails(cell.Model!, viewModel.ShowCollectionTypeDetail, false);
    }
}
