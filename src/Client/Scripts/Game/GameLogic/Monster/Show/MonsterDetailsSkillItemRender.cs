/*
 * Fills one page of a monster's details in one of two layouts. A page with a SubSectionModel shows
 * SubPart through ShowStory; otherwise SkillPart is filled by ShowSkill. The click handler serves
 * both, but leads on only from a story page.
 */
namespace Pembra;

/// <summary>Draws a <see cref="SkillSnapModel"/>.</summary>
public class MonsterDetailsSkillItemRender : ItemRender
{
    static readonly Color normalName = Color.Bytes(255, 251, 184), normalDesc = Color.Bytes(237, 223, 222);
    static readonly Color grey = Color.Bytes(151, 151, 151);

    public SceneObject SkillPart = null!, SubPart = null!, SubProgressPart = null!;
    public Text SkillName = null!, SkillNameShadow = null!, SkillDesc = null!, LockConditionTxt = null!;
    public Text SubName = null!, SubNameShadow = null!, SubDesc = null!, SubProgress = null!;
    public Image SkillImage = null!, ReturnImg = null!, ArrowImg = null!;
    public Button ClickBtn = null!;

    /// <summary>
    /// Null when the data is of another type, so each use has to test it.
    /// </summary>
    public SkillSnapModel? model => data as SkillSnapModel;

    protected override void Created() => ClickBtn.Click += () =>
    {
        // Hooked once, it reads the model at the click and so follows the page set last. Without a
        // parent view or a MonsterDetailsView on it, nothing happens.
        if (model?.SubSectionModel is { } story) model.ParentView?.Get<MonsterDetailsView>()?.DoGoSubSection(story.SubSection.DescId);
    };

    public override void setData(object? d)
    {
        base.setData(d);
        // Data of another type leaves the last drawing as it was.
        if (model is not { } page) return;

        // Both halves are set each time, so a render reused for the other kind of page doesn't
        // keep the old half.
        SkillPart.SetActive(page.SubSectionModel == null);
        SubPart.SetActive(page.SubSectionModel != null);
        if (page.SubSectionModel is { } story) ShowStory(story);
        else ShowSkill(page);
    }

    void ShowSkill(SkillSnapModel page)
    {
        bool locked = page.IsAbilitySkillLocked;
        // The equip test comes first, so a page with both flags gets the equip icon.
        string icon = page switch
        {
            { IsEquipAbility: true } => "Monster5_icon_equip_ability",
            { IsAbility: true } => "Monster5_icon_ability",
            _ => "Monster5_icon_skill",
        };
        // Each icon needs a grey twin under the same name: a locked ability asks for
        // Monster5_icon_ability_gray.
        SkillImage.Sprite = SpritesCache.GetSpriteFrame(locked ? icon + "_gray" : icon);
        SkillImage.SetNativeSize();
        SkillName.text = SkillNameShadow.text = page.IsEquipAbility ? $"({page.EquipAbilityCastName}){page.SnapName}" : page.SnapName;
        SkillDesc.text = page.SnapDesc;
        LockConditionTxt.text = page.SnapDescData;
        // Set in both cases, or an open page would keep the grey of a locked one drawn before it.
        SkillName.Color = locked ? grey : normalName;
        SkillDesc.Color = locked ? grey : normalDesc;
    }

    void ShowStory(SubSectionSnapModel story)
    {
        SubName.text = SubNameShadow.text = LocManager.SubSectionTitle(story.SubSection.DescId);
        SubDesc.Node.SetActive(story.IsLocked);
        // An unfinished predecessor is named first; the section's own conditions are told only
        // when that isn't the obstacle.
        SubDesc.text = story.LockedByLast
            ? LocManager.DialogString("need_to_finish_last_subsection_label")
            : story.SubSection.Conditions.GetConditionsDesc();
        SubProgressPart.SetActive(!story.IsLocked);
        SubProgress.text = story.IsComplete ? LocManager.DialogString("complete_label") : $"{story.SubSectionProgress}%";
        ReturnImg.Node.SetActive(story.IsComplete);
        ArrowImg.Node.SetActive(!story.IsComplete);
    }
}
