/*
 * Leads a player to an endless, world boss or raid battle whose start fails twice, first because a
 * download breaks off and then because the server refuses. After each failure the player must be
 * able to set out again, and the third try has to reach the battle. The content comes from a
 * served copy whose bundle folder can be moved away and back, and the hired monster in the party
 * makes the download necessary.
 */
using Pembra.Bench;
using Pembra.Rpc;

namespace Pembra.Tests;

/// <summary>What an event's battle does when it can't start.</summary>
public sealed class BattleStartJourney : IDisposable
{
    readonly ServedCopy served = new();

    public void Dispose() => served.Dispose();

    [Theory]
    [InlineData("EndlessTab", "AttackBtn", Methods.Routine.EndlessStartBattle_MethodName)]
    [InlineData("WorldBossTab", "StartWorldBossBattleBtn", Methods.Wb.StartTapWorldBoss_MethodName)]
    [InlineData("", "RaidBtn", Methods.Event.StartTapRaidBoss_MethodName)]
    public void After_a_failed_download_and_a_refused_start_the_player_chooses_again(string dailyTab, string attackBtn, string startMethod)
    {
        using var play = Start();
        // The raid has no tab in the daily screen; its boss has to be searched for first.
        if (dailyTab == "") SearchBoss(play);
        else play.OpenDaily().Tap(dailyTab);
        ToHelpers();
        string bundles = served.PathOfDownload("bundles"), away = bundles + ".away";
        // Without the folder the download fails, and with it back the same battle can load.
        Directory.Move(bundles, away);
        play.TapHelper().PlayOn(play.Shows<GenericDialog>).Wait(0.5f).Look($"start-failed-{attackBtn}").Tap("Button1").Wait(1);
        Directory.Move(away, bundles);

        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, startMethod);
        TapPicked().Until(() => play.CanTap("Button1"), 60).Tap("Button1").Wait(2).Look($"start-refused-{attackBtn}");
        // The events differ in where a refusal leaves the player: back at the attack button, or
        // still at the list of helpers.
        if (play.CanTap(attackBtn))
        {
            ToHelpers();
            play.TapHelper();
        }
        else TapPicked();
        play.Find<BattleHUD>(60);

        // The helper is still picked, so that one more tap sets out.
        Play TapPicked() => play.Tap(play.All<FriendAssistantItemRender>().Single(cell => cell.PickedMark.IsActive).NameTxt.Node);

        void ToHelpers() => play.Tap(attackBtn).Tap("GoBattleBtn").Find<FriendAssistantItemRender>();
    }

    Play Start() => Play.Start(server =>
    {
        server.Level(20);
        server.Energy(60);
        string hired = server.Monster("101", 40); // has to be downloaded
        server.Edit(player =>
        {
            player.Parties[0] = [hired];
            player.WorldBossDramas = ["5001", "5002", "5003"];
        });
    }, content: served.Folder);

    static void SearchBoss(Play play)
    {
        play.SkipToEvent(EventType.Raid).EnterEvent().Tap("SearchBtn").Tap("Button2").Until(play.Shows<AriseRaidBossView>);
        // The boss's own view is closed to get to the screen that has the raid button.
        play.Tap("AriseRaidBossView/CancelBtn").Wait(1);
    }
}
