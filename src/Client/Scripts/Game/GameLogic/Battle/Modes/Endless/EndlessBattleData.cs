/*
 * Holds one batch of endless waves and the terms of the reward. Create builds the first batch from
 * the config tables, and UpdateNextEndlessWaves replaces it with the following one; LoadWaveNum
 * remembers between the calls how far the tables have been read. SetEndlessReward adds the key and
 * the reward terms from the server's answer to the start.
 */
namespace Pembra;

/// <summary>An endless run, loaded a batch of waves at a time.</summary>
public class EndlessBattleData : BattleData
{
    const int UsualRewardWave = 5;

    public string? BattleSecKey;
    /// <summary>A reward comes every this many waves.</summary>
    public int RewardWave = UsualRewardWave;
    public int RewardEnergy = 1;
    public int LoadWaveNum;

    public static int WAVE_NUM { get; set; } = 8;

    public static EndlessBattleData Create()
    {
        var data = new EndlessBattleData();
        data.SetWaves(data.GetNextEndlessWaves(), timeLimit: 0);
        return data;
    }

    public override bool CanUseRaceOver() => false;

    public void UpdateNextEndlessWaves() => BattleWaves = GetNextEndlessWaves();

    public List<string> GetAllMonsterIDS() => [.. GetAllIDS().Distinct()];

    public void SetEndlessReward(Rpc.EndlessBattleStart info)
    {
        BattleSecKey = info.Key;
        // A wave count of zero or less falls back to 5, which also keeps the battle's division by
        // it valid.
        RewardWave = info.WaveOfReward > 0 ? info.WaveOfReward : UsualRewardWave;
        RewardEnergy = info.EnergyOfReward;
    }

    List<WaveData> GetNextEndlessWaves()
    {
        List<WaveData> waves = [];
        for (int i = 0; i < WAVE_NUM; i++)
        {
            // The number moves on even when a row is missing, so a batch can be shorter than
            // WAVE_NUM. With 8 to a batch, the first call reads 1 to 8 and the second 9 to 16;
            // past the table's end the list is empty.
            if (GameConfig.EndlessBattleMap.findById($"{++LoadWaveNum}") is not { } step) continue;
            if (GameConfig.EndlessWaveMap.findById(step.RefId) is not { } row) continue;

            var wave = WaveData.Create(row);
            wave.waveID = "1";
            // The table holds factors and the battle wants the percentage on top: 1.5 becomes 50,
            // and 1 becomes 0, which changes nothing. The shield is a plain share, so 0.2 becomes
            // 20.
            wave.HPEndless = step.HpParam * 100 - 100;
            wave.NormAtkEndless = (float)(step.AtkParam - 1) * 100;
            wave.SkillEndless = (float)(step.SkillParam - 1) * 100;
            wave.ShieldEndless = (float)step.Shield * 100;
            waves.Add(wave);
        }
        return waves;
    }
}
