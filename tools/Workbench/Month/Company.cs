using Pembra.Rpc;

namespace Pembra.Bench;

/// <summary>Friends and guild: a player joins the first open one, and gives to it while ten donations are small change.</summary>
sealed class Company(Keeper keeper)
{
    const int Ten = 10, MostADay = 20;
    const int SmallChange = 10; // a tenth of the purse

    bool isMember;

    public void Visit()
    {
        keeper.Try(Methods.Friend.AcceptAllRequests_MethodName);
        if (keeper.Call<Dictionary<string, FriendInList>>(Methods.Friend.GetFriendCandidateList_MethodName).Keys.FirstOrDefault() is { } stranger)
            keeper.Try(Methods.Friend.SendFriendRequest_MethodName, new() { [Methods.Friend.SendFriendRequest_Param_fUId] = stranger });

        isMember = isMember || JoinGuild();
        if (isMember) Donate();
    }

    // The first that takes them.
    bool JoinGuild() => keeper.Call<Dictionary<string, GuildInList>>(Methods.Guild.GetGuildCandidateList_MethodName).Keys
        .Any(id => keeper.Try(Methods.Guild.JoinGuild_MethodName, new() { ["gId"] = id }));

    void Donate()
    {
        int made = keeper.Call<Guild>(Methods.Guild.GetGuild_MethodName).DailyDonatedTimes;
        if (made < MostADay && GuildRules.DonationPrice(GameConfig.Tables.Const, made, Ten) <= keeper.Has(Currency.Coin) / SmallChange)
            keeper.Call(Methods.Guild.Donate_MethodName, new() { ["isTen"] = true });
    }
}
