namespace Pembra;

/// <summary>A boss's face with attribute, stars and level.</summary>
public class MonsterIconItemRender : MonsterRender, MonsterItemRenderInterface
{
    public MonsterImage CardImage = null!;
    public Image MonsterType = null!, Border = null!;
    public SceneObject Face = null!, RarityHolder = null!;
    public Text LevelTxt = null!;

    MonsterRarity Stars => field ??= SceneObjectHelper.CreateScaleToParentUI<MonsterRarity>("UI/Monster/MonsterIconRarity", RarityHolder)!;

    public override void setData(object? d)
    {
        base.setData(d);
        Face.SetActive(Config != null);
        if (Config is not { } kind) return;

        CardImage.SetIDData(kind.AssetID);
        MonsterType.Sprite = kind.GetMonsterTypeSprite();
        Border.Sprite = kind.GetMonsterTypeFrameSmallSprite();
        Stars.rarity = kind.Rarity;
        LevelTxt.Node.SetActive(Model != null);
        LevelTxt.text = $"{Model?.Level}";
    }

    /// <summary>Also hides the level.</summary>
    public void ResetLevel(int level)
    {
        LevelTxt.Node.SetActive(false);
        LevelTxt.text = $"{level}";
    }

    public void SetDisableState(bool disabled, object? data = null) => CardImage.Color = Tint(disabled);

    public void CheckMonster(bool enabled, object? data = null) { }

    public void SetState(MonsterViewRenderType type) { }

    public void DoAction(MonsterItemRenderAction action, object? data = null) { }
}
