using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Tests;

public sealed class GuildRaidJourney
{
    const string SimulatedGuild = "9012";

    static RaidStateModel Raid => GuildRaidEventManager.Instance.RaidModel!;

    [Fact]
    public void A_leader_finds_a_boss_and_attacks_until_it_falls_and_its_level_comes_by_mail()
    {
        using var play = AsLeader();
        Enter(play).UntilSees("Old Meander appears in").Look("guild-raid-clear");
        play.Tap("GuildRaidButton").UntilSees("Escapes in").Wait(1).Look("guild-raid-found");
        int full = Raid.CurrentBossHp, energy = play.Account.Energy.Count;

        Attack(play).Find<GuildRaidSplashActionUI>(seconds: 40);
        play.Wait(0.6f).Look("guild-raid-critical").Until(() => !play.Shows<GuildRaidSplashActionUI>()).Wait(0.43f).Look("guild-raid-darts");
        play.Wait(0.2f).Look("guild-raid-hit").Until(() => play.Find<GuildRaidBattle>().maskEffectImage.Node.IsActive);
        play.Wait(0.3f).Look("guild-raid-blow");
        ToResult(play).UntilSees(Numbers.Amount(Stored(play).Boss.Hp)).Look("guild-raid-lost");
        Leave(play).AssertBooksAgree();
        Assert.InRange(Raid.CurrentBossHp, 1, full - 1);
        Assert.Equal(energy - 6, Player.Instance.PlayerEnergyData.EnergyData.Count);

        while (Stored(play).Boss.Hp > 0)
        {
            Attack(play).Wait(2).Tap("skipBtn").Look("guild-raid-skipping");
            if (Stored(play).Boss.Hp == 0) play.Until(play.Shows<BattleWinAnim>).Wait(0.6f).Look("guild-raid-falling");
            Leave(ToResult(play).Look("guild-raid-won"));
        }
        play.Look("guild-raid-notice").Reply("The Lv1 boss has been defeated").Tap("RewardBtn").UntilSees("Beaten").Wait(1).Look("guild-raid-prizes");
        Assert.Equal([1], play.All<GuildRaidRewardItemRender>().Where(row => row.PassedGo.IsActive).Select(row => row.BossLevel));
        Assert.Equal(full, Raid.AccumulatedHp);
        Assert.InRange(play.Account.Deeds[Deed.GuildRaidAttacked], 3, 4);

        play.FromMore("MailBoxBtn").UntilSees("Your guild has beaten the boss of level 1").Look("guild-raid-mail");
        var prize = play.Account.Mail.Values.Single(mail => mail.Reason == ChangeReason.GuildRaidLevelReward);
        Assert.Equal(GameConfig.GuildRaidBossMap.findById("1")!.LevelReward, prize.Reward);
    }

    [Fact]
    public void A_plain_member_sees_the_others_fell_bosses_and_how_all_rank()
    {
        using var play = EventTaps.StartDuring(GuildTaps.GuildRaid, GuildTaps.Wealthy).TapEventBanner();
        play.UntilSees("Join a guild").Wait(0.5f).Look("guild-raid-no-guild");
        play.Me().Approach(SimulatedGuild);
        play.Wait(3).Tap("homeBtn").TapEventBanner().ReadTo("hat").ReadToTheEnd().Until(play.Shows<GuildRaidMainView>).Wait(1);
        Assert.DoesNotContain(play.Account.Mail.Values, mail => mail.Reason == ChangeReason.GuildRaidLevelReward); // those fell before they came
        var level = Raid.HighestLevelReached;
        var wounded = false;
        for (int looks = 0; looks < 40 && Raid.HighestLevelReached < level + 2; looks++)
        {
            play.SkipTime(TimeSpan.FromMinutes(3)).Tap("GuildRaidMainView/BackBtn").Wait(0.5f);
            Assert.Equal(Raid.BossState == RaidBossState.Living, play.CanTap("GuildRaidButton"));
            wounded |= play.Find<GuildRaidMainView>().BossHpProgressBar.Value is > 0 and < 1;
        }
        Assert.True(wounded);
        Assert.Equal(2, play.Account.Mail.Values.Count(mail => mail.Reason == ChangeReason.GuildRaidLevelReward));

        play.Tap("RankBtn").UntilSees("Damage 0").Wait(0.5f).Look("guild-raid-members").Tap("Cell0/NameTxt").Find<FriendDetailScreen>();
        play.Wait(0.5f).Back().Tap("GuildsTab").UntilSees(Numbers.Amount(Stored(play).Damage.Values.Sum())).Look("guild-raid-guilds");
        var scores = play.Me().Call<WbGuildRankingInfo>(GetGuildTotalRankingList_MethodName).Ranks!.ConvertAll(guild => guild.Score);
        Assert.Equal(scores.OrderDescending(), scores);
        string best = ((GuildRaidRankItemRender)play.Find<GuildRaidRankScreen>().FullRanksList.CellAtIndex(0)!).GuildModel!.Id!;
        Assert.Equal(best, play.Tap("Cell0/NameTxt").Wait(1).Find<GuildDetailsScreen>().GuildDetails!.Summary.GuildId);

        play.Back().FromMore("GuildBtn").Tap("ActivityTab").Tap("RankBtn").UntilSees("Damage 0").SkipTo(play.CurrentEvent().Over + 1);
        play.Tap("GuildsTab").Reply("The event is over").UntilSees("Tell me of shared bosses");
    }

