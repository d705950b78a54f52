using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Wb;

namespace Pembra.Tests;

public sealed class WorldBossJourney
{
    static WorldBossInfo Info => WorldBossEventManager.Instance.LastBossInfo!;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Each_boss_makes_its_entry_and_a_broken_charge_enrages_it(int turn)
    {
        using var play = DailyTaps.Start();
        for (int turns = 0; turns < turn; turns++) play.SkipToWorldBoss();
        Edit(play, boss =>
        {
            boss.Level = 3;
            boss.Hp = 6_000_000_000;
        });
        play.OpenDaily().Tap("WorldBossTab").Find<DramaScreen>();
        string name = $"boss-{Info.BossId}";
        play.ReadToTheEnd().Until(() => play.CanTap("StartWorldBossBattleBtn")).Wait(0.5f).Look($"{name}-tab");

        Attack(play).Wait(1.4f).Look($"{name}-entry").Wait(1.4f).Look($"{name}-roar");
        var boss = BossOf(play);
        Assert.True(play.Sees("X2400"));
        play.Tap("autoToggle").Until(() => boss.GetCurrentSkill() != null, 20).Wait(0.65f).Look($"{name}-fight");
        play.Until(() => boss.BossState == WorldBossState.Crazy_Prepare, 200).Wait(1).Look($"{name}-charge");
        play.Until(() => !BattleManager.Instance.BattleLocked);
        ActionBuffHelper.Hurt(boss, "", 1, boss.WorldBossInterruptHP);
        play.UntilSees("Broken!").Until(() => boss.BossState == WorldBossState.Crazy, 60).Wait(0.9f).Look($"{name}-rage");
        play.Wait(28).Until(() => boss.CurrentState == MonsterActionState.Cast_SkillAction, 5); // its timetable has begun again

        play.Find<WorldBossBattleEndView>(90);
        int damage = boss.GetBossDamageData();
        play.Wait(3).Look($"{name}-result").TapSky().UntilSees("Your team rests").Look($"{name}-rests").AssertBooksAgree();
        Assert.InRange(Info.Rank!.Score, damage * 98 / 100, damage); // shots that are still flying at the end don't count
        Assert.Equal(1, Info.Rank.BossLevel);
        Assert.InRange(Info.CurBossHp, uint.MaxValue, 6_000_000_000 - Info.Rank.Score);
        Assert.Equal(GameErrorCodes.BannedFromWorldBoss, Start(play));

        play.SkipTime(TimeSpan.FromHours(1)).Until(() => play.CanTap("StartWorldBossBattleBtn"));
    }

    [Fact]
    public void A_charge_that_nobody_breaks_wipes_the_team_out()
    {
        using var play = AtBoss(boss =>
        {
            boss.Level = 1;
            boss.Hp = 7_000_000;
        });
        var boss = BossOf(Attack(play).Tap("SkipBtn"));
        play.Until(() => boss.BossState == WorldBossState.Crazy_Prepare, 200);
        foreach (var unit in MonsterManager.Instance.LeftMonsters.Values) unit.DisableCommonAction();

        play.Until(() => boss.BossState == WorldBossState.KILL_ALL, 11).Wait(1.4f).Look("boss-doom").Find<WorldBossBattleEndView>();

        Assert.Empty(MonsterManager.Instance.LeftMonsters);
    }

    [Fact]
    public void The_last_blow_pays_lifts_the_cool_down_and_the_next_level_rises()
    {
        using var play = AtBoss(boss =>
        {
            boss.Level = 2;
            boss.Hp = 3000;
            boss.CountedUntil = boss.CountedUntil + 200;
        });
        var boss = BossOf(Attack(play).Tap("SkipBtn"));
        play.Until(() => !boss.Model.IsActive, 60).Wait(0.3f).Look("boss-falls").PlayOn(play.Shows<WorldBossBattleEndView>).Wait(3).Look("boss-won");

        play.TapSky().UntilSees("The last blow was yours").Tap("Button1").UntilSees("The next boss rises").Wait(0.5f).Look("boss-dead");
        Assert.Contains(play.Account.Mail.Values, mail => mail.Reason == ChangeReason.WorldBossLevelReward);
        Assert.Equal(GameErrorCodes.WorLdBossHasBeenKilled, Start(play));

        play.SkipTime(TimeSpan.FromMinutes(5)).Until(() => play.CanTap("StartWorldBossBattleBtn"));
        Assert.Equal(3, Info.CurBossLevel);
    }

