namespace Pembra;

/// <summary>The second effect of a skill or ability, with targets of its own. It never grows with the level.</summary>
public class LinkEffectData
{
    public ImmeidateEffectData? ImmeidateEffect { get; private init; }
    public required TargetStragetyData TargetStragety { get; init; }
    public DelayEffectData? DelayEffect { get; private init; }

    public static LinkEffectData? CreateLinkData(string? stragety, string? im, string? de, string attrRange)
    {
        if (string.IsNullOrEmpty(im) && string.IsNullOrEmpty(de)) return null;

        return new()
        {
            TargetStragety = TargetStragetyData.parse(stragety),
            ImmeidateEffect = string.IsNullOrEmpty(im) ? null : ImmeidateEffectData.parse(im),
            DelayEffect = string.IsNullOrEmpty(de) ? null : DelayEffectData.parse(de, attrRange, DeathClear: false),
        };
    }
}
