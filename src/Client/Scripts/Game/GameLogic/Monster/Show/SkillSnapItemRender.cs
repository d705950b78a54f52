namespace Pembra;

/// <summary>A page that holds only a skill's name and what it does.</summary>
public class SkillSnapItemRender : ItemRender
{
    public Text SkillName = null!, SkillDesc = null!;

    public SkillModel? Model => data as SkillModel;

    public override void setData(object? d)
    {
        base.setData(d);
        SkillName.text = Model?.Config.NameStr ?? "";
        SkillDesc.text = Model?.GetSkillDesc(null, null, isPVPFlag: false) ?? "";
    }
}
