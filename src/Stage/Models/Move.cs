/*
 * Each move is a function of time alone: a static method reads the moment in seconds and the rig's
 * figure, then bends, shifts and stretches the rig. The table of moves pairs each such function
 * with a name, a length, a wrap mode and a mood, and an instance only forwards to its function.
 * Turns and shifts add up in the rig and stretches multiply, so a move can lie over the breathing,
 * and the rig's weight scales both. The rig must therefore be put to rest before the first bend
 * and solved after the last. Bones that a figure lacks are skipped by the rig, which lets one move
 * serve all body shapes.
 */
namespace Stage;

/// <summary>A movement that every figure can make: it bends whichever of the well-known bones the figure has.</summary>
public sealed class Move
{
    /// <summary>
    /// Turns the frame counts in the table into seconds: 24 frames last 0.8 s.
    /// </summary>
    public const float FrameRate = 30;

    /// <summary>
    /// Chain names as the rig knows them, with digits removed, so "tentaL" covers tenta1L, tenta2L
    /// and so on. The position in this array also sets each tentacle's phase in Breathe.
    /// </summary>
    static readonly string[] Tentacles = ["tentaL", "tentaR", "tentbL", "tentbR", "tentc"];

    readonly Action<Rig, float> bend;

    /// <summary>
    /// The frame counts belong to the key times in the methods below: Attack's 24 frames give 0.8
    /// s, where its last keys lie. Change one without the other and the move is cut short or stands
    /// idle at its end. Idle adds no bends of its own and leaves the motion to Breathe.
    /// </summary>
    public static IReadOnlyList<Move> All { get; } =
    [
        new("Idle", 60, WrapMode.Loop, Mood.Calm, (_, _) => { }),
        new("Move", 18, WrapMode.Loop, Mood.Calm, Advance),
        new("Attack", 24, WrapMode.ClampForever, Mood.Fierce, Attack),
        new("Skill", 39, WrapMode.ClampForever, Mood.Fierce, Skill),
        new("Pushback", 12, WrapMode.Loop, Mood.Hurt, Pushback),
        new("Stun", 42, WrapMode.Loop, Mood.Hurt, Stun),
        new("Death", 20, WrapMode.ClampForever, Mood.Hurt, Death),
        new("Win", 45, WrapMode.ClampForever, Mood.Happy, Win),
        new("Charge", 36, WrapMode.Loop, Mood.Fierce, Charge),
        new("Bersek", 48, WrapMode.ClampForever, Mood.Fierce, Berserk),
        new("Boom", 48, WrapMode.ClampForever, Mood.Fierce, Boom),
        new("Skill4", 42, WrapMode.ClampForever, Mood.Fierce, Pound),
        new("Skill5", 48, WrapMode.ClampForever, Mood.Fierce, Conjure),
        .. ((int[])[1, 2, 3, 6]).Select(number => new Move($"Skill{number}", 39, WrapMode.ClampForever, Mood.Fierce, Skill)),
    ];

    public string Name { get; }

    public float Length { get; }

    public WrapMode Wrap { get; }

    public Mood Mood { get; }

    Move(string name, int frames, WrapMode wrap, Mood mood, Action<Rig, float> bend)
    {
        Name = name;
        Length = frames / FrameRate;
        Wrap = wrap;
        Mood = mood;
        this.bend = bend;
    }

    /// <summary>Bends a rig to a moment of this move, between 0 and its length.</summary>
    public void Bend(Rig rig, float time) => bend(rig, time);

    /// <summary>Breathing and trailing parts. It lies under every move, so that nothing ever stands stiff.</summary>
    public static void Breathe(Rig rig, float time)
    {
        var stance = rig.Figure.Stance;
        // One breath takes 2 s, and late trails it by 0.7 radians, about 0.22 s. Other terms have
        // other periods, such as 4 s for the head's tilt, so the time should run on: wrapped every
        // 2 s, the tentacles would jump.
        float breath = time * MathF.PI, now = MathF.Sin(breath), late = MathF.Sin(breath - 0.7f);
        rig.Stretch(1 + (stance == Stance.Hop ? 0.05f : 0.022f) * now);
        rig.Bend("head", 2.2f * late, 0, 1.6f * MathF.Sin(breath * 0.5f));
        rig.BendPair("arm", 3 * late, 0, 4 * now);
        rig.BendPair("ear", 4 * late, 0, 3 * late);
        rig.BendPair("wing", 0, stance == Stance.Float ? 20 * MathF.Sin(breath * 4) : 8 * now);
        rig.Wave("tail", breath, 9, 3);
        rig.Wave("top", breath - 0.6f, 2, 4);
        // Two radians between neighbours keep the tentacles from swinging in unison.
        for (int i = 0; i < Tentacles.Length; i++) rig.Wave(Tentacles[i], breath * 1.3f + i * 2, 6, 9);
        if (stance == Stance.Float) rig.Shift(0, 0.07f * MathF.Sin(breath * 0.9f), 0);
    }

