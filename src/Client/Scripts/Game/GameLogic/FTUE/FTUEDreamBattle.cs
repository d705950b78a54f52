namespace Pembra;

/// <summary>Stand-in until the tutorial is built: the dream with which the game begins.</summary>
public abstract class FTUEDreamBattle : Battle
{
    public bool CanDropSkillPoint { get; protected set; } = true;
    public abstract bool CanFirstGuide { get; }
    public abstract bool CanSecondGuide { get; }

    public abstract void WaitForBossDrama();

    public abstract void WaitWave1ForNextDrop();

    public abstract void WaitWave1ForNextTip();
}
