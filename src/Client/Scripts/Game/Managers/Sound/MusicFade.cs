/*
 * Moves a sound's volume a step each frame until it reaches its goal, then removes itself.
 * CreateFade fills in the properties, from which Started works out the goal and speed that Frame
 * uses.
 */
namespace Pembra;

/// <summary>Fades one sound in to the voice volume, or out, from the volume that it has.</summary>
public class MusicFade : Component
{
    public enum FadeType { None, In, Out }

    float startVoice, finishVoice, speed;

    public FadeType Fade { get; private set; }
    public SoundEffectComponent? Sound { get; private set; }
    public float FadeTime { get; private set; }

    protected override void Started()
    {
        float full = MusicManager.Instance.volumeData.voice;
        (startVoice, finishVoice) = Fade == FadeType.In ? (0f, full) : (full, 0f);
        // Negative for a fade out: from 0.8 to 0 in 2 seconds is -0.4 a second. The lower limit
        // keeps a FadeTime of 0 from dividing by zero.
        speed = (finishVoice - startVoice) / Math.Max(FadeTime, 0.001f);
    }

    protected override void Frame()
    {
        if (Sound.IsAlive())
        {
            float volume = Sound.SourceAudio.Volume + Clock.FrameTime * speed;
            bool arrived = Fade == FadeType.In ? volume >= finishVoice : volume <= finishVoice;
            Sound.SourceAudio.Volume = arrived ? finishVoice : volume;
            if (!arrived) return;
        }
        DestroyComponent();
    }

    public static void CreateFade(SoundEffectComponent? sound, float fadeTime, FadeType type)
    {
        if (!sound.IsAlive()) return;
        var fade = sound.Node.GetOrAdd<MusicFade>();
        fade.Fade = type;
        fade.Sound = sound;
        fade.FadeTime = fadeTime;
    }
}
