namespace Pembra.Server;

/// <summary>
/// Deletes an account. What others have of it stays theirs: duel records, the board's posts, the wounds of a boss. Its purchases
/// stay on file too, so that no receipt pays a second time.
/// </summary>
sealed class Farewells(
    Store store, Friendships friendships, AuctionHouse auctions, Guilds guilds, RaidBosses bosses, DuelRecords duels, Rankings rankings,
    Profiles profiles, StoredAnswers answers)
{
    [Method(Rpc.Methods.User.DeleteAccount_MethodName)]
    public void DeleteAccount(Account player, Session session)
    {
        friendships.EndAll(player.Id);
        auctions.Forget(player.Id);
        guilds.Leave(player.Id);
        bosses.Forget(player.Id);
        duels.Forget(player);
        rankings.Forget(player.Id);
        answers.Forget(player.Id);
        CloseDoors(player, session);
        store.Remove<Membership>(player.Id);
        store.Remove<DuelStanding>(player.Id);
        store.Remove<EndlessRun>(player.Id);
        store.Remove<Invitation>(player.InviteCode);
        store.Remove<Account>(player.Id);
        profiles.Remove(player.Id);
    }

    // The caller's own token stays, and opens nothing but this call's answer in case that is lost on its way.
    void CloseDoors(Account player, Session own)
    {
        store.Remove<Binding>(player.Email);
        store.Columns<Login, string>("_id", "WHERE PlayerId = ?1", row => row.GetString(0), player.Id).ForEach(store.Remove<Login>);
        player.Sessions.FindAll(digest => store.Peek<Session>(digest) != own).ForEach(store.Remove<Session>);
    }
}
