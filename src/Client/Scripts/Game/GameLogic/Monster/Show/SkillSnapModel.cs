namespace Pembra;

/// <summary>How far the player is in one of a monster's side stories, or what keeps them out.</summary>
public class SubSectionSnapModel
{
    public required SubSectionConfig SubSection { get; init; }

    /// <summary>In percent.</summary>
    public int SubSectionProgress { get; init; }
    public bool LockedByLast { get; init; }
    public bool LockedByConditions { get; init; }

    public bool IsLocked => LockedByLast || LockedByConditions;
    public bool IsComplete => SubSectionProgress >= 100;
}

/// <summary>One page about a monster: its skill, an ability, or a side story.</summary>
public class SkillSnapModel
{
    public bool IsAbility, IsAbilitySkillLocked;

    /// <summary>The ability is lent by the Saver of that name, who sits in one of the monster's slots.</summary>
    public bool IsEquipAbility;
    public string? EquipAbilityCastName;

    public string SnapName = "", SnapDesc = "", AbilityOpenData = "";

    /// <summary>What it takes to open a locked ability.</summary>
    public string SnapDescData = "";

    public SubSectionSnapModel? SubSectionModel;

    /// <summary>A side story can be entered only from the details view.</summary>
    public SceneObject? ParentView;

    public static List<SkillSnapModel> GetSkillSnapSource(MonsterModel model, SceneObject? parentView = null)
    {
        List<SkillSnapModel> pages = model.IsSaverType ? [] : [SkillPage(model)];
        pages.AddRange(model.GetAbilities(false).Select(AbilityPage));
        if (model.OwnerType != MonsterOwnerType.Player) return pages;

        bool isNext = true;
        foreach (var section in GameConfig.GetSubSectionConfigsByMonsterDescId(model.DescId))
        {
            bool isOpen = isNext && section.CanShow();
            var story = new SubSectionSnapModel
            {
                SubSection = section,
                LockedByLast = !isNext,
                LockedByConditions = isNext && !isOpen,
                SubSectionProgress = isOpen ? Player.Instance.StoryData.GetSubSectionProgress(section.DescId) : 0,
            };
            pages.Add(new() { SubSectionModel = story, ParentView = parentView });
            isNext = story.IsComplete;
        }
        return pages;
    }

    public static void RenderSkillSnap(SnapScroll pager, MonsterModel model, SceneObject? parentView = null) =>
        pager.setDataProvider([.. GetSkillSnapSource(model, parentView)]);

    static SkillSnapModel SkillPage(MonsterModel model) => model.Skill is { } skill
        ? new() { SnapName = skill.Config.NameStr, SnapDesc = model.GetSkillDesc() }
        : new() { SnapName = LocManager.DialogString("no_skill_label"), SnapDesc = "N/A" };

    static SkillSnapModel AbilityPage(AbilityModel ability) => new()
    {
        IsAbility = true,
        IsAbilitySkillLocked = !ability.IsActive,
        IsEquipAbility = ability.IsEquipAbility,
        EquipAbilityCastName = ability.EquipAbilityCastName,
        SnapName = ability.Config.NameStr,
        SnapDesc = ability.GetAbilityDesc(),
        SnapDescData = ability.GetAbilityDescData(),
        AbilityOpenData = ability.GetAbilityOpenData(),
    };
}
