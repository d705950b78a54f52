using System.Text.Json;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Achieve;

namespace Pembra;

/// <summary>Where the player stands with one achievement. The same object follows every change.</summary>
public class AchievementStateModel(string id)
{
    public string Id => id;
    public string Reward { get; private set; } = "";
    public int Current { get; private set; }
    public int Target { get; private set; }
    public bool Claimable { get; private set; }
    public bool Finished { get; private set; }
    public long FinishedDate { get; private set; }

    /// <summary>How many steps could be claimed at once.</summary>
    public int ClaimableCount { get; private set; }

    public bool IsHidden => GameConfig.AchievementMap.findById(Id)?.Hidden == true;

    public void Take(AchievementState state)
    {
        Reward = state.Reward ?? "";
        Current = state.Current;
        Target = state.Target;
        Claimable = state.Claimable;
        ClaimableCount = state.ClaimableCount;
        Finished = state.Finished;
        FinishedDate = state.FinishedDate;
    }
}

/// <summary>Keeps the player's achievements current, claims them, and holds the trackers of those that are done in battle.</summary>
public class AchievementManager : SceneSingleton<AchievementManager>
{
    /// <param name="monster">The first card among the rewards, if there is one.</param>
    public delegate void ClaimAction(AchievementStateModel model, List<string> rewards, MonsterModel? monster);

    const int EveryStep = -1;

    readonly List<AchievementStateModel> dataList = [];
    readonly Dictionary<AchievementClient, AchievementBase> achievementClients = [];

    public IReadOnlyList<AchievementStateModel> DataList => dataList;

    /// <summary>False for as long as no load has succeeded.</summary>
    public bool AchievementStateInited { get; private set; }

    protected override void AfterAwake() => JRPC.Instance.ServerResponseExtra += ReadSideData;

    protected override void BeforeDestroy()
    {
        if (JRPC.Exists) JRPC.Instance.ServerResponseExtra -= ReadSideData;
    }

    /// <summary>Joins the start-up batch, and calls back however that ends.</summary>
    public void InitStateInfo(Action callback)
    {
        initAchievementClient();
        JRPC.AddBatchCall(LoadAchievement_MethodName, null, (success, answer) =>
        {
            if (success) Fill(answer);
            callback();
        });
    }

    /// <summary>Makes up for a load that failed at start-up; calls back only when it succeeds.</summary>
    public void Reload(Action callback) => JRPC.Request(LoadAchievement_MethodName, null, answer =>
    {
        Fill(answer);
        AlertManager.RaiseAchievementAlert();
        callback();
    });

    /// <param name="claimRest">Every step that is due, instead of the next one.</param>
    public void Claim(AchievementStateModel stateModel, ClaimAction callback, bool claimRest) =>
        JRPC.Request(Claim_MethodName, new() { [Claim_Param_id] = stateModel.Id, [Claim_Param_claimAll] = claimRest }, answer =>
        {
            var claim = answer.DataAsObject<AchievementClaim>();
            UpdateSocialAchievements(stateModel.Id, stateModel.Current, claimRest ? EveryStep : stateModel.Target);
            var won = Player.Instance.HandlerRewards(claim.UserChange, null, nameof(ChangeReason.Achievement), isFree: true);
            List<string> rewards = [.. claim.UserChange?.Reward ?? []];
            if (won.CardbagChange > 0) rewards.Add(string.Format("item_102[{0}]", won.CardbagChange));
            callback(updateState(stateModel.Id, claim.State ?? new()), rewards, won.FirstMonster);
        });

    public int GetClaimableAchievementCount() => dataList.Count(model => model.Claimable);

    /// <summary>Mirrors progress to the device's own achievements.</summary>
    public static void UpdateSocialAchievements(string id, int currentValue, int targetValue)
    {
        if (!SunaSocial.Exists) return;
        foreach (var row in GameConfig.PlatformAchievementMap.Where(row => row.AchievementDescId == id))
            if (targetValue == EveryStep || row.Criteria == targetValue) SunaSocial.Instance.ReportProgress(row.DescId, currentValue, null);
    }

    /// <summary>Fetches the device's own achievements, once the player is known to that service.</summary>
    public static void TryToInitPlatformAchievement()
    {
        if (SnAccountBindingManager.Instance is { PrimaryAccountLoginAndBoundSuccess: true } binding)
            SunaSocial.Instance.LoadAchievements(binding.SN, () => { });
    }

    /// <summary>None when the table has no row for it, and in battles that the tools set up without a player.</summary>
    public static AchievementBattle? GetAchievement(AchievementClient client) =>
        Exists ? Instance.achievementClients.GetValueOrDefault(client) as AchievementBattle : null;

    public static void ResetClientAchievements()
    {
        if (!Exists) return;
        foreach (var tracker in Instance.achievementClients.Values) tracker.Reset();
    }

    public static List<string> GetClientClaimableIdsOfWin() => Exists ? Instance.NewlyComplete(won: true) : [];

    public static List<string> GetClientClaimableIdsOfLose() => Exists ? Instance.NewlyComplete(won: false) : [];

    List<string> NewlyComplete(bool won) =>
    [
        .. achievementClients.Values.Where(tracker => tracker.Complete && (won || tracker.Config.CountsWhenLost))
            .Select(tracker => tracker.Config.DescId)
            .Where(id => !dataList.Exists(model => model.Id == id && (model.Finished || model.Claimable))),
    ];

    void initAchievementClient()
    {
        foreach (var (client, row) in Enum.GetValues<AchievementClient>().Zip(GameConfig.GetClientAchievements()))
        {
            achievementClients[client] = AchievementFactory.Create($"{client}")!;
            achievementClients[client].Init(row);
        }
    }

    void Fill(RawResponse answer)
    {
        dataList.Clear();
        foreach (var (id, state) in answer.DataAsObject<Dictionary<string, AchievementState>?>() ?? []) updateState(id, state);
        AchievementStateInited = true;
    }

    AchievementStateModel updateState(string id, AchievementState state)
    {
        var model = dataList.Find(known => known.Id == id);
        if (model is null) dataList.Add(model = new(id));
        model.Take(state);
        return model;
    }

    void ReadSideData(Dictionary<string, JsonElement> extra)
    {
        if (!extra.TryGetValue(nameof(ClientEventType.AchievementAccomplished), out var value)) return;
        try
        {
            foreach (var (id, state) in Json.Convert<Dictionary<string, AchievementState?>>(value) ?? [])
            {
                if (state is null) return;
                updateState(id, state);
                NotificationCenter.RaiseUpdateAchievement();
            }
            if (AlertManager.Exists) AlertManager.RaiseAchievementAlert();
        }
        catch (JsonException error)
        {
            Log.Warning($"Achievements that can't be read are ignored: {error.Message}");
        }
    }
}
