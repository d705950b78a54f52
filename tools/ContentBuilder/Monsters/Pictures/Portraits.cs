using SkiaSharp;

namespace Pembra.Content;

/// <summary>The pictures of one monster, in every style that screens ask for. Sizes are pixels, two to a canvas unit.</summary>
sealed class Portraits(BakedMonster monster)
{
    const float Ground = 0.83f; // of a card's height

    static readonly SKSizeI Small = new(256, 256), Card = new(1024, 1440), Slim = new(240, 480), Speaker = new(1024, 1280);

    readonly Sitter still = monster.Sit(monster.Yaw);

    Sitter Posed => field ??= monster.Pose is { } pose ? monster.Sit(pose.Yaw, pose.Strike, pose.Pitch) : still;

    bool StandsInScene => monster.Scene != null && monster.Figure.Stance != Stance.Float;

    Mood CardMood => monster.Pose?.Mood ?? Mood.Calm;

    // Grown forms are tall and wide; with a margin, they would look smaller in a list than their young.
    SKRect ListFrame => monster.Kind is { Rarity: > 3, IsTreasure: false }
        ? Fit(Posed, Small, 1.04f, 1.12f, 1.04f)
        : Fit(Posed, Small, 0.86f, 1, 0.94f);

    /// <summary>The face, close. Treasures are told by their shape, and show whole.</summary>
    public SKImage Icon(bool backdrop)
    {
        float side = MathF.Max(still.FaceBounds.Width * 1.9f, MathF.Min(monster.HeadRadius, 0.58f) * 3.1f);
        var frame = monster.Kind.IsTreasure
            ? Fit(still, Small, 0.9f, 1.2f, 0.95f)
            : Frame(float.Lerp(still.FaceBounds.MidX, 0, 0.35f), still.FaceBounds.MidY + side * 0.43f, side, Small);
        return backdrop ? OnBackdrop(still, frame, Small, 2.4f) : still.Shoot(frame, Small, 2.4f);
    }

    /// <summary>The whole monster for lists.</summary>
    public SKImage ListPicture(Mood? mood = null) => OnBackdrop(Posed, ListFrame, Small, 2.1f, mood ?? CardMood);

