/*
 * Builds a card's ability from a table row and keeps whether it is open and at what level. Create
 * reads a row by id, and CreateEventAbility makes a row up; both finish in PareseAbility, which
 * derives everything from Config. After that the open state is set by one of the state methods,
 * and then the level, since a closed ability ignores it. An attack bonus aimed at others becomes
 * an entry aura that carries the parts needed to build the real bonus for each target.
 */
namespace Pembra;

/// <summary>When an ability works; the names are the words of the ability table.</summary>
public enum AbilityType { entry = 1, attack_normal, attack_skill, attack_all, entry_wave, entry_leader, last_wave }

/// <summary>What a card does without being asked: it brings an aura into the fight, or adds something to its hits.</summary>
public class AbilityModel
{
    static readonly Dictionary<string, AbilityType> types = parseTypes();

    /// <summary>
    /// May differ from the range word in Config, as ParseAttackLinkAbility changes it to entry.
    /// </summary>
    public AbilityType type;

    AbilityModel(MonsterAbilityConfig config) => Config = config;

    public string? AbilityID { get; private init; }
    public bool OverlayFlag { get; private init; }
    public bool IsActive { get; private set; }
    public AbilityMonsterActiveModel? MonsterActiveData { get; private set; }
    public int ActiveLevel { get; set; }
    public bool IsEquipAbility { get; set; }
    public Profession EquipAbilityPro { get; set; }
    public string? EquipAbilityCastName { get; set; }
    public bool IsEventAbility { get; private init; }
    public AbilityOpenData? AbilityData { get; private set; }
    public MonsterAbilityConfig Config { get; }
    public DelayEffectData? DelayEffect { get; private set; }
    /// <summary>
    /// PareseAbility fills this before a factory hands the object out.
    /// </summary>
    public TargetStragetyData TargetStragety { get; private set; } = null!;
    public bool IsAbilitySecApplyOrder { get; private set; }
    public LinkEffectData? LinkEffect { get; private set; }
    public bool IsAttackLinkAbility { get; private set; }
    public string AttackLinkAbilityRange { get; private set; } = "";
    public string AttackLinkAbilityEffect { get; private set; } = "";

    public static AbilityModel? Create(string resID)
    {
        // An unknown id gives null, which callers must leave out.
        if (GameConfig.GetAbility(resID) is not { } row) return null;

        var ability = new AbilityModel(row) { AbilityID = resID, OverlayFlag = row.Overlay };
        ability.PareseAbility(isEventArua: false);
        return ability;
    }

    public static AbilityModel CreateEventAbility(string range, string target, string effect)
    {
        var row = new MonsterAbilityConfig { EffectRange = range, Target = target, DelayEffect = effect };
        // Open from the start. AbilityData stays null for event abilities, so the open-state
        // methods below pass over them and can't close them.
        var ability = new AbilityModel(row) { IsActive = true, OverlayFlag = true, IsEventAbility = true };
        ability.PareseAbility(isEventArua: true);
        return ability;
    }

    /// <summary>
    /// An unknown or empty word gives 0, which is no member of AbilityType. Case matters.
    /// </summary>
    public static AbilityType GetType(string name) => types.GetValueOrDefault(name);

    public static bool IsServerEffect(DelayEffectType type) =>
        type is DelayEffectType.ITEM or DelayEffectType.COIN or DelayEffectType.EXP or DelayEffectType.TIME or DelayEffectType.ITEM_DOUBLE;

    public void CheckPlayerMonsterOpenState(string desID)
    {
        // AbilityData exists just for abilities from Create, which also sets AbilityID, so the id
        // can't be null here.
        if (AbilityData != null) IsActive = AbilityData.CheckPlayerAbilityOpen(desID, AbilityID!);
    }

    public void SetAbilityOpenState(bool isOpen)
    {
        if (AbilityData == null) return;

        AbilityData.SetNoPlayerAbilityOpen(isOpen);
        IsActive = isOpen;
    }

    /// <summary>
    /// Can open the ability but not close it again.
    /// </summary>
    public void SetMonsterLevel(int level) => IsActive |= level >= Config.UnlockLevel;

    public void SetAblityLevel(int level)
    {
        // Set the open state first: a level given while closed is not remembered, and the items
        // stay at the level they had.
        if (IsActive) DelayEffect?.SetLevel(level);
    }

