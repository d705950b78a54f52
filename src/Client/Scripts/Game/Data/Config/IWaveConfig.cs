namespace Pembra;

/// <summary>One wave of enemies, from whichever table the battle's mode uses.</summary>
public interface IWaveConfig : Discriptive
{
    string Monsters { get; }    // [id,level,skill level];… five at most
    string BossIndex { get; }   // position from 1,scale,HP factor
    string Rewards { get; }
    string Bgi { get; }         // background
    int TimeLimit { get; }
}
