using Pembra.Bench;
using Pembra.Rpc;

namespace Pembra.Tests;

public sealed class SettingsJourney
{
    static VolumeData Volumes => MusicManager.Instance.volumeData;

    [Fact]
    public void Volumes_act_at_once_and_last()
    {
        using var play = Play.Start();
        play.OpenSettings().Look("settings-hub").Tap("GameSettingBtn").Wait(0.5f).Look("settings-game");
        play.Swipe("MusicSlider", -400, 0);
        Assert.Equal(0, MusicManager.Instance.CurrentMusic!.SourceAudio.Volume);
        play.Swipe("MusicSlider", -75, 0).Swipe("SfxSlider", 400, 0).Swipe("VoiceSlider", 75, 0, seconds: 0.15f);
        Assert.Equal(Volumes.music, MusicManager.Instance.CurrentMusic.SourceAudio.Volume);
        var voice = Assert.Single(play.All<SoundEffectComponent>(), sound => sound.type == SoundEffectComponent.SoundType.Voice);
        Assert.Equal(Volumes.voice, voice.SourceAudio.Volume);

        play.Tap("EndlessSwitch").Tap("EndlessSwitch").Wait(0.3f).Restart();
        Assert.Equal([0.25, 0.75, 1], new[] { Volumes.music, Volumes.voice, Volumes.sfx }.Select(volume => Math.Round(volume, 2)));
        Assert.False(EndlessEventManager.IsEndlessWaveAllLoad());
    }

    [Fact]
    public void The_language_changes_and_changes_back()
    {
        using var play = Play.Start();
        play.OpenSettings("GameSettingBtn").Tap("ko_KR").Reply("Change to 한국어?", "Cancel");
        Assert.True(play.Find<GameSettingView>().LanguageToggles[3].IsOn);
        Assert.False(play.Tap("en_US").Wait(0.3f).Shows<GenericDialog>());

        play.Tap("ja_JP").Wait(0.5f).Look("settings-language").Tap("OK").Wait(0.2f).GoHome().Restart();
        play.OpenSettings().UntilSees("キャッシュ削除").Look("settings-hub-ja").Tap("PlayerInfoBtn").Wait(0.5f).Look("settings-player-ja").Back();
        play.Tap("GameSettingBtn").Wait(0.5f).Look("settings-game-ja").Tap("en_US").Reply("English", "Button2").GoHome();
        play.OpenSettings().UntilSees("Clear downloads");
    }

    [Fact]
    public void A_player_takes_a_new_name_and_redeems_both_kinds_of_code()
    {
        using var play = Play.Start();
        var friend = play.NewPlayer("Ida");
        string code = friend.Call<InviteCode>(Methods.User.InviteCodeInfo_MethodName).Code!;
        play.OpenSettings("PlayerInfoBtn").Look("settings-player");
        play.Retype("NameInput", new('梦', 11)).Tap("RenameBtn").Reply("Keep it to 20");
        play.Retype("NameInput", "<b>Bold").Tap("RenameBtn").Reply("That name won't do");
        play.Retype("NameInput", $" {new string('梦', 10)} ").Tap("RenameBtn").UntilSees("Hello, 梦").Wait(0.3f).Look("settings-renamed");
        Assert.Equal(new string('梦', 10), play.Account.Name);

        play.Retype("GiftCodeInput", "sweet dreams").Tap("GiftCodeBtn").Wait(1.5f).Look("settings-gift").Reply("A present!").AssertBooksAgree();
        play.Retype("GiftCodeInput", "SWEETDREAMS").Tap("GiftCodeBtn").Reply("opened that present already");

        play.Retype("InviteCodeInput", Player.Instance.InviteCode!).Tap("InviteCodeBtn").Reply("isn't a friend's");
        play.Retype("InviteCodeInput", code.ToLowerInvariant()).Tap("InviteCodeBtn").Reply("Gems are waiting");
        Assert.Contains(friend.Account.Mail.Values, mail => mail.Reason == ChangeReason.ShareEvangelistReward);
        Assert.Contains(play.Account.Mail.Values, mail => mail.Reason == ChangeReason.UseEvangelistReward);

        friend.Call(Methods.User.UseInviteCode_MethodName, new() { ["code"] = Player.Instance.InviteCode });
        play.Restart().OpenSettings("PlayerInfoBtn").Tap("InviteBannerBtn").UntilSees("Friends who came: 1").Wait(0.5f).Look("settings-invite");
        play.Tap("CopyBtn");
        Assert.Equal(play.Account.InviteCode, Clipboard.Text);
    }

