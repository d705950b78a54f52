/*
 * Holds the defender's cards and the setting of a duel. CreatePVPData first turns the server's
 * records into the two enemy lists and gives the leader the assistants' abilities, then
 * InitBattleData sets up the single wave, the background and the time. PVPBattle takes its enemies
 * from EnemyTeam, so the wave itself stays empty.
 */
namespace Pembra;

/// <summary>A battle against another player's defence team.</summary>
public class PVPBattleData : BattleData
{
    public string? BattleKey { get; set; }
    public int EnemyLevel { get; set; }
    public List<MonsterModel> EnemyTeam { get; set; } = [];
    public List<MonsterModel> subEnemyTeam { get; set; } = [];
    public PVPEnemyInfo? EnemyData { get; set; }
    /// <summary>Fought for three.</summary>
    public bool RunsThrice { get; set; }

    public static PVPBattleData CreatePVPData(Rpc.TeamBattleData teamData, PVPEnemyInfo enemyData)
    {
        var data = new PVPBattleData();
        data.SetTeamData(teamData, enemyData);
        data.InitBattleData();
        return data;
    }

    public void SetTeamData(Rpc.TeamBattleData team, PVPEnemyInfo enemyData)
    {
        EnemyData = enemyData;
        EnemyTeam = Cards(team.MonsterBattleDataList);
        subEnemyTeam = Cards(team.BackupBattleDataList);
        // Has to follow both lists, since it reads the assistants and changes the first card of
        // the team.
        ApplyEnemyTeamData();

        // A missing list counts as an empty one, and cards whose monster doesn't exist are left
        // out, so a team can be smaller than its records.
        static List<MonsterModel> Cards(List<Rpc.MonsterBattleData>? records) =>
            [.. (records ?? []).Select(MonsterModel.CreateRPCMonster).Where(card => card.IsMonsterExsit)];
    }

    /// <summary>
    /// The first card carries the abilities of the whole bench; with an empty team nothing happens.
    /// </summary>
    public void ApplyEnemyTeamData() =>
        EnemyTeam.FirstOrDefault()?.AddAssistantAbilitiy([.. subEnemyTeam.SelectMany(card => card.GetTeamAssistantAbilities(false))]);

    /// <summary>
    /// Picks by weight: each row takes its share off the roll, and the one that brings it below
    /// zero is chosen. With shares of 30 and 70, a roll of 45 drops to 15 and then to -55, so the
    /// second row wins. If the shares don't use up the roll, image "1" is taken.
    /// </summary>
    public string GetRandomBattleBG()
    {
        int roll = RandomUtil.Range(0, 100);
        foreach (var row in GameConfig.PvpBattleBgImgMap.allValue)
        {
            roll -= row.Probability;
            if (roll < 0) return row.Image;
        }
        return "1";
    }

    public override void InitBattleData()
    {
        WaveCount = 1;
        BattleBG = GetRandomBattleBG();
        BattleWaves = [new WaveData()];
        BattleTime = GameConst.PVPBattleTime;
    }

    public override bool CanUseRaceOver() => false;

    /// <summary>
    /// The ids come from the team, because the placeholder wave names no monsters; the assistants
    /// aren't among them.
    /// </summary>
    public override List<string> GetAllIDS() => EnemyTeam.ConvertAll(card => card.DescId);

    /// <summary>
    /// Drop previews and skill kills are ignored in a duel, so these two overrides do nothing.
    /// </summary>
    public override void ParseDropPreviewData(Dictionary<string, Dictionary<string, Rpc.DropRewards>>? rewards) { }

    public override void AddSkillKillEnemy(string? enemyKeyIndex) { }
}
