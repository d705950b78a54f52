/*
 * Draws one renderer at a time as textured quads in the batch. Draw stores the view's matrices,
 * scale and opacity in fields, then picks the method for the kind of renderer. Sprites and
 * particles build a flat matrix from Plane and go through DrawPicture. Lines and trails gather
 * knots in a shared list, which DrawRibbon joins into a strip and empties again.
 */
using SkiaSharp;

namespace Stage.Screen;

/// <summary>Draws the flat things of a space: sprites, particles, beams and trails. Without perspective they all stay plain quads.</summary>
sealed class PicturePainter(Batch batch, TextureShelf textures)
{
    const int BeamSteps = 12;

    /// <summary>
    /// At is already on the surface, but Width still has to be multiplied by viewScale. Along is
    /// the position as a share of the picture's width.
    /// </summary>
    readonly record struct Knot(Vector2 At, float Along, float Width, uint Ink);

    readonly List<Knot> knots = [];
    Matrix4x4 worldToSurface, ownToSurface;
    float alpha, viewScale;

    public void Draw(PictureRenderer renderer, in View view, float groupAlpha)
    {
        worldToSurface = view.ToSurface;
        alpha = groupAlpha;
        viewScale = view.Scale;
        // The node's own matrix applies first, and worldToSurface must be set before this.
        ownToSurface = renderer.Node.LocalToWorld * worldToSurface;
        switch (renderer)
        {
            case SpriteRenderer sprite: DrawSprite(sprite); break;
            case ParticleEmitter emitter: DrawParticles(emitter); break;
            case LineRenderer line: DrawLine(line); break;
            case TrailRenderer trail: DrawTrail(trail); break;
        }
    }

    void DrawSprite(SpriteRenderer renderer)
    {
        var plane = Plane(renderer.Node, renderer.Facing);
        plane.Translation = ownToSurface.Translation.XY();
        var size = renderer.FullSize * new Vector2(renderer.FlipX ? -1 : 1, 1);
        var page = renderer.Page((int)(Clock.Time * renderer.Fps));
        for (int copy = 0; copy < renderer.Repeat; copy++)
        {
            // Adding 1 to the pivot moves a copy by its own width, so the copies lie edge to edge.
            var pivot = renderer.Pivot + new Vector2(copy - renderer.Repeat / 2, 0);
            DrawPicture(page, size, pivot, plane, Ink.Of(renderer.Color, alpha, renderer.Glow));
        }
    }

    void DrawParticles(ParticleEmitter emitter)
    {
        var particles = emitter.CatchUp();
        var plane = Plane(emitter.Node, emitter.Facing);
        var toSurface = emitter.WorldSpace ? worldToSurface : ownToSurface;
        float heightToWidth = emitter.Sprite is { } first ? first.Size.Y / first.Size.X : 1;
        var shape = new Vector2(emitter.FlipX ? -1 : 1, emitter.Tall * heightToWidth);
        float unit = new Vector2(plane.M11, plane.M12).Length();
        foreach (ref readonly var particle in particles)
        {
            float age = particle.Age / particle.Life;
            var size = shape * particle.Size * emitter.Grow.At(age);
            var place = Matrix3x2.CreateRotation(particle.Rotation * Geometry.ToRadians) * plane;
            var way = emitter.Stretch > 0 ? Vector3.TransformNormal(particle.Velocity, toSurface).XY() : default;
            if (way != default)
            {
                // The picture's right now points along the flight, and the particle's rotation no
                // longer counts.
                var ahead = Vector2.Normalize(way) * unit;
                place = new(ahead.X, ahead.Y, ahead.Y, -ahead.X, 0, 0);
                // Divided by unit because place multiplies by it again: a way of 100, Stretch 0.2
                // and unit 50 add 0.4, which is 20 on the surface. Without the absolute value, a
                // flipped particle would lose length instead.
                size.X = MathF.Abs(size.X) + way.Length() * emitter.Stretch / unit;
            }
            place.Translation = Vector3.Transform(particle.At, toSurface).XY();

            var color = emitter.Color * (emitter.Colors?.At(age) ?? Color.White) * (emitter.Palette?.Pick(particle.Luck) ?? Color.White);
            // With Fps the frames run at that pace, from a start that Luck shifts. Without it they
            // are spread over the life: of 8 frames, half the life gives page 4.
            var page = emitter.Page((int)(emitter.Fps > 0 ? particle.Age * emitter.Fps + particle.Luck * emitter.Frames : age * emitter.Frames));
            DrawPicture(page, size, emitter.Pivot, place, Ink.Of(color, alpha * emitter.Fade.At(age), emitter.Glow));
        }
    }