    [Fact]
    public void A_boss_escapes_the_next_comes_by_itself_and_the_event_ends_under_the_players_eyes()
    {
        using var play = AsLeader();
        Enter(play).Tap("GuildRaidButton").UntilSees("Escapes in").Tap("GuildRaidButton").UntilSees("Attack");
        play.SkipTo(Stored(play).Boss.EscapesAt + 1).UntilSees("Search").Look("guild-raid-escaped");
        play.Tap("homeBtn").TapEventBanner().Reply("The Lv1 boss has escaped");

        play.SkipTo(Stored(play).NextBossAt - 1).UntilSees("Escapes in").Tap("IntroBtn").Wait(0.5f).Look("guild-raid-rules").Back().Wait(0.5f);
        Assert.Equal((1, RaidBossState.Living), (Raid.CurrentBossLevel, Raid.BossState));
        play.SkipTo(Stored(play).NextBossAt + 600).UntilSees("Escapes in"); // asleep while that one escaped and another came

        var turn = play.CurrentEvent();
        play.SkipTo(turn.End + 1).Wait(1.2f).UntilSees("Levels beaten").Look("guild-raid-over");
        Assert.False(play.CanTap("GuildRaidButton"));
        Assert.Equal(GameErrorCodes.EventHasBeenOver, Tap(play.Me(), 1).Code());
        play.SkipTo(turn.Over + 1).Tap("GuildRaidMainView/BackBtn").Tap("BoardTab").Tap("ActivityTab").Wait(1);
        Assert.False(play.Shows<GuildRaidMainView>());
    }

    [Fact]
    public void A_tired_player_drinks_up_and_learns_that_the_boss_fell_meanwhile()
    {
        using var play = AsLeader();
        for (int kind = 20; kind < 26; kind++) play.Console.Monster($"{kind}", level: 30);
        play.Console.Item("2");
        play.Console.Energy(3);
        Enter(play.Restart()).Tap("GuildRaidButton").UntilSees("Escapes in").Tap("GuildRaidButton").UntilSees("14/3").Wait(1).Look("guild-raid-team");
        play.Tap("GuildRaidButton").Reply("enough energy").Tap("Item2/UseOrBuyBtn").Wait(1);
        play.TapAt(new(0, -480)).Wait(0.5f).AssertBooksAgree();

        int energy = play.Account.Energy.Count;
        Assert.Equal(energy, Player.Instance.PlayerEnergyData.EnergyData.Count);
        Edit(play, guild =>
        {
            guild.Raid.Boss.State = RaidBossState.Killed;
            guild.Raid.HighestLevel = 1;
        });
        play.Tap("GuildRaidButton").Reply("has been defeated").UntilSees("Search");
        Assert.Equal(energy, play.Account.Energy.Count);
    }

    [Fact]
    public void Whoever_watches_the_boss_sees_a_mate_fell_it()
    {
        using var play = AsLeader();
        var ann = play.NewPlayer("Ann", GuildTaps.Wealthy).Approach(play.Guild().Id!, Methods.Guild.RequestJoinGuild_MethodName);
        play.Me().Call(Methods.Guild.AcceptAllRequests_MethodName);
        Enter(play.UntilListening()).Tap("GuildRaidButton").UntilSees("Escapes in");
        Edit(play, guild => guild.Raid.Boss.Hp = 1);
        Assert.True(Tap(ann, 1).Success);
        play.Reply("The Lv1 boss has been defeated").UntilSees("Search").Tap("BoardTab").UntilSees("Ann has felled the raid's boss");
    }

