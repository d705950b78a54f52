using System.Globalization;

namespace Pembra;

/// <summary>
/// An effect that stays on a unit. It is made and registered in one frame and enters in the next; however it ends, a buff
/// that has entered exits exactly once.
/// </summary>
public class BuffAction : BaseComponent
{
    public const string PictureFolder = "VFX/Buff/";
    const float BelowHpBar = 0.2f;

    static int attrBuffCountID;

    public EffectAttachPoint AttackPoint = EffectAttachPoint.FOOT;
    public bool showDebugField = true;

    protected bool hasEntered;

    public string CasterKey { get; set; } = "";
    public int CasterRarity { get; set; }
    /// <summary>Kept only until the buff has entered, for the caster's share in its duration.</summary>
    public MonsterStat? CasterStat { get; set; }
    public string Key { get; set; } = "";
    /// <summary>Like <see cref="Owner"/>, gone once <see cref="isRemoved"/>.</summary>
    public EffectTypeItemData BuffData { get; set; } = null!;
    public MonsterComponent Owner { get; set; } = null!;
    public bool IsAura { get; set; }
    /// <summary>It ends when its caster falls.</summary>
    public bool DeathClear { get; set; }
    public bool isRemoved { get; private set; }
    public DelayEffectType EffectType { get; private set; }

    /// <summary>It goes down with its unit, whose looks and state need no tidying any more.</summary>
    protected bool IsTornDown { get; private set; }
    protected float BattleValue => BuffData.GetBattleValue(IsPVPFlag);

    public override void Initialize()
    {
        if (isRemoved) return;

        hasEntered = true;
        OnEnter();
        if (!IsAura) MusicManager.PlayBattleSFX(IsDebuff() ? "SFX_Debuff_Hit" : "SFX_Buff_Hit", Node);
        CasterStat = null;
    }

    public override bool canExcute() => !isRemoved && !IsBattleStop;

    protected override void Destroyed()
    {
        TearDown();
        base.Destroyed();
    }

    /// <summary>A unit holds one buff per key: equal keys replace each other, counted ones stack.</summary>
    public static string CreateBuffKey(MonsterComponent caster, EffectTypeItemData item)
    {
        var type = (DelayEffectType)item.type;
        if (AttrBuffAction.CheckAttrBuffType(type)) return $"attr_{item.type}_{++attrBuffCountID}";
        if (type is DelayEffectType.POISON or DelayEffectType.BURN) return type.ToString();

        string stem = $"{MonsterManager.GetKey(caster)}_{item.type}_";
        if (type == DelayEffectType.IMMUNE) return stem + item.baseValue.ToString(CultureInfo.InvariantCulture);

        string sign = item.GetValue() >= 0 ? "1" : "-1";
        return item.attrRang == "" ? stem + sign : $"{stem}{sign}_{item.attrRang}";
    }

    public static string CreateTemplateKey(string name) => $"MonsterBuffs/{name[0]}{name[1..].ToLowerInvariant()}BuffAction";

    public static void ClearBuffCoutIDS() => attrBuffCountID = 0;

    public virtual void InitBuffData(MonsterComponent owner, string key, EffectTypeItemData item)
    {
        Owner = owner;
        Key = key;
        BuffData = item;
        IsAura = item.isAura;
        DeathClear = item.isDeathClear;
        EffectType = (DelayEffectType)item.type;
    }

    public virtual bool IsControlDebuff() => false;

    public virtual bool IsRespawnAura() => false;

    public virtual bool IsAttrBuff() => false;

    public virtual bool CanCrossWave() => false;

    public virtual bool IsDebuff() => false;

    public virtual bool CanNotEarse() => IsAura;

    /// <summary>For developers: floats the effect's name and value over its unit.</summary>
    public virtual void DrawBuff()
    {
        var tip = Template.Load("UI/Battle/BuffDebugInfo").Instantiate<BuffDebugInfo>();
        tip.Info.text = $"{BuffData.name}: {SkillModel.Plain(BuffData.GetValue())}";
        tip.Info.Color = IsDebuff() ? new(1, 0, 0, 1) : new(0, 1, 0, 1);
        BattleUIHelper.AddTipsToUI(tip.Node, Owner.GetAttackPoint(EffectAttachPoint.HEAD));
        tip.StartAnimation();
    }

    public virtual void OnEnter() { }

    public virtual void Excute() { }

    public virtual void OnExit() { }

    public virtual void OnRemove()
    {
        if (isRemoved) return;

        isRemoved = true;
        if (hasEntered) OnExit();
        BuffData = null!;
        Owner = null!;
    }

    public virtual void ClearBuff()
    {
        OnRemove();
        Node.Destroy();
    }

    public void Remove()
    {
        if (!isRemoved) Owner.RemoveBuff(this);
    }

    public void TearDown()
    {
        IsTornDown = true;
        OnRemove();
    }

    /// <summary>The sign that loops over the unit while a poison, a burn or a control lasts.</summary>
    public VisualEffectComponent? CreateDebuffObject()
    {
        if (EffectType is DelayEffectType.STONE or DelayEffectType.DISAPPEAR || !ControlDebuffAction.IsControlType(EffectType)) return null;

        string name = EffectType.ToString();
        if (TakePicture($"fx_share_DeBuff_{name[0]}{name[1..].ToLowerInvariant()}") is not { } view) return null;

        var point = view.Get<AttackEffectSetting>()?.attackPoint ?? AttachmentPoint.Attach_Center;
        Show(view, Owner.Spot.Node, point == AttachmentPoint.Attach_Head
            ? MonsterHPBar.GetWorldPos(Owner) - Vector3.UnitY * BelowHpBar
            : Owner.GetAttachPoint(point));
        return view.Get<VisualEffectComponent>();
    }

    protected static SceneObject? TakePicture(string name) => EntityPool.InstantiateInPool(PictureFolder + name);

    protected void Show(SceneObject picture, SceneObject parent, Vector3 position)
    {
        BattleManager.AddVFX(picture, parent);
        picture.Position = position;
        picture.GetInChildren<MonsterHeadPostionHelper>()?.SetHeadPosition(Owner.MonsterHeight);
    }

    protected void FinishView(ref VisualEffectComponent? view)
    {
        if (view.IsAlive() && !IsTornDown) view.Finish();
        view = null;
    }

    /// <summary>The battle value, or that share of a whole when the item is a percentage.</summary>
    protected float ValueOrShareOf(int whole) => BuffData.isPercent ? BattleValue * whole / 100 : BattleValue;
}
