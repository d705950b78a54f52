/*
 * Pays a reward text into the account and keeps a record of the same gains for the client. Grant
 * takes the entries in order, multiplies their counts and passes each to Give, which changes the
 * account and the shared change record together. Give calls itself for the monsters of a summon,
 * and Together merges finished records without paying anything again.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Pays out reward texts such as "coin[100];item_1[2];monster_13[1]" and words the change as the client applies it.</summary>
public sealed class Rewards(GameTables tables, Wallets wallets, Levels levels, Bags bags, Draws draws, Deeds deeds)
{
    /// <summary>Leaves the wallet map of the change empty: the client adds a currency that stands in both twice.</summary>
    public UserPropertiesChange Grant(Account player, string rewards, ChangeReason reason, int times = 1)
    {
        // Give and Together fill these collections without null checks, so they must exist from
        // the start.
        var change = new UserPropertiesChange { Reason = reason, Reward = [], Monsters = [], Magas = [], Items = [] };
        foreach (string text in rewards.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var reward = Pembra.BattleReward.Parse(text) ?? throw Unknown(text);
            // An overflow throws here; wrapped to a negative number, the reward would be skipped
            // silently by the next line.
            int count = checked(reward.RewardCount * times);
            if (count <= 0) continue;
            if (!Give(player, reward, count, change)) throw Unknown(text);
            // Lists the multiplied count: "coin[100]" paid 3 times reads "coin[300]".
            change.Reward.Add($"{reward.FullName}[{count}]");
        }
        return change;
    }

    /// <summary>Several grants as one change, under the first one's reason.</summary>
    public static UserPropertiesChange Together(List<UserPropertiesChange> changes)
    {
        // The first change is itself extended and returned, so the list must hold at least one.
        var whole = changes[0];
        foreach (var change in changes.Skip(1))
        {
            whole.Reward!.AddRange(change.Reward!);
            whole.Monsters!.AddRange(change.Monsters!);
            whole.CardBagChange += change.CardBagChange;
            foreach (var (kind, count) in change.Magas!) Bags.Add(whole.Magas!, kind, count);
            foreach (var (id, count) in change.Items!) Bags.Add(whole.Items!, id, count);
        }
        return whole;
    }

    /// <summary>
    /// False means that the reward is unknown, which Grant turns into an exception.
    /// </summary>
    bool Give(Account player, Pembra.BattleReward reward, int count, UserPropertiesChange change)
    {
        if (reward.Currency is { } currency)
        {
            wallets.Earn(player, currency, count, change.Reason);
            return true;
        }

        string id = reward.RewardItem;
        switch (reward.Type)
        {
            case RewardType.Xp:
                levels.AddExperience(player, count);
                return true;
            case RewardType.Item when tables.ItemsMap.HasID(id):
                Bags.Add(player.Items, id, count);
                Bags.Add(change.Items!, id, count);
                return true;
            // Must stand before the general monster case, which would otherwise make cards of
            // these; they are only counted by kind.
            case RewardType.Monster when tables.MonsterMap.findById(id)?.IsMaga() == true:
                Bags.Add(player.Magas, id, count);
                Bags.Add(change.Magas!, id, count);
                return true;
            case RewardType.Monster when tables.MonsterMap.HasID(id):
                for (int i = 0; i < count; i++) change.Monsters!.Add(bags.AddCard(player, id, change.Reason));
                return true;
            case RewardType.Gacha10:
                var drawn = draws.Draw(player, tables.GachaMap.findById(tables.Const.RareGachaDescId)!, count * 10);
                // Going through Give sorts each monster into cards or Magas. Only Grant writes to
                // Reward, so the summon stays one entry there, however many monsters it brings.
                foreach (var (kind, _) in drawn) Give(player, Pembra.BattleReward.Parse($"monster_{kind}[1]")!, 1, change);
                deeds.Tell(player, Deed.Summoned, drawn.Count);
                change.ExtraAction = ExtraAction.ShowAsGacha;
                return true;
            case RewardType.Ability: // the side story that pays it has opened it
                return true;
            default:
                return false;
        }
    }

    static FormatException Unknown(string text) => new($"\"{text}\" is no reward that the server can give");
}
