using Pembra.Rpc;

namespace Pembra;

/// <summary>One row of the history: a monster that came or left, why, and when.</summary>
public record MonsterHistoryData(
    MonsterModel monster, string monsterID, ChangeReason getReason, ChangeReason outReason,
    ZonedDateTime time, int getNeedApple, bool getHistory)
{
    public bool IsSold => outReason == ChangeReason.SellCard;

    /// <summary>None for a monster that the record doesn't carry and the player doesn't own.</summary>
    /// <param name="getHistory">The row belongs to the list of those that came.</param>
    public static MonsterHistoryData? Create(RecentMonster record, bool getHistory)
    {
        var monster = record.Monster is { } sent
            ? UserBlobParser.ParseMonsterModelByType(sent, MonsterOwnerType.Other)
            : MonsterCache.Get(record.MonsterId);
        if (monster == null) return null;

        var time = Player.Instance.timeZoneInfo.fromUnixTime(record.Time);
        return new(monster, record.MonsterId ?? "", record.ComingReason, record.AwayReason, time, record.Ransom, getHistory);
    }

    public void BuyBack()
    {
        if (Player.Instance.Wallet.GoldApple < getNeedApple) GenericDialog.ShowTips("goldapple_not_enough_label");
        else BagCalls.Ransom(monsterID);
    }
}