    [Fact]
    public void Guildmates_rally_to_an_attack_leave_the_victory_and_find_the_next_boss()
    {
        using var play = GuildTaps.Start();
        for (int kind = 20; kind < 26; kind++) play.Console.Monster($"{kind}", level: 50);
        play.Me().Approach(SimulatedGuild);
        Enter(play.SkipTime(TimeSpan.FromHours(30)).Restart()); // by then they wait for the player
        if (Raid.BossState != RaidBossState.Living) play.SkipTo(Stored(play).NextBossAt).UntilSees("Escapes in");
        var (level, full) = (Raid.CurrentBossLevel, Raid.CurrentBossHp);
        Assert.InRange(Attack(play).Look("guild-raid-rally").Find<GuildRaidBattle>().bossEntity.HPData.CurrentHP, 1, full - 1);
        Leave(ToResult(play.Tap("skipBtn")));
        while (Raid.BossState == RaidBossState.Living) Leave(ToResult(Attack(play).Tap("skipBtn")));
        Assert.Equal(play.Account.Id, Raid.KillerId);
        play.Reply($"The Lv{level} boss has been defeated").UntilSees("appears in").UntilSees("Escapes in", seconds: 60);
        Assert.Equal(level + 1, Raid.CurrentBossLevel);
        play.Tap("BoardTab").UntilSees("charges at the boss");
    }

    [Fact]
    public void A_member_who_stays_away_beyond_the_end_is_paid_for_every_level_that_fell()
    {
        using var play = GuildTaps.Start();
        play.JoinBeginners();
        Assert.Equal(0, play.SkipToEvent(EventType.GuildRaid).Me().Call<GuildRaidInfo>(GuildRaidInfo_MethodName).AccumulatedHp);
        var notes = play.Account.Mail.Values.Where(mail => mail.Reason == ChangeReason.GuildRaidLevelReward).Select(mail => mail.Parameter);
        Assert.Equal(Enumerable.Range(1, 3).Select(fallen => $"mail_guild_raid_level;{fallen}"), notes.Take(3));
    }

    [Fact]
    public void A_boss_that_the_leader_finds_appears_to_the_members_at_once()
    {
        using var play = GuildTaps.Start();
        var leader = play.NewPlayer("Ann", GuildTaps.Wealthy);
        play.Me().Approach(leader.Found("Teapots"));
        Enter(play.Restart()).UntilListening().UntilSees("appears in");
        leader.Call(LookForGuildRaidBoss_MethodName);
        play.UntilSees("Escapes in").Tap("BoardTab").UntilSees("Ann has found the boss");
    }

    [Fact]
    public void News_of_the_raid_lets_its_opening_drama_play_on()
    {
        using var play = EventTaps.StartDuring(GuildTaps.GuildRaid, GuildTaps.Wealthy);
        var leader = play.NewPlayer("Ann", GuildTaps.Wealthy);
        play.Me().Approach(leader.Found("Teapots"));
        play.Restart().UntilListening().TapEventBanner().ReadTo("hat");
        leader.Call(LookForGuildRaidBoss_MethodName);
        play.Wait(3).ReadToTheEnd().UntilSees("Escapes in").Wait(3);
        Assert.False(play.Shows<DramaScreen>());
    }

    [Fact]
    public void The_last_level_ends_the_tale_and_pays_only_once()
    {
        using var play = AsLeader();
        Enter(play);
        for (int round = 0; round < 2; round++)
        {
            Edit(play, guild => guild.Raid.HighestLevel = Math.Max(guild.Raid.HighestLevel, GuildRaidBossConfig.MaxLevel - 1));
            play.Me().Call(LookForGuildRaidBoss_MethodName);
            Edit(play, guild => guild.Raid.Boss.Hp = 1);
            Assert.Equal(1, Tap(play.Me(), GuildRaidBossConfig.MaxLevel).DataAsObject<GuildRaidTapBoss>().TeamHurt2Boss);
        }
        Assert.Single(play.Account.Mail.Values, mail => mail.Reason == ChangeReason.GuildRaidLevelReward);
        play.Tap("GuildRaidMainView/BackBtn").ReadTo("marmalade").ReadToTheEnd().UntilSees("20/20").Tap("RewardBtn");
        play.UntilSees("Major Rataplan").Wait(1).Look("guild-raid-last-prize");
        Assert.Equal(MusicManager.BGM_Home, MusicManager.Instance.currentType);
    }

