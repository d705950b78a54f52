using Pembra.Bench;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;
using static Pembra.Tests.PurchaseTaps;

namespace Pembra.Tests;

/// <summary>A window lies open while something else happens: whoever closes it, nothing that the player is owed goes with it.</summary>
public sealed class OpenWindowJourney
{
    const string Party = "hollants.pembraprod.summon_party";

    static void LetIn(Play play, OtherPlayer leader, string guild)
    {
        play.Me().Approach(guild, RequestJoinGuild_MethodName);
        leader.Call(AcceptAllRequests_MethodName);
        play.Until(() => Player.Instance.GuildId == guild).Wait(1);
    }

    [Fact]
    public void A_guild_that_lets_the_player_in_closes_only_the_questions_of_the_lobby()
    {
        using var play = GuildTaps.Start();
        int gems = play.Gems();
        string price = Numbers.Amount(GameConst.GuildCreateCostCoin);
        var ann = play.NewPlayer("Ann", GuildTaps.Wealthy);
        string guild = ann.Found("Teapots", isPublic: false);
        play.UntilStoreOpens().OpenGuild().Tap("CreateBtn").UntilSees(price).ReceivePurchase(Pinch).UntilSees("All yours!");
        Assert.Equal(gems + 60, Player.Instance.Wallet.Gold);
        LetIn(play, ann, guild);
        Assert.False(play.Sees(price));
        play.AcceptGoods().AssertSettled(gems + 60);

        ann.Call(KickMember_MethodName, new() { ["targetId"] = play.Account.Id });
        play.Reply("No longer a member").UntilSees("Start a guild").Console.LoseNextAnswer();
        play.Tap("SearchBtn").Retype("SearchInput", "saucers").Tap("SearchBtn").UntilSees("Try again");
        LetIn(play, ann, guild);
        play.Tap("Try again").Wait(1);
        Assert.True(play.CanTap("homeBtn"));
    }

    [Fact]
    public void However_the_question_after_a_lost_answer_closes_the_call_goes_on()
    {
        using var play = Play.Start().UntilStoreOpens();
        bool isAnswered = false;
        play.Console.LoseNextRequest();
        MailBoxManager.Instance.GetMessages(() => isAnswered = true);
        play.UntilSees("Try again");
        PopupManager.ClearAllDialogs();
        play.Until(() => isAnswered && play.CanTap("homeBtn"));
    }

    [Fact]
    public void An_older_balance_never_replaces_a_newer_one()
    {
        using var play = Play.Start(server => server.Give("gold[300]")).UntilStoreOpens();
        int gems = play.Gems(), price = GameConfig.GoodsMap.findById("8")!.Price;
        ShopAndIvyManager.Instance.BuyGoodsNew("8", count: 1, price: 0, null, showReward: true);
        play.UntilSees("All yours!").ReceivePurchase(Pinch).Until(() => play.All<CustomRewardView>().Count == 2);
        play.AcceptGoods().AcceptGoods().AssertSettled(gems - price + 60);

        play.Console.LoseNextAnswer();
        ShopAndIvyManager.Instance.BuyGoodsNew("8", count: 1, price: 0, null, showReward: false);
        play.UntilSees("Try again").ReceivePurchase(Pinch, "t2").Until(() => Player.Instance.Wallet.Gold == gems - price + 120, 20);
        play.Tap("Try again").AcceptGoods().Wait(10).AssertSettled(gems - 2 * price + 120);
    }

    [Theory]
    [InlineData("13")]  // a drama leads into the battle
    [InlineData("21")]  // the first victory brings a card
    public void Summons_that_were_paid_late_wait_for_the_end_of_the_episode(string episode)
    {
        using var play = Play.Start(server =>
        {
            server.Story(int.Parse(episode) - 1);
            foreach (string card in server.Account.Cards.Keys) server.MonsterLevel(card, 50);
        }).UntilStoreOpens();
        play.OpenEpisodes(episode).StartEpisode(episode).ReceivePurchase(Party).AcceptGoods();
        bool wasRewarded = false;
        play.PlayOn(() =>
        {
            wasRewarded |= play.Shows<RewardClaimView>();
            return Game.Instance.CurrentState == GameState.GAME_GACHA;
        });
        Assert.Equal((int.Parse(episode), true, false), (play.Account.LastEpisode, wasRewarded, BattleManager.Exists));
        play.SkipSummon().AssertBooksAgree();
    }
}
