/*
 * Routes requests about outside accounts to the channel of the network concerned and keeps a local
 * copy of the achievement progress known for it. Login answers after the network's achievements
 * are loaded into the mirror, while LoginAndLinkAccount goes to the channel directly and then asks
 * the account manager which players the account leads to. ReportProgress updates the mirror first
 * and passes the resulting percentage on to the channel. Everything is answered through callbacks,
 * which may run before the call returns, as the channels for e-mail and Facebook do on Init.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Holds a channel for each outside network, logs in through them, and mirrors their achievements.</summary>
public class SunaSocial : SceneSingleton<SunaSocial>
{
    /// <summary>
    /// Network, then the network's own achievement id (not the config id), then the record.
    /// LoadAchievements replaces a network's records whole; Report adds to them.
    /// </summary>
    readonly Dictionary<SocialNetworks, Dictionary<string, SocialAchievementData>> mirror = [];
    readonly SnAccountManager accounts = new();

    public Dictionary<SocialNetworks, object> Channels { get; } = new()
    {
        [SocialNetworks.Facebook] = new SunaSocialFacebook(),
        [SocialNetworks.GooglePlay] = new SunaSocialGooglePlay(),
        [SocialNetworks.Email] = new SunaSocialEmail(),
    };

    public bool IsSocialNetworkSupported(SocialNetworks network) => Channels.ContainsKey(network);

    /// <summary>
    /// Gives null both for an unknown network and for a channel that lacks the interface, as e-mail
    /// does for IAchievementChannel, so callers need one test for the two cases.
    /// </summary>
    public T? GetInterface<T>(SocialNetworks network) where T : class => Channels.GetValueOrDefault(network) as T;

    public void Init(Action callback) => OnEveryNetwork(callback, (network, answered) => Init(network, _ => answered()));

    public void Init(SocialNetworks network, Action<bool> callback) => GetInterface<IConnectChannel>(network)?.Init(callback);

    public void Login(SocialNetworks network, Action<SnAccountSession?> callback)
    {
        if (GetInterface<IConnectChannel>(network) is not { } channel)
        {
            callback(null);
            return;
        }
        channel.Login(session =>
        {
            // The session is held back until the mirror is filled. A network without achievements
            // calls back at once, so its login isn't delayed.
            if (session is null) callback(null);
            else LoadAchievements(network, () => callback(session));
        });
    }

    /// <param name="resolveConflict">Gets two ways on when the account leads to somebody else: to link it anyway, and to cancel.</param>
    public void LoginAndLinkAccount(SocialNetworks network, Action<bool> callback, Action<Action, Action> resolveConflict) =>
        GetInterface<IConnectChannel>(network)?.Login(session =>
        {
            if (session is null) callback(false);
            else ListLinkedAccount(session, callback, resolveConflict);
        });

    public void LoadAchievements(SocialNetworks network, Action callback)
    {
        if (GetInterface<IAchievementChannel>(network) is not { } channel)
        {
            callback();
            return;
        }
        channel.LoadAchievements(records =>
        {
            mirror[network] = records;
            // Networks deliver a percentage, so the count is worked out from the row's criteria
            // and cut to a whole number: 25 percent of 10 gives 2.
            foreach (var (platformId, record) in records)
                if (GameConfig.PlatformAchievementMap.findById(channel.PlatformIdToConfigId(platformId)) is { } row)
                    record.CurrentValue = (int)(record.Percentage / 100 * row.Criteria);
            callback();
        });
    }

    public void ReportProgress(string configId, int newValue, Action? callback)
    {
        // The reports have no answer to wait for, so the callback follows as soon as the channels
        // have been told.
        foreach (var network in Channels.Keys) Report(network, configId, newValue);
        callback?.Invoke();
    }

    public void ResetProgress(Action? callback) => OnEveryNetwork(callback, (network, answered) =>
    {
        // Networks without achievements must answer too, or the count in OnEveryNetwork would
        // never reach zero.
        if (GetInterface<IAchievementChannel>(network) is { } channel) channel.ResetProgress([], _ => answered());
        else answered();
    });

    /// <summary>
    /// Hands out the live mirror, so later loads and reports show in it.
    /// </summary>
    public Dictionary<SocialNetworks, Dictionary<string, SocialAchievementData>> GetSocialAchievementData() => mirror;

    public SocialAchievementData? GetSocialAchievementData(string platformId) =>
        mirror.Values.Select(records => records.GetValueOrDefault(platformId)).FirstOrDefault(record => record != null);

    void ListLinkedAccount(SnAccountSession session, Action<bool> callback, Action<Action, Action> resolveConflict)
    {
        // Read before the request, so the answer is compared with, and linked to, the player who
        // started it.
        string playerId = Player.Instance.PlayerId;
        accounts.ListLinkedAccounts(session, blocking: false, callback: linked =>
        {
            // Null is a failure. An account with no player is linked straight away, and one that
            // leads only to this player is already done. Another player, or several, leaves the
            // choice to the caller.
            if (linked is null) callback(false);
            else if (linked.Count == 0) Link();
            else if (linked.Count == 1 && linked.ContainsKey(playerId)) callback(true);
            else resolveConflict(Link, () => callback(false));
        });

        // Success is a bound id, which is then stored as the local player id. On null the stored
        // id stays as it was.
        void Link() => accounts.SelectProgress(session, playerId, boundId =>
        {
            if (boundId != null) LocalData.SaveData(LocalDataType.Player_ID, boundId);
            callback(boundId != null);
        });
    }

    void Report(SocialNetworks network, string configId, int newValue)
    {
        if (GetInterface<IAchievementChannel>(network) is not { } channel
            || channel.ConfigIdToPlatformId(configId) is not { Length: > 0 } platformId
            || GameConfig.PlatformAchievementMap.findById(configId) is not { } row) return;

        // The first report makes an empty record; one that is already loaded is kept, so its
        // Finished flag still counts below.
        mirror.TryAdd(network, []);
        mirror[network].TryAdd(platformId, new());
        var record = mirror[network][platformId];
        // A finished achievement is not reported again, nor can a lower value reopen it.
        if (record.Finished) return;

        record.CurrentValue = newValue;
        record.Finished = newValue >= row.Criteria;
        // With criteria of 50, a value of 20 gives 40 percent, and 50 or more gives exactly 100.
        // The 100f keeps the division from dropping its fraction.
        record.Percentage = record.Finished ? 100 : 100f * newValue / row.Criteria;
        channel.ReportProgress(platformId, record.Percentage);
    }

    void OnEveryNetwork(Action? allAnswered, Action<SocialNetworks, Action> ask)
    {
        // Set to the full count before anyone is asked, because a channel may answer inside the
        // call. With three networks the count goes 2, 1, 0 and the third answer fires the
        // callback.
        int waiting = Channels.Count;
        if (waiting == 0) allAnswered?.Invoke();
        foreach (var network in Channels.Keys)
            ask(network, () =>
            {
                if (--waiting == 0) allAnswered?.Invoke();
            });
    }
}
