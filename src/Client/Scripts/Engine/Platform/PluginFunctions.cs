using System.Net.NetworkInformation;

namespace Pembra;

public enum Reachability { NotConnected, Wifi, WWAN, Unkown }

/// <summary>The small services of the system that the game runs on.</summary>
public static class PluginFunctions
{
    static readonly string versionName = typeof(PluginFunctions).Assembly.GetName().Version!.ToString(3);

    public static string GetDefaultLocale() => Platform.Locale;

    public static string GetDefaultCountryCode() => Platform.Locale.Split('_', '-').Skip(1).FirstOrDefault(part => part.Length == 2) ?? "";

    public static string GetBundleVersion() => versionName;

    public static Reachability GetReachability() =>
        NetworkInterface.GetIsNetworkAvailable() ? Reachability.Wifi : Reachability.NotConnected;

    public static string GetCarrierISOCountryCode() => "";

    public static void CopyTextToClipBoard(string text) => Clipboard.Text = text;

    /// <summary>
    /// Opens a web or mail address and says whether it was one. To a desktop, any other text could be a program to start.
    /// </summary>
    public static bool OpenUrl(string? url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https" or "mailto")) return false;
        Platform.OpenLink(address);
        return true;
    }

    /// <summary>For an address that comes from outside: nothing but a page on the web is opened.</summary>
    public static bool OpenWebPage(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" && OpenUrl(url);

    // Only phones have these.
    public static void AddSkipBackupAttributeToItemAtURL(string url) { }
    public static string? LoadDataFromKeyStore(string name) => null;
    public static bool SaveDataFromKeyStore(string name, string value) => false;
    public static void CleanKeyStore() { }
    public static void DisplayAchievementBanner(string aId, string aTitle, string achivedDesc) { }
    public static void DisplayOSMessageAlert(string title, string message, string btnTitle) { }
    public static void DisplayOSRateView(string title, string message, string btnRate, string btnTicket, string btnCancel) { }
}
