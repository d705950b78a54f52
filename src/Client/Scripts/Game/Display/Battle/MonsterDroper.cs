/*
 * Shows a drop from the fall of its monster to the HUD's counter. Make places it hidden and fixes
 * its target, PlayFlash shows the flash, StartFly moves it, and Arrive counts it and destroys it.
 * Cards flash at once, while event points wait for their icon, whose arrival calls ShowEventIcon.
 */
namespace Pembra;

/// <summary>A dropped card or event point: flashes where its monster fell, flies to the HUD's counter and counts there.</summary>
public class MonsterDroper : Component
{
    const float FlashTime = 0.5f, CountDelay = 0.2f, flyTime = 1;

    public SceneObject CardFly = null!, CardFlash = null!;
    /// <summary>The icon in the flash and in flight.</summary>
    public Image CardMaterial = null!, CardAlphaMaterial = null!;
    public Text? DropCountLabel;

    Vector2 targetPos;
    int dropCount = 1;

    /// <summary>
    /// Asks Exists first, so that a drop that outlives the battle finds null and not a manager.
    /// </summary>
    static BattleHUD? HUD => BattleManager.Exists ? BattleManager.Instance.HUD : null;

    public static void Create(Vector3 centerPos) =>
        Make("UI/Battle/CardDrop", BattleUIHelper.ConvertWorldToUIPosition(centerPos)).PlayFlash();

    /// <summary>Several drops stand in a loose row around the place.</summary>
    public static void CreateSafeTowerMultiDroper(Vector3 centerPos, int count, int multiDrop)
    {
        var middle = BattleUIHelper.ConvertWorldToUIPosition(centerPos);
        // At least one drop is made, even for a multiDrop of 0.
        for (int i = 0; i < Math.Max(1, multiDrop); i++)
        {
            // Centres the row on the place: three drops stand at -1, 0 and 1 times the distance,
            // two at -0.5 and 0.5, each shifted by its own jitter.
            var offset = multiDrop < 2 ? Vector2.Zero : new(
                (i - (multiDrop - 1) / 2f) * GameConst.TowerDropBaseDistance + Jitter(GameConst.TowerDropXposRand),
                Jitter(GameConst.TowerDropYposRand));
            var drop = Make("UI/Battle/EventPointDrop", middle + offset);
            // Each drop carries the whole count, so 3 drops of 5 add 15 to the counter.
            drop.dropCount = count;
            TowerEventIconDownloader.RenderEventIconTexture(drop.ShowEventIcon);
        }

        static float Jitter(float reach) => RandomUtil.Range(-reach, reach);
    }

    public void PlayFlash()
    {
        SetFlying(false);
        MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
        CallAfter(FlashTime, StartFly);
    }

    public void StartFly()
    {
        // Cancels the call that PlayFlash left waiting, or an early StartFly would be followed by
        // a second one.
        CancelCalls();
        var way = targetPos - Node.AnchoredPosition;
        // Turns the trails along the way: (100, 100) gives 90 - 45 = 45 degrees. An X of 0 would
        // divide by zero and gets no turn.
        float angle = way.X == 0 ? 0 : MathF.PI / 2 - MathF.Atan(way.Y / way.X);
        foreach (var trail in CardFly.GetAllInChildren<ParticleEmitter>()) trail.Rotation = angle * Geometry.ToDegrees;
        SetFlying(true);
        Node.TweenAnchored(targetPos, flyTime).Eased(Ease.InBack).OnComplete(Arrive);
    }

    static MonsterDroper Make(string template, Vector2 position)
    {
        var drop = SceneObjectHelper.CreateUI<MonsterDroper>(template, SceneManager.Instance.sceneLayer, new(position, 0))!;
        drop.CardFly.SetActive(false);
        drop.CardFlash.SetActive(false);
        // Without a HUD the drop stays where it is.
        drop.targetPos = HUD?.GetCardIconPos() ?? position;
        return drop;
    }

    void ShowEventIcon(Texture? icon)
    {
        // The drop may have been destroyed while its icon was loading.
        if (!this.IsAlive()) return;

        if (icon != null) CardMaterial.Sprite = CardAlphaMaterial.Sprite = new(icon);
        DropCountLabel?.text = $"{dropCount}";
        DropCountLabel?.Node.SetActive(dropCount > 1);
        PlayFlash();
    }

    void Arrive()
    {
        SetFlying(false);
        // Has to come before the node is destroyed at FlashTime: 0.2 against 0.5 seconds.
        CallAfter(CountDelay, () => HUD?.UpdateCardCount(dropCount));
        CallAfter(FlashTime, Node.Destroy);
    }

    void SetFlying(bool flying)
    {
        CardFly.SetActive(flying);
        CardFlash.SetActive(!flying);
    }
}
