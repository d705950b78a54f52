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
public partial class ParticleEmitter : PictureRenderer
{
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
    public void Stop() => (stoppedAt, IsPaused) = (Math.Min(stoppedAt, time), false);

    /// <summary>Removes the live particles, and with them a burst that has already fallen due.</summary>
    public void Clear() => (count, simulated) = (0, time);

    /// <summary>Plays from the beginning, without the old particles.</summary>
    public void Restart()
    {
        (time, stoppedAt, IsPaused) = (0, double.PositiveInfinity, false);
        Clear();
        if (Prewarm) time = Delay + Life.Max;
    }
}
