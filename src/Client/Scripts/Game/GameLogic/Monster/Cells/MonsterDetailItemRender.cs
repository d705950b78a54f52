namespace Pembra;

/// <summary>A plain cell in a row, with its numbers or its skill level beside it and a switch that locks it.</summary>
public class MonsterDetailItemRender : MonsterRender, MonsterItemRenderInterface
{
    public SceneObject ItemRenderParent = null!, BasicInfoGo = null!, SkillGo = null!;
    public Text LevelTxt = null!, ExpTxt = null!, AttackTxt = null!, SkillLevelTxt = null!;
    public Toggle BasicInfoToggle = null!, LockMonsterToggle = null!;
    MonsterItemRender cell = null!;

    public Action<MonsterModel, bool>? LockMonsterCallback { get; set; }

    protected override void Created()
    {
        cell = SceneObjectHelper.CreateStretchUI<MonsterItemRender>("UI/Monster/MonsterItemRender", ItemRenderParent)!;
        BasicInfoToggle.Changed += ShowBasicInfo;
        LockMonsterToggle.Changed += on =>
        {
            if (Model != null) LockMonsterCallback?.Invoke(Model, on);
        };
    }

    public override void setData(object? d)
    {
        base.setData(d);
        cell.setData(d);
        if (Model == null) return;

        LevelTxt.text = "LV: " + Model.Level;
        ExpTxt.text = "Exp: " + Model.Exp;
        AttackTxt.text = "Attack: " + (int)Model.Attack;
        SkillLevelTxt.text = "SkillLevel: " + Model.SkillLevel;

        bool locked = MonsterCache.Instance.IsMonsterLocked(Model.Id);
        LockMonsterToggle.SetSilently(locked);
        LockMonsterToggle.Interactable = false;
        LockMonsterToggle.Node.SetActive(locked);
        BasicInfoToggle.SetSilently(true);
        ShowBasicInfo(true);
    }

    public void CheckMonster(bool enabled, object? data = null) => cell.CheckMonster(enabled, data);

    public void SetDisableState(bool disabled, object? data = null) => cell.SetDisableState(disabled, data);

    public void SetState(MonsterViewRenderType type)
    {
        cell.SetState(type);
        if (type != MonsterViewRenderType.SHOW_MYMONSTERS_TYPE || Model == null || Model.IsMaga()) return;

        LockMonsterToggle.Node.SetActive(true);
        LockMonsterToggle.Interactable = true;
    }

    public void DoAction(MonsterItemRenderAction action, object? data = null) { }

    void ShowBasicInfo(bool show)
    {
        BasicInfoGo.SetActive(show);
        SkillGo.SetActive(!show);
    }
}
