namespace Stage;

/// <summary>A movement that every figure can make: it bends whichever of the well-known bones the figure has.</summary>
public sealed partial class Move
{
    public const float FrameRate = 30;

    /// <summary>The frames of "Attack" and of "Skill" at which the blow lands.</summary>
    public const int AttackFrame = 12, SkillFrame = 24;

    static readonly string[] Tentacles = ["tentaL", "tentaR", "tentbL", "tentbR", "tentc"];

    readonly Action<Rig, float> bend;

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

    Move(string name, int frames, WrapMode wrap, Mood mood, Action<Rig, float> bend) =>
        (Name, Length, Wrap, Mood, this.bend) = (name, frames / FrameRate, wrap, mood, bend);

    public static Move Named(string name) => All.First(move => move.Name == name);

    /// <summary>Bends a rig to a moment of this move, between 0 and its length.</summary>
    public void Bend(Rig rig, float time) => bend(rig, time);

    /// <summary>Breathing and trailing parts. It lies under every move, so that nothing ever stands stiff.</summary>
    public static void Breathe(Rig rig, float time)
    {
        var stance = rig.Figure.Stance;
        float breath = time * MathF.PI, now = MathF.Sin(breath), late = MathF.Sin(breath - 0.7f);
        rig.Stretch(1 + (stance == Stance.Hop ? 0.05f : 0.022f) * now);
        rig.Bend("head", 2.2f * late, 0, 1.6f * MathF.Sin(breath * 0.5f));
        rig.BendPair("arm", 3 * late, 0, 4 * now);
        rig.BendPair("ear", 4 * late, 0, 3 * late);
        rig.BendPair("wing", 0, stance == Stance.Float ? 20 * MathF.Sin(breath * 4) : 8 * now);
        rig.Wave("tail", breath, 9, 3);
        rig.Wave("top", breath - 0.6f, 2, 4);
        for (int i = 0; i < Tentacles.Length; i++) rig.Wave(Tentacles[i], breath * 1.3f + i * 2, 6, 9);
        if (stance == Stance.Float) rig.Shift(0, 0.07f * MathF.Sin(breath * 0.9f), 0);
    }

    /// <summary>The value of an eased curve through the keys; flat before the first and after the last.</summary>
    static float Curve(float time, params ReadOnlySpan<(float Time, float Value)> keys)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
        {
            if (time > keys[i].Time) continue;
            float share = (time - keys[i - 1].Time) / (keys[i].Time - keys[i - 1].Time);
            return float.Lerp(keys[i - 1].Value, keys[i].Value, share * share * (3 - 2 * share));
        }
        return keys[^1].Value;
    }
}
