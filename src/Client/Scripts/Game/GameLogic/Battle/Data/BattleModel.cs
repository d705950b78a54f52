/*
 * A formation is read as JSON, from a bundled asset or from the replay file, and Read then has
 * loadComplete turn its entries into monster models, attackers first. Recorded actions are added
 * one by one, saved with the formation, and found again by side and seat. The models are left out
 * of the JSON and rebuilt on each load.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A fixed test formation with the recorded actions of its units.</summary>
public class BattleModel
{
    public class FormationData
    {
        [JsonPropertyName("Attack")] public List<MonsterData> attackList { get; set; } = [];
        [JsonPropertyName("Defender")] public List<MonsterData> defenseList { get; set; } = [];
    }

    public record MonsterData(int id, int side, int seq, int attack, int defense, int hp, float speed, string prefab, int type)
    {
        /// <summary>
        /// HP is doubled on the way, so an entry with 500 fights with 1000.
        /// </summary>
        public MonsterModel getMonster() => new()
        {
            Attack = attack,
            HP = hp * 2,
            Defense = defense,
            Speed = speed,
            Side = (BattleSide)side,
            Seq = seq,
            Prefab = "Monsters/" + prefab,
            Attribute = (MonsterAttribute)type,
        };
    }

    public FormationData monsters { get; set; } = new();
    public List<VideoActions>? actions { get; set; }
    [JsonIgnore] public List<MonsterModel> allMonster { get; private set; } = [];
    public int TimeLimit { get; set; } = 180;

    static string ReplayFile => Path.Join(Folders.Persistent, "Battle.txt");

    public static BattleModel LoadData() => Read(Assets.Load<TextAsset>("Config/BattleData")!.Text);

    /// <summary>
    /// Null when no replay file exists.
    /// </summary>
    public static BattleModel? LoadReplayData() => File.Exists(ReplayFile) ? Read(File.ReadAllText(ReplayFile)) : null;

    public void SaveBattleData() => SafeFiles.Write(ReplayFile, Json.Bytes(this));

    /// <summary>
    /// The list is created with the first record, so actions stays null while nothing is recorded.
    /// </summary>
    public void AddRecordAction(VideoActions record) => (actions ??= []).Add(record);

    public VideoActions? GetMonsterActions(int side, int seq) => actions?.Find(record => record.side == side && record.seq == seq);

    public void loadComplete() => allMonster = [.. monsters.attackList.Concat(monsters.defenseList).Select(entry => entry.getMonster())];

    static BattleModel Read(string json)
    {
        // Where reading yields null, an empty model takes its place, so callers get no monsters
        // instead of null.
        var model = Json.Read<BattleModel>(json) ?? new();
        model.loadComplete();
        return model;
    }
}
