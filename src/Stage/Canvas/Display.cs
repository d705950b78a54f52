namespace Stage;

/// <summary>The screen as the game knows it. The host sets it once; a resized window only scales the picture.</summary>
public static class Display
{
    public const int DesignWidth = 640, DesignHeight = 1136;

    public static int Width { get; private set; } = DesignWidth;
    public static int Height { get; private set; } = DesignHeight;

    /// <summary>The screen in canvas units: 1136 high, or 640 wide when it is taller than the design.</summary>
    public static Vector2 Size => new Vector2(Width, Height) * Math.Max((float)DesignHeight / Height, (float)DesignWidth / Width);

    /// <summary>How much of its colour the finished picture loses, from 0 to 1.</summary>
    public static float Greyness { get; set; }

    public static void SetSize(int width, int height)
    {
        Width = width;
        Height = height;
    }
}
