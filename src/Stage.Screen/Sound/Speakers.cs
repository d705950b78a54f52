using SDL;
using static SDL.SDL3;

namespace Stage.Screen;

/// <summary>Makes the world's audio sources heard. Without a device it does nothing: the sources keep their own time.</summary>
sealed unsafe class Speakers : IDisposable
{
    readonly Dictionary<AudioSource, (int Take, Voice Voice)> voices = [];
    SDL_AudioDeviceID? device;

    /// <summary>Opened for the first sound, so that the first picture doesn't wait for it.</summary>
    SDL_AudioDeviceID Device => device ??= Open();

    public void Update()
    {
        foreach (var (source, (take, voice)) in voices)
        {
            if (source.Take == take) continue;
            voice.Dispose();
            voices.Remove(source);
        }
        foreach (var source in AudioSource.Sounding)
        {
            if (Device == 0) return;
            if (!voices.TryGetValue(source, out var heard)) voices[source] = heard = (source.Take, new(Device, source.Clip!, source.Loop));
            heard.Voice.Follow(source);
        }
    }

    public void Pause(bool paused)
    {
        if (device is not { } open || open == 0) return;
        if (paused) SDL_PauseAudioDevice(open);
        else SDL_ResumeAudioDevice(open);
    }

    public void Dispose()
    {
        foreach (var (_, voice) in voices.Values) voice.Dispose();
        if (device != null) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    static SDL_AudioDeviceID Open()
    {
        // Without a sound card only a sound server can play, and ALSA would fill the terminal with complaints.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd")) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        var opened = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null) : 0;
        if (opened == 0) Log.Info($"No sound device, playing silently: {SDL_GetError()}");
        return opened;
    }
}
