using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra.Tests;

public class DuelJourney
{
    [Fact]
    public void An_opponent_is_found_beaten_threefold_and_read_in_the_records()
    {
        using var play = Play.Start(console => console.Duellist());
        play.Tap("CaptainBtn").UntilSees("Win rate --").Wait(0.5f).Look("details-own");
        play.Tap("Find a rival").Tap("Button2").UntilSees("Challenge").Wait(0.5f).Look("details-rival");
        string rival = play.Find<FriendDetailScreen>().Summary.PlayerId;
        play.Other(rival).Edit(console => console.Account.Cards.Keys.ToList().ForEach(card => console.MonsterLevel(card, 45)));
        var before = play.Account;
        var energy = play.Console.CurrentEnergy;

        play.Tap("PvPBtn").Tap("MultiEnergyToggle").Tap("Button2").Tap("ChallengeInput").Type(new string('龍', 17));
        Assert.Equal(new('龍', 17), play.Find<PvPChallengeScreen>().ChallengeInput.text); // in place of the words that were given
        play.Tap("StartChallengeBtn").UntilSees("Make it shorter").Tap("OK");
        play.Tap("ChallengeInput").Press(Key.SelectAll).Type(" <b>Have at you!</b> ").Look("duel-challenge").Tap("StartChallengeBtn");
        play.Find<PvPBattleLoadingView>();
        play.Wait(1.1f).Look("duel-face-off").Until(() => play.CanTap("autoToggle"), 20).Wait(4).Look("duel-battle");
        play.PlayOn(play.Shows<PvPBattleEndView>).Wait(3.6f).Look("duel-won").TapAt(default).Until(play.Shows<PvpRecordsScreen>);

        var wallet = play.Account.Wallet;
        int coins = wallet[Currency.Coin] - before.Wallet[Currency.Coin];
        Assert.Equal(3 * (200 + 20 * play.Server.Get<Levels>().Of(play.Other(rival).Account)), coins);
        Assert.Equal((wallet[Currency.Coin], wallet[Currency.PvpPoint]), (Player.Instance.Wallet.Coin, Player.Instance.Wallet[Currency.PvpPoint]));
        Assert.InRange(energy - play.Console.CurrentEnergy, 29, 30);

        play.UntilSees("<b>Have at you!</b>").Tap("Attack won").Wait(0.8f).Look("duel-timeline");
        var list = play.Find<PvpRecordDetailsView>().DetailList;
        var log = ((PvpRecordDetailModel)list.getDataProvider()[0]).StatsData;
        Assert.Equal(5, log.BattleLog.Count(entry => entry.skill == 0 && !LoggedUnit.Parse(entry.MonsterData)!.IsAttacker));
        Assert.Contains(log.BattleLog, entry => entry.skill == 1);
        Assert.Equal(log.BattleLog.Select(entry => entry.time).Order(), log.BattleLog.Select(entry => entry.time));
        Assert.Equal(log.monsterNum, log.attackMonster.Count(member => !member.EndsWith("_0")));
        list.ScrollToItemWithEffect(list.getDataProvider().Count - 1, top: false, null);
        play.UntilSees("You won in").Wait(0.6f).Look("duel-timeline-end").Tap("SummaryBtn").Wait(0.8f).Look("duel-teams");
        play.Back().Wait(0.6f).Back().Tap("RecordsList/Header").UntilSees("Catching their breath").Wait(0.4f).Look("details-resting");
        play.SkipTime(TimeSpan.FromMinutes(30)).Until(() => play.CanTap("PvPBtn"));
    }

    [Fact]
    public void A_lost_duel_with_a_friend_leads_back_to_the_friends_and_forgets_an_abandoned_one()
    {
        using var play = Play.Start(console => console.OpenPvp());
        var ann = play.NewPlayer("Ann", console => console.Duellist()).Befriend(play.Other(play.Account.Id));
        ann.Edit(console => console.Edit(player => player.PvpBacks[Standings.DefenceTeam] = ["2"]));
        play.Restart().OpenFriends().Tap("Ann").UntilSees("Challenge").Wait(0.4f).Look("details-deadly").Tap("PvPBtn").Tap("StartChallengeBtn");
        play.Until(() => BattleManager.Exists && MonsterManager.Instance.LeftMonsters.Count == 2, 60);
        Assert.Contains(ann.Account.Cards["2"].DescId, BattleManager.Instance.GetTeamDesID(BattleSide.RIGHT)); // her assistant
        ((WaveBattle)BattleManager.Instance.GetCurrentBattle()!).CloseBattle();
        Game.ShowHome();

        play.SkipTime(TimeSpan.FromMinutes(4)).OpenFriends().Tap("Ann").Tap("PvPBtn").Tap("StartChallengeBtn");
        play.Until(() => play.CanTap("autoToggle"), 20);
        ((WaveBattle)BattleManager.Instance.GetCurrentBattle()!).KillBattle();
        play.Until(play.Shows<PvPBattleEndView>).Wait(3.6f).Look("duel-lost").TapAt(default).Until(play.Shows<ShowMyFriendsScreen>);

        var record = Assert.Single(ann.Call<BattleRecordList>(GetBattleRecords_MethodName).Records!);
        Assert.Equal((BattleRecordType.DefendWin, "May the fluffiest win!"), (record.Type, record.Declaration));
        var log = PVPStatsData.Read(ann.Call<string>(GetBattleDetail_MethodName, new() { ["battleId"] = record.BattleId }))!;
        Assert.DoesNotContain(log.BattleLog, entry => entry.skill == 0);
    }

