/*
 * Puts a game that stands on its home screen into the state each template is shown in. Some
 * methods tap the buttons a player would, some call a view's own Show, and others create a
 * template on a SceneManager layer and then raise the event or make the touch it waits for.
 * Rewards go through two helpers: Gift stores a login bonus on the player and shows it, while
 * Claim opens a claim view and moves the reward into it.
 */
namespace Pembra.Bench;

/// <summary>The views of title and home that need a running game, and those that no button opens.</summary>
public static class HomeStates
{
    [State("UI/Scenes/HomeScreen"), State("UI/HUD/GameMenu")]
    static void Home(Play play) => play.Wait(3);

    [State("UI/Home/TopMenuDetailView")]
    static void Details(Play play) => play.Tap("ShowDetailBtn");

    [State("UI/HUD/HomeMusicSelectPopup")]
    static void Music(Play play) => play.Tap("MusicBtn");

    [State("UI/Home/PlayerLevelUpView")]
    static void LevelUp(Play play) => PlayerLevelUpView.Show(8, 9);

    [State("UI/Home/PlayerLoginRewardView")]
    static void LoginReward(Play play) => Gift("item_1[3]");

    [State("UI/Home/PlayerLoginRewardView", "monster")]
    static void LoginMonster(Play play) => Gift("monster_6");

    [State("UI/Home/SystemInfoView")]
    static void Information(Play play) => SystemInfoView.Show();

    [State("UI/Dialogs/RateAppDialog")]
    static void Rating(Play play) => RateAppDialog.Show();

    /// <summary>
    /// The three lists go together by position: 500 belongs to Coins and its icon, 20 to Gems, 3 to
    /// Golden apples.
    /// </summary>
    [State("UI/Dialogs/GenericRewardsDialog")]
    static void Rewards(Play play) => GenericRewardDialog.Open(
        [Sprite.Find("icon-coin"), Sprite.Find("icon-gem"), Sprite.Find("icon-apple")], ["Coins", "Gems", "Golden apples"], [500, 20, 3]);

    [State("UI/Dialogs/GenericDialog", "download")]
    static void DownloadAll(Play play) => DownloadAllHelper.Show();

    [State("UI/Dialogs/GenericDialog", "file-check")]
    static void FileCheck(Play play)
    {
        // Needs at least one entry in the download list; with an empty one the state ends here in
        // an exception.
        var damaged = AssetsManifestManager.Instance.GetNeedDownloadList()[0];
        // Spoils the cached file before the dialog opens, so that the check has something to find.
        SafeFiles.Write(SafeFiles.Resolve(AssetsManifestManager.CachePath, damaged.asset), "moth-eaten"u8);
        AssetFileCheckerDialog.Show();
        // Waits until the checker has deleted the spoilt file, so the message below is printed
        // only when that has happened.
        play.Until(() => !damaged.IsFileExits);
        Console.WriteLine($"The check has removed {damaged.asset}");
    }

    [State("UI/Announcement/AnnouncementDetailScreen")]
    static void News(Play play) => play.Tap("moreBtn").Wait(0.5f).Tap("AnnouncementBtn").Tap("Cell0").Wait(1);

    [State("UI/Msic/GameServiceAgreementView")]
    static void Agreement(Play play) => GameServiceAgreementView.Show();

    [State("UI/Msic/GameServiceAgresmentScreen")]
    static void AgreementScreen(Play play) => GameServiceAgresmentScreen.Show();

    [State("UI/Msic/GameFAQScreen")]
    static void Questions(Play play) => UIScreen.CreateRootByKey<SystemInfoSceneType>((int)SystemInfoSceneType.FAQ_SCREEN);

    [State("UI/Msic/GameInitLoading")]
    static void Title(Play play) => play.Relaunch();

    [State("UI/Msic/InitProgressView")]
    static void Consent(Play play)
    {
        SceneObjectHelper.CreateUI("UI/Msic/InitProgressView", SceneManager.Instance.popupLayer);
        // Gives the new view one step in the world before the event is raised, which would
        // otherwise come ahead of its first frame.
        play.Step();
        NotificationCenter.RaiseInitPhase1Finished();
    }

    [State("UI/Dialogs/GenericDialog", "returned-energy")]
    static void ReturnedEnergy(Play play)
    {
        // The check takes no amount, so the 5 has to stand on the player before it is called.
        Player.Instance.ReplayLostEnergy = 5;
        HomeScreen.CheckReplayLostEnergy();
    }

    [State("UI/Test/GachaTestScreen")]
    static void TestScene(Play play) => NotificationCenter.RaiseChangeScene(GameState.GAME_SCENE_TEST);

    [State("UI/Test/AssetBundleTestUI")]
    static void Bundles(Play play)
    {
        SceneObjectHelper.CreateUI("UI/Test/AssetBundleTestUI", SceneManager.Instance.tipsLayer);
        // The text "Decode :" has to appear before loadBtn is tapped, or the load would be asked
        // for while the download still runs.
        play.Tap("downloadBtn").UntilSees("Decode :").Tap("loadBtn");
    }

    [State("UI/Dialogs/RewardClaimView")]
    static void Claimed(Play play) => Claim("coin[1000]");

    [State("UI/Dialogs/MonsterReveal")]
    static void Joined(Play play) => Claim("monster_16");

    [State("UI/Scenes/HomeScreen", "grey")]
    static void Grey(Play play) => Game.Instance.Node.Add<TestScreenEffect>();

    [State("UI/Msic/ScreenClick/ScreenClick")]
    static void Touched(Play play)
    {
        SceneObjectHelper.CreateUI("UI/Msic/ScreenClick/ScreenClick", SceneManager.Instance.tipsLayer);
        // The step between creation and touch lets the view be there when the touch comes.
        play.Step().TapAt(new(-200, 100));
    }

    /// <summary>Presents a reward as if it had lain on the music button.</summary>
    public static RewardClaimView Claim(string text, MonsterModel? monster = null, bool showDetail = false)
    {
        // The text must be one that Parse understands, such as "coin[1000]" or "monster_16".
        var reward = BattleReward.Parse(text)!;
        // A monster needs a model to be shown. Unless the caller brings one, a level 1 model is
        // made from the reward's own item; for "coin[1000]" the argument stays as it was passed,
        // null by default.
        if (reward.Type == RewardType.Monster)
            monster ??= MonsterModel.CreateLv1MonsterModel(reward.RewardItem, "1", MonsterOwnerType.Player);
        var view = RewardClaimView.OpenDialog();
        // The reward sets out from MusicBtn, so the home screen must be in the world when this is
        // called.
        view.MoveRewardItem(World.Find("MusicBtn")!, new() { FirstReward = reward, MonsterReward = monster }, duplicate: true, showDetail);
        return view;
    }

    static void Gift(string reward)
    {
        // Show takes no reward, so the bonus is stored on the player first.
        Player.Instance.LoginBonusBr = BattleReward.Parse(reward);
        PlayerLoginRewardView.Show();
    }
}
