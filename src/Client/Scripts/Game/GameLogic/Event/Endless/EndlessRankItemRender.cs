/*
 * Draws a row of the endless ranking and the monster icons of its team. The row shows the team's
 * first member as its leader through an EndlessTeamItemRender.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A player's best run.</summary>
public class EndlessRankItemRender : RankItemRender
{
    public EndlessTeamItemRender Leader = null!;
    public Text ScoreTxt = null!, TimeTxt = null!;

    public EndlessRankInfoInList Model { get; private set; } = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (EndlessRankInfoInList)d!;
        ShowPlace(Model.Rank, Model.Name, isOwn: Model.UserId == Player.Instance.PlayerId);
        Leader.setData(Model.Team?.FirstOrDefault());
        ScoreTxt.text = Numbers.Amount(Model.Score);
        TimeTxt.text = Numbers.Time(Model.DurationInSecond);
    }
}

/// <summary>A member of a ranked team.</summary>
public class EndlessTeamItemRender : ItemRender
{
    public string Card = "UI/Monster/MonsterIconItemRender";

    /// <summary>
    /// Built on first use from Card, so a different Card has to be set before the first setData.
    /// </summary>
    ItemRender Icon => field ??= SceneObjectHelper.CreateScaleToParentUI<ItemRender>(Card, Node)!;

    public override void setData(object? d)
    {
        base.setData(d);
        var member = d as MonsterAvatar;
        // A null member or an unknown monster hides the icon; a later valid one shows it again.
        Icon.Node.SetActive(GameConfig.HasMonsterID(member?.DescId ?? ""));
        if (!Icon.Node.ActiveSelf) return;

        var monster = MonsterModel.CreateLv1MonsterModel(member!.DescId!, "endless", MonsterOwnerType.Npc);
        // The monster is created at level 1 and then raised to the level its experience gives.
        monster.DoSetLevelData(GameConfig.Tables.CardLevels.LevelOf(member.Experience), member.ExceedTime);
        Icon.setData(monster);
    }
}
