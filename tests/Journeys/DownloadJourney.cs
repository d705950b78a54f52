/*
 * Checks how missing, damaged and late files are dealt with, for the whole set of bundles, for one
 * drama and for a single shop cell. Each test first makes files absent or wrong, then looks at
 * what the player sees and at whether the files were fetched again.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class DownloadJourney
{
    [Fact]
    public void Everything_can_be_downloaded_and_the_check_removes_what_is_damaged()
    {
        using var play = Play.Start();
        var bundles = AssetsManifestManager.Instance.GetNeedDownloadList();
        DownloadAllHelper.Show();
        play.UntilSees("Download everything").Wait(0.5f).Look("download-offer").Tap("OK").UntilSees("MB to go")
            .UntilSees("Everyone is here", 60);
        play.Tap("OK");

        string Cached(string name) => Path.Join(AssetsManifestManager.CachePath, name);
        // Bytes are added to the first bundle, an unknown file appears, and a link to nothing
        // replaces the second, which is deleted first because a link can't be made over an
        // existing file. Exactly those two bundles must be wanted again.
        File.AppendAllText(Cached(bundles[0].asset), "moth");
        File.WriteAllText(Cached("stranger_123"), "?");
        File.Delete(Cached(bundles[1].asset));
        File.CreateSymbolicLink(Cached(bundles[1].asset), "nowhere"); // can't be read
        AssetFileCheckerDialog.Show();
        play.UntilSees("All checked");
        Assert.Equal(bundles[..2], AssetsManifestManager.Instance.GetNeedDownloadList());
        Assert.False(File.Exists(Cached("stranger_123")));
    }

    [Fact]
    public void A_drama_waits_behind_a_loading_screen_only_for_what_is_missing()
    {
        using var play = Play.Start();
        // No portrait is a download yet, so a monster's bundle plays the part of one.
        var portrait = AssetsManifestManager.Instance.GetNeedDownloadList()[0];
        ((IDictionary)AssetsManifestManager.Instance.Caches)["cards/drama/100059"] = portrait;
        // Speaker 59 leads to the key ending in 100059 set above, so this one line makes the drama
        // need that bundle.
        GameConfig.DramaMap.loadDataList([new() { DescId = "visit-1", DramaId = "visit", SpeakerId = "59" }]);

        var answers = new List<bool>();
        DramaLoader.CheckDrama("2", "visit", answers.Add);
        play.Find<LoadingUI>();
        play.Until(() => answers.Count > 0).Step();
        Assert.True(portrait.IsFileExits && !play.Shows<LoadingUI>());

        // No step follows: with the file there, the answer must come within the call.
        DramaLoader.CheckDrama("2", "visit", answers.Add);
        Assert.Equal([true, true], answers);
    }

    [Fact]
    public void A_reused_cell_never_shows_a_late_or_damaged_picture()
    {
        using var served = new ServedCopy();
        SafeFiles.Write(served.PathOfDownload("adhoc/Item/Item_777.png"), Assets.Load<TextAsset>("Textures/Item/item_1")!.Bytes);
        using var play = Play.Start(content: served.Folder);
        var cell = SceneObjectHelper.CreateUI<ShopItemIconItemRender>(ShopItemIconItemRender.TemplatePath,
            SceneManager.Instance.tipsLayer)!;
        // The served picture is sound but the device's copy is torn, so the cell must fetch it
        // anew.
        SafeFiles.Write(ShopItemIconItemRender.ItemCdnPath + "Item_777.png", "torn"u8);

        cell.setData("item_777");
        Assert.False(cell.ItemImg.Node.ActiveSelf);
        cell.setData("coin[5]");
        // The first picture may arrive during these steps, but the cell now stands for coins and
        // must keep showing them.
        play.Step(2);
        Assert.Equal(("Share2_icon_coins", true), (cell.ItemImg.Sprite!.Name, cell.ItemImg.Node.ActiveSelf));

        // Shown without a step, so the torn copy has been replaced by now.
        cell.setData("item_777");
        Assert.Equal("Item_777.png", cell.ItemImg.Sprite!.Name);
    }
}