    [Fact]
    public void A_battle_that_ends_after_the_prizes_gives_its_energy_back()
    {
        using var play = AtBoss(boss =>
        {
            boss.Level = 2;
            boss.Hp = 3000;
        });
        int energy = play.Console.CurrentEnergy;
        var boss = BossOf(Attack(play).Tap("SkipBtn"));
        int cost = energy - play.Console.CurrentEnergy;
        Assert.True(cost > 0);
        energy = play.SkipTo(WorldBosses.PaidAt(play.Server.Get<Calendar>().WorldBoss())).Console.CurrentEnergy;

        play.Until(() => !boss.Model.IsActive, 60).UntilSees("gone to sleep meanwhile").Wait(0.5f).Look("boss-too-late").Tap("Button1");
        play.Find<RoutineEventScreen>();
        Assert.Equal(energy + cost, play.Console.CurrentEnergy);
        play.AssertBooksAgree();
    }

    [Fact]
    public void The_others_wear_it_down_too_much_damage_is_cut_and_both_ranks_are_paid_by_mail()
    {
        using var play = AtBoss();
        var player = play.Other(play.Account.Id);
        var turn = play.Server.Get<Calendar>().WorldBoss();
        var level = Info.CurBossLevel;
        var guilds = play.Server.Get<Store>().Transact(play.Server.Get<Guilds>().All);
        Assert.Contains(guilds, guild => player.Try(Methods.Guild.JoinGuild_MethodName, new() { ["gId"] = guild.Id }).Success);

        string key = player.Call<WorldBossBeforeTap>(StartTapWorldBoss_MethodName, new() { ["l"] = level, ["pi"] = 0 }).SecretKey!;
        play.SkipTime(TimeSpan.FromSeconds(2));
        Dictionary<string, object?> report = new() { ["secretKey"] = key, ["hurtPoint"] = 5_000_000_000, ["helperUId"] = "" };
        Assert.InRange(player.Call<WorldBossTap>(EndTapWorldBoss_MethodName, report).HurtPoint, 1, 100_000);
        Assert.Equal(GameErrorCodes.PreconditionFail, player.Refusal(EndTapWorldBoss_MethodName, report));

        play.SkipTo(turn.End + 60).UntilSees("The next boss rises").Look("boss-asleep");
        Assert.True(Info.CurBossLevel > level);
        int place = Info.Rank!.Rank + 1;
        Assert.Equal(GameErrorCodes.WorLdBossHasBeenEnd, Start(play));
        play.Tap("RewardBtn").Wait(0.6f).Look("boss-prizes").Back().Tap("MoreRanksBtn").Wait(0.5f).Look("boss-ranking");
        var face = play.All<WorldBossRankItemRender>().First(cell => !cell.IsOwn && play.CanTap(cell.Node)).AvartarHolder.Node;
        play.TapAt(face.ToWorld(face.Rect.Min + face.Size / 2)).Find<FriendDetailScreen>();
        play.Tap("BackBtn").Tap("FullGuildRanksToggle").Wait(0.5f).Look("boss-guilds");
        play.Tap(play.All<WorldBossRankItemRender>().First(cell => !cell.IsOwn && play.CanTap(cell.Node)).Node).Find<GuildDetailsScreen>();

        play.SkipTo(turn.Over + 60).Restart();
        var reasons = play.Account.Mail.Values.Select(mail => mail.Reason).ToList();
        Assert.Single(reasons, ChangeReason.WorldBossLevelReward);
        Assert.Equal($"mail_worldboss_rank;{place}",
            play.Account.Mail.Values.Single(mail => mail.Reason == ChangeReason.WorldBossPersonalRankingReward).Parameter);
        Assert.Single(reasons, ChangeReason.WorldBossGuildRankingReward);
    }