    public void SetSlotAbilityData(bool isSametype)
    {
        if (!isSametype || DelayEffect == null) return;

        // Changes the items in place, so a second call on the same object multiplies again. The
        // growth per level and the hit chance are not scaled.
        foreach (var item in DelayEffect.Values) item.baseValue *= SlotConfigDescData.GetSlotSameTypeRate();
    }

    /// <summary>Whether the server settles this ability after the battle.</summary>
    public bool IsSeverAbility() => DelayEffect?.GetDefaultData() is { } first && IsServerEffect((DelayEffectType)first.type);

    /// <summary>
    /// The target "none" keeps ParseAttackLinkAbility from linking it again, so the copy keeps its
    /// attack type. It is parsed afresh and starts at level 1.
    /// </summary>
    public AbilityModel GetCloneAttackLinkAbility() => CreateEventAbility(AttackLinkAbilityRange, "none", AttackLinkAbilityEffect);

    public string GetAbilityDesc() => Config.DescStr ?? "";

    public string GetAbilityOpenData() => AbilityData?.openData ?? "";

    public string GetAbilityDescData() => IsActive ? "" : AbilityData?.GetAbilityOpenDescData() ?? "";

    public string GetAbilityTarget() => Config.Target ?? "";

    public string GetAbilityEffect() => Config.DelayEffect ?? "";

    public string GetAbilityRange() => Config.EffectRange ?? "";

    static Dictionary<string, AbilityType> parseTypes() => Enum.GetValues<AbilityType>().ToDictionary(member => member.ToString());

    void PareseAbility(bool isEventArua)
    {
        type = GetType(GetAbilityRange());
        // Must come before the aura check at the end, which goes by the type this may change.
        ParseAttackLinkAbility();
        TargetStragety = TargetStragetyData.parse(Config.Target);
        // Gets the range word from Config, so an attack link's items still carry the attack word
        // although type is now entry. The text "NONE" gives null.
        DelayEffect = DelayEffectData.parse(Config.DelayEffect, GetAbilityRange(), Config.DeathClear);
        ParseAbilityOrder();
        if (!isEventArua)
        {
            // Event abilities skip this block, which leaves their AbilityData null.
            ParseLinkData();
            AbilityData = AbilityOpenData.Create(Config.UnlockCondition);
        }
        ParseMonsterActive();

        bool isAura = type is AbilityType.entry or AbilityType.entry_wave or AbilityType.entry_leader or AbilityType.last_wave;
        if (!isAura || DelayEffect == null) return;

        foreach (var item in DelayEffect.Values)
        {
            // Marks the effects that come from an aura, linked attack bonuses included; a plain
            // attack bonus is left unmarked.
            item.isAura = true;
            item.isEventAura = isEventArua;
        }
    }

    // An attack bonus with targets is handed to those targets on entry, and then works on their attacks.
    void ParseAttackLinkAbility()
    {
        IsAttackLinkAbility = type is AbilityType.attack_normal or AbilityType.attack_skill or AbilityType.attack_all
            && Config.Target != "none";
        if (!IsAttackLinkAbility) return;

        // "attack_skill" aimed at "self;count<3>" becomes an entry ability that remembers
        // "attack_skill" and its effect text for GetCloneAttackLinkAbility.
        type = AbilityType.entry;
        AttackLinkAbilityRange = GetAbilityRange();
        AttackLinkAbilityEffect = GetAbilityEffect();
    }

    // "The strongest" can only be told once the other auras have been laid.
    void ParseAbilityOrder() => IsAbilitySecApplyOrder =
        (TargetStragetyType?)TargetStragety.FilterData?.type is TargetStragetyType.max_hp or TargetStragetyType.max_atk;

    void ParseLinkData()
    {
        // No immediate effect is passed, so without a second delay effect CreateLinkData returns
        // null.
        if (!string.IsNullOrEmpty(Config.TargetSub))
            LinkEffect = LinkEffectData.CreateLinkData(Config.TargetSub, null, Config.DelayEffectSub, GetAbilityRange());
    }

    void ParseMonsterActive()
    {
        if (!string.IsNullOrEmpty(Config.Monsters)) MonsterActiveData = AbilityMonsterActiveModel.Create(Config.Monsters);
    }
}
