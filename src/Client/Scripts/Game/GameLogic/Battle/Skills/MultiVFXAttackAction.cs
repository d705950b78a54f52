namespace Pembra;

/// <summary>One volley of a skill, some seconds after the attack frame. After the first, only one with a wind-up is launched.</summary>
[TemplateData]
public sealed class VFXData
{
    public float delay;
    public Template? preVFX, attackVFX, hitVFX;
}

/// <summary>A skill in timed volleys, each with effects of its own; they go on after its clip has ended.</summary>
public class MultiVFXAttackAction : FrameAttackAction, ILogicUpdateComponent
{
    public VFXData[] vfxData = [];

    /// <summary>Each target's hit is split over the volleys.</summary>
    protected bool cutDamageFlag = true;
    bool[] hasSend = []; // not on the entries: all units of a kind share those
    bool InDelayMode;
    float currentTime;

    public override void Initialize()
    {
        needUpdateLogic = true;
        isAnimFrameFlag = false;
        base.Initialize();
        framesCount = vfxData.Length;
        hasSend = new bool[framesCount];
    }

    public override void OnUpdate()
    {
        if (!InDelayMode) return;

        currentTime += DeltaTime;
        for (int i = 0; i < vfxData.Length && InDelayMode; i++)
        {
            if (hasSend[i] || vfxData[i].delay > currentTime) continue;

            attackIndex = i;
            hasSend[i] = true;
            if (!PostTargetsData(i)) continue;

            Take(vfxData[i]);
            if (preAttackVFX == null || caster.Dead) continue;

            ShowPreVFX(preAttackVFX, isMain: false);
            showAttackVFX();
        }
        if (InDelayMode && !hasSend.Contains(false)) CastDelayActionDone();
    }

    public virtual void DoForceUpdate(bool force) => forcePlay = force;

    /// <summary>Whether this volley is launched.</summary>
    public virtual bool PostTargetsData(int index) => true;

    public virtual void CastDelayActionDone()
    {
        InDelayMode = false;
        currentTime = 0;
        attackIndex = 0;
        preAttackVFX = attackVFX = hitVFX = null;
    }

    public override void Execute()
    {
        if (vfxData.Length == 0)
        {
            CastComplete();
            return;
        }
        Array.Clear(hasSend);
        InDelayMode = false;
        currentTime = 0;
        attackIndex = 0;
        hasSend[0] = true;
        Take(vfxData[0]);
        if (cutDamageFlag) StartCutAttackDamage();
        if (IsActionCasting) Attack(); // a price in HP may have felled the caster
    }

    public override void ActionHandler()
    {
        castAttackCallback?.Invoke();
        InDelayMode = true;
        currentTime = 0;
        attackIndex = 0;
        LogPVPSkillStats();
        StartApplySubLinkSkill();
        if (PostTargetsData(0)) showAttackVFX();
    }

    protected override IEnumerable<Template?> EffectTemplates() =>
        vfxData.SelectMany(entry => (Template?[])[entry.preVFX, entry.attackVFX, entry.hitVFX]);

    void Take(VFXData entry)
    {
        preAttackVFX = entry.preVFX;
        attackVFX = entry.attackVFX;
        hitVFX = entry.hitVFX;
    }
}
