/*
 * Opens the full-card view with the monster's raw image and signs it with a title whose picture
 * and place depend on the locale.
 */
namespace Pembra;

/// <summary>A monster's picture as a poster, signed with the game's title.</summary>
public class MonsterBHDDetailView : MonsterFullCardView
{
    public MonsterRawImage cardImage = null!;
    public BytesImage gameTitle = null!;

    /// <summary>
    /// Chosen by locale code; a language without an arm gets the last place.
    /// </summary>
    static Vector2 TitlePlace => LocManager.DefaultLocaleCode switch
    {
        LocaleCode.ZH_TW => new(-360, -420),
        LocaleCode.EN_US => new(-333, -413),
        LocaleCode.KO_KR => new(-320, -413),
        LocaleCode.JA_JP => new(-323, -413),
        _ => new(-363, -413),
    };

    public static MonsterBHDDetailView Show(MonsterModel monster, Action? callback)
    {
        var view = Open<MonsterBHDDetailView>(monster, callback);
        view.cardImage.SetIDData(monster.Config.AssetID);
        view.Sign();
        return view;
    }

    void Sign()
    {
        gameTitle.Node.SetActive(Runtime.getOrDefaultBool("show.card.hd.logo.enabled", true));
        gameTitle.Node.AnchoredPosition = TitlePlace;
        // A locale without a title picture of its own gets the zh_CN one.
        gameTitle.SetImageAsset(Assets.Optional<TextAsset>($"Textures/Images/{LocManager.DefaultLocale}_GameTitle")
            ?? AssetManager.Load<TextAsset>("Textures/Images/zh_CN_GameTitle"));
    }
}
