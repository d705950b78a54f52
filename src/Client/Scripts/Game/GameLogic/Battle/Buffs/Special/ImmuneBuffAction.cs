namespace Pembra;

/// <summary>IMMUNE&lt;type, chance&gt;: wards off one kind of debuff.</summary>
public class ImmuneBuffAction : BuffAction
{
    DelayEffectType immuneType;

    public DelayEffectType ImmuneType => immuneType;

    public override void OnEnter() => immuneType = (DelayEffectType)(int)BuffData.baseValue;

    public bool IsImmuneDebuff() => RandomUtil.Percent(BuffData.lvValue);
}
