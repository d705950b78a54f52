using System.Reflection;

namespace Pembra;

/// <summary>Where features report what the player did. <see cref="StatManager"/> turns the reports into usage events.</summary>
public static partial class StatNotification
{
    public static event Action<string>? TrackSingerEvent;
    public static void SendSingerEvent(string name) => TrackSingerEvent?.Invoke(name);

    public static event Action<string>? TrackBeginLoginEvent;
    public static void SendBeginLoginEvent(string name) => TrackBeginLoginEvent?.Invoke(name);

    public static event Action<string>? TrackEndLoginEvent;
    public static void SendEndLoginEvent(string name) => TrackEndLoginEvent?.Invoke(name);

    public static event Action<string, string?>? TrackIapStat;
    public static void SendIapStat(string key, string? sku) => TrackIapStat?.Invoke(key, sku);

    public static event Action<int>? TrackUserLevel;
    public static void SendUserLevel(int level) => TrackUserLevel?.Invoke(level);

    public static event Action<string>? TrackLoadTime;
    public static void SendLoadTime(string loadTime) => TrackLoadTime?.Invoke(loadTime);

    public static event Action<string>? TrackFtueStep;
    public static void SendFtueStep(string step) => TrackFtueStep?.Invoke(step);

    public static event Action<string>? TrackBannerTap;
    public static void SendBannerTap(string bannerId) => TrackBannerTap?.Invoke(bannerId);

    public delegate void TrackAndroidBattleFPSHandler(string device, string graphic, float fps, float battery);
    public static event TrackAndroidBattleFPSHandler? TrackAndroidFPS;
    public static void SendAndroidLowFPSData(string device, string graphic, float fps, float battery) =>
        TrackAndroidFPS?.Invoke(device, graphic, fps, battery);

    public static event Action<int, string?>? TrackEditLeader;
    public static void SendEditLeader(int partyId, string? cardId) => TrackEditLeader?.Invoke(partyId, cardId);

    public static event Action<int, string?>? TrackEditMember;
    public static void SendEditMember(int partyId, string? cardId) => TrackEditMember?.Invoke(partyId, cardId);

    public static event Action<string, string>? TrackDoMerge;
    public static void SendDoMerge(string cardId, string materialId) => TrackDoMerge?.Invoke(cardId, materialId);

    public static event Action<int>? TrackMergeLevelUp;
    public static void SendMergeLevelUp(int level) => TrackMergeLevelUp?.Invoke(level);

    public static event Action<string>? TrackSortMonster;
    public static void SendSortMonster(string state) => TrackSortMonster?.Invoke(state);

    public static event Action<string>? TrackFilterMonster;
    public static void SendFilterMonster(string filter) => TrackFilterMonster?.Invoke(filter);

    public static event Action<string>? TrackShowMonsterDetail;
    public static void SendShowMonsterDetail(string cardId) => TrackShowMonsterDetail?.Invoke(cardId);

    public static event Action<string>? TrackSellMonster;
    public static void SendSellMonster(string cardId) => TrackSellMonster?.Invoke(cardId);

    public static event Action<string>? TrackLockMonster;
    public static void SendLockMonster(string cardId) => TrackLockMonster?.Invoke(cardId);

    public static event Action<string, int>? TrackFreeSummonResult;
    public static void SendFreeSummonResult(string cardId, int rarity) => TrackFreeSummonResult?.Invoke(cardId, rarity);

    public static event Action<string, int, RareGachaCostType>? TrackRareSummonResult;
    public static void SendRareSummonResult(string cardId, int rarity, RareGachaCostType cost) =>
        TrackRareSummonResult?.Invoke(cardId, rarity, cost);

    public static event Action<string, int>? TrackTradeSummonResult;
    public static void SendTradeSummonResult(string cardId, int rarity) => TrackTradeSummonResult?.Invoke(cardId, rarity);

    /// <summary>Drops every listener.</summary>
    internal static void Silence()
    {
        foreach (var list in typeof(StatNotification).GetFields(BindingFlags.NonPublic | BindingFlags.Static)) list.SetValue(null, null);
    }
}
