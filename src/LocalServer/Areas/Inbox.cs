namespace Pembra.Server;

/// <summary>Stand-in until mail is built: nobody gets any.</summary>
sealed class Inbox
{
    [Method("inbox.getMessages")]
    public Dictionary<string, Rpc.RewardMessage> GetMessages(Account player) => [];
}
