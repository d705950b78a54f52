using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>What waits to be claimed, by its id; written by Mail.</summary>
    public Dictionary<int, RewardMessage> Mail { get; set; } = [];
    public int LastMailId { get; set; }
}

/// <summary>Sets rewards aside until their player claims them. A mail waits for ever, and none is turned away for lack of room.</summary>
public sealed class Mail(ServerClock clock, PushChannel push)
{
    /// <param name="rewards">A reward text; an empty one sends nothing.</param>
    /// <param name="reason">Names the sender, by the texts "reward_from".</param>
    /// <param name="note">
    /// The key of a "dialog" text and, after a ';', the number for its {num}: "mail_worldboss_rank;12".
    /// For a chapter's stars it is the chapter's id and the percentage.
    /// </param>
    public void Send(Account player, string rewards, ChangeReason reason, string note = "")
    {
        if (player.IsSimulated || Pembra.BattleReward.ParseList(rewards).Count == 0) return; // they would never claim it

        int id = ++player.LastMailId;
        player.Mail[id] = new() { Id = id, Reward = rewards, Reason = reason, Parameter = note, EpochSec = clock.Seconds };
        push.Tell(player, ClientEventType.RewardMessage, player.Mail.Count);
    }

    public static void Remove(Account player, RewardMessage message)
    {
        player.Mail.Remove(message.Id);
        player.Tell(ClientEventType.RewardMessage, player.Mail.Count);
    }
}
