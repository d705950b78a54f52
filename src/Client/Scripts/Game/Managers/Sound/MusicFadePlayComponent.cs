/*
 * Changes the track of the music player on its own node. DoFadePlay stores the wanted track, Frame
 * lowers the volume of the old one, and DoPlayMusic then starts whatever is stored by that time.
 * When nothing plays, the fade is left out.
 */
namespace Pembra;

/// <summary>Fades the music out before the next track starts at full volume.</summary>
public class MusicFadePlayComponent : Component
{
    const float FadeLength = 0.5f;

    string currentType = "";
    bool isCurrentHome, currentLoop, isFading;
    float currentTime;

    SoundEffectComponent music => field ??= Node.Get<SoundEffectComponent>()!;

    static float Volume => MusicManager.Instance.volumeData.music;

    protected override void Frame()
    {
        if (!isFading) return;
        currentTime += Clock.FrameTime;
        if (currentTime <= FadeLength)
        {
            // At 0.125 seconds, a quarter of the way, a music volume of 0.8 gives 0.6.
            music.SetAudiovolume((1 - currentTime / FadeLength) * Volume);
            return;
        }
        music.Stop();
        isFading = false;
        DoPlayMusic();
    }

    public void DoFadePlay(string track, bool isHome, bool loop)
    {
        currentType = track;
        isCurrentHome = isHome;
        currentLoop = loop;
        // A request during a fade replaces the stored track without restarting the clock, so the
        // last one asked for wins.
        if (!HasMusicClipAndIsPlaying()) DoPlayMusic();
        else if (!isFading) StartFade();
    }

    public void DoFadeClear()
    {
        currentType = "";
        if (!isFading && HasMusicClipAndIsPlaying()) StartFade();
    }

    public void StartFade()
    {
        isFading = true;
        currentTime = 0;
    }

    public bool HasMusicClipAndIsPlaying() => music is { IsPlaying: true, SourceAudio.Clip: not null };

    void DoPlayMusic()
    {
        if (MusicManager.GetMusicClip(currentType) is not { } clip) return;
        music.PlayMusic(clip, isCurrentHome);
        if (!isCurrentHome) music.SourceAudio.Loop = currentLoop;
        music.SetAudiovolume(Volume);
    }
}
