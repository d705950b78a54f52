/*
 * Checks how image components turn a name into a sprite, through a downloaded bundle, the language
 * on display or a monster's table row. The bundle tests plant a bundle in the cache with Install,
 * then let Show build the image from XML and step the game; the bundle has to be there before the
 * image looks for it. The last test walks the fighters instead and asks each for its pictures.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Images that find their picture by name: by language, in a bundle, or by a monster's table row.</summary>
public class PictureJourney
{
    /// <summary>
    /// The image asks for Event/banner while en_US is on. A bundle keyed Event/banner or
    /// Event/en_US_banner supplies en_US_banner; one keyed Event/ja_JP_banner is passed over
    /// although it holds that picture too.
    /// </summary>
    [Theory]
    [InlineData("AssetLocImage", "Event/banner", "en_US_banner")]
    [InlineData("AssetLocImage", "Event/en_US_banner", "en_US_banner")]
    [InlineData("AssetLocRawImage", "Event/banner", "en_US_banner")]
    [InlineData("AssetLocRawImage", "Event/en_US_banner", "en_US_banner")]
    [InlineData("AssetLocImage", "Event/ja_JP_banner", null)]
    public void A_localised_image_is_hidden_until_it_has_its_languages_picture(string kind, string bundle, string? shown)
    {
        using var play = Play.Start();
        Install("Textures/LocImages/" + bundle, "ja_JP_banner", "en_US_banner");
        var image = Show(play, $"""<{kind} assetName="Event/banner" AutoSize="true" LoadAssetOnline="true" UseAsyncLoad="true" />""");
        Assert.Equal((shown, shown != null), (image.Sprite?.Name, image.IsEnabled));
        // AutoSize must have given the node the sprite's size. Without a sprite the node is
        // compared with itself.
        Assert.Equal(image.Sprite?.Size ?? image.Node.Size, image.Node.Size);
    }

    [Theory]
    [InlineData("AssetMultiBundleImage", "Event/all")]
    [InlineData("AssetMultiBundleImage", "Event/boss")]
    [InlineData("AssetMultiBundleRawImage", "Event/all")]
    [InlineData("AssetMultiBundleRawImage", "Event/boss")]
    public void A_picture_comes_from_the_shared_bundle_or_else_from_its_own(string kind, string bundle)
    {
        using var play = Play.Start();
        // The other picture comes first, so taking the bundle's first entry would fail. With
        // Event/boss nothing is installed under the BundleName.
        Install(bundle, "helper", "boss");
        Assert.Equal("boss", Show(play, $"""<{kind} BundleName="Event/all" assetName="boss" />""").Sprite?.Name);
    }

    [Fact]
    public void A_built_in_word_picture_falls_back_to_the_one_without_a_language()
    {
        using var play = Play.Start();
        var title = (LocImage)Show(play, """<LocImage sprite="star" defaultLocImageDir="Textures/Images/" LocKey="GameTitle" />""");
        // The rows depend on their order, because a key without a picture leaves the last sprite
        // standing: first star, and at the end CompanyLogo.
        foreach (var (key, locale, shown) in new[]
                 {
                     ("GameTitle", "en_US", "star"), ("GameTitle", "zh_CN", "zh_CN_GameTitle"), ("CompanyLogo", "ko_KR", "CompanyLogo"),
                     ("Nothing", "ko_KR", "CompanyLogo"),
                 })
        {
            title.SetLocaleKey(key, locale);
            Assert.Equal(shown, title.Sprite!.Name);
        }
    }

    [Fact]
    public void Every_fighter_has_all_its_icons_and_frames()
    {
        using var play = Play.Start();
        // Reflection takes in new getters by itself, but they must be public and take no
        // arguments, since Invoke passes none.
        var getters = typeof(MonsterConfig).GetMethods().Where(method => method.ReturnType == typeof(Sprite));
        string[] atlases = ["MonsterDetails", "Battle", "FTUE"];
        Array.ForEach(atlases, SpritesCache.AddSpriteFramesFromAtlas);
        var fighters = GameConfig.GetMonsterConfigs(CardType.Monster);
        // ToHashSet runs the query here, while the atlases are still loaded. Left lazy, it would
        // run after their removal.
        var missing = (from row in fighters from getter in getters where getter.Invoke(row, null) is null select getter.Name).ToHashSet();
        Array.ForEach(atlases, SpritesCache.RemoveSpriteFramesFromAtlas);

        Assert.Empty(missing);
        Assert.All(fighters, row => Assert.True(Assets.Exists(row.GetMonsterTypeFrameBigSpriteBytesImagePath())));
    }

    static Image Show(Play play, string xml)
    {
        var image = Template.FromText(xml).Instantiate<Image>(SceneManager.Instance.tipsLayer);
        play.Step(5);
        return image;
    }

    /// <summary>As if a bundle of these pictures had been listed and downloaded.</summary>
    static void Install(string key, params string[] pictures)
    {
        var entry = AssetBundleData.Create($"{key.ToLowerInvariant()}_1");
        // Each name gets the same bytes, so only Name tells the pictures apart.
        byte[] picture = Assets.Load<TextAsset>("Textures/Item/item_1")!.Bytes;
        SafeFiles.Write(AssetsManifestManager.CachePath + entry.asset,
            AssetBundle.Pack(pictures.ToDictionary(name => name + ".webp", _ => picture)));
        ((IDictionary)AssetsManifestManager.Instance.Caches)[entry.key] = entry;
    }
}
