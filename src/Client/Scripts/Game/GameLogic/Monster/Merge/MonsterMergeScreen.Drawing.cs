/*
 * Redraws the enhance, maga and unmerge tabs from their targets and chosen materials. Each tab
 * method first sets what can be shown without a target and returns early if there is none, so the
 * lines after that return may rely on one. With materials chosen, DrawEnhanceTab goes on to
 * DrawPreview, which leaves mergeWillExceedTime and the running overlayPulse in fields of the
 * class. The small methods at the end are shared steps for stars, coins, button captions and
 * guides.
 */
namespace Pembra;

// The three tabs, with the preview of what their button would do.
public partial class MonsterMergeScreen
{
    const float LevelTxtAside = -84, OverlayAlpha = 0.6f, OverlaySeconds = 0.6f;

    void DrawEnhanceTab()
    {
        // The flag asks for this check on one draw only. A target at full rank is let go, and its
        // setter empties the materials as well, so this has to come before anything below reads
        // either of them.
        if (checkTargetMonsterLimit && selectTargetMonster?.IsCardReachFullRank(fullExceed: true) == true) selectTargetMonster = null;
        checkTargetMonsterLimit = false;

        var target = selectTargetMonster;
        bool hasMaterials = selectedMonsterMaterials.Count > 0;
        // Histories are counted only while no target is set, so choosing one also hides the
        // history button.
        int histories = target == null ? MonsterCache.Instance.MergeHistories.Count : 0;
        EnhanceArea.ShowTarget(target, "please_select_merge_target_label");
        EnhanceArea.ShowMaterials(selectedMonsterMaterials.Values);
        EnhanceArea.CostArea.SetActive(hasMaterials);
        if (target == null) Label(EnhanceArea, "merge_find_twins_label");
        else Label(EnhanceArea, hasMaterials ? "btn_merge" : "auto_select_label");
        HistoryBtn.Node.SetActive(histories > 0);
        HistoryCountTxt.text = $"{histories}";
        ExceedBadge.SetActive(false);
        // The pulse of the last preview loops on the same overlay, so it has to end before
        // DrawPreview may start another.
        overlayPulse?.Kill();
        ExpOverlay.FillAmount = 0;
        if (target == null)
        {
            Guide(GuideConst.M_ENHANCE_MONSTER, GuideConst.T_ENHANCE_MONSTER_SELECT, EnhanceArea.TargetCell.Node);
            return;
        }

        LevelTxt.text = $"LV{target.Level}";
        LevelTxt.Node.AnchoredX = hasMaterials ? LevelTxtAside : 0;
        // At the level limit the bar is simply full, whatever experience the target holds.
        if (target.IsCardReachLevelLimit()) ExpBar.Set(1);
        else ExpBar.ShowMonsterHpPercent(target.Level, target.Exp);
        if (hasMaterials) DrawPreview(mergeResult.calculateMergeResultModel(target, selectedMonsterMaterials.Values));
    }

    void DrawPreview(MergeResultModel preview)
    {
        // Only the steps gained count: from exceed 1 to exceed 3 gives 2, and the badge reads X2.
        // With no gain the badge stays hidden.
        mergeWillExceedTime = preview.exceed - preview.oldExceed;
        ExceedBadge.SetActive(mergeWillExceedTime > 0);
        ExceedTxt.text = $"X{mergeWillExceedTime}";
        LevelUpTxt.text = $"{preview.newLevel}";
        EnhanceArea.LevelUpArea.SetActive(true);
        ShowCoins(EnhanceArea, preview.cost);
        // A changed level fills the whole bar, since the new experience then belongs to another
        // level. If the level stays, the overlay reaches as far as the new experience does within
        // it.
        ExpOverlay.FillAmount =
            preview.newLevel != preview.oldLevel ? 1 : CardExpLevelConfig.GetExpPercentage(preview.newLevel, preview.newExp);
        overlayPulse = ExpOverlay.TweenAlpha(0, OverlaySeconds).From(OverlayAlpha).Eased(Ease.Linear).Looped(kind: LoopKind.Yoyo);
        Guide(GuideConst.M_ENHANCE, GuideConst.T_ENHANCE_CLICK, EnhanceArea.Button.Node);
    }

