/*
 * Holds one monster row as read from JSON and turns its raw values into what the game shows.
 * postLoad works out the asset number and the energy figures from the row itself. ParseLocStr and
 * ParseSFXSetting draw on downloaded texts and other tables, so they run once those are there;
 * until then the texts and sound names are empty and SkillConfig is null. The sprite getters
 * reduce Attr, Rarity and Profession to a word, build a picture name around it and hand that to
 * the sprite cache or the asset loader.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>
/// A row without "type" reads as Invalid, the member with value 0.
/// </summary>
public enum CardType { Invalid, Monster, ZDog, Magatama, Npc }

/// <summary>
/// The order matters: ProWord takes the whole run from Melee to Saver as having icons, and the
/// member names become part of the picture names. A member put inside that run or renamed needs
/// pictures to match.
/// </summary>
public enum Profession
{
    None, Melee, Ranged, Cure, Saver,
    PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

/// <summary>A kind of monster: its numbers, skill and abilities.</summary>
public class MonsterConfig : Discriptive, IExtensisbleConfig
{
    /// <summary>
    /// Also the folder of the big frames and decorations, not just of the battle splashes.
    /// </summary>
    public const string BattleSplashDir = "Textures/Images/";

    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("type")] public CardType Type { get; set; }
    [JsonPropertyName("attr")] public int Attr { get; set; } // a MonsterAttribute
    [JsonPropertyName("p")] public Profession Profession { get; set; }
    [JsonPropertyName("rarity")] public int Rarity { get; set; }
    [JsonPropertyName("ml")] public int MaxLevel { get; set; } // before exceeding
    [JsonPropertyName("bhp")] public int BaseHp { get; set; }
    [JsonPropertyName("mhp")] public int MaxHp { get; set; }
    [JsonPropertyName("ba")] public int BaseAtk { get; set; } // like MaxAtk, goes through the attack formula
    [JsonPropertyName("ma")] public int MaxAtk { get; set; }
    [JsonPropertyName("spd")] public int Speed { get; set; } // milliseconds between attacks
    [JsonPropertyName("chit")] public int Chit { get; set; } // hundredths of a percent
    [JsonPropertyName("sid")] public string SkillId { get; set; } = "";
    [JsonPropertyName("eng")] public string Energy { get; set; } = ""; // first cast_most_rise
    [JsonPropertyName("aids")] public string AbilityIds { get; set; } = ""; // joined by ";"
    [JsonPropertyName("entanglementIds")] public List<string> EntanglementIds { get; set; } = [];
    [JsonPropertyName("album")] public bool Album { get; set; } // can be collected
    [JsonPropertyName("mainSpeaker")] public bool MainSpeaker { get; set; }
    [JsonPropertyName("art")] public string ArtistId { get; set; } = "";
    [JsonPropertyName("cost")] public int Cost { get; set; }
    [JsonPropertyName("gen")] public int Gender { get; set; }
    [JsonPropertyName("cv")] public string CvId { get; set; } = "";
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";

    /// <summary>The number in the names of its model, pictures and voice.</summary>
    [JsonIgnore] public string AssetID { get; set; } = "";
    /// <summary>
    /// These three are cut out of Energy by ParseSkillEnergy and stay 0 until postLoad has run.
    /// </summary>
    [JsonIgnore] public int InitEnergy { get; private set; }
    [JsonIgnore] public int MaxEnergy { get; private set; }
    [JsonIgnore] public int AddEnergy { get; private set; }

    // Empty until the texts have been downloaded.
    [JsonIgnore] public MonsterSkillConfig? SkillConfig { get; private set; }
    [JsonIgnore] public string NameStr { get; private set; } = "";
    [JsonIgnore] public string DescStr { get; private set; } = "";
    [JsonIgnore] public string FirstObtainStr { get; private set; } = "";
    [JsonIgnore] public string AwakeStr { get; private set; } = "";
    [JsonIgnore] public string CommonAttackSFX { get; private set; } = "";
    [JsonIgnore] public string CommonHitSFX { get; private set; } = "";
    [JsonIgnore] public string SkillAttackSFX { get; private set; } = "";
    [JsonIgnore] public string SkillHitSFX { get; private set; } = "";
    /// <summary>
    /// Null for any Attr outside 1 to 3, which makes the getters built on it return null or fall
    /// back to a fixed word.
    /// </summary>
    string? AttrWord => Attr switch { 1 => "Divina", 2 => "Phantom", 3 => "Anima", _ => null };
    /// <summary>
    /// Rarity goes first, so a five-star monster has a frame even when its Attr has no word.
    /// </summary>
    string? FrameWord => IsRarityMonster() ? "Rarity" : AttrWord;
    /// <summary>
    /// Gives "ProMelee" for Melee; None and the placeholders give null and so have no icon.
    /// </summary>
    string? ProWord => Profession is >= Profession.Melee and <= Profession.Saver ? $"Pro{Profession}" : null;
    /// <summary>
    /// Never null, so the two PvP getters need no check: five stars give "None", an Attr without a
    /// word gives "Anima".
    /// </summary>
    string PvpWord => IsRarityMonster() ? "None" : AttrWord ?? "Anima";

    /// <summary>
    /// Needs DescId and Energy to be filled already, so it belongs after the row has been read.
    /// </summary>
    public void postLoad()
    {
        AssetID = AssetIdOf(ConfigNumber.Parse(DescId));
        ParseSkillEnergy();
    }

    /// <summary>
    /// The sum is made on numbers, not on text: 12 becomes "100012". Static, so that a model or
    /// picture can be found from an id without its row.
    /// </summary>
    public static string AssetIdOf(int monsterId) => $"{monsterId + 100000}";

    /// <summary>
    /// "30_90_20" gives a start of 30, a maximum of 90 and a gain of 20. Any other number of parts
    /// falls back to the defaults as a whole, so the three figures never come from a mix of both.
    /// </summary>
    public void ParseSkillEnergy()
    {
        if (Energy.Split('_') is [var init, var max, var add])
        {
            InitEnergy = ConfigNumber.Parse(init);
            MaxEnergy = ConfigNumber.Parse(max);
            AddEnergy = ConfigNumber.Parse(add);
        }
        else
            InitDefaultSkillEnergy();
    }

    public void InitDefaultSkillEnergy()
    {
        InitEnergy = 50;
        MaxEnergy = 75;
        AddEnergy = 25;
    }

    /// <summary>
    /// Can be run again when the texts change, as it overwrites everything it sets. A text that is
    /// not found becomes "", so readers need no null check; SkillConfig does stay null when SkillId
    /// has no row.
    /// </summary>
    public void ParseLocStr()
    {
        NameStr = LocManager.MonsterName(DescId) ?? "";
        DescStr = LocManager.MonsterDesc(DescId) ?? "";
        FirstObtainStr = LocManager.MonsterFirstObtain(DescId) ?? "";
        AwakeStr = LocManager.MonsterAwakening(DescId) ?? "";
        SkillConfig = GameConfig.GetSkill(SkillId);
    }

    /// <summary>
    /// The sound table shares the monster's DescId. Without a row there the four names keep what
    /// they had, which is "" on a first run.
    /// </summary>
    public void ParseSFXSetting()
    {
        if (GameConfig.SoundEffectMap.findById(DescId) is not { } sounds) return;
        CommonAttackSFX = sounds.CommonAttackSFX;
        CommonHitSFX = sounds.CommonHitSFX;
        SkillAttackSFX = sounds.SkillAttackSFX;
        SkillHitSFX = sounds.SkillHitSFX;
    }

    /// <summary>0 for a kind without a skill.</summary>
    public int GetMaxSkillLevel() => GameConfig.GetSkill(SkillId)?.MaxLevel ?? 0;

    /// <summary>
    /// Five stars and up; this decides between the shared frames and those of the attribute.
    /// </summary>
    public bool IsRarityMonster() => Rarity > 4;
    public bool IsMaga() => Type == CardType.Magatama;
    /// <summary>
    /// Judges by Attr and does not look at Profession.
    /// </summary>
    public bool IsProNone() => Attr == (int)MonsterAttribute.None;
    public bool IsExceedCard() => Attr == (int)MonsterAttribute.ExceedCard;

    // The icons and frames of a card. Five-star monsters share one set of frames, the others wear their attribute's.
    public Sprite? GetMonsterTypeSprite() => Shared(AttrWord, "Type");

    public Sprite? GetMonsterTypeBigSprite() => Shared(AttrWord, "TypeBig");

    public Sprite? GetMonsterTypeFrameSmallSprite() => Shared(AttrWord, "TypeBorderIcon");

    /// <summary>
    /// From here on the frames go by FrameWord, where the type icons above go by AttrWord: a
    /// five-star monster keeps its attribute's icon on a shared background.
    /// </summary>
    public Sprite? GetMonsterTypeBGSprite() => Shared(FrameWord, "TypeBG");

    public Sprite? GetMonsterTypeBGBigSprite() => Shared(FrameWord, "TypeBGBig");

    /// <summary>
    /// Falls back to the "Anima" border, so a card without an attribute still asks for a frame,
    /// where the backgrounds give null.
    /// </summary>
    public Sprite? GetMonsterTypeFrameSprite() => Shared(FrameWord ?? "Anima", "TypeBorder");

    public Sprite? GetExceedSpriteSmall() => Shared(FrameWord, "TypeExceed_s");

    public Sprite? GetExceedSprite() => Shared(FrameWord, "TypeExceed");

    public Sprite? GetExceedBigSprite() => Shared(FrameWord, "TypeExceedBig");

    public Sprite? GetExceedBGSprite() => Shared(FrameWord, "TypeExceedBG");

    /// <summary>
    /// Five-star monsters with Attr 1 or 3 have pictures of their own, such as
    /// "Share3_RarityDivinaMonsterTypeExceed"; with Attr 2 they use the plain "Rarity" one.
    /// </summary>
    public Sprite? GetMonsterTypeExceedSprite() =>
        Shared(IsRarityMonster() && Attr is 1 or 3 ? "Rarity" + AttrWord : FrameWord, "MonsterTypeExceed");

    /// <summary>
    /// The check comes first because a null word would vanish from the text and leave the name of
    /// no particular frame.
    /// </summary>
    public Sprite? GetExceedBGBigSprite() => FrameWord is null ? null : Large($"Share2_{FrameWord}TypeDecorate");

    public Sprite? GetMonsterTypeFrameBigSprite() => FrameWord is null ? null : Large($"Share2_{FrameWord}TypeBorderBig");

    /// <summary>
    /// Goes by the attribute alone, so five stars make no difference to the splash.
    /// </summary>
    public Sprite? GetMonsterBattleSplashSprite() => AttrWord is null ? null : Large("BattleSplash" + AttrWord);

    /// <summary>
    /// Returns the path and loads nothing; the caller does that. The fallback to "Anima" keeps the
    /// name whole.
    /// </summary>
    public string GetMonsterTypeFrameBigSpriteBytesImagePath() => $"{BattleSplashDir}Share2_{FrameWord ?? "Anima"}TypeBorderBytesBig";

    public Sprite? GetMonsterProSprite() => Shared(ProWord, "Type");

    public Sprite? GetMonsterProBigSprite() => Shared(ProWord, "TypeBig");

    /// <summary>
    /// Saver has a plain "Share_white" in battle instead of an icon; Melee gives
    /// "Battle3_ProMeleeTypeBig".
    /// </summary>
    public Sprite? GetMonsterProBigSpriteInBattle() =>
        ProWord is null ? null : SpritesCache.GetSpriteFrame(Profession == Profession.Saver ? "Share_white" : $"Battle3_{ProWord}TypeBig");

    /// <summary>
    /// Puts the number of Attr straight into the name, without the check that AttrWord makes.
    /// </summary>
    public Sprite? GetFTUEMonsterSelectBG() => SpritesCache.GetSpriteFrame($"FTUE_monster_bg{Attr}");

    public Sprite? GetPvpHeader() => SpritesCache.GetSpriteFrame("Share.v2_pvp_recordlist_border_" + PvpWord);

    public Sprite? GetPvpDetailsHeader() => SpritesCache.GetSpriteFrame("Share.v2_pvp_record_border_" + PvpWord);

    /// <summary>
    /// Shared("Divina", "Type") asks for "Share3_DivinaType"; a null word returns null without
    /// asking the cache.
    /// </summary>
    static Sprite? Shared(string? word, string part) => word is null ? null : SpritesCache.GetSpriteFrame($"Share3_{word}{part}");

    static Sprite? Large(string name) => AssetManager.Load<Sprite>(BattleSplashDir + name);
}
