namespace Pembra;

/// <summary>Stand-in until social accounts are built: no network starts.</summary>
public class SunaSocial : SceneSingleton<SunaSocial>
{
    public Dictionary<Rpc.SocialNetworks, Dictionary<string, object>> Achievements { get; } = [];

    public void Init(Rpc.SocialNetworks network, Action<bool> done) => done(false);
    public void LoginAndLinkAccount(Rpc.SocialNetworks network, Action<bool> done, Action<Action, Action> resolveConflicts) => done(false);
    public void ReportProgress(string configId, int newValue, Action<bool> done) => done(false);
    public void ResetProgress(Action? done) => done?.Invoke();
}
