namespace Pembra;

/// <summary>Where a kind of battle departs from the usual fight. HUD, clock and units ask here and not for the type.</summary>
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

    /// <summary>The team's HP earns a star.</summary>
    public bool ShowsHpGoal { get; init; }

    /// <summary>A monster that wins alone earns an achievement.</summary>
    public bool HasSoloFeat { get; init; }

    /// <summary>Enemies drop event points, which the HUD counts instead of cards.</summary>
    public bool DropsEventPoints { get; init; }

    /// <summary>The last card is the helper's, and stands apart.</summary>
    public bool AlwaysHasHelper { get; init; } = true;
}