    void DrawLine(LineRenderer line)
    {
        var toSurface = line.Local ? ownToSurface : worldToSurface;
        Vector2 from = Vector3.Transform(line.From, toSurface).XY(), to = Vector3.Transform(line.To, toSurface).XY();
        if (from == to) return;
        var side = Across(to - from) * line.Jitter * viewScale;
        uint ink = Ink.Of(line.Color, alpha, line.Glow);
        for (int step = 0; step <= BeamSteps; step++)
        {
            float along = (float)step / BeamSteps;
            // Both ends stay fixed. The knots between them are scattered by the sine and jump when
            // Clock.Time * 20 reaches the next whole number.
            float flicker = step % BeamSteps == 0 ? 0 : MathF.Sin(step * step * 7.3f + (int)(Clock.Time * 20) * step * 2.1f);
            knots.Add(new(Vector2.Lerp(from, to, along) + side * flicker, along, line.Width * line.Taper.At(along), ink));
        }
        DrawRibbon(line);
    }

    void DrawTrail(TrailRenderer trail)
    {
        foreach (var (at, time) in trail.Follow())
        {
            float age = (float)(Clock.Time - time) / trail.Life;
            uint ink = Ink.Of(trail.Color, alpha * trail.Fade.At(age), trail.Glow);
            knots.Add(new(Vector3.Transform(at, worldToSurface).XY(), age, trail.Width * trail.Taper.At(age), ink));
        }
        DrawRibbon(trail);
    }

    /// <summary>Joins the gathered knots, and forgets them.</summary>
    void DrawRibbon(PictureRenderer renderer)
    {
        var (texture, part) = Source(renderer.Page((int)(Clock.Time * 12)));
        if (renderer.Sprite is null) part.Left = part.Right = part.MidX; // a cut through the dot: soft at both sides
        Corner left = default, right = default;
        for (int i = 0; i < knots.Count; i++)
        {
            var knot = knots[i];
            // The direction comes from the knots on both sides, and adjoining quads share the
            // corners built from it, so bends leave no gap. An end knot stands in for its missing
            // neighbour.
            var side = Across(knots[Math.Min(i + 1, knots.Count - 1)].At - knots[Math.Max(i - 1, 0)].At) * (knot.Width * viewScale / 2);
            float u = part.Left + part.Width * knot.Along;
            Corner nextLeft = new(knot.At + side, new Vector2(u, part.Top) * texture.Texel, knot.Ink);
            Corner nextRight = new(knot.At - side, new Vector2(u, part.Bottom) * texture.Texel, knot.Ink);
            if (i > 0) ((ReadOnlySpan<Corner>)[left, right, nextRight, nextLeft]).CopyTo(batch.Quad(texture));
            left = nextLeft;
            right = nextRight;
        }
        // The list is shared, so knots left here would be joined to the next line or trail.
        knots.Clear();
    }

    /// <summary>
    /// For (1, 0) this gives (0, -1), which is up on the surface. Without a direction the result is
    /// zero, where Normalize would give NaN.
    /// </summary>
    static Vector2 Across(Vector2 way) => way == default ? default : Vector2.Normalize(new(way.Y, -way.X));

    /// <summary>Where the right and the up of a picture point on the surface, for one unit of its object.</summary>
    Matrix3x2 Plane(SceneObject node, Facing facing)
    {
        ref var m = ref ownToSurface;
        if (facing == Facing.Upright) return new(m.M11, m.M12, m.M21, m.M22, 0, 0);
        if (facing == Facing.Lying) return new(m.M11, m.M12, m.M31, m.M32, 0, 0);
        // Any other facing lies flat on the surface: scale and the turn about z count, tilt does
        // not, and the minus makes the picture's up point up there.
        return Matrix3x2.CreateScale(node.WorldScale.XY()) * Matrix3x2.CreateRotation(node.Angles.Z * Geometry.ToRadians)
            * Matrix3x2.CreateScale(viewScale, -viewScale);
    }

    void DrawPicture(Sprite? sprite, Vector2 size, Vector2 pivot, in Matrix3x2 place, uint ink)
    {
        // The whole ink is compared, since a full glow has an alpha of 0 and still adds light.
        if (ink == 0) return;
        var (texture, part) = Source(sprite);
        // Takes the unit square, y down, to the picture around its pivot, y up: with size 2 by 2
        // and pivot (0.5, 0.5), (0, 0) goes to (-1, 1) before place applies.
        batch.Draw(texture, part, new Matrix3x2(size.X, 0, 0, -size.Y, -size.X * pivot.X, size.Y * (1 - pivot.Y)) * place, ink);
    }

    (GpuTexture Texture, SKRect Part) Source(Sprite? sprite) => sprite is null
        ? (textures.Dot, SKRect.Create(textures.Dot.Width, textures.Dot.Height))
        : (textures.Get(sprite.Texture), TextureShelf.PartOf(sprite));
}
