namespace Stage;

/// <summary>Where particles are born, within <see cref="ParticleEmitter.Radius"/> or <see cref="ParticleEmitter.Box"/>.</summary>
public enum EmitterShape
{
    /// <summary>In a ball.</summary>
    Ball,

    /// <summary>In a disc of the x-y plane, facing the viewer. The shape for the canvas.</summary>
    Circle,

    /// <summary>In a disc of the x-z plane, lying on the ground.</summary>
    Ground,

    Box,
}

/// <summary>One particle. <see cref="Luck"/> is a share of its own, for whatever should differ from its neighbours.</summary>
struct Particle
{
    public Vector3 At, Velocity;
    public float Age, Life, Size, Rotation, Spin, Luck;
}

/// <summary>
/// Sparks, smoke, confetti: small pictures that are born, fly and fade by the fields below. Lengths are in its object's units
/// (metres in the scene, canvas units in the canvas), angles in degrees. An <see cref="Interval"/> is written "0.3..0.6", a
/// <see cref="Curve"/> "0 1 0" or "0:0 0.2:1 1:0". A single flash or ring is a burst of one without speed.
/// </summary>
/// <example><code>
/// &lt;ParticleEmitter Sprite="spark-0" Frames="4" Burst="1" Life="0.25" Size="1.8" Rotation="0..360" Fade="1" /&gt;
/// &lt;ParticleEmitter Burst="14" Speed="4..9" Drag="5" Gravity="8" Size="0.15..0.3" Stretch="0.06" Colors="white #FFC22E" Glow="1" /&gt;
/// &lt;ParticleEmitter Loop="true" Rate="12" Shape="Ground" Radius="0.6" Direction="0,1,0" Speed="1" Swirl="180" Grow="0 1 0" /&gt;
/// </code></example>
public class ParticleEmitter : PictureRenderer
{
    const float LongestStep = 1 / 30f;
    const int MostParticles = 1024;

    /// <summary>Seconds for which it emits; with <see cref="Loop"/>, from one burst to the next.</summary>
    public float EmitTime = 1;

    public float Delay;
    public bool Loop;

    /// <summary>Begins as if it had long been running.</summary>
    public bool Prewarm;

    /// <summary>Plays from its beginning whenever its object is switched on.</summary>
    public bool PlayOnEnable = true;

    /// <summary>Particles at the start.</summary>
    public int Burst;

    /// <summary>Particles a second.</summary>
    public float Rate;

    public Interval Life = 0.6f;

    public EmitterShape Shape;
    public float Radius;

    /// <summary>Particles are born on the shape's rim, and those of a burst at even distances.</summary>
    public bool Rim;

    /// <summary>The whole size of the box shape.</summary>
    public Vector3 Box;

    /// <summary>Along <see cref="Direction"/>; without one away from the middle, or towards it when negative.</summary>
    public Interval Speed;

    public Vector3 Direction;

    /// <summary>The greatest angle by which a particle strays from <see cref="Direction"/>.</summary>
    public float Spread;

    /// <summary>Pulls down; lifts when negative.</summary>
    public float Gravity;

    /// <summary>How quickly particles slow down: 1 is gentle, 8 stops them almost at once.</summary>
    public float Drag;

    /// <summary>Degrees a second around the emitter: about z for the circle shape, else about y.</summary>
    public float Swirl;

    /// <summary>How far particles drift to and fro, like leaves.</summary>
    public float Sway;

    /// <summary>Particles stay where they were born when the emitter moves on.</summary>
    public bool WorldSpace;

    /// <summary>The width. The height follows from the sprite's proportions and <see cref="Tall"/>.</summary>
    public Interval Size = 0.3f;

    public float Tall = 1;

    /// <summary>The point of the picture that lies on the particle: "0.5,0" lets a pillar grow from the ground.</summary>
    public Vector2 Pivot = new(0.5f);

    /// <summary>The share of the size over a particle's life.</summary>
    public Curve Grow = Curve.One;

    /// <summary>The opacity over a particle's life.</summary>
    public Curve Fade = Curve.LateFalling;

    /// <summary>The colour over a particle's life, times <see cref="PictureRenderer.Color"/>.</summary>
    public Gradient? Colors;

    /// <summary>Each particle takes one of these colours.</summary>
    public Gradient? Palette;

    public Interval Rotation;

    /// <summary>Degrees a second.</summary>
    public Interval Spin;

    /// <summary>Turns the picture's right side ahead and lengthens it by the way of this many seconds.</summary>
    public float Stretch;

    public Facing Facing;

    /// <summary>Pages of the flip book a second; at 0 it is shown once over a particle's life.</summary>
    public float Fps;

    public bool FlipX;

    double time;            // since the start, the delay included
    double stoppedAt;
    Particle[] particles = [];
    int count;
    double simulated;
    Vector3? lastPosition;

    /// <summary>Seconds from the start until the last particle of one round is gone.</summary>
    public float Duration => Delay + (Rate > 0 ? EmitTime : 0) + Life.Max;

    /// <summary>1 is real time.</summary>
    public float PlaybackSpeed { get; set; } = 1;

    public bool IsPaused { get; private set; }

    public bool IsPlaying => !IsPaused && time < stoppedAt && (Loop || time < Duration);

    /// <summary>While off, time runs on and nothing is born.</summary>
    public bool Emission { get; set; } = true;

    /// <summary>When set, every particle flies with this velocity.</summary>
    public Vector3? Velocity { get; set; }

    static float Share => Dice.Looks.NextSingle();

    protected override void Enabled()
    {
        base.Enabled();
        if (PlayOnEnable) Restart();
    }

    protected override void Animate()
    {
        if (!IsPaused) time += Clock.FrameTime * PlaybackSpeed;
    }

    protected override void Disabled()
    {
        base.Disabled();
        Clear();
    }

    /// <summary>Goes on after a pause; begins again after a stop. A round that has run out stays over.</summary>
    public void Play()
    {
        IsPaused = false;
        if (time >= stoppedAt) Restart();
    }

    public void Pause() => IsPaused = true;

    /// <summary>Ends the emission. Live particles fly on.</summary>
    public void Stop()
    {
        stoppedAt = Math.Min(stoppedAt, time);
        IsPaused = false;
    }

    /// <summary>Removes the live particles, and with them a burst that has already fallen due.</summary>
    public void Clear()
    {
        count = 0;
        simulated = time;
    }

    /// <summary>Plays from the beginning, without the old particles.</summary>
    public void Restart()
    {
        time = 0;
        stoppedAt = double.PositiveInfinity;
        IsPaused = false;
        Clear();
        if (Prewarm) time = Delay + Life.Max;
    }

    // Frames only count the time. Particles are born and moved when somebody looks, so a battle without a screen pays nothing for them.
    /// <summary>The particles as they are now: in the world for <see cref="WorldSpace"/>, else in the object's space.</summary>
    internal ReadOnlySpan<Particle> CatchUp()
    {
        if (time - simulated > Life.Max)
        {
            count = 0;
            simulated = time - Life.Max;
        }
        if (count == 0) lastPosition = null;
        var space = WorldSpace ? Node.LocalToWorld : Matrix4x4.Identity;
        while (simulated < time)
        {
            double until = Math.Min(time, simulated + LongestStep);
            Fly((float)(until - simulated), space);
            if (Emission) Emit(simulated - Delay, Math.Min(until, stoppedAt) - Delay, space);
            simulated = until;
            lastPosition = space.Translation;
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