    [Fact]
    public void A_level_pays_once_an_event_however_many_guilds_a_player_founds()
    {
        using var play = GuildTaps.Start();
        int PaidAfterFelling(string guild)
        {
            play.Me().Found(guild, isPublic: false);
            play.Me().Call(LookForGuildRaidBoss_MethodName);
            Edit(play, own => own.Raid.Boss.Hp = 1);
            Assert.Equal(RaidBossState.Killed, Tap(play.Me(), 1).DataAsObject<GuildRaidTapBoss>().BossState);
            play.Me().Call(Methods.Guild.QuitGuild_MethodName);
            return play.Account.Mail.Values.Count(mail => mail.Reason == ChangeReason.GuildRaidLevelReward);
        }

        Assert.Equal((1, 1), (PaidAfterFelling("First"), PaidAfterFelling("Second")));
        play.SkipToEvent(EventType.GuildRaid);
        Assert.Equal(2, PaidAfterFelling("Third"));
    }

    [Fact]
    public void The_raid_is_whole_on_a_page_that_was_opened_from_the_friends()
    {
        using var play = AsLeader();
        var mate = play.NewPlayer("Ann", GuildTaps.Wealthy).Approach(play.Guild().Id!, Methods.Guild.RequestJoinGuild_MethodName);
        play.Me().Call(Methods.Guild.AcceptAllRequests_MethodName);
        play.OpenFriends().Tap("SearchTab").Tap("SearchInput").Type(mate.Id).Tap("SearchBtn").Tap("Cell0");
        AlertManager.Instance.SetAlert(GuildManager.activeAlertKey, "", 1); // left over from the raid before
        play.Reply("The Heavers", "GuildNameBtn").Tap("ActivityTab").Until(play.Shows<GuildRaidMainView>);
        play.Tap("RankBtn").UntilSees("Damage 0");
        Assert.Equal(0, AlertManager.Instance.NumAlertsForId(GuildManager.activeAlertKey));
    }

    [Fact]
    public void A_raid_that_arrives_behind_another_screen_shows_on_the_way_back()
    {
        using var play = AsLeader();
        play.OpenGuild().Console.FailNextCall(GameErrorCodes.BadRequest, GuildRaidInfo_MethodName);
        play.Tap("ActivityTab").Tap("ManageBtn").Find<ModifyGuildScreen>();
        play.Wait(5).Back().Until(play.Shows<GuildRaidMainView>);
    }

    [Fact]
    public void The_menu_is_back_after_a_battle_even_when_the_guilds_page_fails()
    {
        using var play = AsLeader();
        Attack(Enter(play).Tap("GuildRaidButton").UntilSees("Escapes in")).Tap("skipBtn");
        ToResult(play).Console.FailNextCall(method: Methods.Guild.GetGuild_MethodName);
        play.TapSky().Wait(1).Settle();
    }

    [Fact]
    public void What_the_rules_forbid_is_refused_and_changes_nothing()
    {
        using var play = AsLeader();
        var leader = play.Me();
        var member = play.NewPlayer("Member", GuildTaps.Wealthy);
        var loner = play.NewPlayer("Loner", GuildTaps.Wealthy);
        play.Server.Get<Store>().Transact(() => play.Server.Get<Guilds>().Join(play.Server.Get<Guilds>().Of(leader.Id)!, member.Id));
        leader.Call(GuildRaidInfo_MethodName);

        Refused(GameErrorCodes.DeprecatedEventPage, () => Tap(member, 0));
        Refused(GameErrorCodes.GuildPermissionNotEnough, () => member.Try(LookForGuildRaidBoss_MethodName));
        leader.Call(LookForGuildRaidBoss_MethodName);
        Refused(GameErrorCodes.DeprecatedEventPage, () => leader.Try(LookForGuildRaidBoss_MethodName));
        Refused(GameErrorCodes.DeprecatedEventPage, () => Tap(member, 2));
        Refused(GameErrorCodes.UserNotInAnyGuild, () => Tap(loner, 1));
        Refused(GameErrorCodes.BadRequest, () => member.Try(UseEnergyItemAndGetGuildRaidTeam_MethodName, new() { ["itemId"] = "4" }));
        member.Edit(console => console.Energy(5));
        Refused(GameErrorCodes.NoEnoughEnergy, () => Tap(member, 1));

        void Refused(GameErrorCodes code, Func<RawResponse> call)
        {
            byte[] Books() => Json.Bytes(new object[] { Stored(play), member.Account.Energy, member.Account.Deeds, loner.Account.Energy });
            var before = Books();
            Assert.Equal(code, call().Code());
            Assert.Equal(before, Books());
        }
    }

