/*
 * Answers a permission request within the very call that makes it: the callback is parked in a
 * static field, and the answer's text is turned into a bool for it.
 */
namespace Pembra;

/// <summary>Asks the system for a permission. A desktop program has them all.</summary>
public class AndroidPermissionGranter : Component
{
    public enum AndroidPermission { WRITE_EXTERNAL_STORAGE, READ_PHONE_STATE, GET_ACCOUNTS }

    public const string Granted = "PERMISSION_GRANTED", Denied = "PERMISSION_DENIED";

    static Action<bool>? pending;

    public static void SetUp() => new SceneObject("PermissionGranter").Add<AndroidPermissionGranter>();

    public static void GrantAndroidPermission(AndroidPermission permission, Action<bool> callback)
    {
        pending = callback;
        permissionRequestCallback(GetCurrentPermission(permission));
    }

    public static string GetCurrentPermission(AndroidPermission permission) => Granted;

    public static bool ShouldShowRequestPermission(AndroidPermission permission) => false;

    /// <summary>
    /// Empties the field before running the callback, so a second answer finds nothing to run and
    /// the callback may itself ask again.
    /// </summary>
    public static void permissionRequestCallback(string answer) => Interlocked.Exchange(ref pending, null)?.Invoke(answer == Granted);
}
