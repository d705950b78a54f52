using static Pembra.Rpc.Methods.Auth;

namespace Pembra;

/// <summary>Registers this device at its first start.</summary>
public class DeviceAccountInitAction : InitAction
{
    public override IEnumerator StartupInitAction()
    {
        var device = DeviceManager.Instance;
        if (device.FindDamagedFile() is { } damaged)
        {
            Log.Warning($"{damaged} is damaged or missing; the README tells the way back to the account");
            ServerErrorManager.OpenDialogForLostAccount("account_file_damaged_label", new() { ["file"] = Shortened(damaged) });
            yield return Halt();
        }
        if (device.Account is null) yield return Wait.Seconds(1);
        if (device.Account != null) yield break;

        bool complete = false;
        string password = "";
        if (!Keep(() => password = DeviceManager.NewPassword())) yield return Halt();
        JRPC.CallPublic<Rpc.DeviceAccount?>(RegisterDevice_MethodName, new()
        {
            [RegisterDevice_Param_password] = password,
            [RegisterDevice_Param_deviceId] = Platform.DeviceId,
            [RegisterDevice_Param_deviceModel] = Platform.DeviceModel,
            [RegisterDevice_Param_os] = Platform.OperatingSystem,
            [RegisterDevice_Param_clientType] = GameConst.PLATFORM,
        }).Subscribe(answer =>
        {
            if (answer?.userId is not { Length: > 0 } userId) GiveUp("the server named no account");
            else complete = Keep(() => DeviceManager.Instance.SaveUidAndPassword(userId, password));
        }, error => GiveUp(error.Message));
        while (!complete) yield return null;
    }

    static string Shortened(string path) => Path.GetRelativePath(Path.Join(Folders.Persistent, ".."), path);

    bool Keep(Action save)
    {
        try
        {
            save();
            return true;
        }
        catch (IOException error)
        {
            GiveUp(error.Message);
            return false;
        }
    }
}