    /// <summary>The value of an eased curve through the keys; flat before the first and after the last.</summary>
    static float Curve(float time, params ReadOnlySpan<(float Time, float Value)> keys)
    {
        // Needs at least one key, in ascending order of time.
        if (time <= keys[0].Time) return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
        {
            if (time > keys[i].Time) continue;
            // The gap is above zero even if two keys share a time, because time is already known
            // to lie after the previous key.
            float share = (time - keys[i - 1].Time) / (keys[i].Time - keys[i - 1].Time);
            // The easing has no slope at either end, so the motion comes to rest at each key.
            // Between (0.2, -0.02) and (0.32, 0.28), time 0.23 is a share of 0.25, eased to 0.156,
            // which gives about 0.027.
            return float.Lerp(keys[i - 1].Value, keys[i].Value, share * share * (3 - 2 * share));
        }
        return keys[^1].Value;
    }

    static void Advance(Rig rig, float t)
    {
        // One full turn in 0.6 s, the length of the move, so the loop closes without a jump.
        float step = t / 0.6f * MathF.Tau, swing = MathF.Sin(step);
        switch (rig.Figure.Stance)
        {
            case Stance.Walk:
                // Each leg swings with the foreleg and arm of the other side.
                rig.Bend("legL", 42 * swing);
                rig.Bend("legR", -42 * swing);
                rig.Bend("foreL", -42 * swing);
                rig.Bend("foreR", 42 * swing);
                rig.Bend("armL", -38 * swing);
                rig.Bend("armR", 38 * swing);
                // The absolute value peaks twice a cycle, at 0.15 and 0.45 s, which gives one bob
                // for each step.
                rig.Shift(0, 0.09f * MathF.Abs(swing), 0);
                rig.Stretch(0.96f + 0.07f * MathF.Abs(swing));
                rig.Bend("body", 9, 0, 4 * swing);
                rig.Bend("head", -5, 0, -4 * swing);
                break;
            case Stance.Hop:
                // In the air for the first 0.3 s and on the ground for the rest. The stretch below
                // runs half a radian ahead, so the body already lengthens as it takes off.
                rig.Shift(0, 0.42f * MathF.Max(0, swing), 0);
                rig.Stretch(0.96f + 0.2f * MathF.Sin(step + 0.5f));
                rig.Bend("body", 10 * MathF.Cos(step));
                break;
            default:
                rig.Bend("body", 18 + 3 * swing);
                rig.Shift(0, 0.05f * swing, 0);
                rig.Wave("tail", step, 16, 8);
                break;
        }
    }

    // Crouches back, leaps, strikes at 0.4 s, settles. A thrower only leans into it.
    static void Attack(Rig rig, float t)
    {
        // Scales the way forward but not the height: at 0.4 s a thrower has moved 0.1875 instead
        // of 0.75.
        float leap = rig.Figure.Throws ? 0.25f : 1;
        float up = Curve(t, (0, 0), (0.2f, -0.02f), (0.32f, 0.28f), (0.42f, 0.05f), (0.6f, 0));
        rig.Shift(0, up, Curve(t, (0, 0), (0.22f, -0.28f), (0.4f, 0.75f * leap), (0.52f, 0.62f * leap), (0.8f, 0)));
        rig.Stretch(Curve(t, (0, 1), (0.2f, 0.8f), (0.32f, 1.2f), (0.42f, 0.86f), (0.56f, 1.06f), (0.8f, 1)));
        rig.Bend("body", Curve(t, (0, 0), (0.22f, -18), (0.4f, 10 + 12 * leap), (0.55f, 14 * leap), (0.8f, 0)));
        rig.Bend("head", Curve(t, (0, 0), (0.24f, 8), (0.4f, -14), (0.8f, 0)));
        rig.BendPair("arm", Curve(t, (0, 0), (0.24f, 55), (0.4f, -95), (0.55f, -70), (0.8f, 0)));
        // Adds to the bend above; a separate call because the sideways spread has its own keys.
        rig.BendPair("arm", 0, 0, Curve(t, (0, 0), (0.24f, 30), (0.4f, -8), (0.8f, 0)));
        rig.BendPair("leg", leap * Curve(t, (0, 0), (0.22f, -12), (0.34f, 40), (0.44f, -22), (0.8f, 0)));
        rig.BendPair("fore", Curve(t, (0, 0), (0.22f, 12), (0.34f, -60), (0.44f, -25), (0.8f, 0)));
        rig.BendPair("wing", 0, Curve(t, (0, 0), (0.22f, 35), (0.4f, -25), (0.8f, 0)));
        // The swing's strength is itself half a sine over 0.8 s, so the tail starts and ends the
        // move without a jerk.
        rig.Wave("tail", t * 9, 14 * MathF.Sin(t / 0.8f * MathF.PI), 0);
    }

