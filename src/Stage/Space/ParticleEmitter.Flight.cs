namespace Stage;

/// <summary>One particle. <see cref="Luck"/> is a share of its own, for whatever should differ from its neighbours.</summary>
struct Particle
{
    public Vector3 At, Velocity;
    public float Age, Life, Size, Rotation, Spin, Luck;
}

// Frames only count the time. Particles are born and moved when somebody looks, so a battle without a screen pays nothing for them.
public partial class ParticleEmitter
{
    const float LongestStep = 1 / 30f;
    const int MostParticles = 1024;

    Particle[] particles = [];
    int count;
    double simulated;
    Vector3? lastPosition;

    static float Share => Dice.Looks.NextSingle();

    /// <summary>The particles as they are now: in the world for <see cref="WorldSpace"/>, else in the object's space.</summary>
    internal ReadOnlySpan<Particle> CatchUp()
    {
        if (time - simulated > Life.Max) (count, simulated) = (0, time - Life.Max);
        if (count == 0) lastPosition = null;
        var space = WorldSpace ? Node.LocalToWorld : Matrix4x4.Identity;
        while (simulated < time)
        {
            double until = Math.Min(time, simulated + LongestStep);
            Fly((float)(until - simulated), space);
            if (Emission) Emit(simulated - Delay, Math.Min(until, stoppedAt) - Delay, space);
            (simulated, lastPosition) = (until, space.Translation);
        }
        return particles.AsSpan(0, count);
    }

    void Fly(float step, in Matrix4x4 space)
    {
        float slowing = MathF.Exp(-Drag * step);
        var fall = new Vector3(0, -Gravity * step, 0);
        var axis = Shape == EmitterShape.Circle ? Vector3.UnitZ : Vector3.UnitY;
        var swirl = Quaternion.CreateFromAxisAngle(axis, Swirl * step * Geometry.ToRadians);
        int kept = 0;
        foreach (ref var particle in particles.AsSpan(0, count))
        {
            particle.Age += step;
            if (particle.Age >= particle.Life) continue;
            particle.Velocity = Velocity ?? (particle.Velocity + fall) * slowing;
            particle.At += particle.Velocity * step;
            particle.Rotation += particle.Spin * step;
            if (Sway != 0) particle.At.X += Sway * 2 * step * MathF.Cos(particle.Age * 2 + particle.Luck * 40);
            if (Swirl != 0)
            {
                particle.At = space.Translation + Vector3.Transform(particle.At - space.Translation, swirl);
                particle.Velocity = Vector3.Transform(particle.Velocity, swirl);
            }
            particles[kept++] = particle;
        }
        count = kept;
    }

    /// <summary>Gives birth to the particles that fall due in a stretch of time, counted from the end of the delay.</summary>
    void Emit(double from, double to, in Matrix4x4 space)
    {
        from = Math.Max(from, 0);
        if (to <= from) return;
        if (from == 0 || (Loop && Math.Ceiling(from / EmitTime) < Math.Ceiling(to / EmitTime)))
            for (int i = 0; i < Burst; i++) Add(Rim ? (float)i / Burst : Share, space, 0);

        // Strewn along the way that the emitter came, so that a fast one leaves no clumps.
        int due = (int)(Math.Ceiling((Loop ? to : Math.Min(to, EmitTime)) * Rate) - Math.Ceiling(from * Rate));
        for (int i = 0; i < due; i++) Add(Share, space, (float)i / due);
    }

    void Add(float round, in Matrix4x4 space, float wayBack)
    {
        if (count == MostParticles) return;
        if (count == particles.Length)
            Array.Resize(ref particles, Math.Clamp(Burst + (int)(Rate * Life.Max) + 2, count + 4, MostParticles + 4));

        var outwards = Outwards(round * MathF.Tau);
        var at = Shape == EmitterShape.Box
            ? Box * new Vector3(Share - 0.5f, Share - 0.5f, Share - 0.5f)
            : outwards * Radius * (Rim ? 1 : MathF.Sqrt(Share));
        var heading = Direction == Vector3.Zero ? outwards : Stray(Vector3.Normalize(Direction), outwards);
        particles[count++] = new()
        {
            At = Vector3.Transform(at, space) + ((lastPosition ?? space.Translation) - space.Translation) * wayBack,
            Velocity = Velocity ?? Vector3.TransformNormal(heading * Speed.At(Share), space),
            Life = Life.At(Share),
            Size = Size.At(Share),
            Rotation = Rotation.At(Share),
            Spin = Spin.At(Share),
            Luck = Share,
        };
    }

    Vector3 Outwards(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        if (Shape == EmitterShape.Circle) return new(cos, sin, 0);
        float height = Shape == EmitterShape.Ground ? 0 : Share * 2 - 1, reach = MathF.Sqrt(1 - height * height);
        return new(cos * reach, height, sin * reach);
    }

    /// <summary>Turns a direction towards a side by a part of the spread.</summary>
    Vector3 Stray(Vector3 direction, Vector3 side)
    {
        side -= direction * Vector3.Dot(side, direction);
        if (side.LengthSquared() < 1e-6f) return direction;
        var (sin, cos) = MathF.SinCos(Spread * Share * Geometry.ToRadians);
        return direction * cos + Vector3.Normalize(side) * sin;
    }
}
