/*
 * Fills the player's bag to a chosen count and follows what the capacity check then offers:
 * enlarging, selling or merging. Start sets the account up on the server, Check runs the check in
 * the client, and wentOn records that the player was let through. Results are compared at both
 * ends.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class CardbagJourney
{
    bool wentOn;

    [Fact]
    public void A_full_bag_holds_the_player_until_it_is_enlarged()
    {
        int price = GameTables.LoadBaked().CardbagMap.findById("1")!.Cash;
        // The gold pays for one enlargement and leaves price - 1, one short of a second.
        using var play = Start(monsters: 120, enlargements: 0, gold: 2 * price - 1);
        Check();
        play.Wait(0.5f).Look("bag-full").Tap("Enlarge").UntilSees("from 120 to 125").Wait(0.5f).Look("bag-offer");
        Assert.False(wentOn);

        play.Tap("Button2").Until(() => wentOn);
        Assert.Equal((125, price - 1), (MonsterCache.Instance.CardbagCapacity, Player.Instance.Wallet.Gold));
        Assert.Equal((125, price - 1), (play.Account.BagCapacity, play.Account.Wallet[Currency.Gold]));

        _ = new CardbagCapacityCheckLogic(null);
        play.UntilSees("a little short");
        Assert.Equal(GameErrorCodes.NoEnoughCurrencyTypeGold, play.Console.Call("card.improveCardBagCapacity").Code());
    }

    [Fact]
    public void A_full_bag_before_a_battle_leads_to_the_merge_which_makes_room()
    {
        using var play = Start(monsters: 120, enlargements: 0, gold: 0);
        play.Console.Story(9);
        play.Restart().OpenEpisodes("10").TapEpisode("10").Tap("Merge").Find<MonsterMergeScreen>();
        play.ChooseTarget("1").Tap("MergeBtn").Tap("MergeBtn").AgreeToMerge().Tap("SkipBtn").Find<MergeResultScreen>();
        // The same episode now opens the team selection, because the merge has used up monsters.
        play.Tap("SkipAnimationBtn").Tap("MergeResultScreen/BackBtn").OpenEpisodes("10").TapEpisode("10").Find<NewSelectTeamScreen>();
    }

    [Theory]
    [InlineData(499, true)]
    [InlineData(500, false)]
    public void The_largest_bag_cannot_be_enlarged(int monsters, bool hasRoom)
    {
        // 76 enlargements of 5 on top of 120 make 500, so 499 monsters still pass and 500 do not.
        using var play = Start(monsters, enlargements: 76, gold: 1000);
        Check();
        Assert.Equal((hasRoom, !hasRoom, false), (wentOn, play.Wait(0.5f).CanTap("Sell"), play.CanTap("Enlarge")));

        PopupManager.ClearAllDialogs();
        _ = new CardbagCapacityCheckLogic(null);
        play.UntilSees("stretch any further").Wait(0.5f).Look("bag-at-largest");
        Assert.Equal(GameErrorCodes.CardCapacityReachedLimit, play.Console.Call("card.improveCardBagCapacity").Code());
    }

    static Play Start(int monsters, int enlargements, int gold) => Play.Start(server => server.Edit(player =>
    {
        // The cards already owned are subtracted, so that both kinds together add up to the wanted
        // count.
        player.Magas = new() { ["30011"] = monsters - player.Cards.Count };
        player.BagEnlargements = enlargements;
        player.BagCapacity += 5 * enlargements;
        player.Wallet[Currency.Gold] = gold;
    }));

    /// <summary>
    /// Passes itself on as a callback, so the check can run again once there is room.
    /// </summary>
    void Check() => new CardbagCapacityCheckLogic(false, Check, () => wentOn = true).CheckCapacity();
}
