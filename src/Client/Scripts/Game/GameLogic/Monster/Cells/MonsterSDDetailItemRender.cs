namespace Pembra;

/// <summary>A small card in a row with name, numbers and skill. Without a monster it invites to summon more.</summary>
public class MonsterSDDetailItemRender : MonsterRender, MonsterItemRenderInterface
{
    public SceneObject ItemRenderParent = null!, DetailsGo = null!, MoreGachaGo = null!, SkillGo = null!;
    public SceneObject NewImg = null!, SelectedMask = null!, SelectedImg = null!, LockMask = null!, DisabledImg = null!;
    public Text NameTxt = null!, LevelTxt = null!, HpTxt = null!, AttackTxt = null!;
    public Text SkillNameTxt = null!, SkillLevelTxt = null!, SkillDescTxt = null!;
    bool isDisabled;

    MonsterSDItemRender3 Card =>
        field ??= SceneObjectHelper.CreateStretchUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", ItemRenderParent)!;

    public override void setData(object? d)
    {
        base.setData(d);
        DetailsGo.SetActive(Model != null);
        MoreGachaGo.SetActive(Model == null);
        if (Model == null) return;

        NewImg.SetActive(false);
        Card.setData(Model);
        NameTxt.text = Model.Config.NameStr;
        LevelTxt.text = $"{Model.Level}";
        HpTxt.text = Numbers.Amount((int)Model.SimHP);
        AttackTxt.text = Numbers.Amount((int)Model.SimAttack);

        SkillGo.SetActive(Model.HasSkill());
        SkillNameTxt.text = Model.Config.SkillConfig?.NameStr ?? "";
        SkillLevelTxt.text = $"(lv {Model.SkillLevel})";
        SkillDescTxt.text = Model.GetSkillDesc();
    }

    public void CheckMonster(bool enabled, object? data = null)
    {
        SelectedMask.SetActive(enabled);
        SelectedImg.SetActive(enabled);
    }

    public void SetDisableState(bool disabled, object? data = null)
    {
        if (disabled == isDisabled) return;

        isDisabled = disabled;
        LockMask.SetActive(disabled);
        DisabledImg.SetActive(disabled);
    }

    public void SetState(MonsterViewRenderType type)
    {
        LockMask.SetActive(IsInUse(type));
        Card.SetRenderType(MonsterSDItemRenderType.TeamLeaderType);
    }

    public void DoAction(MonsterItemRenderAction action, object? data = null)
    {
        if (action == MonsterItemRenderAction.ShowNewIcon) NewImg.SetActive(Flag(data));
    }
}
