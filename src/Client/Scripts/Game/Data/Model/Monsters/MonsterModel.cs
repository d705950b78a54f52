/*
 * Holds a monster card's state and creates cards from the table, from server data or as copies.
 * The factories go through Create, where ParseData looks up the row for DescId, and then set the
 * Id and the level, which fills in the stats; the world boss is built without a row or a level.
 * Without a row, IsMonsterExsit stays false and Config stays null, so a caller has to check that
 * flag before setting a level. Stats are stored, not worked out on reading, so they are only as
 * fresh as the last level or slot update.
 */
using Pembra.Rpc;

namespace Pembra;

public enum MonsterOwnerType { Player = 1, Npc, Other, Monster }

/// <summary>
/// ParseData casts the row's Attr number to this enum, so order and start value matter: 3 becomes
/// Anima.
/// </summary>
public enum MonsterAttribute { Divina = 1, Phantom, Anima, None, ExceedCard }

/// <summary>The player fights on the left.</summary>
public enum BattleSide { LEFT, RIGHT }

/// <summary>One monster card: its table row, its level and exceed count, and every number that follows from them.</summary>
public partial class MonsterModel : InventoryBaseModel
{
    /// <summary>The numbers the formulas start from: the row's, until a battle's start answer brings the server's.</summary>
    public class MonsterSafeConfig
    {
        public SafeInt baseHP, maxHP, baseATK, maxATK, Chit, Speed;

        /// <summary>
        /// Stores the values only. Attack, HP and the rest keep their old numbers until
        /// DoResetLevel runs.
        /// </summary>
        public void SetData(int minhp, int maxhp, int minatk, int maxatk, int cht, int spd, bool needCheck = false)
        {
            baseHP = minhp;
            maxHP = maxhp;
            baseATK = minatk;
            maxATK = maxatk;
            Chit = cht;
            Speed = spd;
        }

        /// <summary>
        /// The values pass through int parameters, so later changes to saveData don't reach this
        /// object.
        /// </summary>
        public void SetConfig(MonsterSafeConfig saveData) =>
            SetData(saveData.baseHP, saveData.maxHP, saveData.baseATK, saveData.maxATK, saveData.Chit, saveData.Speed);
    }

    /// <summary>The slotted card that lends an ability.</summary>
    public record EquipAbilityMonsterVO(string DesID, string? Name, Profession prof)
    {
        public static EquipAbilityMonsterVO Create(string id, string? name, Profession pro) => new(id, name, pro);
    }

    public const int LevelPerExceed = 5;
    /// <summary>
    /// Together with LevelPerExceed this allows at most 4 * 5 = 20 levels above the row's MaxLevel.
    /// </summary>
    public const int ExceedTimeLimit = 4;

    static int AutoIndex;

    /// <summary>Scratch key of the battle's target search.</summary>
    public float sortData;
    /// <summary>
    /// Sum of what the slotted cards give; null while there are none, which UpdateMonsterData takes
    /// as "no bonus".
    /// </summary>
    public MonsterSlotDataStat? slotStat;
    SafeLong exp = -1L;
    SafeInt _level;
    SafeInt _skLevel = 1;
    /// <summary>
    /// Null until Skill is first read, so code that only wants to adjust an existing skill uses
    /// this field and not the property.
    /// </summary>
    SkillModel? skill;
    /// <summary>
    /// Set with baselv by SaveMonsterBattleData and read back by ResetBattleMonsterData.
    /// </summary>
    int baseHP;
    int baselv;
    /// <summary>
    /// Keyed by the slotted card's Id, not by slot number; null when no card is slotted.
    /// </summary>
    Dictionary<string, MonsterSlotModel>? monsterSlots;
    /// <summary>
    /// The cards wanted in the slots, in slot order. ClearMonsterSlot leaves this list alone, so
    /// the slots can be filled from it again.
    /// </summary>
    List<string>? slotIDS;
    List<MonsterEntanglementConfig>? slotAbilityList;
    List<string> abilityIDList = [];
    Dictionary<string, EquipAbilityMonsterVO> equipAbilityIDList = [];
    List<string>? openAbilityList;
    List<AbilityModel>? abilityList;
    List<AbilityModel>? eventAbilities;
    List<AbilityModel>? assistantAbilities;

