/*
 * Keeps an exhibit open in a window and rebuilds it when a template is saved. The file watcher
 * only raises a flag; AfterFrame, which the host calls when a frame has been shown, sees it and
 * reopens the exhibit, so the world is not changed from the watcher's thread.
 */
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>An exhibit in a window. Saving any template opens it anew; F1 switches the overlay.</summary>
sealed class LiveView(Exhibit exhibit, Host host)
{
    SceneObject? overlay;
    /// <summary>
    /// Set on the watcher's thread and read in AfterFrame, hence volatile. Several saves between
    /// two frames lead to one reload.
    /// </summary>
    volatile bool isStale;

    public void Run()
    {
        using var watcher = new FileSystemWatcher(Exhibit.Sources, "*.xml") { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += (_, _) => isStale = true;
        watcher.Created += (_, _) => isStale = true;
        watcher.Renamed += (_, _) => isStale = true;
        host.FrameShown += AfterFrame;
        Console.Error.WriteLine("Saving a template redraws it. F1 names what lies under the pointer.");
        host.Run();
    }

    void AfterFrame()
    {
        if (isStale && !World.WantsToQuit) Reopen();
        if (!Keys.WentDown(Key.F1)) return;
        // An overlay that was never made and one already destroyed both count as not alive, so F1
        // then makes a new one.
        if (overlay.IsAlive()) overlay.DestroyNow();
        else (overlay = Template.Load("Workbench/Overlay").Instantiate()).Get<Overlay>()!.Host = host;
    }

    void Reopen()
    {
        // Lowered before the reload, so that a save arriving meanwhile raises it again and is
        // picked up after a later frame.
        isStale = false;
        Assets.Reload(Exhibit.Sources);
        try
        {
            exhibit.Open();
        }
        catch (Exception error) when (error is TemplateException or IOException or InvalidOperationException)
        {
            // Built in code: the theme itself may be what is broken.
            Console.Error.WriteLine(error.Message);
            // Removes whatever a failed Open has left half built, so the message stands alone
            // until the next save.
            World.Clear();
            var sheet = new SceneObject("Mistakes");
            sheet.Add<Canvas>();
            sheet.Add(new Text { text = error.Message, Wrap = true, Rich = false, Align = Align.Left, FontSize = 24 });
        }
    }
}
