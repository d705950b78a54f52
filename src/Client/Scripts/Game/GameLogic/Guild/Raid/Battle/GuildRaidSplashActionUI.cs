/*
 * Shows the cut-in for a critical blow of either side and calls back once when it is over.
 * CreateAction builds it on the tips layer, and SetMonsterData fills it and starts the voice. The
 * clip and the voice each report to DoSplashActionComplete in whichever order they end; the second
 * report runs the callback and removes the splash.
 */
namespace Pembra;

/// <summary>The cut-in of a critical hit. It stays until both its clip and the monster's cry have ended.</summary>
public class GuildRaidSplashActionUI : BaseView
{
    public SceneObject monsterMask = null!;
    public Image bgImage = null!;
    public MonsterRawImage monsterImage = null!;
    public Text monsterLabel = null!;

    Animator anim = null!;
    Action? callback;
    MonsterModel monsterData = null!;
    /// <summary>
    /// True once one of the two, clip or voice, has ended.
    /// </summary>
    bool startCompleteFlag;

    public static GuildRaidSplashActionUI CreateAction(MonsterModel monster, Action callback)
    {
        var splash = SceneObjectHelper.CreateUI<GuildRaidSplashActionUI>(
            "UI/Event/GuildRaid/GuildRaidSplash", SceneManager.Instance.tipsLayer, new(0, -45, 0))!;
        splash.SetMonsterData(monster, callback);
        return splash;
    }

    public override void Init() => anim = Node.Get<Animator>()!;

    /// <summary>
    /// Replaces the picture that SetMonsterData has set, so it is called on the splash that
    /// CreateAction returns.
    /// </summary>
    public void UseGuildBossSplashAsset() => EventAssetsHelper.SetBannerUI(monsterImage, "guildRaidbossSplash");

    /// <summary>Called by the clip.</summary>
    public void DoMaskActionComplete()
    {
        anim.Stop();
        DoSplashActionComplete();
    }

    void SetMonsterData(MonsterModel monster, Action mcallback)
    {
        monsterData = monster;
        callback = mcallback;
        monsterImage.SetIDData(monster.Config.AssetID);
        SetMonsterBG();
        monsterLabel.text = monster.Skill?.Config.LineStr ?? "";
        monsterLabel.Node.Parent!.SetActive(monster.Skill != null);
        CreateSplashParticleSystem();
        MusicManager.PlayUISound("ui_skill_pressed");

        // With voices off, or none to play, the voice's half is reported at once. Otherwise the
        // splash would wait for a second report that never comes, and the attack with it.
        var voice = MusicManager.IsVoiceClose ? null : MusicManager.PlayMonsterVoice(monster.DescId, MonsterVoiceType.Skill);
        if (voice is null) DoSplashActionComplete();
        else voice.PlayCompleteAction = DoSplashActionComplete;
    }

    void SetMonsterBG()
    {
        bgImage.Sprite = monsterData.Config.GetMonsterBattleSplashSprite();
        // Widens a narrow background to the fixed width, and leaves a wider one alone.
        bgImage.Node.Width = MathF.Max(bgImage.Node.Width, Globals.FixedWidth);
    }

    void CreateSplashParticleSystem() => SceneObjectHelper.CreateUI($"UI/Battle/SplashParticle{monsterData.Attribute}", monsterMask);

    void DoSplashActionComplete()
    {
        // If the clip ends at 1.5 s and the cry at 2 s, the first call only sets the flag and the
        // second goes on.
        if (!startCompleteFlag)
        {
            startCompleteFlag = true;
            return;
        }
        // The callback is cleared before it runs, so it can run only once. It may itself bring
        // this object down, hence the test before Destroy.
        var completed = callback;
        callback = null;
        completed?.Invoke();
        if (this.IsAlive()) Node.Destroy();
    }
}
