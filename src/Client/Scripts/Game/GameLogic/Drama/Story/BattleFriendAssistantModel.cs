/*
 * Carries what a battle needs to know of a helping player, copied from a friend list record by
 * Create.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Another player whose avatar joins a battle.</summary>
public class BattleFriendAssistantModel
{
    public string PlayerId { get; set; } = "";
    public int Level { get; set; }
    public MonsterBattleData? Avatar { get; set; }
    public string Name { get; set; } = "";
    public HelperType HelperType { get; set; }
    public bool canRequest { get; set; }
    public ZonedDateTime? LastLogin { get; set; }
    public int Attack { get; set; }

    /// <summary>
    /// A missing id or name becomes an empty string, while a missing avatar stays null; Attack
    /// isn't taken from the record and keeps 0.
    /// </summary>
    public static BattleFriendAssistantModel Create(FriendInList record) => new()
    {
        PlayerId = record.UserId ?? "",
        Level = record.Level,
        Avatar = record.Avatar,
        Name = record.Name ?? "",
        HelperType = record.Helper,
        canRequest = record.CanRequest,
        LastLogin = GameTimeZoneInfo.Current.fromUnixTime(record.LastLoginTime),
    };
}
