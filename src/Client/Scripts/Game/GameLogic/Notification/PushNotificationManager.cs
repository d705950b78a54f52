using Pembra.Rpc;
using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>How a device words a renewed push token.</summary>
public record TokenObject(string? token, int clientType);

/// <summary>The kinds of notifications that the player wants, and the token by which a push would find their device.</summary>
public class PushNotificationManager : SceneSingleton<PushNotificationManager>
{
    public const string GO_NAME = "PNManager";

    static List<PushNotificationType> Wanted => Player.Instance.PnSetting ??= [];

    protected override void AfterAwake()
    {
        if (FTUEManager.IsNewUser) return;
        PushMessaging.Receiver = GO_NAME;
        PushMessaging.TokenReceived += OnTokenReceived;
        PushMessaging.MessageReceived += OnMessageReceived;
    }

    protected override void BeforeDestroy()
    {
        PushMessaging.Receiver = null;
        PushMessaging.TokenReceived -= OnTokenReceived;
        PushMessaging.MessageReceived -= OnMessageReceived;
    }

    public bool IsPnOpened(PushNotificationType kind) => Wanted.Contains(kind);

    /// <returns>Whether it changed anything.</returns>
    public bool ChangePnSetting(PushNotificationType kind, bool isOn)
    {
        if (IsPnOpened(kind) == isOn) return false;
        if (isOn) Wanted.Add(kind);
        else Wanted.Remove(kind);
        return true;
    }

    public void ChangeAndSavePnSetting(PushNotificationType kind, bool isOn)
    {
        if (ChangePnSetting(kind, isOn)) SavePnSettingToServer();
    }

    public void SavePnSettingToServer(Action? saved = null) =>
        JRPC.Request(ChangePnSetting_MethodName, new() { [ChangePnSetting_Param_pnSetting] = Wanted }, _ => saved?.Invoke());

    public void UploadToken(string? token)
    {
        if (!Player.Exists || string.IsNullOrEmpty(token) || token == Player.Instance.PnToken) return;
        JRPC.Call(UpdatePnToken_MethodName, new() { [UpdatePnToken_Param_token] = token });
    }

    public void OnTokenReceived(string token) => UploadToken(token);

    public void OnTokenUpdated(string json) => UploadToken(Json.Read<TokenObject>(json)?.token);

    /// <summary>While the game runs, its own push channel has told it already.</summary>
    public void OnMessageReceived(string message) { }
}