    void DrawMagaTab()
    {
        var target = selectMagaTargetMonster;
        int count = selectedMagaMaterials.Count;
        bool isComplete = count >= MergeRules.MagaMaterials;
        int cost = target == null ? 0 : MergeRules.MagaCost(Rates, target.Config);
        MagaArea.ShowTarget(target, "please_select_merge_maga_label");
        MagaArea.ShowMaterials(selectedMagaMaterials.Values);
        MagaArea.LevelUpArea.SetActive(isComplete);
        MagaArea.CostArea.SetActive(isComplete && cost > 0);
        // With no materials the button can still select some by itself, and with a full set it can
        // merge. Anything in between blocks it.
        MagaArea.Button.Interactable = isComplete || count == 0;
        ShowCoins(MagaArea, cost);
        Label(MagaArea, count > 0 ? "maga_merge_with_space_label" : "auto_select_label");
        MagaInfoTxt.text = target == null || isComplete
            ? LocManager.DialogString("maga_merge_hint_label")
            : VLoc.T2("dialog", "maga_merge_info_label", "rarity", target.Rarity, "amount", $"{count}/4");
        if (target == null) return;

        ShowStars(MagaStars, target.Rarity);
        // The result is one rarity higher: a target of rarity 3 shows Monster4_Star3 beside
        // Monster4_Star4.
        ShowStars(NextMagaStars, target.Rarity + 1);
    }

    void DrawUnmergeTab()
    {
        var target = selectUnmergeTargetMonster;
        // Exceed 3 with a SliceOffset of 1 leaves 2 splits. An offset above the exceed time would
        // go negative and is held at 0, which hides the cost and blocks the button.
        int times = target == null ? 0 : Math.Max(0, target.GetExceedTime() - target.SliceOffset);
        UnmergeArea.ShowTarget(target, "please_select_unmerge_target_label");
        UnmergeArea.LevelUpArea.SetActive(target != null);
        UnmergeArea.CostArea.SetActive(times > 0);
        UnmergeArea.Button.Node.SetActive(target != null);
        UnmergeArea.Button.Interactable = times > 0;
        UnmergeHint.SetActive(target == null);
        UnmergeCard.ShowDianliang(false);
        // Reading SplitCard creates the card inside SplitHolder the first time, so it exists from
        // the first draw on, though hidden.
        SplitCard.ShowDianliang(false);
        SplitHolder.SetActive(false);
        if (target == null) return;

        int exceed = target.GetExceedTime();
        // Without a split left, the level and exceed labels show the same value on both sides.
        int level = times > 0 ? LevelAfterUnmerge(target) : target.Level;
        UnmergeArea.CostTxt.text = Numbers.Amount(MergeRules.UnmergeCost(Rates, target.Config));
        ExceedChangeTxt.text = VLoc.T2("dialog", "exceed_change_label", "from", exceed, "to", times > 0 ? exceed - 1 : exceed);
        LevelChangeTxt.text = VLoc.T2("dialog", "label_change_label", "from", target.Level, "to", level);
        UnmergeTimesTxt.text = VLoc.T2("dialog", "monster_can_unmerge_time_label", "num", times);
    }

    static int LevelAfterUnmerge(MonsterModel target) =>
        MergeRules.LevelAfterUnmerge(GameConfig.Tables, target.Config, target.Exp, target.GetExceedTime());

    static void ShowStars(Image row, int rarity)
    {
        row.Sprite = SpritesCache.GetSpriteFrame($"Monster4_Star{rarity}");
        row.SetNativeSize();
    }

    void ShowCoins(MergeTabView area, int cost)
    {
        area.CostTxt.text = Numbers.Amount(cost);
        area.CostTxt.Color = Wallet.Coin > cost ? AffordableColor : TooDearColor;
    }

    void Label(MergeTabView area, string key)
    {
        area.ButtonTxt.text = LocManager.DialogString(key);
        area.ButtonTxt.Color = EnabledBtnTxtColor;
        area.ButtonTxt.OutlineColor = EnabledBtnOutlineColor;
    }

    void Guide(string moduleKey, string touchKey, SceneObject target)
    {
        SetGuideModuleKey(moduleKey);
        AddGuide(touchKey, target);
        IsModuleReady = true;
    }
}
