namespace Pembra;

/// <summary>How large fighters are drawn, so that two full teams fit into the picture. Lengths are world units as the camera sees them.</summary>
public static class Framing
{
    /// <summary>From the picture's middle to its side on the narrowest screen, less a margin that is wide enough for a wing's beat.</summary>
    public const float HalfWidth = 3.44f;

    /// <summary>The same when the camera has closed in on the winners.</summary>
    public const float WinnersHalfWidth = 2.88f;

    /// <summary>The depths between which feet stand: above the HUD's tray and below the bushes of the horizon.</summary>
    public const float Nearest = -0.6f, Furthest = 13.6f;

    /// <summary>A fighter that has to be drawn smaller than this share of what its wave asks for is refused by the content builder.</summary>
    public const float LeastShare = 0.4f;

    /// <summary>The scale of a unit that is no boss, before it is fitted.</summary>
    public const float UsualScale = 0.83f;

    const float BossAtLeast = 2.55f; // its figure counts as no smaller than this, however small its kind is

    static readonly Vector2 Fighter = new(2.4f, 2.05f), Escort = new(1.7f, 1.65f), Winner = new(2.15f, 2);
    static readonly Vector2 BossInCrowd = new(3.1f, 3.2f), BossWithFew = new(3.4f, 3.7f), BossAlone = new(3.7f, 4.4f);

    /// <summary>The width and height that one of a side of so many may take.</summary>
    public static Vector2 Room(bool isBoss, bool sideHasBoss, int sideCount)
    {
        if (!isBoss) return sideHasBoss ? Escort : Fighter;
        return sideCount switch { 1 => BossAlone, <= 3 => BossWithFew, _ => BossInCrowd };
    }

    /// <summary>The scale at which a figure is drawn: the one asked for, unless it would outgrow its room or make a puny boss.</summary>
    public static float Fit(Figure figure, float scale, Vector2 room, bool isBoss)
    {
        var size = Vector2.Max(Extent(Silhouette.Fighting(figure, facesRight: true)), Extent(Silhouette.Fighting(figure, facesRight: false)));
        if (isBoss) scale *= MathF.Max(1, BossAtLeast / MathF.Max(size.X, size.Y));
        return Within(room, size, scale);
    }

    public static float FitWinner(Figure figure, float scale) => Within(Winner, Extent(Silhouette.Cheering(figure)), scale);

    static Vector2 Extent(Silhouette shape) => new(shape.Body.Width, shape.Body.Max.Y);

    static float Within(Vector2 room, Vector2 size, float scale) => MathF.Min(scale, MathF.Min(room.X / size.X, room.Y / size.Y));
}
