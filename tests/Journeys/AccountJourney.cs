using System.Collections.Concurrent;
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class AccountJourney
{
    const string Address = "Wren@example.org";

    [Fact]
    public void An_address_that_is_bound_on_one_device_brings_the_game_to_another()
    {
        using var play = Play.Start(server =>
        {
            server.Level(12);
            server.Edit(player => player.Name = "Wren");
        });
        string first = play.Account.Id;
        ConcurrentQueue<string> calls = [];
        play.Server.Get<CallTrace>().Print = calls.Enqueue;
        play.OpenSettings("EmailBindBtn").Look("account-email").Type("wren@nowhere").Tap("GetCodeBtn").UntilSees("doesn't look like");
        play.Look("account-email-wrong").Retype("EmailInput", Address).Tap("BindBtn").Reply("type the code from the letter");
        string code = AskForCode(play);
        play.Retype("CodeInput", "wrong").Tap("BindBtn").Reply("That code is wrong");
        Assert.Null(Player.Instance.ThirdSnAccount);

        play.Tap("EmailBindBtn").Wait(0.5f).Type(Address).Retype("CodeInput", code).Look("account-email-filled").Tap("BindBtn");
        play.Reply($"Link {Address}").Reply("now leads to your game").UntilSees($"Linked: {Address}").Look("account-bound");

        play.Device = "second";
        play.Restart().UntilStoreOpens().OpenSettings("EmailBindBtn").Type(Address);
        Assert.NotEqual(first, Player.Instance.PlayerId);
        MonsterCache.Instance.AddMergeHistories(MonsterCache.Instance.MonstersList[0]);
        string second = AskForCode(play);
        play.Retype("CodeInput", second).Tap("BindBtn").Wait(0.6f).Look("account-switch");
        play.Console.LoseNextAnswer();
        play.Reply("Wren, Lv12").Until(() => play.CanTap("StartBtn") || play.CanTap("Button1"), 30);
        if (play.CanTap("Button1")) play.Tap("Button1").Until(() => play.CanTap("StartBtn"));
        play.GoHome().Restart().OpenSettings().UntilSees("Linked: wren@example.org");
        Assert.Equal((first, "Wren"), (Player.Instance.PlayerId, Player.Instance.Name));
        Assert.Empty(MonsterCache.Instance.MergeHistories);

        Assert.Contains(calls, line => line.StartsWith($"{first} {Methods.Auth.SnBind_MethodName} {{") && line.Contains(" ok, "));
        string[] written = [.. play.Lines, File.ReadAllText(Journal.Usage.FilePath), .. calls, play.Console.Show("account", first)];
        foreach (string secret in new[] { code, second, Address })
            Assert.DoesNotContain(written, line => System.Text.RegularExpressions.Regex.IsMatch(line, $@"(?i)\b{secret}\b"));
    }

    [Fact]
    public void A_pack_that_is_still_being_checked_belongs_to_its_buyer_when_the_device_changes_hands()
    {
        using var play = Play.Start().OpenGemShop();
        OtherPlayer buyer = play.Me(), wren = Linked(play);
        int gems = wren.Account.Wallet[Currency.Gold];
        play.Console.StoreOutage();
        AskToSwitch(play.Pay("Pinch of Gems").Restart()).Reply("Wren, Lv").Until(() => play.CanTap("StartBtn")).GoHome();
        Assert.Equal(wren.Id, Player.Instance.PlayerId);

        play.Console.StoreOutage(on: false);
        play.Until(() => Settings.GetString("defaultQueue") == "[]", 60);
        Assert.Equal((gems, gems), (wren.Account.Wallet[Currency.Gold], Player.Instance.Wallet[Currency.Gold]));
        Assert.Equal("gold[60]", Assert.Single(buyer.Account.Mail.Values, mail => mail.Reason == ChangeReason.Iap).Reward);
    }

    [Fact]
    public void A_device_that_never_hears_of_its_move_has_moved_all_the_same()
    {
        using var play = Play.Start().UntilStoreOpens();
        var wren = Linked(play);
        AskToSwitch(play).Console.LoseNextAnswer();
        play.Reply("Wren, Lv").UntilSees("No answer", 30).Relaunch().Tap("StartBtn").Tap("Try again").Find<HomeScreen>(30);
        Assert.Equal(wren.Id, Player.Instance.PlayerId);
    }

    [Theory]
    [InlineData(Methods.Auth.SnLookup_MethodName)]
    [InlineData(Methods.Auth.SnBind_MethodName)]
    public void A_link_whose_call_fails_reports_failure_and_stores_nothing(string method)
    {
        using var play = Play.Start();
        bool? linked = null;
        SunaSocial.Instance.LoginAndLinkAccount(SocialNetworks.Email, success => linked = success, (_, _) => Assert.Fail("no conflict"));
        play.Wait(0.5f).Type(Address).Retype("CodeInput", AskForCode(play));
        play.Console.FailNextCall(GameErrorCodes.SnBindFailed, method);
        play.Tap("BindBtn").Reply("could not be linked");
        Assert.Equal((false, "", play.Account.Id), (linked, play.Account.Email, LocalData.Get<string>(LocalDataType.Player_ID)));
    }

    [Fact]
    public void A_deleted_account_is_gone_and_the_next_start_is_a_first_one()
    {
        using var play = Play.Start(server => server.Level(12));
        string id = play.Account.Id;
        play.OpenSettings("GameSettingBtn").Swipe("SfxSlider", -400, 0).Back();
        play.Tap("DeleteAccountBtn").Wait(0.5f).Look("account-delete-ask").Reply("Delete your account?").Retype("PlayerIdInput", id + "0");
        Assert.False(play.Look("account-delete").Find<ConfirmAccountDeletionDialog>().ConfirmBtn.Interactable);
        LocManager.Instance.SelectUserPreferedLocale(LocaleCode.KO_KR);
        play.Retype("PlayerIdInput", id).Tap("ConfirmBtn").Until(() => play.CanTap("StartBtn")).Relaunch();
        Assert.Equal("ko_KR", LocManager.Instance.Locale);
        Assert.Equal("", play.Console.Players());
        Assert.DoesNotContain(id, File.ReadAllText(Path.Join(Folders.Persistent, "preferences.json")));
        Assert.Equal(MusicManager.initSFXV, MusicManager.Instance.volumeData.sfx);

        play.Tap("StartBtn").Until(() => play.Console.Players() != "");
        Assert.NotEqual(id, play.Account.Id);
    }

    /// <summary>Somebody to whom the address leads.</summary>
    static OtherPlayer Linked(Play play)
    {
        var wren = play.NewPlayer("Wren");
        wren.Call(Methods.Auth.SendEmailCode_MethodName, new() { ["email"] = Address });
        string code = SettingsTaps.CodeIn(Path.Join(play.Folder, "server", "outbox"));
        wren.Call(Methods.Auth.SnBind_MethodName,
            new() { ["sn"] = (int)SocialNetworks.Email, ["snuid"] = Address, ["sntk"] = code, ["newPid"] = wren.Id });
        return wren;
    }

    static Play AskToSwitch(Play play)
    {
        play.OpenSettings("EmailBindBtn").Type(Address);
        return play.Retype("CodeInput", AskForCode(play)).Tap("BindBtn").Wait(0.6f);
    }

    static string AskForCode(Play play)
    {
        string outbox = Path.Join(play.Folder, "server", "outbox");
        play.Tap("GetCodeBtn").UntilSees(outbox).Wait(0.5f).Look("account-outbox").Tap("OK").Wait(0.4f);
        return SettingsTaps.CodeIn(outbox);
    }
}
