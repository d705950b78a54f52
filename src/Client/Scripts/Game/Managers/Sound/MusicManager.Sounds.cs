/*
 * Creates voices, interface sounds and battle effects from prefabs. The public methods pick the
 * prefab, name and clip, and Make builds the object under the given parent, or else under the
 * manager. They return null when nothing was made, so callers must allow for it. Battle effects
 * also pass Admits, which uses sfxDic and hasSFXDelayCall to thin out repeats.
 */
namespace Pembra;

public partial class MusicManager
{
    const float SoundWindow = 0.07f; // within it, many hits of one kind sound as one
    const int VoiceIdOffset = 100000;

    readonly HashSet<string> sfxDic = [];
    bool hasSFXDelayCall;

    public static SoundEffectComponent? PlayVoice(string voice, bool voiceInResources, SceneObject? parent = null)
    {
        var sound = IsVoiceClose ? null : Make("MonsterVoice", $"MonsterVoice_{voice}", parent);
        sound?.SetDramaVoicePath(VO_PATH, voice, voiceInResources);
        return sound;
    }

    /// <summary>
    /// A descId of 12 becomes voice 100012. The text must be a whole number, or int.Parse throws.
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
        // The clip is loaded first, so a missing one leaves no silent object behind.
        if (AssetManager.Load<AudioClip>(UI_PATH + sound) is not { } clip || Make("UISound", $"UISound_{sound}", null) is not { } made)
            return null;
        made.IsSfxInBattle = false;
        made.SourceAudio.Clip = clip;
        return made;
    }

    public static SoundEffectComponent? PlayFadeUISound(SoundEffectComponent? earlier, string sound, float fadeTime)
    {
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
            // Were the name still in the set, Admits could refuse the sound that is to replace
            // those just ended.
            Instance.sfxDic.Remove(name);
        }
        return Instance.Admits(name) ? Make(name, name, parent) : null;
    }

    bool Admits(string name)
    {
        // Add returns false for a name that is already in the set, and that refuses the sound.
        if (hasSFXDelayCall) return sfxDic.Add(name);
        hasSFXDelayCall = true;
        // The window runs from the sound that opened it; later ones do not extend it.
        CallAfter(SoundWindow, () =>
        {
            sfxDic.Clear();
            hasSFXDelayCall = false;
        });
        return true;
    }

    static SoundEffectComponent? Make(string template, string name, SceneObject? parent)
    {
        var sound = Exists ? SceneObjectHelper.CreateUI<SoundEffectComponent>(PREFABS_PATH + template, parent ?? Instance.Node) : null;
        // PlayBattleSFX finds the sounds to end by this node name.
        sound?.Node.Name = name;
        return sound;
    }
}

/// <summary>
/// Prefers a clip made for the meeting: for DescId 12 it looks for Sounds/VO/vo_meet_12, and only
/// without it falls back to voice 100012 of type Meet.
/// </summary>
public static class MusicManagerExtension
{
    const string MeetViocePath = "vo_meet_{0}";

    /// <summary>What a monster says when it joins. Its voice is filed under the number of its pictures.</summary>
    public static SoundEffectComponent? PlayMeetVoice(this MonsterModel monster) =>
        Assets.Optional<AudioClip>(MusicManager.VO_PATH + string.Format(MeetViocePath, monster.DescId)) is null
            ? MusicManager.PlayMonsterVoice(monster.DescId, MonsterVoiceType.Meet)
            : MusicManager.PlayVoice(string.Format(MeetViocePath, monster.DescId), voiceInResources: true);
}
