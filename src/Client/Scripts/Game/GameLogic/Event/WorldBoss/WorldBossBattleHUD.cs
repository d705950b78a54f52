/*
 * Draws what WorldBossComponent reports, and decides nothing about the fight itself. The boss's
 * health is split into layers by WorldBossHPHelper, and bossUnitHP follows the top layer between
 * two splits. The panel of the charge opens with ShowBossCrzayState, counts down through
 * UpdateCrazyTips and UpdateBossCrazyBar, and closes in two steps, first the bar and then the
 * whole panel.
 */
namespace Pembra;

/// <summary>Adds the boss to the HUD: its portrait, its layered bar, and the panel that warns of its charge.</summary>
public class WorldBossBattleHUD : BattleHUD
{
    public AssetImage BossIcon = null!;
    public Text BossLvField = null!, BossCrazyTips = null!;
    public WorldBossHPView hpView = null!;
    public SceneObject BossCrazyState = null!, BossCrazyBar = null!;
    public Image BossPrepareHPBar = null!;

    Vector2 crazySize;
    Tween? crazyTween;
    int bossUnitHP;
    /// <summary>
    /// No countdown shows -1, so the first second is always written.
    /// </summary>
    int currentCrazySec = -1;

    protected override void Created()
    {
        base.Created();
        BossCrazyState.SetActive(false);
        // Taken before any tween touches the bar, as every later width is a share of this one.
        crazySize = BossPrepareHPBar.Node.Size;
    }

    public WorldBossHPData SetBossHPData(long currentHP) => Show(WorldBossHPHelper.SetWorldBossHP(currentHP));

    public void UpdateBossHPData(long currentHP) => Show(WorldBossHPHelper.UpdateBossCurrentHP(currentHP));

    public void SetBossLvAndIcon(string id, int level)
    {
        BossIcon.SetImageData($"Textures/WorldBoss/wb_hp_{id}");
        BossLvField.text = $"LV:{level}";
    }

    public void DoBossDamage(WorldBossComponent boss, int damage) => ChangeTopLayer(boss, -damage);

    public void DoBossAddHp(WorldBossComponent boss, int hp) => ChangeTopLayer(boss, hp);

    public void ShowBossCrzayState()
    {
        BossCrazyState.SetActive(true);
        BossCrazyState.TweenScale(1, 0.3f).From(1.8f).Eased(Ease.OutBack);
        RedFlash.Node.SetActive(true);
    }

    public void HideBossCrazyState() => BossCrazyState.SetActive(false);

    public void UpdateCrazyTips(int sec)
    {
        // The boss calls this on every frame of its charge, but the text and its little jump
        // should come once a second.
        if (sec == currentCrazySec) return;
        BossCrazyTips.text = VLoc.T2("dialog", "worldboss_crazy_sec_tips", "time", currentCrazySec = sec);
        BossCrazyTips.Node.TweenScale(1, 0.2f).From(1.15f);
    }

    /// <param name="percent">The share of the damage that is still needed to break the charge.</param>
    public void UpdateBossCrazyBar(float percent)
    {
        // A running tween would pull the bar towards its older width. A bar 400 wide at 0.25
        // shrinks to 100.
        crazyTween?.Kill();
        crazyTween = BossPrepareHPBar.Node.TweenWidth(crazySize.X * percent, 0.15f);
    }

    public void ShowBossCrazyTips()
    {
        // Only the bar and the red flash go. The panel stays with its new text until
        // HideBossCrazyState.
        HideBossCrazyBar();
        BossCrazyTips.text = LocManager.DialogString("worldboss_crazy_state_label");
    }

    public void HideBossCrazyBar()
    {
        BossCrazyBar.SetActive(false);
        RedFlash.Node.SetActive(false);
    }

    WorldBossHPData Show(WorldBossHPData data)
    {
        bossUnitHP = data.bossUnitHp;
        hpView.UpdateBossHPView(data);
        return data;
    }

    void ChangeTopLayer(WorldBossComponent boss, int change)
    {
        bossUnitHP += change;
        // Within a layer only the width and the total change. When the layer is emptied or filled,
        // the whole remainder is split anew, which also sets bossUnitHP again. The remainder comes
        // from the boss's CurrentHP, so that has to be changed before this is called.
        if (bossUnitHP is <= 0 or >= WorldBossHPHelper.BOSS_UNIT_HP) UpdateBossHPData(boss.GetBossRestHPData());
        else
        {
            hpView.UpdateBossHPWidth((float)bossUnitHP / WorldBossHPHelper.BOSS_UNIT_HP);
            hpView.ShowTotal(boss.GetBossRestHPData());
        }
    }
}