    [Fact]
    public void Being_beaten_shows_in_badge_coins_and_records_and_a_forged_log_does_no_harm()
    {
        using var play = Play.Start(console => console.Duellist()).UntilListening();
        int coins = Player.Instance.Wallet.Coin;
        var forger = play.NewPlayer("Mallory", console => console.Duellist());
        foreach (string log in new[] { "{", """{"bt":9,"b":[null,{"d":"13_1"},{"t":1e30,"d":"13_1_5_0"},{"d":"999_1_5_0"}],"am":["x"]}""" })
            forger.Duel(play.Account.Id, BattleResultType.Lose, "Rude words", log);
        play.Console.BeAttacked();
        play.Until(() => Player.Instance.Wallet.Coin < coins && AlertManager.Instance.ExistsAlertForId(PVPManager.ChallengedAlertKey));
        Assert.Equal(play.Account.Wallet[Currency.Coin], Player.Instance.Wallet.Coin);

        play.Tap("CaptainBtn").Tap("RecordBtn").UntilSees("Defence lost").Wait(0.4f).Look("duel-records");
        Assert.False(AlertManager.Instance.ExistsAlertForId(PVPManager.ChallengedAlertKey));
        play.Tap("Cell0").Wait(0.8f).Look("duel-timeline-defence").Back();
        play.Tap("Cell1").Tap("ReportBtn").Tap("Button2").UntilSees("Reported").Tap("OK").Wait(0.6f);
        Assert.Single(play.Find<PvpRecordDetailsView>().DetailList.getDataProvider());
        Assert.False(play.Sees("Rude words"));
        play.Back().Tap("Cell2").UntilSees("spilled tea");
        Assert.Equal(1, SceneManager.Instance.sceneCanvas.Alpha);

        forger.Call(Methods.User.DeleteAccount_MethodName);
        play.Back().Wait(0.6f).Back().Tap("RecordBtn").UntilSees("Former Keeper");
    }

    [Fact]
    public void A_team_defends_with_all_that_it_attacks_with_and_the_search_counts_its_slots()
    {
        using var play = Play.Start(console =>
        {
            console.Duellist(level: 80);
            foreach (var kind in GameConfig.MonsterMap.Where(kind => kind.Album && kind.MaxLevel == 50)) console.Monster(kind.DescId, 50);
        });
        var me = play.Other(play.Account.Id);
        me.Call(Methods.Card.AutoSetEntanglementsForAllMainTeam_MethodName);
        play.Restart();

        var attackers = Player.Instance.Team.GetTeam(0, TeamType.pvp, isClone: false);
        var defenders = play.NewPlayer("Ann", console => console.Duellist())
            .Call<TeamBattleData>(PrepareDirectBattle_MethodName, new() { [PrepareDirectBattle_Param_opponentId] = me.Id })
            .MonsterBattleDataList!.ConvertAll(MonsterModel.CreateRPCMonster);
        Assert.Contains(attackers, card => card.GetAbilities(getActiveFlag: true).Exists(ability => ability.IsEquipAbility));
        Assert.Equal(attackers.Select(card => card.GetOpenAbilityList()), defenders.Select(card => card.GetOpenAbilityList()));
        Assert.InRange(play.Server.Get<Standings>().Attack(play.Account) / (double)attackers.Sum(card => card.GetStrength()), 0.95, 1.05);
    }

    // Wide enough for any luck; "./workbench measure duels" looks closer.
    [Fact]
    public void A_sound_team_neither_always_wins_nor_mostly_loses()
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(30)); // by when teams have come to this level
        var chance = new Chance(1);
        Assert.InRange(Enumerable.Range(0, 30).Count(_ => DuelMeasure.Fight(play, level: 75, chance).Won == true), 9, 25);
    }

    [Fact]
    public void The_unlock_notice_forms_the_teams()
    {
        using var play = Play.Start();
        bool unlocked = false;
        PVPManager.CheckUnlockPvP(() => unlocked = true);
        play.Wait(0.6f).Look("duel-unlock").Tap("OK").Until(() => unlocked);
        Assert.Equal([play.Account.AvatarCardId], play.Account.PvpParties[Standings.DefenceTeam]);
    }
}
