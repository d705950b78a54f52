namespace Pembra;

/// <summary>Starts and ends the client, for the desktop program and for tests alike. In between, the host steps the world.</summary>
public static class GameClient
{
    /// <summary>Begins as a new process does. The title is up two frames later, behind the logo unless that is left out.</summary>
    /// <param name="dataFolder">The player's own folder.</param>
    /// <param name="server">Takes calls and downloads in place of the deployment's addresses.</param>
    public static void Start(string dataFolder, Uri? server = null, bool showLogo = true)
    {
        World.Clear();
        Folders.Persistent = Directory.CreateDirectory(dataFolder).FullName;
        Settings.Reload();
        if (server != null) Deployment.Current.UseServer(server);
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);

        GameInitManager.isAppFirstStartUp = showLogo;
        Game.CanPauseGameFlag = false;
        HardwareUtil.IsBackButtonCanChange = true;
        NotificationCenter.ClearGameDidLoad();
        LocManager.ForgetDefaultLocale();
        AnalyticsManager.Forget();
        ProductAnalyticsClient.Forget();
        Journal.Usage.User = Journal.Crashes.User = null;

        World.LoadScene(Bootstrap.FirstScene);
    }

    /// <summary>Saves what the device remembers and destroys everything.</summary>
    public static void Stop()
    {
        World.ShutDown();
        if (SynchronizationContext.Current == MainThread.Context) SynchronizationContext.SetSynchronizationContext(null);
    }
}
