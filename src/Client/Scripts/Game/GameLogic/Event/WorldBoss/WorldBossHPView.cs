namespace Pembra;

/// <summary>A bar of many layers: the top one drains and bares the colour of the next.</summary>
public class WorldBossHPView : Component
{
    const int Colours = 10;

    public Image HPBarBG = null!, HPBar = null!;
    public SceneObject HPBarRect = null!;
    public Text NumField = null!, TotalField = null!;

    Vector2 maskSize => HPBar.Node.Size;

    public void SetWorldBossHPData(long currentHP) => UpdateBossHPView(WorldBossHPHelper.UpdateBossCurrentHP(currentHP));

    public void UpdateBossHPView(WorldBossHPData data)
    {
        NumField.text = $"X{data.bossUnitNum}";
        UpdateBossHPWidth(data.bossCurrentHPPercent);
        ShowTotal(data.bossTotalHP);
        UpdateBarSprite(data.bossUnitNum);
    }

    public void UpdateBossHPWidth(float percent) => HPBarRect.Width = maskSize.X * percent;

    public void ShowTotal(long hp) => TotalField.text = Numbers.Amount(hp);

    // The last layer has a colour of its own; those above it take turns.
    static Sprite? GetSpriteFromAssets(int layer) =>
        AssetManager.Load<Sprite>($"Textures/WorldBoss/wb_hp_bar_{(layer <= 1 ? "b" : (layer - 2) % Colours)}");

    void UpdateBarSprite(int layers)
    {
        HPBar.Sprite = GetSpriteFromAssets(layers);
        HPBarBG.Sprite = GetSpriteFromAssets(layers - 1);
        HPBarBG.Node.SetActive(layers > 1);
    }
}
