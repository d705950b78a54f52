/*
 * Stands between the tap on the boss and the battle. It lists the bundles that the splashes lack,
 * loads them behind a loading screen, and on completion calls TapBoss, whose answer opens the
 * battle screen. Without an answer it goes back to the home music and asks the raid screen to
 * refresh.
 */
namespace Pembra;

/// <summary>Fetches the pictures and voices for the splashes, and only then attacks: a download that fails costs no energy.</summary>
public class GuildRaidBattleLoadUI : DramaLoader
{
    /// <param name="teamList">The kinds of the team's monsters and of the boss.</param>
    public static void CheckGuildRaidBattleAssetsDownload(List<string> teamList)
    {
        ClearDramaLoader();
        List<AssetBundleData> missing =
        [
            .. AssetBundleHelper.GetMonsterImageNeedDownlist(teamList, MonsterCardType.DRAMA),
            .. AssetBundleHelper.GetMonsterVoiceNeedDownlist(teamList),
        ];
        // Distinct drops a bundle that was listed more than once. Only failure is handled in the
        // callback; success goes on through LoadComplete.
        EnsureCreateGuildBattleLoader().DownloadAssets([.. missing.Distinct()], success =>
        {
            if (success) return;
            MusicManager.PlayMusic(MusicManager.BGM_Home);
            Notices.Closable("title_notice", "battle_download_error_label", "btn_ok");
        });
    }

    public override void DownloadAssets(List<AssetBundleData> data, DownloadAssetCallback mcallback)
    {
        // With nothing to fetch, the base download is passed over and the progress is driven to
        // its end by hand.
        if (data is not [])
        {
            base.DownloadAssets(data, mcallback);
            return;
        }
        resetLoaderData();
        AddProgress(10);
        ministep = 100;
        LoadALLComplete = true;
        Progress(100);
    }

    protected override void LoadComplete() => StartGuildRaidBattle();

    static DramaLoader EnsureCreateGuildBattleLoader()
    {
        if (currentLoader.IsAlive()) return currentLoader;
        var screen = LoadingUI.Create(LoadingUIType.Drama);
        // The loader is added to the loading screen's own node, so it goes when the screen goes.
        return currentLoader = screen.Node.Add(new GuildRaidBattleLoadUI { loading = screen });
    }

    static void StartGuildRaidBattle() => GuildRaidEventManager.Instance.TapBoss(fight =>
    {
        // The loader is cleared before the answer is looked at, so the loading screen remains in
        // neither case.
        ClearDramaLoader();
        if (fight != null)
        {
            GuildRaidBattleScreen.Show(fight);
            return;
        }
        MusicManager.PlayMusic(MusicManager.BGM_Home);
        NotificationCenter.RaiseRefreshGuildRaidScreen();
    });
}
