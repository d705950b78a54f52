/*
 * Starts the built desktop program as a separate process and watches it from outside, through its
 * error output, its exit code and the pixels of a virtual screen. The first test waits for a
 * picture, resizes the window, clicks until the expected log lines appear and closes the window;
 * the second starts the program where it must refuse. Waiting is done by polling, and the error
 * output arrives on another thread, hence the concurrent queue.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The real program, started as a player starts it.</summary>
public class WindowTests
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    [Fact]
    public void The_game_opens_a_window_bears_resizing_is_clicked_into_the_tutorial_and_ends_when_it_is_closed()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The virtual screen is an X server.");
        using var screen = new VirtualScreen();
        var game = screen.Start(VirtualScreen.Program("Desktop"), "--data", screen.Folder, "--verbose");
        var said = new ConcurrentQueue<string?>();
        game.ErrorDataReceived += (_, line) => said.Enqueue(line.Data);
        game.BeginErrorReadLine();
        Until(() => Colors(screen, rows: 0..1280) > 200);

        string window = screen.Start("xdotool", "search", "--name", "^Pembra$").StandardOutput.ReadLine()!;
        screen.Start("xdotool", "windowmove", window, "0", "0", "windowsize", window, "700", "400").WaitForExit();
        // The game must fill the shrunken window, and the screen below row 400 must be left in one
        // colour.
        Until(() => Colors(screen, rows: 0..400) > 100 && Colors(screen, rows: 400..1280) == 1);

        ClickUntil(GameInitManager.Finished, (350, 305));
        ClickUntil("Tutorial step 2", (450, 383));                              // skip the movie
        ClickUntil("Tutorial step 3", (350, 378), (398, 252));                  // read on and take the starter in front; OK
        Close(screen.Name, nint.Parse(window));
        Assert.True(game.WaitForExit(Patience));
        // The wait with a time limit may return before the redirected output has been read to its
        // end; this one waits for that too.
        game.WaitForExit(); // its last lines
        Assert.DoesNotContain("Error", string.Join('\n', said));
        Assert.Equal(0, game.ExitCode);

        // The round of clicks is repeated until a line ends with the text, since an early click
        // may find nothing to hit. A null line marks the end of the output.
        void ClickUntil(string logged, params (int X, int Y)[] spots) => Until(() =>
        {
            foreach (var (x, y) in spots) screen.Start("xdotool", "mousemove", $"{x}", $"{y}", "click", "1", "sleep", "0.4").WaitForExit(Patience);
            return said.Any(line => line?.EndsWith(logged) == true);
        });

        void Until(Func<bool> condition)
        {
            // The wait of 100 milliseconds paces the polling and also ends it when the game exits,
            // so a crash fails at once with its output instead of using up the whole patience.
            bool ended = SpinWait.SpinUntil(() => game.WaitForExit(100) || condition(), Patience);
            Assert.True(ended && !game.HasExited, $"The picture never came.\n{string.Join('\n', said)}");
        }
    }

    [Theory]
    [InlineData("No display")]
    [InlineData("--nonsense", "--nonsense")]
    [InlineData("http", "--server", "somewhere")]
    public void What_keeps_the_game_from_starting_is_said_in_words(string expected, params string[] arguments)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Other systems always have a display.");
        using var data = new TempFolder();
        var how = new ProcessStartInfo(VirtualScreen.Program("Desktop"), ["--data", data.Folder, .. arguments]);
        how.RedirectStandardError = true;
        how.RedirectStandardOutput = true;
        // Setting a variable to null removes it from the child's environment, so no display is
        // inherited.
        how.Environment["DISPLAY"] = null;
        how.Environment["WAYLAND_DISPLAY"] = null;
        how.Environment["SDL_VIDEO_DRIVER"] = "x11";
        using var game = Process.Start(how)!;
        // Read before waiting: a child that fills the pipe would block and never exit.
        string said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Assert.Contains(expected, said);
        Assert.Equal(1, game.ExitCode);
    }

    static int Colors(VirtualScreen screen, Range rows) => Pixels(screen, rows).Distinct().Count();

    static IEnumerable<int> Pixels(VirtualScreen screen, Range rows)
    {
        // The header's numbers are big-endian. The pixels are the last rowBytes × height bytes of
        // the file, so the length of what comes before them does not matter. Both ends of the
        // range must count from the start and lie within the height; the mask drops the unused top
        // byte of each pixel.
        byte[] dump = File.ReadAllBytes(screen.PixelFile);
        int rowBytes = BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(48)), height = BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(20));
        var pixels = dump.AsSpan(^(rowBytes * height))[(rows.Start.Value * rowBytes)..(rows.End.Value * rowBytes)];
        return MemoryMarshal.Cast<byte, int>(pixels).ToArray().Select(pixel => pixel & 0xFFFFFF);
    }

    /// <summary>Sends what a window manager sends for the close button; the virtual screen has none.</summary>
    static void Close(string screen, nint window)
    {
        const int clientMessage = 33;
        nint display = XOpenDisplay(screen);
        // An X event is as large as 24 longs, and with 64 bits each field used here starts a slot
        // of its own: type, window, message type, format and first datum. The array must not be
        // shorter, because Xlib reads a whole event.
        nint[] message = new nint[24];
        message[0] = clientMessage;
        message[4] = window;
        message[6] = 32;
        message[5] = XInternAtom(display, "WM_PROTOCOLS", 0);
        message[7] = XInternAtom(display, "WM_DELETE_WINDOW", 0);
        // With an empty mask the event goes to the client that made the window. It is only
        // buffered here; closing the display sends it off.
        XSendEvent(display, window, 0, 0, message);
        XCloseDisplay(display);
    }

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string name);
    [DllImport("libX11.so.6")] static extern nint XInternAtom(nint display, string name, int onlyIfExists);
    [DllImport("libX11.so.6")] static extern int XSendEvent(nint display, nint window, int propagate, nint mask, nint[] message);
    [DllImport("libX11.so.6")] static extern int XCloseDisplay(nint display);
}
