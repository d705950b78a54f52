using System.Collections.Concurrent;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The bare game with a player at its dialogs and an eye on its log.</summary>
sealed class NetworkGame : BareGame
{
    readonly ConcurrentQueue<(LogLevel Level, string Text)> log = [];

    public NetworkGame() => Log.Written += Note;

    public string LogText => string.Join('\n', log.Select(line => line.Text));

    public static GenericDialog? Dialog => World.Find<GenericDialog>();

    /// <summary>Gives the client what it needs to show dialogs, and its helpers for refused calls.</summary>
    public NetworkGame WithDialogs()
    {
        Template.Load("UI/Parts/MainCanvas").Instantiate();
        JRPC.Instance.Node.Add<LocManager>();
        JRPC.Instance.Node.Add<ServerErrorManager>();
        JRPC.Instance.ServerResponsePreFixer += Tokens.HandleTokenError;
        JRPC.Instance.ServerResponseExtra += Tokens.ServerResponseExtra;
        return this;
    }

    public static bool Shows(string textKey) =>
        Dialog?.Node.GetAllInChildren<Text>(hiddenToo: false).Exists(text => Says(text, textKey)) == true;

    /// <summary>Presses the dialog's button with this label and lets the dialog close.</summary>
    public static void Press(string labelKey)
    {
        var dialog = Dialog;
        Assert.NotNull(dialog);
        dialog.Node.GetAllInChildren<Button>(hiddenToo: false).Single(button => Says(button.Node.GetInChildren<Text>(), labelKey)).Press();
        Until(() => !dialog.IsAlive());
    }

    /// <summary>Steps frames; the short naps are for sockets, which no frame waits for.</summary>
    public static void Until(Func<bool> done)
    {
        for (int frame = 0; !done(); frame++)
        {
            Assert.True(frame < 5000, "It never happened");
            Step();
            if (frame > 20) Thread.Sleep(frame / 1000 + 1);
        }
    }

    public GameErrorCodes Refusal(string method, Dictionary<string, object?>? parameters = null) =>
        (GameErrorCodes)Assert.Throws<RpcException>(() => Call<RawResponse>(method, parameters)).ErrCode;

    public override void Dispose()
    {
        Log.Written -= Note;
        base.Dispose();
        Assert.Empty(log.Where(line => line.Level == LogLevel.Error).Select(line => line.Text).ToList());
    }

    static bool Says(Text? text, string key) => text?.text == LocText.WithLineBreaks(VLoc.T("dialog", key));

    void Note(LogLevel level, string text, Exception? cause) => log.Enqueue((level, $"{text} {cause}"));
}
