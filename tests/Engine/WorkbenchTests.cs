using System.Diagnostics;
using Pembra.Bench;

namespace Pembra.Tests;

public class WorkbenchTests
{
    [Theory]
    [InlineData("Expected a number from 3 to 1000 for --fps", "battle", "--fps", "0")]
    [InlineData("no template \"Workbench/Widget\"; nearest \"Workbench/Widgets\"", "show", "Workbench/Widget", "--png", "a.png")]
    [InlineData("There is no command levle", "play", "--account", "levle 3")]
    public void A_wrong_argument_is_said_in_words(string expected, params string[] arguments)
    {
        var how = new ProcessStartInfo(VirtualScreen.Program("Workbench"), arguments);
        how.RedirectStandardError = true;
        how.RedirectStandardOutput = true;
        using var workbench = Process.Start(how)!;
        // Reads the error stream to its end before the wait, because a child blocked on a full
        // pipe would not exit.
        string said = workbench.StandardError.ReadToEnd();
        workbench.WaitForExit();
        Assert.Contains(expected, said);
        Assert.DoesNotContain("Exception", said);
        Assert.Equal(1, workbench.ExitCode);
    }

    [Fact]
    public void A_pack_is_not_made_for_a_server_without_http()
    {
        using var temp = new TempFolder();
        string before = Deployment.Current.GameServer;
        Deployment.Current.GameServer = "pembra.example:7000";
        var refusal = Record.Exception(new GamePack(temp.PathOf("pack"), GamePack.ThisSystem).Make);
        // The address is shared state, so it is put back before the assertions, which may throw.
        Deployment.Current.GameServer = before;
        Assert.Contains("GameServer", refusal?.Message);
        Assert.Contains("begins with http://", refusal?.Message);
    }
}
