namespace Pembra;

/// <summary>Where a phone's push service would report. On a desktop nothing does.</summary>
public static class PushMessaging
{
    public static event Action<string>? TokenReceived, MessageReceived;

    /// <summary>The name of the object to which the device sends a renewed token.</summary>
    public static string? Receiver { get; set; }

    public static void RaiseTokenReceived(string token) => TokenReceived?.Invoke(token);

    public static void RaiseMessageReceived(string message) => MessageReceived?.Invoke(message);
}
