/*
 * Runs the game's sound from one scene object. InitHomeMusic creates the music player and caches
 * the home track, and InitMusic caches the fixed tracks and lets interface sounds through. A
 * request for music goes through Play, which checks volume, current track and cache before it
 * hands over to MusicFadePlayComponent for the fade. Voices and effects are separate objects built
 * by Make. The home track's number and the inited flag are static, while the cache and volumes
 * belong to the instance.
 */
namespace Pembra;

/// <summary>The three volumes, each from 0 (off) to 1.</summary>
public class VolumeData
{
    public float music, voice, sfx;
}

/// <summary>
/// The list holds the bundle that the clip came from, and is empty for a clip loaded through
/// AssetManager.
/// </summary>
public record MusicClipData(AudioClip clip, List<AssetBundle> bundles);

public static class MusicManagerExtension
{
    const string MeetViocePath = "vo_meet_{0}";

    /// <summary>What a monster says when it joins. Its voice is filed under the number of its pictures.</summary>
    public static SoundEffectComponent? PlayMeetVoice(this MonsterModel monster) =>
        Assets.Optional<AudioClip>(MusicManager.VO_PATH + string.Format(MeetViocePath, monster.DescId)) is null
            ? MusicManager.PlayMonsterVoice(monster.DescId, MonsterVoiceType.Meet)
            : MusicManager.PlayVoice(string.Format(MeetViocePath, monster.DescId), voiceInResources: true);
}

/// <summary>
/// Everything that the player hears: one music player that fades between tracks, voices, and the sounds of interface and battle.
/// </summary>
public class MusicManager : SceneSingleton<MusicManager>
{
    public const string BGM_Battle = "BGM_Battle", BGM_BossBattle = "BGM_BossBattle";
    public const string BGM_Drama = "BGM_Drama", BGM_Drama_Home = "BGM_Drama_Home";
    public const string MUSIC_PATH = "Sounds/Music/", VO_PATH = "Sounds/VO/", UI_PATH = "Sounds/UI/", PREFABS_PATH = "Sounds/Prefabs/";
    /// <summary>
    /// The highest number a home track may have; ChooseHomeTrack turns anything outside 0 to 33
    /// into 0.
    /// </summary>
    public const int Home_Max_BGM = 33;
    public const float initMusicV = 0.89f, initVoiceV = 1, initSFXV = 0.62f;

    const string ChosenHomeTrack = "BGM_Home";
    const float SoundWindow = 0.07f; // within it, many hits of one kind sound as one
    const int VoiceIdOffset = 100000;

    static readonly string[] FixedTracks =
    [
        BGM_Battle, BGM_BossBattle, BGM_Drama_Home, "BGM_Drama_Brave", "BGM_Drama_Danger", "BGM_Drama_Fool", "BGM_Drama_Happy",
        "BGM_Drama_Sad", "BGM_Merge", "BGM_Drama_Normal", "BGM_Drama_odd",
    ];

    /// <summary>
    /// Clips by track key, without the MUSIC_PATH prefix. Play starts only what is in here, so a
    /// track must be loaded first.
    /// </summary>
    readonly Dictionary<string, MusicClipData> preloadData = [];
    MusicFadePlayComponent? m_musicFadeManager;
    readonly HashSet<string> sfxDic = [];
    bool hasSFXDelayCall;

    /// <summary>The key of the player's home track. The text "BGM_Home" stands for it too.</summary>
    public static string BGM_Home => Home_BGM_Data < 0 ? ChosenHomeTrack : $"HomeBGM/event_music_{Home_BGM_Data}";
    /// <summary>
    /// It is -1 until ChooseHomeTrack has run, and from 0 to Home_Max_BGM after that.
    /// </summary>
    public static int Home_BGM_Data { get; private set; } = -1;
    public static bool inited { get; private set; }

    /// <summary>
    /// Read from LocalData at the first use and then kept, so a later change to the stored settings
    /// alone is not heard.
    /// </summary>
    public VolumeData volumeData => field ??= new()
    {
        music = StoredVolume(LocalDataType.Setting_Music, initMusicV),
        voice = StoredVolume(LocalDataType.Setting_Voicle, initVoiceV),
        sfx = StoredVolume(LocalDataType.Setting_SFX, initSFXV),
    };

    public SoundEffectComponent? CurrentMusic { get; private set; }

    /// <summary>The track last asked for; empty after <see cref="ClearMusic"/>.</summary>
    public string currentType { get; private set; } = "";

