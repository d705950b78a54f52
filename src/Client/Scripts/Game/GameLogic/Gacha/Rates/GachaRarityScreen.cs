/*
 * Lists the monsters of the rare summon for one chosen rarity, together with that rarity's rate.
 * Init builds the filter selector, then CreateChildren loads the rates and builds a model for each
 * kind from RareKinds, grouped by rarity. renderRarityItems draws from both, so it needs both to
 * have run; afterwards doSelectorFilter calls it again when the selector reports a new value.
 */
namespace Pembra;

/// <summary>Who can come from the rare summon, one rarity at a time, and how likely that rarity is.</summary>
public class GachaRarityScreen : SceneScreen
{
    public SceneObject RarityFilterHolder = null!, EmptyNote = null!;
    public BaseList RarityItemList = null!;
    public Button FilterMaskBtn = null!;
    public Text GachaRate = null!;

    GachaRarityFilterSelectorView filterSelector = null!;
    Dictionary<int, string> rareGachaRates = [];
    ILookup<int, MonsterModel> rareStars4Configs = null!;   // by rarity

    public static Dictionary<int, string> getGachaRates(string gachaId) => GameConfig.GachaMap.findById(gachaId)?.MonsterSummonRates ?? [];

    /// <summary>The first open row of a monster says to which of the two summons it belongs.</summary>
    public static List<string> RareKinds()
    {
        var now = GameTimeZoneInfo.Current.now();
        var rare = Groups(GameConst.RareGachaDescId);
        var free = Groups(GameConst.FreeGachaDescId);
        // Testing for rare groups before DistinctBy would let in a monster whose first open row
        // belongs to the free summon.
        return [.. GameConfig.GachaContentsMap.Where(IsOn).DistinctBy(row => row.MonsterId)
            .Where(row => rare.Contains(row.SubGroupId)).Select(row => row.MonsterId)];

        // A ChapterFinish of 0 asks for no chapter; any other value needs that chapter seen.
        bool IsOn(GachaContentsConfig row) => (rare.Contains(row.SubGroupId) || free.Contains(row.SubGroupId))
            && GameConfig.MonsterMap.HasID(row.MonsterId) && row.IsOpen(now)
            && (row.ChapterFinish == 0 || Player.Instance.StoryData.IsChapterSeen($"{row.ChapterFinish}"));

        static HashSet<string> Groups(string gachaId) =>
            [.. GameConfig.GachaProbabilityMap.Where(row => row.GachaId == gachaId).Select(row => row.SubGroupId)];
    }

    /// <summary>
    /// notCollected wins when both flags are set. notLimited keeps collected monsters that are
    /// still below ExceedTimeLimit; one without an entry in AllConfigMonsters drops out, because a
    /// comparison with null is false.
    /// </summary>
    public static IEnumerable<MonsterModel> filterSource(IEnumerable<MonsterModel> list, bool notCollected, bool notLimited)
    {
        var bag = MonsterCache.Instance;
        if (notCollected) return list.Where(monster => !bag.HasCollected(monster.DescId));
        if (!notLimited) return list;
        return list.Where(monster => bag.HasCollected(monster.DescId)
            && bag.AllConfigMonsters.GetValueOrDefault(monster.DescId)?.GetExceedTime() < MonsterModel.ExceedTimeLimit);
    }

    public override void Init()
    {
        base.Init();
        filterSelector = SceneObjectHelper.CreateScaleToParentUI<GachaRarityFilterSelectorView>(
            "UI/Gacha/GachaRarityFilterSelectorView", RarityFilterHolder)!;
        filterSelector.SetSelectorData(new(), doSelectorFilter);
        FilterMaskBtn.Click += onSelectorMask;
        RarityItemList.CellRenderCallback = renderItem;
        StatNotification.SendSingerEvent("summon_view_rates");
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        rareGachaRates = getGachaRates(GameConst.RareGachaDescId);
        // Sorted before grouping, since a lookup keeps the order of its source within each rarity.
        rareStars4Configs = RareKinds().OrderDescending(Comparer<string>.Create(GameUtils.stringIntCompare))
            .Select(kind => MonsterModel.CreateMaxLevelMonsterModel(kind, "rareRarity", fullExceed: false, MonsterOwnerType.Monster))
            .ToLookup(monster => monster.Rarity);
        renderRarityItems();
    }

    void renderRarityItems()
    {
        int rarity = filterSelector.SelectedRarity;
        GachaRate.text = LocManager.Labelled(LocManager.DialogString("gacha_rate_label"), rareGachaRates.GetValueOrDefault(rarity));
        // A rarity without monsters gives an empty sequence here, not an exception, and so leads
        // to EmptyNote.
        var shown = filterSource(rareStars4Configs[rarity], filterSelector.FilterNotCollected, filterSelector.FilterNotLimited).ToList();
        RarityItemList.SetListData(shown);
        EmptyNote.SetActive(shown.Count == 0);
    }

    void renderItem(ItemRender cell)
    {
        var card = (GachaCardItemRender)cell;
        card.HideAllBGs();
        card.CanDoClickShowNext = true;
        card.SkillSnap.SnapParent = RarityItemList.tableView;
    }

    void doSelectorFilter(SelectorActionType action)
    {
        // The mask is there only while the selector is unfolded; a press on it folds the selector
        // up and so applies the filters.
        FilterMaskBtn.Node.SetActive(action == SelectorActionType.ExpandInited);
        if (action == SelectorActionType.NewSelectorValue) renderRarityItems();
    }

    void onSelectorMask() => filterSelector.DoFilterAction();
}
