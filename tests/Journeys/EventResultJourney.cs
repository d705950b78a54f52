using Pembra.Bench;

namespace Pembra.Tests;

public sealed class EventResultJourney
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_result_closes_once_and_pays_once_whether_it_is_watched_or_tapped_through(bool hurried)
    {
        using var play = Play.Start();
        long coins = Player.Instance.Wallet.Coin;
        var won = Player.Instance.HandlerRewards(new() { Reward = ["coin[1200]", "eventSummonPt[90]"] }, null, "", isFree: true);
        (Func<BaseBattleEndView> Show, string Words)[] results =
        [
            (() => TowerBattleEndView.ShowBattleEndView(won, 90, firstHalf: true), "+90"),
            (() => WorldBossBattleEndView.Show(new() { BossLevel = 3, Damage = 52_000, OldRank = 0, NewRank = 4 }), "1→5"),
            (() => GuildRaidBattleEndView.Show(new() { Damage = 1200, BossLeft = 3800 }), "3,800"),
        ];
        foreach (var (show, words) in results)
        {
            int closed = 0;
            var view = show();
            view.CloseDelegate = () => closed++;
            play.UntilSees(words);
            if (!hurried) play.Until(() => view.ShowScreenImg.Node.IsActive);
            for (int taps = 0; taps < 60 && !view.IsRemoved; taps++) play.TapAt(Vector2.Zero);
            play.Wait(1);
            Assert.Equal(1, closed);
        }
        Assert.Equal(coins + 1200, Player.Instance.Wallet.Coin);
    }

    [Theory]
    [InlineData(8, 8)]
    [InlineData(9, 9)]
    [InlineData(20, 16)]
    public void Loot_keeps_to_the_lower_half_of_the_screen(int won, int shown)
    {
        using var play = Play.Start();
        var view = BattleEndView.ShowBattleEndView(BattleResultModel.ParseRewardInfo(new() { Reward = [$"monster_13[{won}]"] }, null));
        var cards = play.Until(() => view.ShowScreenImg.Node.IsActive).All<CustomRewardItemRender>();
        Assert.Equal(shown, cards.Count);
        Assert.All(cards, card => Assert.True(card.Node.WorldRect.Center.Y < view.Node.WorldRect.Center.Y));
    }

    [Fact]
    public void Scrolling_tips_keep_their_distance_and_leave_by_themselves()
    {
        using var play = Play.Start();
        TopScrollTipManager.ShowTip("A boss was found", null);
        TopScrollTipManager.ShowTip("And beaten", null);
        var tips = play.Wait(1).All<TopScrollTipItem>().ConvertAll(tip => tip.Node.WorldRect);
        Assert.InRange(tips[0].Width, 100, 400);
        Assert.InRange(tips[1].Center.X - tips[0].Center.X - (tips[0].Width + tips[1].Width) / 2, 295, 305);
        play.Until(() => !play.Shows<TopScrollTipItem>(), seconds: 40);
    }
}
