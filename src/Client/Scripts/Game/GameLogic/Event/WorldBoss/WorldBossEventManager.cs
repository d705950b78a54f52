/*
 * Works out from the table and the player's clock which boss window applies, and caches what the
 * server last told of the boss and the guild rankings. SyncBossStatus stores the status and the
 * boss info together and drops the guild rankings, which GetGuildRanks then fetches on first
 * demand. WorldBossTab and WorldBossIntro read these cached values, and DoWorldBossBattle starts
 * from them, so a sync has to come before a battle can be entered.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Wb;

namespace Pembra;

public enum WorldBossEventPhase { None, InBattle, Balance }

/// <param name="Config">The window that is open, or was last.</param>
/// <param name="NextComingConfig">Only between two windows.</param>
public record WorldBossEventStatus(WorldBossEventPhase Phase, WbSettingsConfig? Config = null, WbSettingsConfig? NextComingConfig = null);

/// <summary>The boss that all players fight together: its window by table and clock, its state and rankings by the server.</summary>
public class WorldBossEventManager : SceneSingleton<WorldBossEventManager>
{
    public WorldBossEventStatus? LastEventStatus { get; private set; }
    public WorldBossInfo? LastBossInfo { get; private set; }
    public WbGuildRankingInfo? LastGuildRankInfo { get; private set; }

    public static int LastSelectedTeam
    {
        get => LocalData.Get<int>(LocalDataType.World_Boss_Last_Team_Id);
        set => LocalData.SaveData(LocalDataType.World_Boss_Last_Team_Id, value);
    }

    /// <summary>
    /// Built on first use and kept. GetWorldBossConfig walks the list by time, so the numeric ids
    /// have to rise with the opening times.
    /// </summary>
    List<WbSettingsConfig> sortedWindows => field ??= [.. GameConfig.WbSettingsMap.allValue.OrderBy(row => ConfigNumber.Parse(row.DescId))];

    public static bool IsWorldBossEnabled() => Runtime.getOrDefaultBool("world.boss.enabled", false);

    /// <summary>The server's levels go on rising where the table's end.</summary>
    public static int TransformLevelForConfig(string bossId, int level) => Math.Min(level, WbLvConfig.BossMaxLevel.GetValueOrDefault(bossId));

    public static void SyncAndShow() => RoutineEventScreen.Show(RoutineScreenType.WORLD_BOSS);

    /// <param name="windows">In the order of their times.</param>
    public static WorldBossEventStatus GetWorldBossConfig(ZonedDateTime time, List<WbSettingsConfig> windows)
    {
        WbSettingsConfig? previous = null;
        foreach (var window in windows)
        {
            if (window.IsOpen(time)) return new(WorldBossEventPhase.InBattle, window);
            // Before the first window there is nothing to settle, so the phase is None. In a gap
            // the finished window stays as Config and the coming one gives the countdown its
            // target: with windows on days 1 to 3 and 6 to 8, day 5 yields Balance with both,
            // however long the gap is.
            if (time < window.OpenTime.start)
                return previous is null ? new(WorldBossEventPhase.None) : new(WorldBossEventPhase.Balance, previous, window);
            previous = window;
        }
        // Reached when no window is open or still to come. The last one is settled for
        // WorldBossDefaultBalanceTime minutes after its end, then the phase is None, as it is for
        // an empty list.
        bool isCounting = previous != null && time < previous.OpenTime.end.AddMinutes(GameConst.WorldBossDefaultBalanceTime);
        return isCounting ? new(WorldBossEventPhase.Balance, previous) : new(WorldBossEventPhase.None);
    }

    public WorldBossEventStatus GetWorldBossConfig(ZonedDateTime time) => GetWorldBossConfig(time, sortedWindows);

    public WorldBossEventStatus GetCurrentWorldBossConfig() => GetWorldBossConfig(Player.Instance.timeZoneInfo.now());

    public bool IsBossLive() => LastBossInfo is { CurBossHp: > 0 };

    public void Reset()
    {
        LastEventStatus = null;
        LastBossInfo = null;
        LastGuildRankInfo = null;
    }

    public void ResetAndSyncWithDrama(Action callback)
    {
        Reset();
        // The callback also runs when the sync fails; the cache is then still empty from Reset,
        // and the tab draws itself without a boss.
        SyncBossStatus(() => WorldBossIntro.Instance.ShowIntroDrama(callback), failed: callback);
    }

    public void SyncBossStatus(Action callback, Action? failed = null, bool isQuiet = false)
    {
        // Taken before the request and stored with its answer, so LastEventStatus names the window
        // that was asked about. If the phase changes on the way, WorldBossTab sees the difference
        // and asks again.
        var status = GetCurrentWorldBossConfig();
        if (status.Phase == WorldBossEventPhase.None)
        {
            LastEventStatus = status;
            callback();
        }
        else JRPC.Request<WorldBossInfo>(WbInfo_MethodName, [], info =>
        {
            LastEventStatus = status;
            LastBossInfo = info;
            // Rankings fetched earlier would not match the new boss info, so the next
            // GetGuildRanks has to ask again.
            LastGuildRankInfo = null;
            Player.Instance.LastWorldBossTime = Player.Instance.timeZoneInfo.fromUnixTime(info.LastBattleTime);
            callback();
        }, failed: failed, isQuiet: isQuiet);
    }

    public void GetGuildRanks(Action<WbGuildRankingInfo> callback)
    {
        if (LastGuildRankInfo != null) callback(LastGuildRankInfo);
        else JRPC.Request(GetWbGuildRankingList_MethodName, [], answer =>
        {
            LastGuildRankInfo = answer.DataAsObject<WbGuildRankingInfo>();
            callback(LastGuildRankInfo);
        });
    }

    /// <param name="refused">Runs when the error's window has closed.</param>
    public void MarkDramaAsRead(WbSettingsConfig window, Action callback, Action refused) =>
        JRPC.Request(RecordWatchedDramaWb_MethodName, new() { [RecordWatchedDramaWb_Param_eventId] = window.DescId }, _ =>
        {
            // Marks the cached info too, or ShowIntroDrama would play the drama again before the
            // next sync.
            LastBossInfo?.DramaWatched = true;
            callback();
        }, dismissed: refused);

    public void DoWorldBossBattle()
    {
        // The window is found by the event id that the server gave, not by the clock. Without boss
        // info or a matching row nothing happens.
        if (LastBossInfo is not { } boss || GameConfig.WbSettingsMap.findById(boss.EventId) is not { } window) return;
        if (WorldBossBattleData.Create(boss.CurBossLevel, window.BossId) is not { } attack)
        {
            Log.Warning($"World boss {window.BossId} has no row for level {boss.CurBossLevel} and can't be attacked");
            return;
        }
        // -1 stands for a player who had no rank before this battle.
        attack.OldPlayerRank = boss.Rank?.Rank ?? -1;
        attack.BattleBG = window.BgIme;
        TeamsViewType.World_Boss.Enter(attack);
    }
}
