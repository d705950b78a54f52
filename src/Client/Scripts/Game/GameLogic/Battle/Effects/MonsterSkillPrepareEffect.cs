/*
 * Pulses the model in a warning colour until Calm clears it after 0.4 × 4 = 1.6 seconds, or
 * earlier through EndPrepareEffect, which also destroys the component.
 */
namespace Pembra;

/// <summary>The warning before an enemy's skill: its model flashes four times.</summary>
public class MonsterSkillPrepareEffect : Component
{
    const float PulseTime = 0.4f;
    const int Pulses = 4;
    static readonly Color Warning = new(1, 0.85f, 0.35f, 0.9f);

    Model? Figure => Node.GetInChildren<Model>();

    public void StartPrepareEffect()
    {
        // A rate is the inverse of the pulse length: 1 / 0.4 = 2.5 per second.
        Figure?.PulsesPerSecond = 1 / PulseTime;
        Figure?.Pulse = Warning;
        CallAfter(PulseTime * Pulses, Calm);
    }

    public void EndPrepareEffect()
    {
        Calm();
        DestroyComponentNow();
    }

    void Calm() => Figure?.Pulse = Color.Clear;
}
