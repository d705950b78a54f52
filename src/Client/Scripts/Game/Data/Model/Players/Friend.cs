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

    public string? AvatarId => Avatar?.BasicData?.DescId;
}
