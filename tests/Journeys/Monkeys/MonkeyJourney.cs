/*
 * Lets seeded monkeys loose on the game and gathers whatever they break into one failure. The test
 * picks the seeds, and a seed settles the troop, the locale, the calendar day and the draws that
 * follow. LetLoose prepares the account and then alternates rounds of random steps, disturbed by a
 * gremlin, with calm spells in which client and server must agree. The classes at the end supply
 * the first seed, the troops and the views that a long run has to come across.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>
/// Whatever is touched and however the server answers, the game logs no error, leads home and keeps its books. The long run takes
/// 100,000 steps, a quarter in each class below. <c>PEMBRA_MONKEYS="1007 3012" ./test --long Monkey</c> runs those seeds again.
/// </summary>
public abstract class MonkeyJourney(int firstSeed, Troop[] troops, Type[] sights)
{
    /// <summary>
    /// First seeds lie this far apart, so a seed asked for belongs to one class. The other classes
    /// are left with an empty list and pass.
    /// </summary>
    const int SeedsOfClass = 1000;
    const int MonkeysInLongRun = 25, RoundsInLongRun = 20, StepsInRound = 50, StepsInErrand = 25;

    /// <summary>
    /// English stands here twice and so comes up in two of six draws.
    /// </summary>
    static readonly string[] Locales = ["en_US", "en_US", "ja_JP", "ko_KR", "zh_CN", "zh_TW"];

    /// <summary>What these monkeys must have seen by the end of the long run.</summary>
    public Type[] Sights => sights;

    [Fact]
    public void Monkeys_break_nothing()
    {
        // A short run takes the first two seeds and with them only the first two troops of the
        // class.
        List<int> seeds = [.. Enumerable.Range(firstSeed, Runs.Count(few: 2, all: MonkeysInLongRun))];
        // Seeds asked for replace the usual ones, and those of other classes are dropped. The text
        // is split at single blanks, so a doubled blank leaves an empty piece on which int.Parse
        // throws.
        if (Environment.GetEnvironmentVariable("PEMBRA_MONKEYS") is { } asked)
            seeds = [.. asked.Split(' ').Select(int.Parse).Where(seed => seed >= firstSeed && seed < firstSeed + SeedsOfClass)];

        HashSet<Type> seen = [];
        List<string> failures = [];
        foreach (int seed in seeds)
        {
            // The troop follows from the seed: 1007 in a class of six troops gives 7 % 6 = 1, the
            // second troop. Reordering or adding troops therefore changes what a known seed plays.
            var troop = troops[(seed - firstSeed) % troops.Length];
            if (LetLoose(troop, seed, seen) is { } failure) failures.Add($"Monkey {seed} ({troop}): {failure}");
        }
        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
        // Comes after the failures, since a monkey that broke off early has seen less. Smaller
        // runs are not held to the sights.
        if (seeds.Count >= MonkeysInLongRun) Assert.Empty(sights.Except(seen));
    }

    /// <summary>What went wrong, and the deeds that led there.</summary>
    static string? LetLoose(Troop troop, int seed, HashSet<Type> seen)
    {
        var random = new Random(seed);
        // Declared outside the try, so that catch and finally can read its deeds and sights. It is
        // still null if the launch itself fails.
        Monkey? monkey = null;
        // The locale is static and outlives this play, so finally puts it back for whatever runs
        // next.
        string locale = Play.Locale;
        try
        {
            Play.Locale = random.GetItems(Locales, 1)[0];
            using var store = new InStore();
            using var play = Play.Launch(seed, tutorial: troop.Shape is null);
            monkey = new Monkey(play, random);
            // Begin runs as an argument, before the gremlin exists, so the account is prepared
            // undisturbed. Its draws also come before the one for SpoilsTheLine, which is true two
            // times in three.
            var gremlin = new Gremlin(play, monkey, random, Begin(play, troop, random)) { SpoilsTheLine = random.Next(3) > 0 };
            // Switched off only after Begin, whose steps still run under the setting that the
            // launch gave.
            play.WaitsForRest = false;
            int errands = 0;
            for (int round = Runs.Count(2, RoundsInLongRun); round > 0; round--)
            {
                for (int step = 0; step < StepsInRound; step++)
                {
                    // An errand begins at steps 0 and 25, which makes two a round and 40 in twenty
                    // rounds. The counter runs on across rounds, so a troop with many doors gets
                    // past its first two.
                    if (step % StepsInErrand == 0) monkey.GoThrough(troop.Doors[errands++ % troop.Doors.Length]);
                    gremlin.Meddle();
                    monkey.Act();
                }
                gremlin.Calm();
                // A tutorial or a loading screen is left undisturbed and its books wait for a
                // later round. The last round has no later one, so it must come to rest and be
                // checked.
                if (round > 1 && (Monkey.IsInTutorial || play.Shows<GameInitLoadingView>())) continue;

                monkey.ComeToRest();
                HearFromServer(play);
                // What the server just sent may have opened a window, so the monkey settles once
                // more before the books are compared.
                monkey.ComeToRest();
                AssertSameBooks(play);
                if (!gremlin.HasSetClockBack) AssertSameEnergy(play); // else the client keeps what grew, until the server next names it
            }
            monkey.GoHome();
            return null;
        }
        catch (Exception error)
        {
            // Failed assertions are exceptions too and end up here as text, so the remaining seeds
            // still get their turn.
            return $"{error}\nAfter {monkey?.Deeds.Count} deeds, the last: {string.Join("; ", monkey?.Deeds.TakeLast(60) ?? [])}";
        }
        finally
        {
            Play.Locale = locale;
            seen.UnionWith(monkey?.Seen ?? []);
        }
    }

    /// <summary>On some day of the calendar; answers with the neighbours.</summary>
    static OtherPlayer[] Begin(Play play, Troop troop, Random random)
    {
        // Moves the clock by 0 to 479 hours, just under 20 days, so that seeds meet different
        // events.
        play.SkipTime(TimeSpan.FromHours(random.Next(20 * 24))).Relaunch();
        // The console must list a player first: the shapes below work on an account that the
        // server already knows.
        play.Tap("StartBtn").Until(() => play.Console.Players() != "").Step();
        OtherPlayer[] neighbours = [play.NewPlayer("Ann", Neighbour), play.NewPlayer("Bo", Neighbour)];
        troop.Shape?.Invoke(play, neighbours);
        // A shaped account was changed on the server behind the client's back, so the game
        // restarts to load it. A troop without a shape is taken into the game from a fresh launch.
        if (troop.Shape is null) play.Relaunch().Tap("StartBtn").Wait(3);
        else play.Restart();
        return neighbours;

        static void Neighbour(Server.ServerConsole server)
        {
            server.Duellist();
            server.Coins(500_000);
        }
    }

    // What happened while the push channel was down comes with the next answer to a call that isn't made in passing.
    static void HearFromServer(Play play)
    {
        // Success and failure are both ignored, because only what travels with the answer matters
        // here.
        JRPC.CallUnReliable<RawResponse>(Rpc.Methods.Friend.GetFriends_MethodName).Subscribe(_ => { }, _ => { });
        play.Wait(6);
    }

    static void AssertSameBooks(Play play)
    {
        play.Console.Choose(Player.Instance.PlayerId); // the monkey may have deleted its first account
        play.AssertSameCollection();
        Assert.Equal(play.Account.Xp, Player.Instance.Exp);
        // Items with a count of zero are dropped on both sides, so an entry used up on one side
        // equals no entry on the other. A second cache entry with the same id would make
        // ToDictionary throw and fail the monkey.
        Assert.Equal(
            play.Account.Items.Where(item => item.Value > 0).ToDictionary(),
            ItemCache.Instance._Values.Where(item => item.Count > 0).ToDictionary(item => item.Id, item => item.Count));
    }

    static void AssertSameEnergy(Play play)
    {
        // The client knows the server's time only to the second.
        if (play.Console.CurrentEnergy != Player.Instance.PlayerEnergyData.Available) play.Wait(4);
        Assert.Equal(play.Console.CurrentEnergy, Player.Instance.PlayerEnergyData.Available);
    }
}

/// <summary>
/// Reader stands in two of six places and so plays 8 of the 25 seeds in a long run.
/// </summary>
public sealed class MonkeyStoryJourney() : MonkeyJourney(1000,
    [Troop.Pupil, Troop.Reader, Troop.Newcomer, Troop.Daredevil, Troop.Tinkerer, Troop.Reader],
    [
        typeof(HomeScreen), typeof(DramaScreen), typeof(ChapterScreen), typeof(StoryScreen), typeof(SubSectionScreen),
        typeof(NewSelectTeamScreen), typeof(SelectFriendAssistantScreen), typeof(BattleEndView), typeof(MailBoxScreen),
        typeof(AchievementScreen), typeof(AnnouncementScreen), typeof(AnnouncementDetailScreen), typeof(SystemInfoScreen),
        typeof(GameSettingScreen), typeof(PlayerSettingScreen), typeof(InviteCodeScreen), typeof(StoryGuideView),
        typeof(GameInitLoadingView),
        typeof(BattleReviveCashDialog), typeof(BattleReviveDialog), typeof(ChapterFinishedView), typeof(EditTeamNameDialog),
        typeof(EnterNickNameDialog), typeof(GenericDialog), typeof(MonstersSortFilterDialog), typeof(PlayerLevelUpView),
        typeof(PlayerLoginRewardView), typeof(RareGachaConfirmView), typeof(RewardClaimView), typeof(SectionFinishedView),
        typeof(SubTeamTipsDialog), typeof(RateAppDialog),
    ]);

/// <summary>
/// Collector comes first and fifth, which gives it 9 of 25 seeds. A short run plays Collector and
/// Trader.
/// </summary>
public sealed class MonkeyCollectionJourney() : MonkeyJourney(2000,
    [Troop.Collector, Troop.Trader, Troop.Hoarder, Troop.Pauper, Troop.Collector, Troop.Summoner],
    [
        typeof(GachaScreen), typeof(GachaRarityScreen), typeof(GachaResultScreen), typeof(MonsterMergeScreen),
        typeof(TargetSelectScreen), typeof(MaterialsSelectScreen), typeof(MergeResultScreen), typeof(ShowMyMonstersScreen),
        typeof(MonstersCollectScreen), typeof(MonsterSaleScreen), typeof(ShowMonsterHistoryScreen),
        typeof(ShowEntanglementsScreen), typeof(NewTeamEditScreen), typeof(TeamMemberSelectScreen), typeof(ShopAndIvyScreen),
        typeof(MonsterAuctionScreen), typeof(CashBuyScreen), typeof(SimulatedStoreSheet),
        typeof(ConfirmBuyDialog), typeof(CurrencyTradeGachaConfirmView), typeof(FreeGachaConfirmView), typeof(GachaAnimationView),
        typeof(GachaEnsuranceInfoView), typeof(IntroView), typeof(InvokerGachaConfirmView), typeof(MonsterConfirmSaleDialog),
        typeof(MonsterDetailsView), typeof(MonsterMergeHistoryDialog), typeof(MonsterMergeNoticeDialog), typeof(MonsterSaleNoticeDialog),
        typeof(MonsterSaleRewardsView), typeof(MonsterSlotSelectView), typeof(PlaceAuctionPriceDialog),
        typeof(PvpPointTradeGachaConfirmView), typeof(TradeGachaConfirmView),
    ]);

/// <summary>
/// Five troops share 25 seeds, five each. Quitter's last door leads to the deletion of the account,
/// which is why AssertSameBooks chooses the player afresh.
/// </summary>
public sealed class MonkeyCompanyJourney() : MonkeyJourney(3000,
    [Troop.Duellist, Troop.Leader, Troop.Member, Troop.Loner, Troop.Quitter],
    [
        typeof(ShowMyFriendsScreen), typeof(FriendDetailScreen), typeof(PvPChallengeScreen), typeof(PvpRecordsScreen),
        typeof(PvPBattleEndView), typeof(GuildScreen), typeof(GuildDetailsScreen), typeof(CreateGuildScreen),
        typeof(JoinGuildScreen), typeof(ModifyGuildScreen), typeof(GuildRequestsScreen), typeof(ConfirmAccountDeletionDialog),
        typeof(CreateGuildCoinConfirmView), typeof(CreateGuildConfirmView), typeof(EmailBindInputDialog), typeof(GuildChatFilterDialog),
        typeof(GuildDonateConfirmView), typeof(PvpRecordDetailsView), typeof(PvpRecordSummaryView), typeof(SelectLocaleView),
    ]);

/// <summary>
/// Apart from Regular, these troops are first taken to an event of their kind by Troop.During.
/// </summary>
public sealed class MonkeyEventJourney() : MonkeyJourney(4000,
    [Troop.Raider, Troop.Regular, Troop.Climber, Troop.GuildRaider, Troop.Underdog, Troop.Rescued],
    [
        typeof(RaidBossEventScreen), typeof(RaidBattleEndView), typeof(TowerEventScreen), typeof(TowerChapterScreen),
        typeof(TowerStoryScreen), typeof(GuildRaidBattleScreen), typeof(GuildRaidBattleEndView), typeof(GuildRaidRankScreen),
        typeof(GuildRaidRewardScreen), typeof(RoutineEventScreen), typeof(EndlessBattleEndView), typeof(WorldBossBattleEndView),
        typeof(AriseRaidBossView), typeof(BattlePauseDialog), typeof(CustomRewardView), typeof(EndlessPlayerDetailDialog),
        typeof(EnergyAddDialog), typeof(EnergyNotEnoughDialog), typeof(FinalHitRewardDialog), typeof(RaidBossBattleRetryDialoig),
        typeof(RaidBossHelperView), typeof(TeamActiveAbilitiesDialog), typeof(TowerBattleEndView), typeof(TowerTradeConfirmView),
        typeof(WorldBossRewardView),
    ]);
