using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>An attack or a skill, and the unit's time at which it began.</summary>
public record ActionData(float time, ActionType type);

/// <summary>All that one unit did in a recorded battle.</summary>
public class VideoActions
{
    [JsonPropertyName("si")] public int side { get; set; }
    [JsonPropertyName("sq")] public int seq { get; set; }
    [JsonPropertyName("acts")] public List<ActionData> actions { get; set; } = [];
}

/// <summary>Records a unit's actions, or plays them back.</summary>
public class VideoRecorder
{
    MonsterComponent unit = null!;
    int next;

    public VideoActions actions { get; private set; } = new();

    public void SetupVideo(MonsterComponent monster, VideoActions? recorded)
    {
        unit = monster;
        actions = recorded ?? new() { side = (int)monster.Side, seq = monster.Seq };
    }

    public void RecordAction(ActionData action) => actions.actions.Add(action);

    /// <summary>Plays the recording on, one due action at a time.</summary>
    public void Setup(float currentTime)
    {
        if (next >= actions.actions.Count || actions.actions[next].time > currentTime) return;

        var action = actions.actions[next++];
        if (action.type == ActionType.SKILL_ACTION) unit.CastSkillAction(action);
        else unit.CastCommonAction(action);
    }
}
