/*
 * Plays one clip on the AudioSource of its own node, and destroys that node when the sound is
 * over. Voices and effects start in Begin, reached from Initialize when a clip is already set or
 * from a loader's callback, and CountDown then ends them through Finish. Music starts in PlayMusic
 * and isn't destroyed by the count; home music alternates between its clip and a silence in
 * RepeatHomeMusic. Both counts share timepass and duration, so whatever starts a sound has to set
 * them anew.
 */
namespace Pembra;

public enum MonsterVoiceType { Skill, Intro, Meet, Awaken }

/// <summary>One sound object: it takes its volume from the settings, and removes itself when its clip is over.</summary>
public class SoundEffectComponent : BaseComponent
{
    public enum SoundType { Music, Voice, SFX }
    /// <summary>
    /// Auto lets CountDown destroy the node after the clip's length; with ScriptControlled it stays
    /// until a script calls Finish or FinishNoCallback.
    /// </summary>
    public enum SoundDuration { Auto, ScriptControlled }

    const float HomeMusicDelay = 5; // silence before the home music begins again

    public SoundType type = SoundType.SFX;
    public SoundDuration durationType;
    public bool useSoundInBattle = true, useVolume = true, IsSfxInBattle = true, useSFXInPreAttack;

    float timepass, duration;
    /// <summary>
    /// homeMusicPlaying tells which half of the cycle timepass is counting: the clip when true, the
    /// silence when false.
    /// </summary>
    bool isHomeMusic, homeMusicPlaying = true;

    public Action? PlayCompleteAction { get; set; }
    public AudioSource SourceAudio => field ??= Node.GetOrAdd<AudioSource>();
    public bool IsPlaying { get; private set; }

    protected override void Created()
    {
        SourceAudio.PlayOnEnable = false;
        Stop();
    }

    public override void DoStartOther()
    {
        if (useSoundInBattle) base.DoStartOther();
    }

    public override void Initialize()
    {
        if (type != SoundType.Music && SourceAudio.Clip != null && !IsPlaying) Begin();
    }

    // Only the sounds of a battle wait for it; a preview has none to wait for.
    public override bool canExcute() => type != SoundType.SFX || !IsSfxInBattle || !BattleManager.Exists || base.canExcute();

    public override void OnStop()
    {
        if (type == SoundType.SFX) Stop();
    }

    public override void Resume()
    {
        base.Resume();
        // Play sets timepass back to 0, so a resumed effect is counted over its full length again.
        if (type == SoundType.SFX && !IsPlaying) Play();
    }

    public override void OnUpdate()
    {
        if (type != SoundType.Music) CountDown();
        else if (IsPlaying && isHomeMusic) RepeatHomeMusic();
    }

    public virtual bool HasLRSoundEffect() => false;

    public void Play()
    {
        SourceAudio.Play();
        IsPlaying = true;
        timepass = 0;
    }

    /// <summary>
    /// Hides the Stop of the base, so a call through a reference of the base type doesn't come
    /// here.
    /// </summary>
    public new void Stop()
    {
        SourceAudio.Stop();
        IsPlaying = false;
    }

    /// <summary>
    /// IsPlaying stays true through a pause: it means started and not stopped, not audible.
    /// </summary>
    public void Pause() => SourceAudio.Pause();

    public void UnPause() => SourceAudio.Resume();

    public void SetAudiovolume(float volume)
    {
        if (useVolume) SourceAudio.Volume = volume;
    }

    public void PlayMusic(AudioClip clip, bool isHome)
    {
        SourceAudio.Clip = clip;
        isHomeMusic = isHome;
        Play();
        if (isHome) SetHomeMusicData();
        else ClearHomeMusicData();
    }

    public void SetHomeMusicData()
    {
        timepass = 0;
        duration = SourceAudio.Clip?.Length ?? 0;
        homeMusicPlaying = true;
        SourceAudio.Loop = false;
    }

    public void ClearHomeMusicData()
    {
        timepass = 0;
        homeMusicPlaying = false;
    }

    public void Finish()
    {
        PlayCompleteAction?.Invoke();
        FinishNoCallback();
    }

