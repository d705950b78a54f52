using System.Text.Json;

namespace Pembra;

// The two energies, and the side data that keeps them in step with the server.
public partial class Player
{
    public int CurrentEnergy => Math.Max(0, PlayerEnergyData.EnergyData.Count - Math.Max(0, ReplayLostEnergy));

    /// <summary>A level without a row has the limit of the next lower one.</summary>
    public int GetEnergyNumLimit(int lvl = -1)
    {
        for (int level = lvl == -1 ? Level : lvl; level > 0; level--)
        {
            if (GameConfig.UserExpLevelMap.findById($"{level}") is { } row) return row.MaxHealth;
        }
        return 0;
    }

    public bool IsEnergyFull() => CurrentEnergy >= GetEnergyNumLimit();

    /// <summary>Null when the energy is full already.</summary>
    public ZonedDateTime? GetFullEnergyDate()
    {
        var reading = PlayerEnergyData.EnergyData;
        int missing = GetEnergyNumLimit() - reading.Count;
        if (missing <= 0) return null;

        long step = GameConst.EnergyRecoveryTime, next = (long)reading.NextUpdateSpan.TotalSeconds;
        return timeZoneInfo.fromUnixTime(timeZoneInfo.now().toUnixTime() + (next > 0 ? next : step) + step * (missing - 1));
    }

    public Regenerating CreateEnergy(Rpc.RegeneratingData? record) =>
        CreateCounter(record, GetEnergyNumLimit(), TimeSpan.FromSeconds(GameConst.EnergyRecoveryTime));

    public Regenerating CreatePvpEnergy(Rpc.RegeneratingData? record) =>
        CreateCounter(record, GameConst.PvpMaxEnergy, TimeSpan.FromMinutes(GameConst.PvpEnergyRecoverTime));

    Regenerating CreateCounter(Rpc.RegeneratingData? record, int max, TimeSpan step) =>
        new(max, step, 1, record?.Count ?? max, record?.LastUpdatedEpochMillis ?? timeZoneInfo.unixTimeNowMilli());

    // Of the energies and the requests an answer brings only one.
    void handleServerResponseExtra(Dictionary<string, JsonElement> extra)
    {
        if (extra.TryGetValue(nameof(ClientEventType.GuildChange), out var guildId))
        {
            bool hasChanged = PlayerEnergyData != null && EnterGuild($"{guildId}");
            if (hasChanged || !Game.CanPauseGameFlag) NotificationCenter.RaiseUpdateGuild(); // also of what happened while the game was closed
        }
        if (PlayerEnergyData == null) return; // not loaded yet: the load brings the same numbers

        try
        {
            if (extra.TryGetValue(nameof(ClientEventType.SyncEnergy), out var value))
                PlayerEnergyData.SetEnergy(CreateEnergy(ReadEnergy(value)));
            else if (extra.TryGetValue(nameof(ClientEventType.GuildMessage), out value))
                SetGuildRequests(Json.Convert<int>(value));
            else if (extra.TryGetValue(nameof(ClientEventType.SyncPvpEnergy), out value))
                PvpEnergyData.SetEnergy(CreatePvpEnergy(ReadEnergy(value)));
        }
        catch (JsonException error)
        {
            Log.Warning($"Side data that can't be read is ignored: {error.Message}");
        }

        static Rpc.RegeneratingData ReadEnergy(JsonElement value) =>
            Json.Convert<Rpc.RegeneratingData>(value) ?? throw new JsonException("expected an energy, found null");
    }

    /// <summary>Leaves the badges of the old guild behind; an empty id is none. True when that is news.</summary>
    public bool EnterGuild(string guildId)
    {
        if (guildId == GuildId) return false;

        GuildId = guildId;
        GuildRequest = 0;
        LatestChatMessageId = 0;
        AlertManager.Instance.RemoveAlertById(GuildManager.activeAlertKey);
        AlertManager.RaiseGuildAlert();
        return true;
    }

    void SetGuildRequests(int count)
    {
        if (count == GuildRequest) return;

        GuildRequest = count;
        AlertManager.RaiseGuildAlert();
    }
}
