/*
 * Turns a press on a tab's button into a server call or a refusal. A merge checks the coins, then
 * passes level limit, slots and valuable materials as nested callbacks, where each step calls the
 * next if nothing stands in the way or the player agrees. On the enhance and maga tabs an
 * incomplete selection is filled automatically instead. The replies update the screen's fields and
 * then start the ceremony.
 */
namespace Pembra;

// From a tab's button, past the warnings, to the server.
public partial class MonsterMergeScreen
{
    const int PlainCardRarity = 2, PreciousMagaRarity = 4, RaisedLevel = 10;

    /// <summary>Tells the player when they can't.</summary>
    public static bool CanAfford(int coins)
    {
        if (Wallet.Coin >= coins) return true;

        StatNotification.SendSingerEvent(StatsEventNames.DLG_NO_COINS);
        Notices.Insistent("coin_not_enough_label", "coin_not_enough_for_merge_label", "confirm_label");
        return false;
    }

    /// <summary>
    /// One button with three meanings: without a target it looks for a limit break, with a target
    /// but no materials it fills in maga, and with both it merges. A fill just changes the
    /// selection, so merging takes another press.
    /// </summary>
    public void onMerge()
    {
        if (selectTargetMonster is not { } target) onAutoExceedBreak();
        else if (selectedMonsterMaterials.Count == 0) onAutoMagaFill(target);
        else if (CanAfford(mergeResult.cost))
            WarnOfLimit(target, () => WarnOfSlots(() => WarnOfValuables(() => callMergeService(target))));
    }

    public void onMergeMaga()
    {
        if (selectMagaTargetMonster is not { } target || selectedMagaMaterials.Count == 0) onAutoMagaSelect();
        else if (CanAfford(MergeRules.MagaCost(Rates, target.Config))) callMergeMagaService(target);
    }

    public void onUnmerge()
    {
        if (selectUnmergeTargetMonster is not { } target) return;

        var obstacle = MergeRules.Obstacle(
            Rates, target.Level, LevelAfterUnmerge(target),
            inPvpTeam: Player.Instance.Team.IsInPvpTeam(target.Id), sitsInSlot: target.IsEquiped,
            filledSlots: target.GetSlotIDList().Count);
        string? refusal = obstacle switch
        {
            UnmergeObstacle.PvpTeam => "unmerge_pvp_team_error_label",
            UnmergeObstacle.SitsInSlot => "unmerge_entangled_error_label",
            UnmergeObstacle.OwnSlots => "unmerge_entangle_error_label",
            _ => null,
        };
        if (refusal != null)
        {
            // The name in the text is the slot owner's, not the target's, and is null when no
            // owner is found.
            Notices.Insistent("error_label", refusal, "confirm_label")
                .SetLocReplacements(new() { ["name"] = MonsterCache.Get(target.SlotOwnerID)?.Config.NameStr });
        }
        else if (Wallet.GoldApple >= MergeRules.UnmergeCost(Rates, target.Config)) callUnmergeService(target);
        else Notices.Insistent("goldapple_not_enough_label", "goldapple_not_enough_label", "confirm_label");
    }

    void WarnOfLimit(MonsterModel target, Action goOn)
    {
        // The cancel button gets no callback, so the chain simply ends there.
        if (target.IsCardReachLevelLimit() && mergeWillExceedTime <= 0)
            Notices.Closable("title_notice", "merge_reach_limit_notice_label", "cancel_label", "continue_label")
                .SetButtonCallbacks(null, goOn);
        else goOn();
    }

    void WarnOfSlots(Action goOn) => MonsterSlotChecker.CheckSlotDic(selectedMonsterMaterials, UnlessCancelled(goOn));

    void WarnOfValuables(Action goOn)
    {
        var materials = selectedMonsterMaterials.Values;
        var cards = materials.Where(material => !material.IsMaga()).ToList();
        List<MonsterModel> rare =
        [
            .. cards.Where(card => card.Rarity > PlainCardRarity),
            .. materials.Where(maga => maga.IsMaga() && (maga.Config.IsProNone() || maga.Rarity >= PreciousMagaRarity)),
        ];
        // The two lists don't overlap: a card of rarity 3 at level 12 is rare, one of rarity 2 at
        // level 10 is raised, one of rarity 2 at level 9 is neither. Maga can be rare but not
        // raised.
        var raised = cards.FindAll(card => card.Rarity <= PlainCardRarity && card.Level >= RaisedLevel);
        if (rare.Count + raised.Count == 0) goOn();
        else MonsterMergeNoticeDialog.Ask(rare, raised, UnlessCancelled(goOn));
    }

    /// <summary>
    /// The dialogs report true for a cancel, hence the negation. The screen may be gone when the
    /// answer comes, and then nothing goes on.
    /// </summary>
    Action<bool> UnlessCancelled(Action goOn) => cancelled =>
    {
        if (!cancelled && this.IsAlive()) goOn();
    };

    void callMergeService(MonsterModel target) => MergeCalls.Merge(target, [.. selectedMonsterMaterials.Values], mergeResult, () =>
    {
        // The cells still keep their models, which Gather relies on, so don't refresh them before
        // the ceremony.
        selectedMonsterMaterials = [];
        doMergeAnimation();
    });

    void callMergeMagaService(MonsterModel target) => MergeCalls.EnhanceMaga(target, [.. selectedMagaMaterials.Values], maga =>
    {
        // Must be set before the ceremony, whose Finish shows this maga on the target cell.
        newMaga = maga;
        selectedMagaMaterials = [];
        doMergeAnimation();
    });

    void callUnmergeService(MonsterModel target) => MergeCalls.Unmerge(target, card =>
    {
        unmergeSplitMonster = card;
        doMergeAnimation();
    });
}
