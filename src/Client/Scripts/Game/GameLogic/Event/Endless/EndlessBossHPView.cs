namespace Pembra;

/// <summary>The bar of a wave's boss, below the crest of an endless run.</summary>
public class EndlessBossHPView : Component
{
    public SceneObject Bar = null!, Fill = null!;
    public Text ValueTxt = null!;

    public void InitHP(int hp)
    {
        Bar.SetActive(true);
        UpdateHPBar(1);
        UpdateHPValue(hp);
    }

    public void UpdateBossHP(MonsterComponent boss)
    {
        UpdateHPBar(boss.CurrentHPPercent);
        UpdateHPValue(boss.CurrentHP);
    }

    public void HideBossHP() => Bar.SetActive(false);

    public void UpdateHPBar(float scale) => Fill.LocalScale = new(scale, 1, 1);

    public void UpdateHPValue(int hp) => ValueTxt.text = Numbers.Amount(hp);
}
