/*
 * Turns a monster's attribute, rarity and profession into sprite names and loads the pictures. The
 * private words at the top choose the variable part of the name; Shared adds it to a frame name
 * for SpritesCache, and Large loads a separate image through AssetManager. A null word means there
 * is no such picture, and most getters then return null without a lookup.
 */
namespace Pembra;

// The icons and frames of a card. Five-star monsters share one set of frames, the others wear their attribute's.
public partial class MonsterConfig
{
    public const string BattleSplashDir = "Textures/Images/";

    string? AttrWord => Attr switch { 1 => "Divina", 2 => "Phantom", 3 => "Anima", _ => null };
    string? FrameWord => IsRarityMonster() ? "Rarity" : AttrWord;
    /// <summary>
    /// The enum name goes into the sprite name, as in Share3_ProMeleeType, so renaming a profession
    /// breaks its icon.
    /// </summary>
    string? ProWord => Profession is >= Profession.Melee and <= Profession.Saver ? $"Pro{Profession}" : null;
    string PvpWord => IsRarityMonster() ? "None" : AttrWord ?? "Anima";

    public Sprite? GetMonsterTypeSprite() => Shared(AttrWord, "Type");
    public Sprite? GetMonsterTypeBigSprite() => Shared(AttrWord, "TypeBig");
    public Sprite? GetMonsterTypeFrameSmallSprite() => Shared(AttrWord, "TypeBorderIcon");
    public Sprite? GetMonsterTypeBGSprite() => Shared(FrameWord, "TypeBG");
    public Sprite? GetMonsterTypeBGBigSprite() => Shared(FrameWord, "TypeBGBig");
    /// <summary>
    /// Falls back to the Anima border for an unknown attribute, where the backgrounds above give
    /// null.
    /// </summary>
    public Sprite? GetMonsterTypeFrameSprite() => Shared(FrameWord ?? "Anima", "TypeBorder");

    public Sprite? GetExceedSpriteSmall() => Shared(FrameWord, "TypeExceed_s");
    public Sprite? GetExceedSprite() => Shared(FrameWord, "TypeExceed");
    public Sprite? GetExceedBigSprite() => Shared(FrameWord, "TypeExceedBig");
    public Sprite? GetExceedBGSprite() => Shared(FrameWord, "TypeExceedBG");
    /// <summary>
    /// Five-star monsters have special pictures only for attributes 1 and 3: RarityDivina and
    /// RarityAnima. With attribute 2 they use plain Rarity, and other monsters use their
    /// attribute's word.
    /// </summary>
    public Sprite? GetMonsterTypeExceedSprite() =>
        Shared(IsRarityMonster() && Attr is 1 or 3 ? "Rarity" + AttrWord : FrameWord, "MonsterTypeExceed");

    public Sprite? GetExceedBGBigSprite() => FrameWord is null ? null : Large($"Share2_{FrameWord}TypeDecorate");
    public Sprite? GetMonsterTypeFrameBigSprite() => FrameWord is null ? null : Large($"Share2_{FrameWord}TypeBorderBig");
    public Sprite? GetMonsterBattleSplashSprite() => AttrWord is null ? null : Large("BattleSplash" + AttrWord);
    /// <summary>
    /// Returns a path and loads nothing, and always names a picture, with Anima as the fallback.
    /// </summary>
    public string GetMonsterTypeFrameBigSpriteBytesImagePath() => $"{BattleSplashDir}Share2_{FrameWord ?? "Anima"}TypeBorderBytesBig";

    public Sprite? GetMonsterProSprite() => Shared(ProWord, "Type");
    public Sprite? GetMonsterProBigSprite() => Shared(ProWord, "TypeBig");

    public Sprite? GetMonsterProBigSpriteInBattle() =>
        ProWord is null ? null : SpritesCache.GetSpriteFrame(Profession == Profession.Saver ? "Share_white" : $"Battle3_{ProWord}TypeBig");

    public Sprite? GetFTUEMonsterSelectBG() => SpritesCache.GetSpriteFrame($"FTUE_monster_bg{Attr}");
    public Sprite? GetPvpHeader() => SpritesCache.GetSpriteFrame("Share.v2_pvp_recordlist_border_" + PvpWord);
    public Sprite? GetPvpDetailsHeader() => SpritesCache.GetSpriteFrame("Share.v2_pvp_record_border_" + PvpWord);

    static Sprite? Shared(string? word, string part) => word is null ? null : SpritesCache.GetSpriteFrame($"Share3_{word}{part}");
    static Sprite? Large(string name) => AssetManager.Load<Sprite>(BattleSplashDir + name);
}
