namespace Pembra;

/// <summary>A skill point on its way: an orb that flies to the strip, flashes in the next free slot and then counts.</summary>
public class SkillPointDroper : BaseComponent
{
    public enum PointState { Start, FlyToTarget, End }

    public enum DropType { Monster, Timer }

    public const float Hit_Time = 1;

    public static readonly List<SkillPointDroper> droperList = [];

    public SceneObject pre = null!, fly = null!, hit = null!;

    Vector2 flyPos;
    float step;

    public PointState state { get; private set; }
    public DropType dropType { get; private set; }

    // By the strip, which keeps to the lower edge of a taller screen.
    static Vector2 endPos => new(-220, 168 - SceneManager.Instance.mainCanvas.Node.Height / 2);
    static bool MayDrop => BattleManager.Exists && manager.GetDreamBattle()?.CanDropSkillPoint != false;

    protected override void Created() => Show(null);

    public override void OnUpdate()
    {
        step += DeltaTime;
        if (state == PointState.FlyToTarget)
        {
            if (step < 1) Node.AnchoredPosition = Vector2.Lerp(flyPos, endPos, step);
            else enterEnd();
        }
        else if (state == PointState.End && step >= Hit_Time)
        {
            NotificationCenter.RaiseAddSkillPoint(isPlayer: true, 1);
            Vanish();
        }
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        droperList.Remove(this);
    }

    /// <param name="initWave">A wave's first points appear in their slots without a flight.</param>
    public static void CreateMonsterDroper(Vector3 centerPos, Vector3 footPos, bool initWave)
    {
        if (MayDrop) CreateDroper(BattleUIHelper.ConvertWorldToUIPosition(centerPos)).StartMove(initWave, DropType.Monster);
    }

    public static void CreateTimerDroper(Vector3 uipos)
    {
        if (MayDrop) CreateDroper(uipos.XY()).StartMove(initWave: false, DropType.Timer);
    }

    public static void CreateFTUEDreamDroper() => CreateDroper(Vector2.Zero).StartMove(initWave: true, DropType.Monster);

    /// <summary>Orbs under way still land; they are only no longer hidden with the field.</summary>
    public static void WaveEndAutoCollect() => droperList.Clear();

    public static void Remove()
    {
        droperList.ForEach(static orb => orb.Node.Destroy());
        droperList.Clear();
    }

    public void StartMove(bool initWave, DropType type)
    {
        dropType = type;
        if (initWave) enterEnd();
        else enterFly();
    }

    static SkillPointDroper CreateDroper(Vector2 position)
    {
        var orb = SceneObjectHelper.CreateUI<SkillPointDroper>("UI/Battle/SkillPointDroper", SceneManager.Instance.sceneLayer,
            new(position, 0))!;
        MusicManager.PlayUISound("SE_Battle_UI_Ball_Appear");
        droperList.Add(orb);
        return orb;
    }

    void enterFly()
    {
        step = 0;
        state = PointState.FlyToTarget;
        flyPos = Node.AnchoredPosition;
        Show(fly);
    }

    // A battle without a HUD has no strip that could be full.
    void enterEnd()
    {
        var hud = manager.HUD;
        if (hud?.GetSkillPointSlot() == false)
        {
            Vanish();
            return;
        }
        step = 0;
        state = PointState.End;
        if (hud != null) Node.AnchoredPosition = hud.GetHitPoint();
        Show(hit);
    }

    void Show(SceneObject? look)
    {
        pre.SetActive(look == pre);
        fly.SetActive(look == fly);
        hit.SetActive(look == hit);
    }

    void Vanish()
    {
        droperList.Remove(this);
        Node.Destroy();
    }
}
