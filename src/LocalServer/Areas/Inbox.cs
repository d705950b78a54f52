/*
 * Lists a player's mail and pays out the rewards in it. Claim first resolves and checks all the
 * named messages, and only then removes them and grants what they hold.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Inbox;

namespace Pembra.Server;

/// <summary>Reading and claiming what <see cref="Mail"/> has delivered.</summary>
sealed class Inbox(Rewards rewards)
{
    [Method(GetMessages_MethodName, MayBeBatched = true)]
    public Dictionary<int, RewardMessage> GetMessages(Account player)
    {
        player.SideData.Remove(ClientEventType.RewardMessage); // the answer itself says it
        return player.Mail;
    }

    /// <summary>All of them or none.</summary>
    [Method(Claim_MethodName)]
    public UserPropertiesChange Claim(Account player, List<int> msgIds)
    {
        var messages = msgIds.ConvertAll(id =>
            player.Mail.GetValueOrDefault(id) ?? throw new GameError(GameErrorCodes.PleaseReturnToMainPage, "no such mail"));
        // The same id yields the same message twice, so [4, 4] has one distinct entry out of two
        // and is refused instead of paid double.
        if (messages.Count == 0 || messages.Distinct().Count() < messages.Count)
            throw new GameError(GameErrorCodes.BadRequest, "each mail is named once");
        // Joined into one reward, so that room is checked for the sum and not mail by mail.
        string contents = string.Join(';', messages.Select(message => message.Reward));
        Bags.RequireRoomFor(player, contents);

        messages.ForEach(message => Mail.Remove(player, message));
        return Rewards.Together(messages.ConvertAll(message => rewards.Grant(player, message.Reward!, message.Reason)));
    }
}
