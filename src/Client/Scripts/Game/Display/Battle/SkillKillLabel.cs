/*
 * Shows a badge in two stages. CreateSkillField makes it from a template and enters it in the
 * static list, and setData then chooses its look and fades the picture in. The end of that
 * sequence calls Stamp, which starts a second sequence in the same field and destroys the node
 * when it has played. Destroyed takes the badge off the list.
 */
namespace Pembra;

/// <summary>The badge over an enemy that a skill has felled.</summary>
public class SkillKillLabel : BaseComponent
{
    const float FadeTime = 0.3f;
    static readonly List<SkillKillLabel> skills = [];

    public LocImage TipImg = null!;
    public Image TipBG = null!;

    Sequence? seq;

    public override void OnSpeedChange() => seq?.TimeScale = Speed;

    protected override void Destroyed()
    {
        base.Destroyed();
        skills.Remove(this);
    }

    public static SkillKillLabel CreateSkillField()
    {
        skills.Add(Template.Load("UI/Battle/SkillKillLabel").Instantiate<SkillKillLabel>());
        return skills[^1];
    }

    public static void ClearAllSkillLabel() => skills.ForEach(badge => badge.Node.Destroy());

    public void setData(bool isLast)
    {
        TipBG.Sprite = SpritesCache.GetSpriteFrame(isLast ? "Battle3_skill_kill_green" : "Battle3_skill_kill_red");
        TipImg.SetLocaleKey(isLast ? "Battle_SkillKillLast" : "Battle_SkillKill");
        if (LocManager.IsEsEsLocalCode)
        {
            TipBG.Node.Width = 400;
            TipImg.SetNativeSize();
        }

        // The template's height is read before the tween moves the picture 50 lower, so that it
        // rises back to just this place.
        float restingY = TipImg.Node.LocalY;
        TipBG.Alpha = 0;
        seq = this.Sequence().Append(TipImg.TweenAlpha(1, FadeTime).From(0))
            .Join(TipImg.Node.TweenLocalY(restingY, FadeTime).From(restingY - 50)).OnComplete(Stamp);
    }

    // The background snaps in, both tremble, then they float away.
    void Stamp()
    {
        TipBG.Alpha = 1;
        seq = this.Sequence().OnComplete(Node.Destroy);
        foreach (var (part, rise) in new (Image, int)[] { (TipBG, 20), (TipImg, 50) })
        {
            seq.Insert(0, part.Node.TweenLocalX(2, 0.05f).Relative().Looped(4, LoopKind.Yoyo));
            // The four shakes of 0.05 s are over at 0.2 s. The fade starts at 0.35 s and takes 0.3
            // s, so the sequence ends at 0.65 s.
            seq.Insert(0.35f, part.TweenAlpha(0, FadeTime)).Insert(0.35f, part.Node.TweenLocalY(rise, FadeTime).Relative());
        }
    }
}
