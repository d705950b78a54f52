using static Pembra.Rpc.Methods.Auth;

namespace Pembra;

/// <summary>Registers this device at its first start.</summary>
public class DeviceAccountInitAction : InitAction
{
    public override IEnumerator StartupInitAction()
    {
        var device = DeviceManager.Instance;
        if (device.Account is null) yield return Wait.Seconds(1);
        if (device.Account != null) yield break;

        bool complete = false;
        string password = Guid.NewGuid().ToString();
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
            else complete = device.SaveUidAndPassword(userId, password) || device.Account != null;
        }, error => GiveUp(error.Message));
        while (!complete) yield return null;
    }
}
