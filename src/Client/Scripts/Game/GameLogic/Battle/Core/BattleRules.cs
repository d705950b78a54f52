namespace Pembra;

/// <summary>Where a mode departs from the usual battle. HUD, clock and units ask this rather than for the mode's type.</summary>
public record BattleRules
{
    public string HudTemplate { get; init; } = "UI/Battle/BattleHUD";
    public bool AllowsGivingUp { get; init; } = true;

    /// <summary>Without a limit the clock counts up.</summary>
    public bool HasTimeLimit { get; init; } = true;

    /// <summary>The cards take no taps, and skills come without their cut-in.</summary>
    public bool CastsByItself { get; init; }

    /// <summary>A skill that costs more is never cast.</summary>
    public int MostCastPoints { get; init; } = int.MaxValue;

    /// <summary>What a wave starts with; none where the team rolls for it.</summary>
    public int? WaveSkillPoints { get; init; }
    public float SkillPointSeconds { get; init; } = GameConst.SkillPointTimeCD;
    public float AutoCastSeconds { get; init; } = GameConst.AutoSkillCastCD;
}
