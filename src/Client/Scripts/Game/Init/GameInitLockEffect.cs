namespace Pembra;

/// <summary>A lock that hands over its pieces as soon as it is created.</summary>
public class GameInitLockEffect : GameInitLock
{
    protected override void Created() => InitLockEffect();
}
