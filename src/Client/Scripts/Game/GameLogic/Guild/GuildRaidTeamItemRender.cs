namespace Pembra;

/// <summary>A monster of the team that fights the guild's boss.</summary>
public class GuildRaidTeamItemRender : ItemRender
{
    public SceneObject CellParent = null!;

    public MonsterModel? Model { get; private set; }

    ItemRender MaterialItem => field ??= SceneObjectHelper.CreateScaleToParentUI<ItemRender>("UI/Monster/MonsterSDItemRender3", CellParent)!;

    public override void setData(object? d)
    {
        base.setData(d);
        MaterialItem.setData(Model = (MonsterModel)d!);
    }
}