    public static bool IsMusicClose => !Exists || Instance.volumeData.music <= 0;
    public static bool IsVoiceClose => !Exists || Instance.volumeData.voice <= 0;
    public static bool IsSFXClose => !Exists || Instance.volumeData.sfx <= 0;

    protected override void AfterAwake() => Control.PlaySound = name => PlayUISound(name);

    /// <summary>
    /// Static values outlive the scene object, so they are put back for the next instance.
    /// </summary>
    protected override void BeforeDestroy()
    {
        inited = false;
        Home_BGM_Data = -1;
    }

    /// <summary>
    /// The cache must be emptied before ChooseHomeTrack, which loads the home track into it.
    /// </summary>
    public void InitHomeMusic()
    {
        InitVolumeData();
        preloadData.Clear();
        ChooseHomeTrack(LocalData.Get<int>(LocalDataType.Setting_Home_Music));
    }

    public void InitVolumeData()
    {
        // A second call keeps the player that already exists, and with it the music that is
        // playing.
        CurrentMusic ??= SceneObjectHelper.CreateUI<SoundEffectComponent>(PREFABS_PATH + "BackgroundMusic", Node);
        m_musicFadeManager = CurrentMusic?.Node.Get<MusicFadePlayComponent>();
    }

    public void InitMusic()
    {
        Array.ForEach(FixedTracks, LoadMusicClipDataInCache);
        // From here on PlayUISound makes sounds; before, it returns null.
        inited = true;
    }

    /// <summary>Fades over to a cached track, unless it is the one that plays.</summary>
    public static void PlayMusic(string track, bool loop = true) => Play(track, loop, force: false);

    /// <summary>
    /// Starts the track anew, with a fade, even if it is the current one. It does not override a
    /// music volume of 0.
    /// </summary>
    public static void ForcePlayMusic(string track, bool loop = true) => Play(track, loop, force: true);

    public static void LoadAndPlay(string track, bool loop = true, bool force = false)
    {
        // The clip has to be cached under the real key, because Play looks it up by that one.
        LoadMusicClipDataInCache(track == ChosenHomeTrack ? BGM_Home : track);
        Play(track, loop, force);
    }

    public static void ClearMusic()
    {
        if (IsMusicClose) return;
        // Forgetting the track lets the same one be asked for again; otherwise Play would take it
        // for the one that is playing.
        Instance.currentType = "";
        Instance.m_musicFadeManager?.DoFadeClear();
    }

    public static void ChangeHomeMusic(int choice)
    {
        if (choice == Home_BGM_Data) return;
        // BGM_Home still names the old track here, so this has to come before ChooseHomeTrack.
        Instance.preloadData.Remove(BGM_Home); // the player keeps the clip for its fade
        LocalData.SaveData(LocalDataType.Setting_Home_Music, choice);
        ChooseHomeTrack(choice);
        PlayMusic(BGM_Home);
    }

    public static AudioClip? GetMusicClip(string track) => Exists ? Instance.preloadData.GetValueOrDefault(track)?.clip : null;

    /// <summary>A track whose bundle has not been downloaded is not cached, and stays silent.</summary>
    public static void LoadMusicClipDataInCache(string track)
    {
        // A cached track is not loaded a second time.
        if (!Exists || Instance.preloadData.ContainsKey(track)) return;
        var entry = AssetsManifestManager.Find(MUSIC_PATH + track);
        var bundle = entry is { IsFileExitsAndCorrectSize: true } ? entry.LoadAssetBundle() : null;
        // Without a manifest entry the clip comes through AssetManager. With one it comes only
        // from the bundle, which stays null unless the file is there in its right size.
        var clip = entry is null ? AssetManager.Load<AudioClip>(MUSIC_PATH + track) : bundle?.LoadAsset<AudioClip>(entry.assetLoadName);
        // A failed load leaves no entry, so the next call tries again.
        if (clip != null) Instance.preloadData[track] = new(clip, bundle is null ? [] : [bundle]);
    }

    public static SoundEffectComponent? PlayVoice(string voice, bool voiceInResources, SceneObject? parent = null)
    {
        // With voices off no object is created, and the null passes through to the caller.
        var sound = IsVoiceClose ? null : Make("MonsterVoice", $"MonsterVoice_{voice}", parent);
        sound?.SetDramaVoicePath(VO_PATH, voice, voiceInResources);
        return sound;
    }

    /// <summary>
    /// The voice id is the descId plus 100000, so 250 gives 100250.
    /// </summary>
    public static SoundEffectComponent? PlayMonsterVoice(string descId, MonsterVoiceType type, SceneObject? parent = null) =>
        PlayMonsterVoiceFullID($"{int.Parse(descId) + VoiceIdOffset}", type, parent);

