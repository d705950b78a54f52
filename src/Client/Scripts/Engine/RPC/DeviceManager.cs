using System.Globalization;

namespace Pembra;

public sealed class DeviceUser(string uid, string password)
{
    public string Uid => uid;
    public string Password => password;
}

/// <summary>Keeps this device's account and its session token from run to run.</summary>
public class DeviceManager
{
    const string KEY_PREFIX = "p_";
    const string ACCOUNT = KEY_PREFIX + "account";
    const string TOKEN = KEY_PREFIX + "token";
    const string NEW_PASSWORD = KEY_PREFIX + "registering";
    const string A_ID = KEY_PREFIX + "aid";
    const string EXPIRES = KEY_PREFIX + "expires";

    static DeviceManager? instance;

    readonly string folder = Folders.Persistent;
    string m_token = "";
    DeviceUser? user;

    static DeviceManager() => GameClient.Restarted += () => instance = null;

    /// <summary>A host that moves to another data folder is another device.</summary>
    public static DeviceManager Instance => instance?.folder == Folders.Persistent ? instance : instance = new DeviceManager();

    public DeviceUser? Account => user ??= Read(FetchSecret(ACCOUNT));
    public string Token => m_token.Length > 0 ? m_token : FetchSecret(TOKEN);
    public string Aid => FetchData(A_ID);

    /// <summary>Unix seconds; 0 without a token.</summary>
    public long TokenExpire =>
        Token.Length > 0 && long.TryParse(FetchData(EXPIRES), CultureInfo.InvariantCulture, out long time) ? time : 0;

    /// <summary>The account in another of the player's folders, if one can be read there.</summary>
    public static DeviceUser? AccountIn(string folder)
    {
        try
        {
            return Read(Secrets.GetFrom(folder, ACCOUNT));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>The file that keeps this device from the account it has had; none when all is well.</summary>
    public string? FindDamagedFile()
    {
        try
        {
            return Account is null && Aid != "" ? Secrets.DataPath : null;
        }
        catch (DamagedFileException damage)
        {
            return damage.Path;
        }
    }

    /// <summary>
    /// For an account that is to be registered. When the game is closed before the answer comes, the next start asks with the same
    /// password, and the server answers with the account that it has opened already.
    /// </summary>
    public static string NewPassword()
    {
        if (Secrets.Get(NEW_PASSWORD) is { Length: > 0 } begun) return begun;
        string password = Guid.NewGuid().ToString();
        Secrets.Set(NEW_PASSWORD, password);
        return password;
    }

    /// <summary>Another server must not hear the password that one was to open an account with.</summary>
    public static void ForgetNewPassword() => Secrets.Delete(NEW_PASSWORD);

    /// <summary>Never replaces an account: that would lose the player's game.</summary>
    public bool SaveUidAndPassword(string uid, string password)
    {
        if (Account != null) return false;
        Secrets.Set(ACCOUNT, $"{uid}|{password}");
        Secrets.Delete(NEW_PASSWORD);
        Save();
        return true;
    }

    public void setToken(string token, string aid, long expires)
    {
        m_token = token;
        try
        {
            Secrets.Set(TOKEN, token);
        }
        catch (IOException error)
        {
            Log.Warning($"The token is not kept for the next start: {error.Message}");
            return;
        }
        StoreData(A_ID, aid);
        StoreData(EXPIRES, expires.ToString(CultureInfo.InvariantCulture));
        Save();
    }

    public void InvalidateToken()
    {
        m_token = "";
        Delete(TOKEN, EXPIRES);
        Save();
    }

    /// <summary>The old secrets stay on the disk under another name.</summary>
    public void DeleteUser()
    {
        Secrets.PutAside();
        user = null;
        Delete(ACCOUNT, A_ID);
        LocalData.Delete(LocalDataType.IgnoreSNuId);
        InvalidateToken();
    }

    public void Save() => Settings.Save();
    public string FetchData(string key) => Settings.GetString(key);
    public void StoreData(string key, string value) => Settings.SetString(key, value);

    static DeviceUser? Read(string secret) => secret.Split('|') is [var uid, var password, ..] ? new DeviceUser(uid, password) : null;

    string FetchSecret(string key)
    {
        if (Secrets.Get(key) is { Length: > 0 } secret) return secret;

        // Earlier versions kept secrets among the plain settings.
        string old = FetchData(key);
        if (old.Length == 0) return "";
        Secrets.Set(key, old);
        Settings.DeleteKey(key);
        Save();
        return old;
    }

    static void Delete(params string[] keys)
    {
        foreach (string key in keys)
        {
            Secrets.Delete(key);
            Settings.DeleteKey(key);
        }
    }
}
