namespace Pembra;

/// <summary>The plain cell: a monster's numbers over a placeholder picture.</summary>
public class MonsterItemRender : MonsterRender, MonsterItemRenderInterface
{
    public Image MonsterImg = null!, MonsterType = null!;
    public Text RarityTxt = null!, LevelTxt = null!, SkillLevelTxt = null!;
    public SceneObject NoMonsterGo = null!, CheckImg = null!, InUseImg = null!, NewImg = null!, ClickableTip = null!;

    public override void setData(object? d)
    {
        if (IsShownAlready(d)) return;

        base.setData(d);
        NoMonsterGo.SetActive(Model == null);
        if (Model == null) return;

        MonsterType.Sprite = Model.Config.GetMonsterTypeSprite();
        MonsterImg.Sprite = AssetManager.Load<Sprite>(Model.IsMaga() ? "Textures/Monster/monster_4" : "Textures/Monster/s");
        RarityTxt.text = $"{Model.Rarity}";
        LevelTxt.text = $"{Model.Level}";
        SkillLevelTxt.text = $"{Model.SkillLevel}";
        foreach (var mark in (ReadOnlySpan<SceneObject>)[CheckImg, InUseImg, NewImg, ClickableTip]) mark.SetActive(false);
    }

    public void CheckMonster(bool enabled, object? data = null) => CheckImg.SetActive(enabled);

    public void SetDisableState(bool disabled, object? data = null) => MonsterImg.Color = Tint(disabled);

    public void SetState(MonsterViewRenderType type)
    {
        bool inUse = IsInUse(type);
        InUseImg.SetActive(inUse);
        NewImg.SetActive(!inUse && Model is { IsNew: true });
        ClickableTip.SetActive(type == MonsterViewRenderType.MERGE_TIP_TYPE);
    }

    public void DoAction(MonsterItemRenderAction action, object? data = null) { }
}