    public static SoundEffectComponent? PlayMonsterVoiceFullID(string voiceId, MonsterVoiceType type, SceneObject? parent = null)
    {
        var sound = Make("MonsterVoice", $"{voiceId}_{type}", parent);
        sound?.SetMonsterVoicePath(VO_PATH, int.Parse(voiceId), type);
        return sound;
    }

    public static SoundEffectComponent? PlayRandomMonsterVoice(string descId) =>
        PlayMonsterVoice(descId, RandomUtil.GetRandomInArray(Enum.GetValues<MonsterVoiceType>()));

    public static SoundEffectComponent? PlayUISound(string sound) => inited && !IsSFXClose ? ForcePlayUISound(sound) : null;

    /// <summary>Also before start-up has prepared the music.</summary>
    public static SoundEffectComponent? ForcePlayUISound(string sound)
    {
        // Loading comes before Make, so that no object is created for a clip that does not exist.
        if (AssetManager.Load<AudioClip>(UI_PATH + sound) is not { } clip || Make("UISound", $"UISound_{sound}", null) is not { } made)
            return null;
        made.IsSfxInBattle = false;
        made.SourceAudio.Clip = clip;
        return made;
    }

    public static SoundEffectComponent? PlayFadeUISound(SoundEffectComponent? earlier, string sound, float fadeTime)
    {
        // An earlier sound that is null or gone is skipped by CreateFade. One that still plays
        // fades out even if the new sound is muted.
        MusicFade.CreateFade(earlier, fadeTime, MusicFade.FadeType.Out);
        return PlayUISound(sound);
    }

    /// <summary>With <paramref name="needClear"/>, sounds of that name that still play in the battle end first.</summary>
    public static SoundEffectComponent? PlayBattleSFX(string name, SceneObject? parent, bool needClear = false)
    {
        if (IsSFXClose) return null;
        if (needClear && BattleManager.Exists)
        {
            foreach (var old in BattleManager.Instance.VFXLayer.GetAllInChildren<SoundEffectComponent>(hiddenToo: false))
                if (old.Node.Name == name) old.Finish();
            // Frees the name for Admits, which might otherwise turn down the replacement.
            Instance.sfxDic.Remove(name);
        }
        return Instance.Admits(name) ? Make(name, name, parent) : null;
    }

    static void ChooseHomeTrack(int choice)
    {
        // A choice of 34 or -1 becomes 0, which gives the key HomeBGM/event_music_0.
        Home_BGM_Data = choice is < 0 or > Home_Max_BGM ? 0 : choice;
        LoadMusicClipDataInCache(BGM_Home);
    }

    static void Play(string track, bool loop, bool force)
    {
        if (track == ChosenHomeTrack) track = BGM_Home;
        // The && binds before the ||, so force skips only the comparison with the current track.
        // While music is off, currentType stays as it was.
        if (IsMusicClose || track == Instance.currentType && !force) return;
        // Set before the clip is looked up, so it names the track asked for even when that has no
        // clip and the old music plays on.
        Instance.currentType = track;
        // Only home track 0 counts as home for the player, which then ignores the loop argument.
        if (Log.IfMissing(GetMusicClip(track), "Music", track) != null)
            Instance.m_musicFadeManager?.DoFadePlay(track, track == BGM_Home && Home_BGM_Data == 0, loop);
    }

    static float StoredVolume(LocalDataType setting, float atFirstRun)
    {
        // Writes the starting value only when the key is missing, so a volume that the player has
        // set to 0 stays 0.
        if (!LocalData.HasKey(setting)) LocalData.SaveData(setting, atFirstRun);
        return LocalData.Get<float>(setting);
    }

    bool Admits(string name)
    {
        if (hasSFXDelayCall) return sfxDic.Add(name);
        hasSFXDelayCall = true;
        // One delayed call empties the whole set, so a refused name is free again at most 0.07
        // seconds after the window opened.
        CallAfter(SoundWindow, () =>
        {
            sfxDic.Clear();
            hasSFXDelayCall = false;
        });
        return true;
    }

    static SoundEffectComponent? Make(string template, string name, SceneObject? parent)
    {
        // Exists is tested first because the fallback parent needs Instance.
        var sound = Exists ? SceneObjectHelper.CreateUI<SoundEffectComponent>(PREFABS_PATH + template, parent ?? Instance.Node) : null;
        sound?.Node.Name = name;
        return sound;
    }
}
