namespace Pembra;

/// <summary>A card of the raid team: in the row, or a copy of it on its way to the boss.</summary>
public class GuildBattleItemRender : BaseView
{
    const float ReadyY = -160, NumberRise = 300;

    public MonsterImage monsterImage = null!;
    public Image hightLight = null!, Rim = null!;

    public MonsterModel MonsterData { get; private set; } = null!;

    /// <summary>The blow that a copy deals.</summary>
    public GuildRaidTurnTarget DamageData { get; set; } = null!;

    public ParticleScalerAnimation? Particles => Node.GetInChildren<ParticleScalerAnimation>();

    public override void Init() => ShowHightLight(false);

    public void SetMonsterData(MonsterModel data)
    {
        MonsterData = data;
        monsterImage.SetIDData(data.Config.AssetID);
        if (data.Attribute is MonsterAttribute.Divina or MonsterAttribute.Phantom or MonsterAttribute.Anima)
            Rim.Sprite = SpritesCache.GetSpriteFrame($"frame-{data.Attribute}".ToLowerInvariant());
    }

    public void ShowHightLight(bool on) => hightLight.Node.SetActive(on);

    public void ShowPreAttackEffect() =>
        StartEffect(DamageData.IsCritical ? "UI/VFX/Prefabs/GuildRaidChitEffect" : "UI/VFX/Prefabs/GuildRaidItemEffect", Node);

    public void ShowFlyEffect(SceneObject parent) =>
        StartEffect(DamageData.IsCritical ? "UI/VFX/Prefabs/GuildRaidChitFlyEffect" : "UI/VFX/Prefabs/GuildRaidItemFlyEffect", parent);

    public void MoveToTarget(float dx, Action? callback)
    {
        hightLight.TweenAlpha(0, 0.2f);
        Node.TweenLocalPosition(new(dx, ReadyY, 0), 0.2f).Eased(Ease.Linear).OnComplete(() =>
        {
            hightLight.Color = Color.White;
            ShowHightLight(false);
            callback?.Invoke();
        });
    }

    public void MoveToAngle(float pos) => Node.TweenTurn((int)pos, 0.25f).Eased(Ease.OutBack);

    /// <summary>The card is spent, and leaves its number where it struck.</summary>
    public void ShowDamage()
    {
        GuildRaidPlayerCardView.ShowNumber(DamageData.damage, DamageData.IsCritical, Node.Parent!, new(Node.LocalX, Node.LocalY + NumberRise, 0));
        Node.Destroy();
    }

    void StartEffect(string path, SceneObject parent)
    {
        var effect = SceneObjectHelper.CreateUI<VisualEffectComponent>(path, parent)!;
        effect.Node.Position = Node.Position;
        effect.InitVisualEffect();
        effect.ForcePlay = true; // there is no real-time battle whose clock it could follow
    }
}