    /// <summary>Only its outline, in white: all that the album tells of a monster not yet met.</summary>
    public SKImage Silhouette()
    {
        using var picture = Posed.Shoot(Fit(Posed, Small, 0.94f, 0.96f, 0.97f), Small, 2.1f);
        using var surface = SKSurface.Create(picture.Info);
        surface.Canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default);
        surface.Canvas.DrawColor(SKColors.White, SKBlendMode.SrcIn);
        return surface.Snapshot();
    }

    public SKImage TeamPicture() => OnBackdrop(still, Fit(still, Slim, 0.72f, 1.6f, 0.84f), Slim, 2.4f);

    /// <summary>The large card. Rarer monsters come closer, but none leaves the frame.</summary>
    public SKImage CardPicture()
    {
        var sitter = monster.Pose is null ? monster.Sit(monster.Yaw, Flourish) : Posed;
        int stars = monster.Kind.Rarity;
        var frame = Fit(sitter, Card, 0.53f + 0.04f * stars, 0.77f + 0.03f * stars, Ground);
        if (StandsInScene) frame.Offset(0, sitter.Bounds.Bottom - frame.Top - frame.Height * Ground);
        return OnBackdrop(sitter, frame, Card, 4.2f, CardMood);
    }

    /// <summary>A speaker in a drama, on a clear ground. All moods share one frame, so that they fade into each other.</summary>
    public SKImage DramaPicture(Mood mood = Mood.Calm)
    {
        var sitter = mood == Mood.Calm ? still : monster.Sit(monster.Yaw, rig => Gesture(rig, mood));
        float size = monster.PortraitSize, stars = monster.Kind.Rarity;
        var frame = Fit(still, Speaker, (0.7f + 0.04f * stars) * size, (0.66f + 0.06f * stars) * size, float.Lerp(0.8f, 0.97f, size));
        var picture = sitter.Shoot(frame, Speaker, 4.4f, mood);
        if (monster.Faintness == 0) return picture;

        using var surface = SKSurface.Create(picture.Info);
        using var faint = new SKPaint { ColorF = new(1, 1, 1, 1 - monster.Faintness) };
        using (picture) surface.Canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default, faint);
        return surface.Snapshot();
    }

    /// <summary>The picture behind the title: a young monster, with what it will become looming behind it.</summary>
    public static SKImage LoadingCard(BakedMonster young, BakedMonster grown, BakedMonster left, BakedMonster right)
    {
        SKSizeI size = new(1520, 2400);
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        CardBackdrop.Paint(surface.Canvas, size, grown.Kind, size.Height * 0.72f);
        Stand(grown, 0.5f, 0.68f, 0.43f, -12, Mood.Calm);
        Stand(left, 0.22f, 0.77f, 0.16f, 30, Mood.Happy);
        Stand(right, 0.78f, 0.77f, 0.16f, -30, Mood.Happy);
        Stand(young, 0.5f, 0.83f, 0.24f, 14, Mood.Wink);
        return surface.Snapshot();

        void Stand(BakedMonster who, float x, float y, float share, float yaw, Mood mood)
        {
            var sitter = who.Sit(yaw, Flourish);
            var frame = SKRect.Inflate(sitter.Bounds, 0.06f, 0.06f);
            float zoom = size.Height * share / frame.Height;
            using var picture = sitter.Shoot(frame, new((int)(frame.Width * zoom), (int)(frame.Height * zoom)), 4, mood);
            CardBackdrop.Shadow(surface.Canvas, size.Width * x, size.Height * y, zoom * 0.8f);
            surface.Canvas.DrawImage(picture, size.Width * x + frame.Left * zoom, size.Height * y + frame.Top * zoom, SKSamplingOptions.Default);
        }
    }

    // The right arm stays down in every pose: it holds the swords and staffs, which would hide the face.
    static void Flourish(Rig rig)
    {
        rig.Bend("body", 0, 0, rig.Figure.Stance == Stance.Float ? -7 : 0);
        rig.Bend("head", -2, -6, 6);
        rig.Bend("armL", -12, 0, 24);
        rig.Wave("tail", 1.9f, 14, 0);
    }

    static void Gesture(Rig rig, Mood mood)
    {
        var (nod, tilt, reach, spread, ears) = mood switch
        {
            Mood.Happy => (-6, 6, -15, 38, 0),
            Mood.Wink => (-2, -8, -30, 20, 0),
            Mood.Fierce => (6, 0, -45, 14, -8),
            Mood.Surprised => (-8, 0, -10, 55, 6),
            Mood.Sad => (11, 4, 0, -10, -20),
            Mood.Puzzled => (0, 13, 0, 4, -6),
            Mood.Shy => (8, -7, -40, -18, -12),
            _ => (8, -5, -30, 8, -16),
        };
        rig.Bend("head", nod, 0, tilt);
        rig.Bend("armL", reach, 0, spread);
        rig.BendPair("ear", 0, 0, ears);
    }

    /// <summary>The frame in which a monster takes at most these shares of height and width, its lowest point at a share from the top.</summary>
    static SKRect Fit(Sitter sitter, SKSizeI size, float tall, float wide, float foot)
    {
        var bounds = sitter.Bounds;
        float height = MathF.Max(bounds.Height / tall, bounds.Width / wide * size.Height / size.Width);
        float spare = tall * height - bounds.Height;
        float middle = wide > 1 ? float.Lerp(bounds.MidX, sitter.FaceBounds.MidX, 0.45f) : bounds.MidX;
        return Frame(middle, bounds.Bottom + height * (1 - foot) + spare * 0.3f, height, size);
    }

    static SKRect Frame(float middle, float bottom, float height, SKSizeI size)
    {
        float width = height * size.Width / size.Height;
        return SKRect.Create(middle - width / 2, bottom - height, width, height);
    }

    SKImage OnBackdrop(Sitter sitter, SKRect frame, SKSizeI size, float line, Mood mood = Mood.Calm)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        float zoom = size.Width / frame.Width, ground = -frame.Top * zoom;
        if (monster.Scene is { } scene) CardBackdrop.Paint(surface.Canvas, size, scene);
        else CardBackdrop.Paint(surface.Canvas, size, monster.Kind, MathF.Min(ground, size.Height));
        if (StandsInScene) ground += (sitter.Bounds.Bottom - 0.1f) * zoom;
        if (StandsInScene || monster.Scene is null)
            CardBackdrop.Shadow(surface.Canvas, -frame.Left * zoom, ground, MathF.Min(0.85f, sitter.Bounds.Width * 0.4f) * zoom);
        using var picture = sitter.Shoot(frame, size, line, mood);
        CardBackdrop.Aura(surface.Canvas, picture, line);
        surface.Canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default);
        return surface.Snapshot();
    }
}
