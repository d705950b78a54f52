/*
 * Plays one clip through an SDL audio stream. The constructor creates the stream and starts a
 * worker that decodes and queues samples, while Follow passes on the source's volume, pitch and
 * play state. Dispose sets the stream to null, which the worker finds at its next look at the
 * queue and ends. The gate keeps the stream from being destroyed while the worker uses it.
 */
using System.Runtime.CompilerServices;
using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Stage.Screen;

/// <summary>One playing of a clip. A worker decodes it, so that no frame waits for sound and no slow frame tears it.</summary>
sealed class Voice : IDisposable
{
    const float ShortClip = 5;      // seconds; such clips come again and again and stay decoded
    /// <summary>
    /// Stereo floats at 44,100 Hz take 352,800 bytes a second, so this lasts 1.1 seconds; mono
    /// lasts twice as long.
    /// </summary>
    const int Ahead = 400_000;      // bytes kept queued: about a second

    sealed record Decoded(float[] Samples, int Channels, int Rate);

    /// <summary>
    /// Weak keys: the samples stay only as long as their clip is alive.
    /// </summary>
    static readonly ConditionalWeakTable<AudioClip, Decoded> decoded = [];

    readonly Lock gate = new();
    readonly SDL_AudioDeviceID device;
    unsafe SDL_AudioStream* stream;
    volatile bool loops;
    bool isBound;

    public unsafe Voice(SDL_AudioDeviceID device, AudioClip clip, bool loops)
    {
        this.device = device;
        this.loops = loops;
        var format = Format(2, 44100);
        stream = SDL_CreateAudioStream(&format, &format);
        Start(clip);
    }

    public unsafe void Follow(AudioSource source)
    {
        loops = source.Loop;
        SDL_SetAudioStreamGain(stream, Math.Clamp(source.Volume, 0, 1));
        SDL_SetAudioStreamFrequencyRatio(stream, source.Pitch);
        // Binds only on a change. An unbound stream keeps its queue, so a paused sound goes on
        // where it stopped.
        if (isBound == source.IsPlaying) return;
        isBound = source.IsPlaying;
        if (isBound) SDL_BindAudioStream(device, stream);
        else SDL_UnbindAudioStream(stream);
    }

    public unsafe void Dispose()
    {
        lock (gate)
        {
            SDL_DestroyAudioStream(stream);
            stream = null;
        }
    }

    static SDL_AudioSpec Format(int channels, int rate) => new() { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = channels, freq = rate };

    static Decoded DecodeWhole(AudioClip clip)
    {
        using var reader = new VorbisReader(clip.Open());
        var samples = new float[reader.TotalSamples * reader.Channels];
        reader.ReadSamples(samples);
        return new(samples, reader.Channels, reader.SampleRate);
    }

    void Start(AudioClip clip) => Task.Run(async () =>
    {
        try
        {
            // Loops is read after the wait for room, so a change made meanwhile still counts.
            // Without looping the worker ends here, and what is queued plays out.
            do await (clip.Length <= ShortClip ? FeedWhole(decoded.GetValue(clip, DecodeWhole)) : FeedInPieces(clip));
            while (await HasRoom() && loops);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ArgumentException or IndexOutOfRangeException)
        {
            MainThread.Post(() => Log.Warning($"Sound {clip.Name} is damaged and stays silent: {error.Message}"));
        }
    });

    Task FeedWhole(Decoded sound)
    {
        // Goes in at once, even far beyond Ahead; a repeat then waits until the queue has drained
        // to that mark.
        Put(sound.Samples, sound.Channels, sound.Rate);
        return Task.CompletedTask;
    }

    async Task FeedInPieces(AudioClip clip)
    {
        // A new reader for each round starts the clip from its beginning.
        using var reader = new VorbisReader(clip.Open());
        var piece = new float[8192 * reader.Channels];
        while (await HasRoom() && reader.ReadSamples(piece) is > 0 and var count)
            Put(piece.AsSpan(0, count), reader.Channels, reader.SampleRate);
    }

    /// <summary>Waits until the queue runs low. False once the voice has ended.</summary>
    async ValueTask<bool> HasRoom()
    {
        while (Queued() > Ahead) await Task.Delay(100);
        // A destroyed stream counts as -1, which ends the wait and gives false.
        return Queued() >= 0;
    }

    unsafe int Queued()
    {
        lock (gate) return stream == null ? -1 : SDL_GetAudioStreamQueued(stream);
    }

    unsafe void Put(ReadOnlySpan<float> samples, int channels, int rate)
    {
        var format = Format(channels, rate);
        lock (gate)
        {
            if (stream == null) return;
            // Sets the input side alone; SDL converts from the clip's format to the output's.
            SDL_SetAudioStreamFormat(stream, &format, null);
            fixed (float* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(float));
        }
    }
}
