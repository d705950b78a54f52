using System.Text.Json;
using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>The hard versions of the story's battles. Once they have begun, they are battles of the story like any other.</summary>
public class NightmareBattleKind() : BattleKind(BattleType.PVE, () => new PVEBattle())
{
    protected override void AddressStart(BattleParmas order, bool above)
    {
        order.method = EnterMainHard_MethodName;
        order.param![EnterMainHard_Param_id] = ((BattlePointData)order.battleData!).EpisodeId;
    }

    // The battle's loader takes these as a failed start.
    protected override void TakeStart(BattleParmas order, RawResponse answer)
    {
        if (answer.d is not { ValueKind: JsonValueKind.Object } entry) throw new FormatException("handle enter episode error!");
        string? episodeId = ((BattlePointData)order.battleData!).EpisodeId;
        bool fits = entry.TryGetProperty("key", out var key) && $"{key}" == episodeId && entry.TryGetProperty("calculatedRewards", out _);
        if (!fits) throw new FormatException($"story.enterEpisode format error {entry}");
    }
}
