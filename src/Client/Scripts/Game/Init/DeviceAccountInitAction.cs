/*
 * Goes on only with an account on the device. A damaged account file halts start-up with a dialog.
 * On another's server, FindAccountOfServer first looks for the stored account that belongs to it.
 * If there is still none, a new password is registered for this device and saved with the user id
 * that the server names. The writes go through Keep, which turns an IOException into GiveUp and
 * false.
 */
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
        if (ServerFolders.IsAway) yield return FindAccountOfServer();
        if (device.Account is null) yield return Wait.Seconds(1);
        if (device.Account != null) yield break;

        bool complete = false;
        string password = "";
        // A password that can't be prepared halts the step here, before a request goes out.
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
            // Without a user id, or when saving fails, complete stays false and the loop below
            // keeps waiting after GiveUp.
            if (answer?.userId is not { Length: > 0 } userId) GiveUp("the server named no account");
            else complete = Keep(() => DeviceManager.Instance.SaveUidAndPassword(userId, password));
        }, error => GiveUp(error.Message));
        while (!complete) yield return null;
    }

    /// <summary>
    /// Another server may answer here than last time, or one that moved here. The account goes with its server, which first has to prove
    /// that it knows it.
    /// </summary>
    IEnumerator FindAccountOfServer()
    {
        while (!Runtime.Exists || !Runtime.Instance.Success) yield return null;
        // This step names no predecessor, so the loop above waits until the runtime data, which
        // holds the mark, has come.
        string mark = Runtime.ServerMark, present = Folders.Persistent;
        if (ServerFolders.Mark == mark) yield break;

        string? found = null;
        foreach (string folder in ServerFolders.MayBelongTo(mark))
        {
            if (DeviceManager.AccountIn(folder) is not { } account) continue;
            string challenge = Guid.NewGuid().ToString();
            bool? isKnown = null;
            // Only the user id and the challenge are sent; the password stays here and serves to
            // check the answer. An error leaves isKnown null, so a failed request isn't taken for
            // an unknown account.
            JRPC.CallPublic<Rpc.AccountProof?>(ProveAccount_MethodName, new()
            {
                [ProveAccount_Param_userId] = account.Uid,
                [ProveAccount_Param_challenge] = challenge,
            }).Subscribe(answer => isKnown = answer?.Holds(account.Password, challenge) == true, error => GiveUp(error.Message));
            while (isKnown is null) yield return null;
            if (isKnown == false) continue;
            found = folder;
            break;
        }

        // An account of another server makes room for a new one.
        if (found is null && DeviceManager.Instance.Account != null) found = ServerFolders.NewNameFor(present);
        // A match in another folder, or a new name, trades folders and halts. A match in the
        // present folder falls through to writing the mark.
        if (found != null && found != present)
        {
            Log.Info("Another server answers at this address: the title comes again, with the account on that one");
            Keep(() => GameClient.TradeFolders(found));
            yield return Halt();
        }
        if (found is null && !Keep(DeviceManager.ForgetNewPassword)) yield return Halt();
        // With the mark written, the next start on this server returns at the comparison above and
        // asks for no proof.
        if (!Keep(() => ServerFolders.Mark = mark)) yield return Halt();
    }

    /// <summary>
    /// Starts the path at the player's folder: with /data/player as that folder, /data/player/a.txt
    /// gives player/a.txt.
    /// </summary>
    static string Shortened(string path) => Path.GetRelativePath(Path.Join(Folders.Persistent, ".."), path);

    /// <summary>
    /// Catches IOException alone; other exceptions pass on to the caller.
    /// </summary>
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
