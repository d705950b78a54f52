namespace Pembra;

/// <summary>A way to log in to an outside account.</summary>
public interface IConnectChannel
{
    void Init(Action<bool> callback);
    void Login(Action<SnAccountSession?> callback);
    void Logout(Action<bool> callback);
}

/// <summary>A network that keeps achievements of its own, under ids of its own.</summary>
public interface IAchievementChannel
{
    void LoadAchievements(Action<Dictionary<string, SocialAchievementData>> callback);
    void ReportProgress(string platformId, float percentage);
    string? ConfigIdToPlatformId(string configId);
    string? PlatformIdToConfigId(string platformId);
    void ResetProgress(List<string> oldKeys, Action<bool> callback);
}

public class SocialAchievementData
{
    public int CurrentValue { get; set; }
    public bool Finished { get; set; }
    public float Percentage { get; set; } // 0 to 100

    public override string ToString() => $"[SocialAchievementData]-{CurrentValue}-{Finished}-{Percentage}";
}

/// <summary>The player logs in with an address and the code that was sent to it.</summary>
public class SunaSocialEmail : IConnectChannel
{
    public void Init(Action<bool> callback) => callback(true);

    public void Login(Action<SnAccountSession?> callback) => EmailBindInputDialog.Show(callback);

    public void Logout(Action<bool> callback) { }
}

/// <summary>Needs a sign-in service that the game doesn't carry.</summary>
public class SunaSocialFacebook : IConnectChannel
{
    public void Init(Action<bool> callback) => callback(false);
    public void Login(Action<SnAccountSession?> callback) => callback(null);
    public void Logout(Action<bool> callback) { }
}

/// <summary>Needs a phone's games service, to which nobody is ever signed in here.</summary>
public class SunaSocialGooglePlay : IConnectChannel, IAchievementChannel
{
    public void Init(Action<bool> callback)
    {
        Log.Info("Init GOOGLEPLAY .");
        callback(false);
    }

    public void Login(Action<SnAccountSession?> callback)
    {
        Log.Info("Start Init GOOGLEPLAY .");
        callback(null);
    }

    public void Logout(Action<bool> callback) { }
    public void LoadAchievements(Action<Dictionary<string, SocialAchievementData>> callback) => callback([]);
    public void ReportProgress(string platformId, float percentage) { }
    public string? ConfigIdToPlatformId(string configId) => GameConfig.PlatformAchievementMap.findById(configId)?.GooglePlayId;
    public string? PlatformIdToConfigId(string platformId) => null;
    public void ResetProgress(List<string> oldKeys, Action<bool> callback) => callback(false);
}
