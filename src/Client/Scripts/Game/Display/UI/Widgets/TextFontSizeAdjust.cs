namespace Pembra;

/// <summary>Lowers the font size of the text on its object when that is too high for its rectangle.</summary>
public class TextFontSizeAdjust : Component
{
    protected override void Enabled() => RequestLayout();

    protected override void Resized() => RequestLayout();

    protected override void Layout()
    {
        if (Node.Get<Text>() is { } text && text.PreferredHeight > Node.Height)
            text.FontSize = MathF.Ceiling(Node.Height * text.FontSize / text.PreferredHeight);
    }
}
