namespace Pembra;

/// <summary>Notices the server's midnight while the home screen is open, and claims the new day's reward.</summary>
public class LoginRewardManager : SceneSingleton<LoginRewardManager>
{
    const float CheckPeriod = 60;

    bool refreshable, rewardable;
    ZonedDateTime? refreshTime;

    protected override void Started() => CallEvery(0, CheckPeriod, refreshLoginReward);

    public void SetRefreshable(bool value) => refreshable = value;

    // Gifts go by the server's day, wherever the player lives.
    static ZonedDateTime NextMidnight => Player.Instance.timeZoneInfo.now().convertTo(ZonedDateTime.ServerZone).StartOfDay().AddDays(1);

    public void SetNextRefreshTime() => refreshTime = NextMidnight;

    public void ClaimLoginRewardNextDay(Action callback)
    {
        if (!rewardable) return;

        var next = NextMidnight; // after which a retry still brings this day's gift, and the next waits
        JRPC.Request(Rpc.Methods.User.AutoLoad_MethodName, null, answer =>
        {
            Take(answer);
            refreshTime = next;
            callback();
            rewardable = false;
        });
    }

    public void ClaimLoginRewardAfterFtue(Action callback)
    {
        var next = NextMidnight;
        FTUECalls.Call(Rpc.Methods.Ftue2.FirstLoginBonus_MethodName, null, answer =>
        {
            Take(answer);
            callback();
            refreshTime = next;
        });
    }

    static void Take(RawResponse answer)
    {
        var bonus = answer.DataAsObject<Rpc.LoginBonus>();
        Player.Instance.LoginBonusBr = string.IsNullOrEmpty(bonus.Reward) ? null : BattleReward.Parse(bonus.Reward);
        Player.Instance.LoginDays = bonus.LoginDays;
        if (Player.Instance.LoginBonusBr is { } gift) Receive(gift, bonus.Reward!);
    }

    // Unlike a load, this answer only names the gift and carries neither wallet nor bag.
    static void Receive(BattleReward gift, string text)
    {
        var change = new Rpc.UserPropertiesChange { Reward = [text] };
        if (gift.Type == RewardType.Monster && GameConfig.GetMonster(gift.RewardItem)?.IsMaga() == true)
            change.Magas = new() { [gift.RewardItem] = gift.RewardCount };
        Player.Instance.HandlerRewards(change, null, "login_bonus", isFree: true);
    }

    // A gift waits until the one before has been seen, or a game left alone for a week would stack up seven.
    void refreshLoginReward()
    {
        if (!refreshable || refreshTime is null || !Game.IsPlayerFree) return;
        if (!GameTimeZoneInfo.HasPassed(refreshTime)) return;
        rewardable = true;
        NotificationCenter.RaiseRefreshLoginReward();
    }
}