    public bool IsPlayerMonster { get; set; }
    /// <summary>False when the table has no such kind; the card is then of no use.</summary>
    public bool IsMonsterExsit { get; set; }
    public MonsterSafeConfig MonsterConfig { get; set; } = new();
    public bool IsNewGacha { get; set; }
    public MonsterConfig Config { get; set; } = null!;
    public string DescId { get; set; } = null!;
    public SafeInt ExceedTime { get; set; }
    /// <summary>
    /// Result of the attack formula on SimLvAttack, without the slots' bonus.
    /// </summary>
    public SafeInt Attack { get; set; }
    public SafeInt HP { get; set; }
    /// <summary>
    /// The SimLv values are those of the level alone; SimAttack and SimHP add the slots' bonus to
    /// them in UpdateMonsterData.
    /// </summary>
    public SafeInt SimLvAttack { get; set; }
    public SafeInt SimAttack { get; set; }
    public SafeInt SimLvHP { get; set; }
    public SafeInt SimHP { get; set; }
    public SafeInt Defense { get; set; }
    public SafeFloat Speed { get; set; }
    public SafeFloat Critical { get; set; }
    public string Prefab { get; set; } = null!;
    public SafeFloat TeamBonus { get; set; }
    public string? EnemyKeyIndex { get; set; }
    public MonsterAttribute Attribute { get; set; }
    public Profession Profession { get; set; }
    public CardType CardType { get; set; }
    public MonsterOwnerType OwnerType { get; set; } = MonsterOwnerType.Npc;
    public BattleSide Side { get; set; }
    public int Seq { get; set; }
    public bool IsCaptain { get; set; }
    public bool IsStrangerMonster { get; set; }
    public bool IsHelperMonster { get; set; }
    public int Cost { get; set; }
    public string? CheckID { get; set; }
    public int CastEnergy { get; set; } = 100;
    public bool HasMonsterHPScale { get; set; }
    public float MonsterHPScale { get; set; }
    /// <summary>
    /// Id of the card whose slot this one sits in. Empty, not null, means none, because IsEquiped
    /// compares with "".
    /// </summary>
    public string SlotOwnerID { get; set; } = "";
    public bool HasSlotFlag { get; set; }

    /// <summary>Read from its row when first asked for: most cards of a large bag never are.</summary>
    public SkillModel? Skill
    {
        // Without a skill row Create returns null, which isn't remembered, so the next read looks
        // again.
        get => skill ??= SkillModel.Create(Config?.SkillId, SkillLevel);
        set => skill = value;
    }

    public int Rarity => Config.Rarity;
    public bool IsSaverType => Profession == Profession.Saver;
    public bool IsEquiped => SlotOwnerID != "";

    public static MonsterModel Create(string id, MonsterOwnerType mType)
    {
        // DescId has to be set before ParseData, which looks the row up by it. Id and level are
        // left to the caller.
        var model = new MonsterModel { DescId = id, OwnerType = mType };
        model.ParseData();
        return model;
    }

    public static MonsterModel CreateTest(string id) => Create(id, MonsterOwnerType.Npc);

    public static MonsterModel CreateLv1MonsterModel(string descId, string idx, MonsterOwnerType mType)
    {
        var model = Create(descId, mType);
        // Setting the level reads Config.MaxLevel, which would fail on a card without a row.
        if (!model.IsMonsterExsit) return model;

        model.Id = idx;
        model.Level = 1;
        return model;
    }

    public static MonsterModel CreateMaxLevelMonsterModel(string descId, string idx, bool fullExceed, MonsterOwnerType mType)
    {
        var model = CreateLv1MonsterModel(descId, idx, mType);
        int exceedTime = fullExceed ? ExceedTimeLimit : 0;
        // With a MaxLevel of 50 and fullExceed the level is 50 + 4 * 5 = 70. SetLevelData stores
        // the exceed count first, so the stats aren't capped at 50.
        if (model.IsMonsterExsit) model.SetLevelData(GetCardLevelLimit(model.Config.MaxLevel, exceedTime), exceedTime);
        return model;
    }

    public static MonsterModel CreateFullExceedMonsterModel(string descId, string idx) =>
        CreateMaxLevelMonsterModel(descId, idx, fullExceed: true, MonsterOwnerType.Npc);