    [Fact]
    public void The_duel_switch_asks_rests_and_goes_back_when_refused()
    {
        using var play = Play.Start(server => server.Duellist());
        play.OpenSettings("PlayerInfoBtn").Look("settings-duellist").Tap("PvpSwitch").Reply("Switch duels off?", "Cancel");
        AssertDuels(true);
        play.Tap("PvpSwitch").Reply("Switch duels off?").Reply("Duels are off");
        AssertDuels(false);
        play.Tap("PvpSwitch").Wait(0.5f).Look("settings-duels-rest").Reply("on again in 1m");
        AssertDuels(false);

        play.SkipTime(TimeSpan.FromMinutes(GameConst.PvpOnOffCooldownMin));
        play.Console.FailNextCall(GameErrorCodes.PvPSwitchOnCoodown, Methods.User.EnablePvp_MethodName);
        play.Tap("PvpSwitch").Reply("Switch duels on?").Reply("Wait a little");
        AssertDuels(false);
        play.Tap("PvpSwitch").Reply("Switch duels on?").Reply("Duels are on");
        AssertDuels(true);

        void AssertDuels(bool isOn) => Assert.Equal((isOn, isOn, isOn ? 32 : -1),
            (play.Account.IsPvpOn, Player.Instance.PvpSwitchOn, play.Find<PlayerSettingScreen>().PvpSwitch.Knob.AnchoredPosition.X));
    }

    [Fact]
    public void Notification_switches_are_saved_however_the_tab_is_left()
    {
        using var play = Play.Start();
        play.OpenSettings("GameSettingBtn").Tap("NotificationTab").UntilSees("this desktop shows no notices");
        play.Tap("ChatSwitch").Tap("ChatSwitch").Tap("EnergySwitch").Wait(0.3f).Look("settings-notifications");
        Assert.Empty(play.Account.MutedNotifications);
        play.Tap("AuctionSwitch").Back().Wait(0.5f);
        Assert.Equal([PushNotificationType.EnergyFull, PushNotificationType.Auction], play.Account.MutedNotifications);

        play.Tap("GameSettingBtn").Tap("NotificationTab").Tap("EnergySwitch").Restart();
        Assert.Equal([PushNotificationType.Auction], play.Account.MutedNotifications);
        play.OpenSettings("GameSettingBtn").Tap("NotificationTab").Tap("AuctionSwitch").Minimise(31).GoHome();
        Assert.Empty(play.Account.MutedNotifications);

        play.OpenSettings("GameSettingBtn").Tap("NotificationTab").Tap("ChatSwitch");
        play.Console.FailNextCall(GameErrorCodes.BadRequest, Methods.User.ChangePnSetting_MethodName);
        play.Minimise(1).Back().Wait(0.5f);
        Assert.Equal([PushNotificationType.GuildChat], play.Account.MutedNotifications);
        play.Tap("GameSettingBtn").Tap("NotificationTab").Tap("ChatSwitch");
        Assert.Empty(play.CloseMinimised().Account.MutedNotifications);
        play.Restart();

        PushNotificationManager.Instance.OnTokenUpdated("""{"token":"from-a-phone","clientType":2}""");
        play.Until(() => play.Account.PushToken == "from-a-phone");
    }

    [Fact]
    public void Downloads_are_cleared_and_what_a_desktop_lacks_says_so()
    {
        using var play = Play.Start();
        Game.DoRateGameAction();
        Assert.False(play.Shows<RateAppDialog>());
        play.OpenSettings("FacebookBtn").Reply("Facebook isn't available");

        string leftover = Path.Join(AssetsManifestManager.CachePath, "old", "leftover");
        SafeFiles.Write(leftover, "dust"u8);
        play.Tap("DeleteCacheBtn").Wait(0.5f).Look("settings-cache").Reply("Clear all", "Cancel");
        Assert.True(File.Exists(leftover));
        play.Tap("DeleteCacheBtn").Reply("Clear all").UntilSees("All swept clean");
        Assert.False(Directory.Exists(AssetsManifestManager.CachePath));
        play.Tap("Restart").Wait(0.2f).GoHome().OpenSettings().Back().Find<HomeScreen>();
    }

    [Fact]
    public void Downloads_that_cannot_be_deleted_are_not_called_gone()
    {
        if (OperatingSystem.IsWindows() || Environment.IsPrivilegedProcess) Assert.Skip("Needs a folder that this user may not write to.");
        else
        {
            using var play = Play.Start();
            string locked = Path.Join(AssetsManifestManager.CachePath, "locked");
            SafeFiles.Write(Path.Join(locked, "leftover"), "dust"u8);
            File.SetUnixFileMode(locked, UnixFileMode.UserRead | UnixFileMode.UserExecute);
            play.OpenSettings("DeleteCacheBtn").Reply("Clear all");
            File.SetUnixFileMode(locked, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
            Assert.True(play.Sees("could not be deleted"));
        }
    }
}

static class SettingsTaps
{
    public static Play OpenSettings(this Play play, string? row = null) =>
        row is null ? play.FromMore("InfoBtn") : play.FromMore("InfoBtn").Tap(row).Wait(0.5f);

    /// <summary>The digits in the newest letter of an outbox.</summary>
    public static string CodeIn(string outbox) =>
        System.Text.RegularExpressions.Regex.Match(File.ReadAllText(Directory.GetFiles(outbox).Max()!), @"code is (\d{6})").Groups[1].Value;
}