    // Gathers strength low, rises, slams down at 0.8 s.
    static void Skill(Rig rig, float t)
    {
        // A tremble of about 14 shakes a second, only while strength is gathered.
        float shake = t is > 0.2f and < 0.62f ? MathF.Sin(t * 90) * 0.018f : 0;
        rig.Shift(shake, Curve(t, (0, 0), (0.3f, -0.03f), (0.72f, 0.62f), (0.8f, 0)), 0);
        rig.Stretch(Curve(t, (0, 1), (0.35f, 0.74f), (0.6f, 0.72f), (0.72f, 1.28f), (0.82f, 0.78f), (1, 1.07f), (1.3f, 1)));
        rig.Bend("head", Curve(t, (0, 0), (0.5f, 16), (0.7f, -26), (0.82f, 14), (1.3f, 0)));
        rig.BendPair("arm", Curve(t, (0, 0), (0.5f, 20), (0.7f, -150), (0.82f, -40), (1.3f, 0)));
        rig.BendPair("arm", 0, 0, Curve(t, (0, 0), (0.7f, 25), (0.82f, 35), (1.3f, 0)));
        rig.BendPair("wing", 0, Curve(t, (0, 0), (0.5f, 40), (0.72f, -35), (1.3f, 0)));
    }

    /// <summary>
    /// One jolt, at its peak after 0.08 s, drives body, head and arms together. Everything is back
    /// at rest at 0.4 s, where the loop starts again.
    /// </summary>
    static void Pushback(Rig rig, float t)
    {
        float jolt = Curve(t, (0, 0), (0.08f, 1), (0.4f, 0));
        rig.Shift(0, 0, -0.3f * jolt);
        rig.Stretch(Curve(t, (0, 1), (0.06f, 0.82f), (0.18f, 1.07f), (0.4f, 1)));
        rig.Bend("body", -22 * jolt);
        rig.Bend("head", -18 * jolt);
        rig.BendPair("arm", -40 * jolt);
    }

    /// <summary>
    /// Sine on one axis and cosine on the other make the body reel in a circle, with the head 0.6
    /// radians behind. At time 0 it is already tilted by 7 degrees, so the move does not begin from
    /// rest.
    /// </summary>
    static void Stun(Rig rig, float t)
    {
        float turn = t / 1.4f * MathF.Tau;
        rig.Bend("body", 5 * MathF.Sin(turn), 0, 7 * MathF.Cos(turn));
        rig.Bend("head", 12, 0, 12 * MathF.Cos(turn - 0.6f));
    }

    // Falls on its back; floaters sink to the ground.
    static void Death(Rig rig, float t)
    {
        // The height at which the body ends up, relative to rest. The last keys do not return to
        // zero, so the clamped move keeps the figure lying.
        float lie = rig.Figure.Stance == Stance.Float ? -0.2f : 0.32f;
        rig.Bend("body", Curve(t, (0, 0), (0.12f, -18), (0.45f, -84), (0.55f, -78), (0.65f, -84)));
        rig.Shift(0, Curve(t, (0, 0), (0.16f, 0.4f), (0.45f, lie)), Curve(t, (0, 0), (0.45f, 0.4f)));
        rig.Stretch(Curve(t, (0, 1), (0.08f, 0.8f), (0.25f, 1.1f), (0.48f, 0.9f), (0.6f, 1)));
    }

    // Two happy jumps, with a spin on the second. The turn is dropped once it is full, so that no fade unwinds it.
    static void Win(Rig rig, float t)
    {
        rig.Shift(0, Curve(t, (0, 0), (0.08f, -0.02f), (0.26f, 0.42f), (0.44f, 0), (0.52f, -0.02f), (0.76f, 0.6f), (1, 0)), 0);
        rig.Stretch(Curve(t, (0, 1), (0.09f, 0.82f), (0.24f, 1.14f), (0.46f, 0.82f), (0.7f, 1.14f), (1.02f, 0.84f), (1.14f, 1.04f), (1.3f, 1)));
        // At 0.98 s the curve reaches 360 and the remainder becomes 0, which looks the same. A
        // leftover 360 at a weight of 0.5 would turn the body by 180.
        rig.Bend("body", 0, Curve(t, (0.52f, 0), (0.98f, 360)) % 360);
        rig.BendPair("arm", Curve(t, (0, 0), (0.25f, -40), (1, -40), (1.5f, -20)), 0, Curve(t, (0, 0), (0.25f, 75), (1, 75), (1.5f, 40)));
    }

