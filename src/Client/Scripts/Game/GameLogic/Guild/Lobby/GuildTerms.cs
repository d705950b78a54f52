namespace Pembra;

/// <summary>Two tags: whether a guild lets anybody in, and what it speaks.</summary>
public class GuildTerms : Component
{
    public SceneObject PublicTag = null!, PrivateTag = null!;
    public Text LanguageTxt = null!;

    public void Show(GuildModel guild)
    {
        PublicTag.SetActive(guild.IsPublic);
        PrivateTag.SetActive(!guild.IsPublic);
        LanguageTxt.text = LocManager.languageLocaleTranslation[guild.Language];
    }
}
