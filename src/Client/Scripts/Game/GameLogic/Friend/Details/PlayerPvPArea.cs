/*
 * Shows a player's duel summary and either a challenge button or the reason why there is none. The
 * profile screen calls renderPvPArea whenever it draws new details; that hides the optional parts
 * and turns on those that fit the viewer and the opponent's ChallengeState. If the opponent is in
 * battle or resting, Frame keeps calling CountDown until the time has passed and the button takes
 * the text's place.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The part of a player's page that tells how they duel, and whether they can be challenged now.</summary>
public class PlayerPvPArea : Component
{
    public Text PvPInfo = null!, RateInfo = null!, PvPDisableTxt = null!;
    public Button PvPBtn = null!, RecordBtn = null!, SearchBtn = null!, TipBtn = null!;
    public LocImage PvPImage = null!;

    PvpSummary pvp = new();
    /// <summary>
    /// The first is the moment when the wait ends, in toUnixTime's scale, and zero means that no
    /// countdown runs. The second is the remainder seen last.
    /// </summary>
    long opponentCdTime, shownSeconds;

    public FriendDetailScreen Screen { get; set; } = null!;

    protected override void Created()
    {
        PvPBtn.Click += Challenge;
        RecordBtn.Click += OpenRecords;
        SearchBtn.Click += () => SocialManager.Instance.DoSearch(found =>
        {
            if (this.IsAlive()) Screen.ShowOpponent(found);
        });
        TipBtn.Click += () => IntroView.Show(LocManager.DialogString("pvp_detail_title"), LocManager.DialogString("pvp_detail_desc"));
    }

    protected override void Frame()
    {
        if (opponentCdTime > 0) CountDown();
    }

    public void renderPvPArea()
    {
        Node.SetActive(PVPManager.EnablePVP());
        if (!Node.ActiveSelf) return;

        pvp = Screen.FriendDetails.PvpSummary ?? new();
        // Stops a countdown left from the previous drawing, which would otherwise bring up the
        // button over the new state.
        opponentCdTime = 0;
        PVPManager.ParsePvPSummary(pvp, out string summary, out string rate);
        PvPInfo.text = summary;
        RateInfo.text = rate;
        // The area is drawn repeatedly, and the branches below only switch parts on, so everything
        // starts hidden.
        foreach (var part in new[] { PvPBtn.Node, RecordBtn.Node, PvPDisableTxt.Node, PvPImage.Node }) part.SetActive(false);

        var player = Player.Instance;
        bool hasTeam = player.Team.HasPvPTeam();
        SearchBtn.Node.SetActive(Runtime.getOrDefaultBool("client.enable.pvp.search", true) && hasTeam && player.PvpSwitchOn);
        // The viewer's own obstacles come first: without a team, or with duels switched off, even
        // their own page explains this instead of offering the records.
        if (!hasTeam) Explain("pvp_locked_info");
        else if (!player.PvpSwitchOn) Explain("pvp_off_detail_info");
        else if (Screen.IsSelf) RecordBtn.Node.SetActive(true);
        else ShowChallengeState();

        if (Screen.OpenRecord) OpenRecords();
    }

    void ShowChallengeState()
    {
        switch (pvp.ChallengeState)
        {
            case ChallengeState.Ready: ShowPvPButton(); break;
            case ChallengeState.OpponentInVoyage: Explain("RPCError_12012"); break;
            case ChallengeState.OpponentTeamLimit: Explain("RPCError_12013"); break;
            case ChallengeState.OpponentLevelLimit: Explain("RPCError_12014"); break;
            case ChallengeState.OpponentIsShuraLimit: Explain("RPCError_12017"); break;
            case ChallengeState.OpponentNotShuraLimit: Explain("RPCError_12018"); break;
            case ChallengeState.OpponentInBattleLimit or ChallengeState.OpponentInRestLimit:
                opponentCdTime = pvp.OpponentCdTime;
                // No remainder before the end is negative, so the first CountDown is sure to write
                // its text.
                shownSeconds = -1;
                // Called at once so that the text doesn't wait for the next frame; a time already
                // past brings up the button directly.
                CountDown();
                break;
        }
    }

    void Explain(string key, params object?[] replacements)
    {
        PvPDisableTxt.Node.SetActive(true);
        PvPDisableTxt.text = VLoc.T2("dialog", key, replacements);
    }

    void ShowPvPButton()
    {
        PvPDisableTxt.Node.SetActive(false);
        PvPBtn.Node.SetActive(true);
        if (pvp.RivalRankState is RivalRankState.Common or RivalRankState.Invalid) return;

        PvPImage.Node.SetActive(true);
        // The key contains the enum member's name, so renaming a member changes which image is
        // looked up.
        PvPImage.SetLocaleKey($"pvp_{pvp.RivalRankState}");
        PvPImage.SetNativeSize();
    }

    /// <summary>
    /// With the end at 1000 and the clock at 940 the text is written for 60. Further frames at 940
    /// change nothing, and at 941 it is written for 59.
    /// </summary>
    void CountDown()
    {
        long left = opponentCdTime - GameTimeZoneInfo.Current.now().toUnixTime();
        if (GameTimeZoneInfo.HasPassed(opponentCdTime))
        {
            opponentCdTime = 0;
            ShowPvPButton();
        }
        else if (left != shownSeconds) Explain("pvp_opponent_cooldown_limit_info", "time", BattleManager.GetFormatTime((int)left));
        shownSeconds = left;
    }

    void Challenge()
    {
        // Name and level come from the fetched details, because Screen.Summary may hold only the
        // id.
        var opponent = Screen.FriendDetails.Summary!;
        PvPChallengeScreen.Show(new(Screen.Summary.PlayerId, opponent.Name, opponent.Level, Screen.PvpFrom));
    }

    void OpenRecords()
    {
        Screen.PushScreen(FriendSceneType.Pvp_Records_SCREEN); // it has this number in every scene
        AlertManager.Instance.RemoveAlertById(PVPManager.ChallengedAlertKey, 1);
    }
}