    // For giants, whose jump would leave the picture: leans back and pounds the ground at 0.8 s.
    static void Pound(Rig rig, float t)
    {
        // The two overlap from 0.66 to 0.8 s, so the lean back flows into the blow: the body goes
        // from -9 degrees at 0.6 s to 10 at 0.8 s.
        float lift = Curve(t, (0, 0), (0.6f, 1), (0.8f, 0)), blow = Curve(t, (0.66f, 0), (0.8f, 1), (1.4f, 0));
        rig.Stretch(1 + 0.06f * lift - 0.14f * blow);
        rig.Bend("body", 10 * blow - 9 * lift);
        rig.BendPair("arm", -95 * lift - 15 * blow, 0, 20 * lift);
        rig.BendPair("wing", 0, 24 * (blow - lift));
        foreach (string tentacle in Tentacles) rig.Wave(tentacle, t * 7, 10 * lift, 14 * (lift + blow));
    }

    // Also for giants: spreads all it has and sways, calling something down from the sky.
    static void Conjure(Rig rig, float t)
    {
        // Multiplies every bend below, so the swaying grows from rest and dies away by 1.6 s
        // whatever its phase.
        float spread = Curve(t, (0, 0), (0.5f, 1), (1.2f, 1), (1.6f, 0));
        rig.Stretch(1 + 0.05f * spread);
        rig.Bend("body", 0, 0, 5 * spread * MathF.Sin(t * 8));
        rig.Bend("head", -12 * spread);
        rig.BendPair("arm", -30 * spread, 0, 65 * spread);
        rig.BendPair("wing", 0, 22 * spread * MathF.Sin(t * 14));
        foreach (string tentacle in Tentacles) rig.Wave(tentacle, t * 10, 8 * spread, 16 * spread);
    }

    // Crouched and trembling.
    static void Charge(Rig rig, float t)
    {
        // One turn fills the 1.2 s loop. The factors 14 and 3 below must stay whole numbers, or
        // the pose would jump where the loop restarts.
        float turn = t / 1.2f * MathF.Tau;
        rig.Shift(0.014f * MathF.Sin(turn * 14), -0.03f, 0);
        rig.Stretch(0.84f + 0.05f * MathF.Sin(turn));
        rig.Bend("head", 14 - 4 * MathF.Sin(turn));
        rig.BendPair("arm", 30, 0, 34 + 6 * MathF.Sin(turn));
        rig.BendPair("wing", 0, 34 + 5 * MathF.Sin(turn * 3));
    }

    // Rears up and roars to both sides.
    static void Berserk(Rig rig, float t)
    {
        // The crouch is deepest at 0.28 s, just as the roar begins, so the height goes from 0.76
        // to 1.18 by 0.5 s.
        float roar = Curve(t, (0.28f, 0), (0.5f, 1), (1.2f, 0.9f), (1.6f, 0)), crouch = Curve(t, (0, 0), (0.28f, 1), (0.48f, 0));
        rig.Stretch(1 - 0.24f * crouch + 0.18f * roar);
        rig.Shift(roar * 0.016f * MathF.Sin(t * 80), 0, 0);
        rig.Bend("head", 20 * crouch - 30 * roar, Curve(t, (0.4f, 0), (0.65f, 26), (1, -26), (1.3f, 0)));
        rig.BendPair("arm", 25 * roar - 30 * crouch, 0, 70 * roar);
        rig.BendPair("wing", 0, 40 * (crouch - roar));
        rig.Wave("tail", t * 12, 16 * roar, 8 * roar);
    }

    // A long wind-up, high into the air, and down with the whole weight at 1.1 s.
    static void Boom(Rig rig, float t)
    {
        // The fall from 1.55 takes only 0.12 s. The body is flattest at 1.12 s, just after
        // landing, and the way forward is held until 1.25 s before it slides back.
        float up = Curve(t, (0, 0), (0.4f, -0.04f), (0.82f, 1.5f), (0.98f, 1.55f), (1.1f, 0));
        rig.Shift(0, up, Curve(t, (0.4f, 0), (1.1f, 0.6f), (1.25f, 0.6f), (1.6f, 0)));
        rig.Stretch(Curve(t, (0, 1), (0.38f, 0.7f), (0.6f, 1.25f), (0.95f, 0.9f), (1.05f, 1.2f), (1.12f, 0.62f), (1.32f, 1.08f), (1.6f, 1)));
        rig.Bend("body", Curve(t, (0.4f, 0), (0.98f, -20), (1.1f, 16), (1.6f, 0)));
        rig.BendPair("arm", Curve(t, (0, 0), (0.4f, 40), (0.85f, -160), (1.1f, -30), (1.6f, 0)));
        rig.BendPair("leg", Curve(t, (0.4f, 0), (0.8f, -50), (1.1f, 0)));
        rig.BendPair("wing", 0, Curve(t, (0, 0), (0.4f, 36), (0.9f, -40), (1.1f, 20), (1.6f, 0)));
    }
}
