namespace Pembra;

/// <summary>Base of the cells that are given a monster, only its kind, or nothing.</summary>
public abstract class MonsterRender : ItemRender
{
    public MonsterModel? Model { get; private set; }
    public MonsterConfig? Config { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = d as MonsterModel;
        Config = Model?.Config ?? d as MonsterConfig;
    }

    /// <summary>Such data is not drawn again, so that a screen can animate the numbers of the monster shown.</summary>
    protected bool IsShownAlready(object? d) =>
        d is MonsterModel monster && Model != null && monster.Id == Model.Id && monster.DescId == Model.DescId;

    protected static bool Flag(object? data) => data is not false;

    protected static Color Tint(bool disabled) => disabled ? new Color(0.5f, 0.5f, 0.5f, 1) : Color.White;

    /// <summary>Coin magas and exceed cards belong to no attribute.</summary>
    protected static bool HasAttribute(MonsterConfig kind) => !kind.IsMaga() || (!kind.IsProNone() && !kind.IsExceedCard());

    /// <summary>Lists that give monsters away or keep them safe mark those that are locked or in a team.</summary>
    protected bool IsInUse(MonsterViewRenderType type)
    {
        bool listMarks = type is MonsterViewRenderType.MERGE_SELECT_MATERIALS or MonsterViewRenderType.SHOW_MYMONSTERS_TYPE
            or MonsterViewRenderType.SALE_SELECT_TYPE;
        if (!listMarks || Model == null) return false;
        return MonsterCache.Instance.IsMonsterLocked(Model.Id) || Player.Instance.Team.IsTeamMember(Model.Id);
    }

    protected bool IsUncollected(MonsterViewRenderType type) =>
        type == MonsterViewRenderType.COLLECT_TYPE && Model != null && !MonsterCache.Instance.HasCollected(Model.DescId);

    protected static bool IsTeamPlace(MonsterSDItemRenderType type) =>
        type is MonsterSDItemRenderType.TeamLeaderType or MonsterSDItemRenderType.TeamMemberType;

    /// <summary>The level in the digits of the monster's exceed count. Kinds and magas have none.</summary>
    protected void ShowLevel(Text label)
    {
        label.Node.SetActive(Model != null && !Model.IsMaga());
        if (Model == null) return;

        label.text = $"{Model.Level}";
        NumberFont.Apply(Model.ExceedTime, label);
    }
}