    [Fact]
    public void The_blows_of_any_team_add_up_to_what_the_server_booked()
    {
        using var play = AsLeader();
        for (int kind = 20; kind < 24; kind++) play.Console.Monster($"{kind}", level: kind);
        Enter(play.Restart()).FrameTime = 0.2f;
        var bosses = play.Server.Get<GuildRaidBosses>();
        for (int battle = 0; battle < Runs.Count(few: 14, all: 1000); battle++)
        {
            GuildRaidTapBoss fight = null!;
            Edit(play, guild =>
            {
                guild.Raid.HighestLevel = battle % 9;
                bosses.Raise(guild.Raid, guild.Raid.PlayedUntil);
                guild.Raid.Boss.Hp /= 1 + battle % 5;
                fight = bosses.Strike(guild, play.Account.Id, play.Server.Get<GuildRaidFights>().TeamOf(play.Account)[..(1 + battle % 7)], 0);
            });
            int teamLeft = Math.Max(0, fight.TeamHp - fight.TapBossSteps!.Sum(step => step.Boss?.Hurt ?? 0));
            Assert.Equal((Stored(play).Boss.Hp, teamLeft), Replay(play, fight));
        }
    }

    [Theory]
    [InlineData(0, 2)]  // the cards have been sold since
    [InlineData(1, 2)]
    [InlineData(7, 0)]  // more than ever strike together
    [InlineData(0, 0)]
    public void No_turn_hangs_whatever_cards_strike(int known, int unknown)
    {
        using var play = AsLeader();
        for (int kind = 20; kind < 24; kind++) play.Console.Monster($"{kind}");
        Enter(play.Restart());
        List<string> team = [.. play.Account.Cards.Keys.Take(known), .. Enumerable.Range(0, unknown).Select(card => $"sold {card}")];
        var step = new GuildRaidTapBossStep { Team = team.ConvertAll(id => new GuildRaidTapBossStepDetail { Id = id, Hurt = 10 }) };
        step.Boss = new() { Hurt = 5, Chit = true };
        var fight = new GuildRaidTapBoss { Team = team, TeamHp = 50, BossHp = 100, TeamHurt2Boss = 10 * team.Count, TapBossSteps = [step] };
        Assert.Equal((100 - 10 * team.Count, 45), Replay(play, fight));
    }

    // Alone in a guild that nobody can walk into.
    static Play AsLeader()
    {
        var play = GuildTaps.Start();
        play.Me().Found("The Heavers", isPublic: false);
        return play.Restart();
    }

    static Play Enter(Play play) => play.TapEventBanner().PlayOn(play.Shows<GuildRaidMainView>, seconds: 60).Wait(1);

    static Play Attack(Play play) =>
        play.Tap("GuildRaidButton").UntilSees("Attack").Tap("GuildRaidButton").Until(() => play.CanTap("skipBtn"));

    static Play ToResult(Play play) => play.Until(play.Shows<GuildRaidBattleEndView>, seconds: 60).Wait(3);

    static Play Leave(Play play) => play.TapSky().Until(play.Shows<GuildRaidMainView>).Wait(1);

    static RawResponse Tap(OtherPlayer player, int level) => player.Try(TapGuildRaidBoss_MethodName, new() { ["bossLevel"] = level });

    static GuildRaidState Stored(Play play) => play.Server.Get<Store>().Transact(() => play.Server.Get<Guilds>().Of(play.Account.Id)!.Raid);

    static void Edit(Play play, Action<GuildState> change) =>
        play.Server.Get<Store>().Transact(() => change(play.Server.Get<Guilds>().Of(play.Account.Id)!));

    // The bars as the last blow left them, before the totals have their say.
    static (int Boss, int Team) Replay(Play play, GuildRaidTapBoss fight)
    {
        GuildRaidBattleScreen.Show(fight);
        var battle = play.Find<GuildRaidBattle>();
        (int, int) bars = default;
        play.Until(() =>
        {
            if (play.Shows<BattleWinAnim>() || play.Shows<BattleLoseAnim>()) return true;
            bars = (battle.bossEntity.HPData.CurrentHP, battle.playerEntity.HPData.CurrentHP);
            return false;
        }, seconds: 120);
        Assert.Equal(bars.Item1 == 0, play.Shows<BattleWinAnim>());
        Leave(ToResult(play));
        return bars;
    }
}
