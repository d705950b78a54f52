/*
 * Hangs an HP bar over a unit and keeps it there while it is visible. Create builds it, ShowBar
 * starts its time, and OnUpdate runs that down, refreshing HP and place each frame until it hides
 * the bar. Dispose lets go of the unit and destroys the node.
 */
namespace Pembra;

/// <summary>The bar over a unit's head; it shows for a moment after every hit and heal.</summary>
public class MonsterHPBar : BaseComponent
{
    const float ShowSeconds = 2;

    public ProgressPercentBar bar = null!;
    public Image MonsterProfession = null!;

    float showTime;

    public MonsterComponent? Monster { get; private set; }
    public bool isShow { get; private set; }

    public static MonsterHPBar Create(MonsterComponent unit)
    {
        var hpBar = SceneObjectHelper.CreateUI<MonsterHPBar>("UI/Battle/MonsterHPBar")!;
        hpBar.Monster = unit;
        hpBar.MonsterProfession.Sprite = unit.Data.Config.GetMonsterProBigSpriteInBattle();
        hpBar.MonsterProfession.Node.SetActive(hpBar.MonsterProfession.Sprite != null);
        BattleUIHelper.AddToUI(hpBar.Node, GetWorldPos(unit), manager.HUD?.hpBars ?? SceneManager.Instance.sceneLayer);
        return hpBar;
    }

    public static Vector3 GetWorldPos(MonsterComponent unit) => unit.Spot.Top;

    public override void OnUpdate()
    {
        // A new bar has no time left, so it hides here unless ShowBar(true) came first.
        if (showTime <= 0)
        {
            HideBar();
            return;
        }
        showTime -= DeltaTime;
        Follow();
    }

    public void UpdateBarPosition()
    {
        if (Monster != null) BattleUIHelper.UpdateUIPosition(Node, GetWorldPos(Monster));
    }

    public void ShowBar(bool reset)
    {
        isShow = true;
        // Without reset the bar appears but gains no time: once its 2 seconds are used up, the
        // next OnUpdate hides it again.
        if (reset) showTime = ShowSeconds;
        Node.SetActive(true);
        Follow();
    }

    public void HideBar()
    {
        isShow = false;
        Node.SetActive(false);
    }

    public void ShowEnemyBar(bool isEnemy)
    {
        if (isEnemy) bar.ProgressBarImage.Get<Image>()?.Sprite = SpritesCache.GetSpriteFrame("Battle2_hp_enemy_front");
    }

    public void Dispose()
    {
        Monster = null;
        Node.Destroy();
    }

    void Follow()
    {
        if (Monster != null) bar.Set(Monster.CurrentHPPercent);
        UpdateBarPosition();
    }
}
