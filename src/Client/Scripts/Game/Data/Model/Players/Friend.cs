/*
 * Holds the short record of a player that lists show, built either from a server record by Create
 * or from the local player by Self. The avatar is kept as battle data, not as a finished card, so
 * a MonsterModel has to be created from it where one is needed.
 */
namespace Pembra;

/// <summary>Another player as lists show them: friends, guild members, opponents.</summary>
public class Friend
{
    public string PlayerId { get; set; } = "";
    public string Name { get; set; } = "";
    public int Level { get; set; }
    public Rpc.MonsterBattleData? Avatar { get; set; }
    [Obsolete("Use STR")] public int AttackSum { get; set; }
    [Obsolete("Use STR")] public int HpSum { get; set; }
    public int STR { get; set; }
    public int SealStoneSum { get; set; }
    public int CardsCollectionSum { get; set; }
    public int FriendCount { get; set; }
    public int PvpWin { get; set; }
    public int PvpLose { get; set; }
    public ZonedDateTime? LastLoginTime { get; set; }
    public ZonedDateTime? WhenBeFriends { get; set; }
    public int LastEpisodeIdRead { get; set; }
    public bool CanRequest { get; set; }

    /// <summary>
    /// Null when the player has no avatar or its basic data is missing.
    /// </summary>
    public string? AvatarId => Avatar?.BasicData?.DescId;

    /// <summary>The player, as others see them.</summary>
    public static Friend Self()
    {
        var player = Player.Instance;
        // May find no card, in which case Avatar stays null.
        var captain = MonsterCache.Get(player.CaptainMonsterId);
        // Only these four values are filled in; strength, counts and times keep their defaults of
        // 0 or null.
        return new()
        {
            PlayerId = player.PlayerId,
            Name = player.Name,
            Level = player.Level,
            Avatar = captain == null ? null : MonsterModel.CreateRPCConfigData(captain.DescId, captain.Level, captain.ExceedTime),
        };
    }

    /// <summary>
    /// A missing user id becomes an empty string, so PlayerId isn't null, and the name goes through
    /// NameOrDefault.
    /// </summary>
    public static Friend Create(Rpc.FriendInList record) => new()
    {
        PlayerId = record.UserId ?? "",
        Name = UserBlobParser.NameOrDefault(record.Name),
        Level = record.Level,
        Avatar = record.Avatar,
        STR = record.Str,
        SealStoneSum = record.PartsCompletedCount,
        CardsCollectionSum = record.AlbumCount,
        FriendCount = record.FriendCount,
        PvpWin = record.WinCount,
        PvpLose = record.LostCount,
        LastLoginTime = GameTimeZoneInfo.Current.fromUnixTime(record.LastLoginTime),
        WhenBeFriends = GameTimeZoneInfo.Current.fromUnixTime(record.SocialStartTime),
        LastEpisodeIdRead = record.CurrentEpisode,
        CanRequest = record.CanRequest,
    };
}
