namespace Pembra;

/// <summary>A cell of the guild page's list: the guild's own block in the first row, a member in all others.</summary>
public class GuildBaseInfoMemberItemRender : ItemRender
{
    public SceneObject ItemHolder = null!;

    MemberItemRender? member;

    /// <summary>None until this cell has shown the first row.</summary>
    public GuildInfoItemRender? Info { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        ItemRender shown;
        if (d is GuildDetailsModel)
            shown = Info ??= SceneObjectHelper.CreateStretchUI<GuildInfoItemRender>("UI/Guild/GuildInfoItemRender", ItemHolder)!;
        else shown = member ??= SceneObjectHelper.CreateStretchUI<MemberItemRender>("UI/Guild/MemberItemRender", ItemHolder)!;
        Info?.Node.SetActive(shown == Info);
        member?.Node.SetActive(shown == member);
        SetHightlightScaleFactor(shown.HightlightScaleFactor);
        shown.setData(d);
    }
}
