/*
 * Fills and runs the cut-in. StartSplash must come first after Create, because it stores the
 * monster that CreateSplashParticleSystem reads and the callback that MoveOutComplete invokes to
 * give control back. In between, the clip sets the pace.
 */
namespace Pembra;

/// <summary>The cut-in of a player's skill. Its template's clip calls the handlers for sparks, voice and end.</summary>
public class SplashActionUI : BaseView
{
    const float DesignWidth = 640;

    public Image background = null!, cardBG = null!;
    public MonsterRawImage dramaImage = null!;
    public Text SkillTitle = null!, SkillPopLine = null!, SkillLine = null!;

    Action? SplashComplete;
    MonsterModel monster = null!;
    Animator currentAnim = null!;
    SceneObject? particleTrans;

    public static SplashActionUI Create() =>
        SceneObjectHelper.CreateUI<SplashActionUI>("UI/Battle/SplashActionUI", SceneManager.Instance.sceneLayer)!;

    public override void Init() => currentAnim = Node.Get<Animator>()!;

    public void StartSplash(MonsterComponent unit, Action callback)
    {
        monster = unit.Data;
        SplashComplete = callback;
        MusicManager.PlayBattleSFX("SFX_Skill_CutIn", Node);
        dramaImage.SetIDData(monster.Config.AssetID);
        cardBG.Sprite = monster.Config.GetMonsterBattleSplashSprite();
        // This only ever widens: a card of 640 becomes 800 on a width of 800, but keeps its 640 on
        // a narrower one.
        cardBG.Node.Width = MathF.Max(cardBG.Node.Width, Globals.FixedWidth);
        var skill = unit.GetCurrentSkill()!;
        SkillTitle.text = skill.Config.NameStr;
        SkillLine.text = skill.Config.LineStr;
        SkillPopLine.text = skill.GetSkillDesc(unit.Stat, null, BattleManager.InPvPBattle);

        // The art grows with the screen, and sinks so that its face stays in the band.
        float extra = (Globals.FixedWidth - DesignWidth) / 120;
        // At a width of 700 extra is 0.5 and the art goes to y = -120. Up to 646 it stays where
        // the template has it.
        if (extra > 0.05f) dramaImage.Node.AnchoredPosition = new(0, extra * -50 - 95);
    }

    public void CreateSplashParticleSystem()
    {
        particleTrans = SceneObjectHelper.CreateUI($"UI/Battle/SplashParticle{monster.Attribute}", cardBG.Node);
        MusicManager.PlayMonsterVoice(monster.DescId, MonsterVoiceType.Skill);
    }

    /// <summary>
    /// The sparks may never have been made, in which case there is nothing to destroy.
    /// </summary>
    public void RemoveSplashparticleSystem() => particleTrans?.Destroy();

    public void MoveOutComplete() => SplashComplete?.Invoke();

    /// <summary>
    /// This halts the animator and no more; the callback runs from MoveOutComplete.
    /// </summary>
    public void RemoveAndCompleteSplash() => currentAnim.Stop();
}
