namespace Pembra;

/// <summary>Levels and stats change colour with every exceed. A digit font is a template that holds one sample text.</summary>
public static class NumberFont
{
    public static void Apply(SafeInt exceed, params ReadOnlySpan<Text> labels)
    {
        if (Assets.Load<Template>(MonsterDetailsView.GetNumFontPath(exceed))?.Prototype.Get<Text>() is not { } sample) return;

        foreach (var label in labels)
        {
            label.Color = sample.Color with { A = label.Alpha };
            label.OutlineColor = sample.OutlineColor;
            if (label.Outline == 0) label.Outline = sample.Outline;
        }
    }
}
