/*
 * Shows the words of one guide step and, for some steps, pictures of what they explain. The Init
 * without parameters registers the atlas and OnExit releases it; the Init that takes the step
 * fills the bubble and keeps the action that a tap runs. The pair of guide and description decides
 * whether Pippa keeps her place, gives way to pictures or moves beside the words.
 */
namespace Pembra;

/// <summary>A guide's speech bubble, under Pippa or under a picture of what it explains.</summary>
public class StoryGuideView : BaseView, IClickHandler
{
    const string Atlas = "FTUE_tip", DreamGuide = "7", AttributeGuide = "8";

    public Text TipTxt = null!, ItemTxt = null!;
    public SceneObject Content = null!, Character = null!, Beside = null!, ItemGo = null!, BackTouch = null!, NextArrow = null!;
    public SceneObject SkillDroper = null!, One = null!, Two = null!, SkillCoolDown = null!, SkillDetail = null!;
    public SceneObject Gauges = null!, RaceRepress = null!;

    Action? callback;
    bool isStoryTouch;

    public override void Init() => SpritesCache.AddSpriteFramesFromAtlas(Atlas);

    public override void OnExit() => SpritesCache.RemoveSpriteFramesFromAtlas(Atlas);

    /// <param name="tapGoesOn">False beside a hand, whose target takes the tap.</param>
    public void Init(GuideStepData guide, bool tapGoesOn, Action next)
    {
        isStoryTouch = tapGoesOn;
        callback = next;
        TipTxt.text = LocText.WithLineBreaks(LocManager.GuideTipWords(guide.DescId));
        Content.LocalY = guide.StoryPosY * Globals.LScale; // on a tall screen the targets spread out too
        BackTouch.SetActive(tapGoesOn);
        NextArrow.SetActive(tapGoesOn);
        NextArrow.TweenAnchored(new(0, 10), 0.3f).Relative().Snapped().Eased(Ease.InOutQuad).Looped(kind: LoopKind.Yoyo);
        // The first match wins, so the catch-all for guide 7 has to stay below its numbered cases.
        // Guide 8 shows the race picture whatever its description is. A pair that matches nothing,
        // such as guide 5 with description 4, changes no picture.
        switch (guide.GuideId, guide.DescId)
        {
            case (DreamGuide, "23"): ShowItem("ftue_tip_energy_item", SkillDroper, One); break;
            case (DreamGuide, "25"): ShowItem("ftue_tip_energy_item", SkillDroper, Two); break;
            case (DreamGuide, "27"): ShowItem("ftue_tip_skill_cooldown", SkillDroper, SkillCoolDown); break;
            case (DreamGuide, "28"): ShowItem("ftue_tip_skill_detail", SkillDetail); break;
            case (DreamGuide, "32"): ShowItem("ftue_tip_gauges", Gauges); break;
            // Hides Pippa and shows the item frame with an empty caption and no picture switched
            // on.
            case (DreamGuide, _): ShowItem(null); break;
            case (AttributeGuide, _) or (_, "33"): ShowItem("ftue_tip_race_item", RaceRepress); break;
            case (_, "3" or "7"): StepIntoBubble(); break;
        }
    }

    public void PointerClick(PointerEvent pointer)
    {
        if (!isStoryTouch) return;

        MusicManager.PlayUISound("SE_UI_Button_Back");
        callback?.Invoke();
    }

    // Above the bubble Pippa would hide the skill of the monster that she talks about.
    void StepIntoBubble()
    {
        Character.SetActive(false);
        Beside.SetActive(true);
        // The words give up the width of Beside and a gap of 24: with a Content of 600 and a
        // Beside of 150 they get 426.
        TipTxt.Node.Width = Content.Width - Beside.Width - 24;
    }

    void ShowItem(string? caption, params SceneObject[] pictures)
    {
        Character.SetActive(false);
        ItemGo.SetActive(true);
        ItemTxt.text = caption == null ? "" : LocManager.DialogString(caption);
        // Pictures are only switched on here and nothing in this class hides them again, so they
        // add up if the view is filled twice.
        foreach (var picture in pictures) picture.SetActive(true);
    }
}
