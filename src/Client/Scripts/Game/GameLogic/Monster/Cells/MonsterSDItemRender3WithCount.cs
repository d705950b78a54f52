namespace Pembra;

/// <summary>The counting card that takes the reward itself for its data.</summary>
public class MonsterSDItemRender3WithCount : MonsterCountingSDItemRender2
{
    public override void setData(object? d)
    {
        if (d is BattleReward reward) SetReward(reward);
        else base.setData(d);
    }
}
