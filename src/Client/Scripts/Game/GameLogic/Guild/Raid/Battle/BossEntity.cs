namespace Pembra;

/// <summary>The guild's boss: one picture, and a second over it that is its ghost when it strikes and its flash when it is struck.</summary>
public class BossEntity : Entity
{
    const float BarRise = 200;

    public AssetRawImage BossImage = null!, BossBG = null!, BossRedImage = null!;
    public SceneObject Figure = null!, Downfall = null!;

    public MonsterModel? bossData { get; private set; }

    public void SetBossImageView()
    {
        EventAssetsHelper.SetEventUI(BossImage, "guildBoss");
        EventAssetsHelper.SetEventUI(BossRedImage, "guildBossRed");
        EventAssetsHelper.SetEventUI(BossBG, "guildBossBG");
        BossRedImage.texture?.Expect(holder: this);
        ShowBossRedEffect(false);
    }

    public void SetBossID(string bossID) => bossData = GameConfig.HasMonsterID(bossID) ? MonsterModel.Create(bossID, MonsterOwnerType.Npc) : null;

    public void ShowBossRedEffect(bool redEnabled) => BossRedImage.Node.SetActive(redEnabled);

    public void UseBossImage() => Overlay("guildBoss", 0.3f);

    public void UseBossHitImage() => Overlay("guildBossRed", 1);

    /// <summary>It keels over in a shower of stars.</summary>
    public void Fall()
    {
        Downfall.SetActive(true);
        HPView.Node.TweenAnchoredY(BarRise, 0.4f).Relative().Eased(Ease.InBack); // the banner comes to its place
        Figure.TweenTurn(-24, 0.9f);
        Figure.TweenAnchoredY(-260, 0.9f).Relative().Eased(Ease.InBack);
        BossImage.TweenAlpha(0, 0.4f).Delayed(0.5f);
    }

    void Overlay(string picture, float alpha)
    {
        EventAssetsHelper.SetEventUI(BossRedImage, picture);
        BossRedImage.Color = Color.White with { A = alpha };
    }
}