    public static MonsterModel CreateMonsterFromBasicData(MonsterBasicData basicData)
    {
        var model = Create(basicData.DescId ?? "", MonsterOwnerType.Other);
        if (!model.IsMonsterExsit) return model;

        // The cards need Ids of their own because slots are keyed by Id. The counter is shared by
        // all cards and runs from Auto1 to Auto10001, then starts at Auto1 again.
        AutoIndex = AutoIndex > 10000 ? 1 : AutoIndex + 1;
        model.Id = $"Auto{AutoIndex}";
        model.SetLevelData(basicData.Level, basicData.ExceedTime);
        return model;
    }

    public static MonsterModel CreateRPCMonster(MonsterBattleData? avatarData)
    {
        // Without data the caller still gets a card, but one with IsMonsterExsit false and no
        // Config.
        if (avatarData?.BasicData == null) return new();

        var model = CreateMonsterFromBasicData(avatarData.BasicData);
        if (!model.IsMonsterExsit) return model;

        model.SetOtherPlayerAbilityList(avatarData.UnlockAbility, avatarData.SaverAbility);
        model.AddRPCMonsterSlot(avatarData.Entanglements, avatarData.SaverAbility);
        return model;
    }

    public static MonsterBattleData CreateRPCConfigData(string mDesID, int mLv, int mExceed) =>
        new() { BasicData = new() { DescId = mDesID, Level = mLv, ExceedTime = mExceed } };

    /// <summary>A world boss has no row and no level; its battle supplies the numbers.</summary>
    public static MonsterModel CreateWorldBossModel(string mDesID) => new()
    {
        DescId = mDesID,
        Config = new() { AssetID = GetAssetID(mDesID), Profession = Profession.Melee },
        Prefab = $"Monsters/M{GetAssetID(mDesID)}",
        IsMonsterExsit = true,
        Profession = Profession.Melee,
    };

    /// <summary>
    /// The id has to be a whole number as text, or int.Parse throws: "123" gives "100123".
    /// </summary>
    public static string GetAssetID(string id) => $"{int.Parse(id) + 100000}";

    /// <summary>A copy for a battle or a preview, without slots and added abilities.</summary>
    public MonsterModel Clone()
    {
        // Reads the row again, so the copy has its own MonsterConfig with the row's numbers.
        var copy = Create(DescId, OwnerType);
        copy.Id = Id;
        copy.Side = Side;
        copy.Seq = Seq;
        copy.SlotOwnerID = SlotOwnerID;
        // Set through the field: the Exp setter would work out a level from it, but the level is
        // copied as it stands.
        copy.exp = exp;
        copy.SetLevelData(Level, ExceedTime);
        copy.HasMonsterHPScale = HasMonsterHPScale;
        copy.MonsterHPScale = MonsterHPScale;
        return copy;
    }

    public bool IsMaga() => CardType == CardType.Magatama;

    /// <summary>
    /// Looks only at the row's text, so asking doesn't build the skill.
    /// </summary>
    public bool HasSkill() => !string.IsNullOrEmpty(Config.SkillId);

    public string GetSkillDesc() => Skill?.GetSkillDesc(null, slotStat, isPVPFlag: false) ?? "";

    public void SetEnemyData(int skLv, string enemyIndex)
    {
        Side = BattleSide.RIGHT;
        // Call this after the level is set, since DoResetLevel overwrites SkillLevel with the
        // card's level.
        SkillLevel = skLv;
        EnemyKeyIndex = enemyIndex;
    }

    void ParseData()
    {
        var row = GameConfig.GetMonster(DescId);
        IsMonsterExsit = row != null;
        // Leaves Config null and the other fields at their defaults.
        if (row == null) return;

        Config = row;
        MonsterConfig.SetData(row.BaseHp, row.MaxHp, row.BaseAtk, row.MaxAtk, row.Chit, row.Speed);
        Prefab = $"Monsters/M{row.AssetID}";
        Attribute = (MonsterAttribute)row.Attr;
        Profession = row.Profession;
        CardType = row.Type;
        CastEnergy = row.InitEnergy;
        Cost = row.Cost;
        ParseAbility();
    }
}