    public void FinishNoCallback() => Node.Destroy();

    /// <summary>
    /// Waits for the end of the frame, so a PlayCompleteAction that is set later in the same frame
    /// is still called.
    /// </summary>
    public void DelayFinish()
    {
        durationType = SoundDuration.ScriptControlled; // or its own count would finish it a second time
        StartRoutine(AtEndOfFrame());

        IEnumerator AtEndOfFrame()
        {
            yield return Wait.EndOfFrame;
            if (!Node.IsDoomed) Finish();
        }
    }

    /// <summary>A story voice lies in the bundle named by its first three words.</summary>
    public static string GetVoiceAssetBundleName(string voice) => string.Join('_', voice.Split('_').Take(3));

    public static string GetMonsterVoiceName(int id, MonsterVoiceType type) => type switch
    {
        MonsterVoiceType.Intro => $"vo_intro_{id}",
        MonsterVoiceType.Meet => $"vo_meet_{id}",
        MonsterVoiceType.Awaken => $"vo_awaken_{id}",
        _ => $"vo_skill_{id}",
    };

    public void SetDramaVoicePath(string folder, string voice, bool inResources)
    {
        string bundle = GetVoiceAssetBundleName(voice);
        // A voice whose bundle isn't in the manifest is loaded as a built-in asset. With three
        // words or fewer the bundle and the voice have the same name, and null is passed as the
        // clip's name.
        if (inResources || AssetsManifestManager.Find(folder + bundle) is null) LoadBuiltIn(folder + voice);
        else SoundLoader.Create(SourceAudio, folder + bundle, bundle == voice ? null : voice, callback: Begin);
    }

    public void SetMonsterVoicePath(string folder, int id, MonsterVoiceType voiceType)
    {
        string bundle = $"{folder}monster_{id}", clip = GetMonsterVoiceName(id, voiceType);
        if (AssetsManifestManager.Find(bundle) is not { } entry)
        {
            LoadBuiltIn(folder + clip);
            return;
        }
        // Before the first Begin duration is 0, so CountDown would destroy an Auto sound at its
        // next update; the callback puts the setting back.
        var own = durationType;
        if (!entry.IsFileExits) durationType = SoundDuration.ScriptControlled; // it must outlive the download
        SoundLoader.Create(SourceAudio, bundle, clip, onlineLoad: true, callback: () =>
        {
            durationType = own;
            // With voices switched off nothing is played, but PlayCompleteAction still runs.
            if (MusicManager.IsVoiceClose) DelayFinish();
            else Begin();
        });
    }

    void LoadBuiltIn(string path)
    {
        SourceAudio.Clip = AssetManager.Load<AudioClip>(path);
        // Initialize begins only a sound that has a clip, so one without is finished here and its
        // callback still runs.
        if (SourceAudio.Clip is null) DelayFinish();
    }

    void Begin()
    {
        // A null clip gives 0, which ends an Auto sound at its next update. The volume is read
        // once below; a later change of the settings has to come through SetAudiovolume.
        duration = SourceAudio.Clip?.Length ?? 0;
        if (MusicManager.Exists)
            SetAudiovolume(type == SoundType.Voice ? MusicManager.Instance.volumeData.voice : MusicManager.Instance.volumeData.sfx);
        Play();
    }

    void CountDown()
    {
        if (durationType != SoundDuration.Auto || Node.IsDoomed) return;
        timepass += Clock.FrameTime;
        if (timepass >= duration) Finish();
    }

    void RepeatHomeMusic()
    {
        timepass += Clock.FrameTime;
        // With a clip of 60 seconds the source stops at 60 and timepass starts over; 5 seconds
        // later the clip begins again.
        if (timepass < (homeMusicPlaying ? duration : HomeMusicDelay)) return;
        if (homeMusicPlaying)
        {
            // Stops the source only: this class's own Stop would clear IsPlaying, and OnUpdate
            // would no longer come here to end the silence.
            SourceAudio.Stop();
            ClearHomeMusicData();
            return;
        }
        SetHomeMusicData();
        SourceAudio.Play();
    }
}
