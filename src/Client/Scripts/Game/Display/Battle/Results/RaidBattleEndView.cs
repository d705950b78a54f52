/*
 * Shows a raid attack's level, damage and ranks as fading lines, with further lines depending on
 * who fought and whether the boss fell. Setup writes the texts and builds the hidden band, then
 * initShowAreas switches the areas on or off and passes the visible ones to Reveal. The card line
 * replaces the plain fade with a longer sequence through doMonsterRewardsAnimation, so StartLine,
 * SkipLine and FinishLine each treat it specially.
 */
using Pembra.Rpc;

namespace Pembra;

/// <param name="isWin">The boss has fallen.</param>
/// <param name="isHelper">It was a guild mate's.</param>
public record RaidBattleEndDataModel(
    BattleResultModel rewardResult, int bossDamagePts, bool isWin, bool isHelper, int bossLv, bool firstHalf, int GuildScore);

/// <summary>The result of an attack on a raid boss, line by line; last comes its card, or the offer to share it with the guild.</summary>
public class RaidBattleEndView : LinesEndView, IHardwareBackButtonHandler
{
    const float CardFade = 0.2f, CardDelay = 1.5f, CardBand = 290;

    public Text BossLevelValue = null!, DamageValue = null!, HalfRankValue = null!, TotalRankValue = null!;
    public Text GuildContributeValue = null!, CardNameValue = null!;
    public LocText HalfRankTxt = null!;
    public SceneObject MonsterHolder = null!;
    public Button ShareBossBtn = null!;
    public CanvasGroup BossLevelArea = null!, DamageArea = null!, HalfRankArea = null!, TotalRankArea = null!;
    public CanvasGroup GuildContributeArea = null!, CardArea = null!, ShareBossArea = null!, BasicGroup = null!;

    RaidBattleEndDataModel Model = null!;
    RewardBGAnim rewardBG = null!;
    SceneObject? cardFlash;

    public static RaidBattleEndView ShowRaidBattleEndView(RaidBattleEndDataModel model) =>
        PopupManager.Open<RaidBattleEndView>("UI/Battle/RaidBattleEndView", view => view.Setup(model));

    public void Setup(RaidBattleEndDataModel model)
    {
        Model = model;
        // Without a raid model an empty one supplies the ranks and states.
        var raidModel = RaidEventManager.Instance.RaidModel ?? new();
        BossLevelValue.text = $"{model.bossLv}";
        DamageValue.text = "+" + Numbers.Amount(model.bossDamagePts);
        HalfRankTxt.SetLocale(model.firstHalf ? "raid_battle_end_first_rank" : "raid_battle_end_last_rank");
        HalfRankValue.text = EventStateModel.PlaceText(model.firstHalf ? raidModel.PhaseFirstRank : raidModel.PhaseLastRank);
        TotalRankValue.text = EventStateModel.PlaceText(raidModel.PhaseFullRank);
        GuildContributeValue.text = "+" + Numbers.Amount(model.GuildScore);
        // Has to run before initShowAreas, which leaves the card line out if no name came back.
        CardNameValue.text = FinalHitRewardDialog.ShowCard(model.rewardResult, MonsterHolder);

        rewardBG = SceneObjectHelper.CreateUI<RewardBGAnim>("UI/Battle/RewardBGAnim", Node)!;
        rewardBG.Node.AnchoredY = CardArea.Node.AnchoredY - CardBand / 2;
        rewardBG.Node.MoveToBack();
        // Stays off until Play or Skip switches it on.
        rewardBG.Node.SetActive(false);
        rewardBG.SetRectHeight(CardBand);
        ShareBossBtn.Click += onShare;
        bool isOpenToGuild = raidModel is { BossShareState: RaidBossShareState.AllowButNotShare, BossState: RaidBossState.Living };
        bool hasGuild = !string.IsNullOrEmpty(Player.Instance.GuildId);
        // Sharing is for the boss's own finder in a guild, with the boss still living and not yet
        // shared. It requires that there was no win and the card requires one, so the two lines
        // never appear together.
        initShowAreas(canShare: !model.isHelper && !model.isWin && hasGuild && isOpenToGuild);
    }

    public void OnHardwareBackButtonPressed() { }

    protected override void StartLine(CanvasGroup line)
    {
        // The card takes about 2.2 s: 1.5 s of waiting, 0.2 s for the other lines to fade, 0.3 s
        // for the band to open and 0.2 s of flash. FinishLine then shows it at full opacity.
        if (line == CardArea) CallAfter(CardDelay, doMonsterRewardsAnimation);
        else base.StartLine(line);
    }

    protected override void SkipLine(CanvasGroup line)
    {
        // This already shows the card and moves currentIdx on, so the test below goes by the line
        // passed in and not by LineUnderWay.
        base.SkipLine(line);
        if (line != CardArea) return;

        BasicGroup.Alpha = 0;
        // Also kills a band that is still opening, whose callback would otherwise create a flash
        // and finish a line once more.
        rewardBG.Skip();
        NotificationCenter.RaiseSkipBattleMonsterReward();
    }

    protected override void FinishLine()
    {
        // Null for lines before the card, and for a card skipped before its flash.
        cardFlash?.Destroy();
        base.FinishLine();
    }

    protected override void Leave() => PopupManager.RemoveDialog(this);

    void initShowAreas(bool canShare)
    {
        (CanvasGroup Area, bool Shows)[] lines =
        [
            (BossLevelArea, true), (DamageArea, true), (HalfRankArea, true), (TotalRankArea, true), (GuildContributeArea, Model.isHelper),
            (CardArea, Model.isWin && CardNameValue.text != ""), (ShareBossArea, canShare),
        ];
        // Areas left out are switched off, not just transparent.
        foreach (var (area, shows) in lines) area.Node.SetActive(shows);
        Reveal(lines.Where(line => line.Shows).Select(line => line.Area));
    }

    void doMonsterRewardsAnimation()
    {
        NotificationCenter.RaiseShowBattleMonsterReward();
        seq = BasicGroup.TweenAlpha(0, CardFade).OnComplete(() => rewardBG.Play(() =>
        {
            cardFlash = SceneObjectHelper.CreateUI("UI/Battle/CardFlash", Node, Node.ToLocal(MonsterHolder.Position));
            MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
            CallAfter(CardFade, FinishLine);
        }));
    }

    // Until its line has faded in, a tap there is a tap like any other.
    void onShare()
    {
        if (LineUnderWay != null) onBack();
        else RaidEventManager.Instance.ShareRaidBossToGuild(() =>
        {
            // The answer may arrive after the dialog has gone.
            if (!this.IsAlive()) return;
            ShareBossArea.Node.SetActive(false);
            // Closes the dialog if the prompt is already up.
            onBack();
        });
    }
}
