/*
 * Offers one or ten donations, sends the confirmed one and books the answer into the wallet and
 * the shared guild model. The price depends on how many were made today, so the day's count is
 * checked for a new day whenever it is read. After a success the thank-you notice offers both
 * buttons again, which lead back into Offer.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The buttons that give coins to the player's guild. Each donation of a day costs more than the one before.</summary>
public class DonationItemRender : Component
{
    const int Ten = 10;

    public Button Donate1Btn = null!, Donate10Btn = null!;

    GuildDetailsModel guild = null!;

    public Action? AfterDonationCallback { get; set; }

    protected override void Created()
    {
        Donate1Btn.Click += doDonate;
        Donate10Btn.Click += doTenDonate;
    }

    public void setData(GuildDetailsModel details) => guild = details;

    public void doDonate() => Offer(1);

    public void doTenDonate() => Offer(Ten);

    /// <summary>Those made today.</summary>
    public int getDonateTimes() => increaseDonateTimes(0);

    /// <summary>
    /// With 4 made yesterday, the first call today sets the count to 0 and then adds n, so 1 gives
    /// 1.
    /// </summary>
    public int increaseDonateTimes(int n)
    {
        var now = GameTimeZoneInfo.Current.now();
        if (!now.isTheSameDay(guild.DonateTimesRefreshTime))
        {
            guild.DonateTimesRefreshTime = now;
            guild.DonateTimesPerDay = 0;
        }
        return guild.DonateTimesPerDay += n;
    }

    /// <summary>The price of one donation after so many.</summary>
    public int getDonateCoin(int n) => GuildRules.DonationPrice(GameConfig.Tables.Const, n);

    /// <summary>
    /// The ten are priced as a run that starts from today's count.
    /// </summary>
    public int getDonate10() => GuildRules.DonationPrice(GameConfig.Tables.Const, getDonateTimes(), Ten);

    int PriceOf(int times) => times == Ten ? getDonate10() : getDonateCoin(getDonateTimes());

    void Offer(int times)
    {
        var offer = SceneObjectHelper.CreateUI<GuildDonateConfirmView>("UI/Guild/GuildDonateConfirmView")!;
        offer.setData(guild, PriceOf(times), times);
        offer.AskedBy(this).Ask(() =>
        {
            // The dialog can be confirmed with too few coins, and that does nothing.
            if (!offer.IsCoinEnough) return;
            var askedAt = GameTimeZoneInfo.Current.now();
            // The price is worked out again, as the purse, the count or the day may have changed
            // while the dialog was open.
            if (Player.Instance.Wallet.Coin < PriceOf(times)) Notices.Insistent("guild_donate_label", "coin_not_enough_label", "yes_label");
            else GuildManager.Instance.Donate((code, summary) =>
            {
                GuildRefusals.ExplainOrLeave(code);
                // Without a summary nothing is booked, neither coins nor count.
                if (summary != null) Donated(summary, times, askedAt);
            }, tenTimes: times == Ten);
        });
    }

    void Donated(GuildDonateSummary summary, int times, ZonedDateTime askedAt)
    {
        var change = summary.UserPropertiesChange?.WalletChange;
        // The answer holds differences, which are added to the wallet rather than replacing its
        // amounts.
        Player.Instance.Wallet.UpdateWalletChanges(change, isDelta: true);
        if (change?.TryGetValue((int)Currency.Coin, out int coins) == true) StatNotification.SendDonateCoin(Math.Abs(coins));

        // A donation asked for on one day and answered on the next leaves the new day's count
        // alone.
        if (GameTimeZoneInfo.Current.now().isTheSameDay(askedAt)) increaseDonateTimes(times); // a retry may come on another day
        guild.Self?.Donation = summary.MemberPoint;
        guild.Summary.Level = summary.CurLevel;
        guild.Summary.Xp = summary.Exp;
        // Must be set before Thank, whose level-up line shows the new limit.
        guild.Summary.MemberLimit = GuildExpLevelConfig.GetMemberLimit(summary.CurLevel);
        Thank(summary, times);
        AfterDonationCallback?.Invoke();
    }

    void Thank(GuildDonateSummary summary, int times)
    {
        List<string> lines = [];
        // The line is left out if the reward string doesn't parse; a count of 20 given ten times
        // shows as 200.
        if (BattleReward.Parse(GameConst.GuildDonateRewardString) is { } reward)
            lines.Add(VLoc.T2("dialog", "donate_reward_info_label",
                "cost", Numbers.Amount(reward.RewardCount * times), "unit", reward.GetItemLocName()));
        if (summary.LevelUp) lines.Add(VLoc.T2("dialog", "guild_level_up_label", "level", summary.CurLevel, "limit", guild.Summary.MemberLimit));

        Notices.Closable("donate_succ_label", "", "guild_donate_one_time_label", "guild_donate_ten_time_label")
            .AskedBy(this).SetButtonCallbacks(doDonate, doTenDonate)
            .SetMessageText(string.Join('\n', lines));
    }
}