    [Fact]
    public void Failed_calls_leave_the_tab_alive()
    {
        using var play = DailyTaps.Start().SkipToWorldBoss().OpenDaily().Tap("WorldBossTab");
        play.Find<DramaScreen>();
        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, RecordWatchedDramaWb_MethodName);
        play.ReadToTheEnd().Tap("Button1").Until(() => play.CanTap("homeBtn") && play.CanTap("RewardBtn"));

        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, WbInfo_MethodName);
        var turn = play.Server.Get<Calendar>().WorldBoss();
        play.SkipTo(turn.End + 1).UntilSees("The next boss rises").Wait(3);
        Assert.False(play.CanTap("Button1"));

        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, WbInfo_MethodName);
        play.Tap("RoutineTab").Tap("WorldBossTab").Tap("Button1").UntilSees("The next boss rises").SkipTo(turn.Over + 60).Find<DramaScreen>();
    }

    [Theory]
    [InlineData("09:59:59", WorldBossEventPhase.None, null, null)]
    [InlineData("10:00:00", WorldBossEventPhase.InBattle, "10", null)]
    [InlineData("12:00:00", WorldBossEventPhase.InBattle, "10", null)]
    [InlineData("12:00:01", WorldBossEventPhase.Balance, "10", "20")]
    [InlineData("22:29:59", WorldBossEventPhase.Balance, "20", null)]
    [InlineData("22:30:00", WorldBossEventPhase.None, null, null)]
    public void The_phase_follows_the_windows(string time, WorldBossEventPhase phase, string? current, string? next)
    {
        using var play = Play.Start();
        List<WbSettingsConfig> windows =
            [.. new[] { 10, 20 }.Select(hour => new WbSettingsConfig { DescId = $"{hour}", Start = $"2027-03-10 {hour}:00", End = $"2027-03-10 {hour + 2}:00" })];
        windows.ForEach(window => window.postLoad());

        var status = WorldBossEventManager.GetWorldBossConfig(ZonedDateTime.ParseWithServerZone($"2027-03-10 {time}"), windows);

        Assert.Equal((phase, current, next), (status.Phase, status.Config?.DescId, status.NextComingConfig?.DescId));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(2_000_000, 1, 0.8f)]
    [InlineData(5_000_000, 2, 1)]
    [InlineData(6_000_000, 3, 0.4f)]
    [InlineData(10_001_000_000, 4001, 0.4f)]
    public void Health_is_cut_into_bars(long hp, int bars, float fill)
    {
        var data = WorldBossHPHelper.UpdateBossCurrentHP(hp);
        Assert.Equal((bars, fill), (data.bossUnitNum, data.bossCurrentHPPercent));
    }

    static Play AtBoss(Action<WorldBossLife>? change = null)
    {
        var play = DailyTaps.Start(prepare: server => server.Edit(player => player.WorldBossDramas = ["5001", "5002", "5003"])).SkipToWorldBoss();
        if (change != null) Edit(play, change);
        return play.OpenDaily().Tap("WorldBossTab").Until(() => play.CanTap("StartWorldBossBattleBtn"));
    }

    static void Edit(Play play, Action<WorldBossLife> change) =>
        play.Server.Get<Store>().Transact(() => change(play.Server.Get<WorldBosses>().Of(play.Server.Get<Calendar>().WorldBoss())));

    static Play Attack(Play play) => play.Tap("StartWorldBossBattleBtn").TakeTeam().Until(play.Shows<WorldBossEnterView>);

    static WorldBossComponent BossOf(Play play) => play.Until(() => World.Find<WorldBossComponent>() is { InBattle: true }).Find<WorldBossComponent>();

    static GameErrorCodes Start(Play play) =>
        play.Other(play.Account.Id).Refusal(StartTapWorldBoss_MethodName, new() { ["l"] = Info.CurBossLevel, ["pi"] = 0 });
}
