namespace Pembra;

/// <summary>The size of the interface in canvas units, worked out once for each start of the main scene.</summary>
public static class Globals
{
    public const int Width = 640, Height = 1136, MaxWidth = 757;
    const float TallRatio = 1.8f;

    public static int ScreenWidth => Display.Width;
    public static int ScreenHeight => Display.Height;

    /// <summary>The width that the interface is laid out for.</summary>
    public static int FixedWidth { get; private set; }

    /// <summary>The width of the whole screen.</summary>
    public static int SimWidth { get; private set; }

    /// <summary>The screen is tall: it has <see cref="LHeight"/> more than the design height, <see cref="HLHeight"/> at each end.</summary>
    public static bool LScreenFlag { get; private set; }
    public static int LHeight { get; private set; }
    public static int HLHeight => LHeight / 2;
    public static float LScale { get; private set; }

    public static void Measure(int screenWidth, int screenHeight)
    {
        LScreenFlag = (float)screenHeight / screenWidth >= TallRatio;
        int total = LScreenFlag ? (int)MathF.Floor((float)Width / screenWidth * screenHeight) : Height;
        LHeight = total - Height;
        LScale = (float)total / Height;
        SimWidth = LScreenFlag ? Width : Height * screenWidth / screenHeight;
        FixedWidth = Math.Min(SimWidth, MaxWidth);
    }
}
