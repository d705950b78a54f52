using System.Buffers.Binary;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The real program, started as a player starts it.</summary>
public class WindowTests
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    [Fact]
    public void The_game_opens_a_window_draws_bears_resizing_and_ends_when_it_is_closed()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The virtual screen is an X server.");
        using var screen = new VirtualScreen();
        var game = screen.Start(VirtualScreen.Program("Desktop"), "--data", screen.Folder);
        Until(() => Colors(screen, rows: 0..1280) > 200, game);

        string window = screen.Start("xdotool", "search", "--name", "^Pembra$").StandardOutput.ReadLine()!;
        screen.Start("xdotool", "windowmove", window, "0", "0", "windowsize", window, "700", "400").WaitForExit();
        Until(() => Colors(screen, rows: 0..400) > 100 && Colors(screen, rows: 400..1280) == 1, game);

        Close(screen.Name, nint.Parse(window));
        Assert.True(game.WaitForExit(Patience));
        Assert.DoesNotContain("Error", game.StandardError.ReadToEnd());
        Assert.Equal(0, game.ExitCode);
    }

    [Theory]
    [InlineData("No display")]
    [InlineData("--nonsense", "--nonsense")]
    [InlineData("http", "--server", "somewhere")]
    public void What_keeps_the_game_from_starting_is_said_in_words(string expected, params string[] arguments)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Other systems always have a display.");
        var data = Directory.CreateTempSubdirectory("pembra-start");
        var how = new ProcessStartInfo(VirtualScreen.Program("Desktop"), ["--data", data.FullName, .. arguments]);
        (how.RedirectStandardError, how.RedirectStandardOutput) = (true, true);
        (how.Environment["DISPLAY"], how.Environment["WAYLAND_DISPLAY"], how.Environment["SDL_VIDEO_DRIVER"]) = (null, null, "x11");
        using var game = Process.Start(how)!;
        string said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        data.Delete(recursive: true);
        Assert.Contains(expected, said);
        Assert.Equal(1, game.ExitCode);
    }

    static void Until(Func<bool> condition, Process game)
    {
        Assert.True(SpinWait.SpinUntil(() => game.WaitForExit(100) || condition(), Patience), "The picture never came.");
        if (game.HasExited) Assert.Fail(game.StandardError.ReadToEnd());
    }

    static int Colors(VirtualScreen screen, Range rows)
    {
        byte[] dump = File.ReadAllBytes(screen.PixelFile);
        int rowBytes = BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(48)), height = BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(20));
        var pixels = dump.AsSpan(^(rowBytes * height))[(rows.Start.Value * rowBytes)..(rows.End.Value * rowBytes)];
        return MemoryMarshal.Cast<byte, int>(pixels).ToArray().Select(pixel => pixel & 0xFFFFFF).Distinct().Count();
    }

    /// <summary>Sends what a window manager sends for the close button; the virtual screen has none.</summary>
    static void Close(string screen, nint window)
    {
        const int clientMessage = 33;
        nint display = XOpenDisplay(screen);
        nint[] message = new nint[24];
        (message[0], message[4], message[6]) = (clientMessage, window, 32);
        (message[5], message[7]) = (XInternAtom(display, "WM_PROTOCOLS", 0), XInternAtom(display, "WM_DELETE_WINDOW", 0));
        XSendEvent(display, window, 0, 0, message);
        XCloseDisplay(display);
    }

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string name);
    [DllImport("libX11.so.6")] static extern nint XInternAtom(nint display, string name, int onlyIfExists);
    [DllImport("libX11.so.6")] static extern int XSendEvent(nint display, nint window, int propagate, nint mask, nint[] message);
    [DllImport("libX11.so.6")] static extern int XCloseDisplay(nint display);
}
