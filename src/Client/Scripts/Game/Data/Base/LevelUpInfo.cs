namespace Pembra;

/// <summary>One gain of experience, as the result screens animate it.</summary>
public class LevelUpInfo
{
    public int OriginLevel { get; set; }
    public int NewLevel { get; set; }
    public long NewLevelExp { get; set; }               // the whole bar of the new level
    public long RelativeToOriginLevelExp { get; set; }  // how much of that bar is filled
    public long AbsExp { get; set; }
}
