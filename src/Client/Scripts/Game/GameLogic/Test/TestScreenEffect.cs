namespace Pembra;

/// <summary>Drains the colour from the whole picture, again and again.</summary>
public class TestScreenEffect : Component
{
    public float grayScaleAmount = 0.3f;

    protected override void Frame() => Display.Greyness = grayScaleAmount = (grayScaleAmount + 0.01f * Clock.Thirtieths) % 1;

    protected override void Disabled() => Display.Greyness = 0;
}
