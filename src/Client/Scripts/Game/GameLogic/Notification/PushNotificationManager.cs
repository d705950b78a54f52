using Pembra.Rpc;
using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>The kinds of notifications that the player wants. Stand-in until push notifications are built: it registers no token.</summary>
public class PushNotificationManager : SceneSingleton<PushNotificationManager>
{
    static List<PushNotificationType> Wanted => Player.Instance.PnSetting ??= [];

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

    public void SavePnSettingToServer() => JRPC.Call(ChangePnSetting_MethodName, new() { [ChangePnSetting_Param_pnSetting] = Wanted });
}
