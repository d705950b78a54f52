using System.Globalization;
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>What the waves of one battle will leave behind, drawn before it starts.</summary>
public sealed class Booty
{
    /// <summary>Cards, by wave id and by the enemy's place from 1. The client shows them falling.</summary>
    public Dictionary<string, Dictionary<string, DropRewards>> Carried { get; set; } = [];

    /// <summary>Everything else, which is simply found.</summary>
    public List<string> Found { get; set; } = [];

    /// <summary>The reward text of a victory. A special drop needs its carrier killed by a skill.</summary>
    public string Collect(Dictionary<string, List<string>> skillKills) => string.Join(';', Found.Concat(
        from wave in Carried
        from enemy in wave.Value
        let bySkill = skillKills.GetValueOrDefault(wave.Key)?.Contains(enemy.Key) == true
        select enemy.Value.Normal ?? (bySkill ? enemy.Value.Special : "")));
}

/// <summary>Rolls the drop lists of waves, such as "coin[20];monster_13[1]{15}".</summary>
public sealed class Drops(Chance chance)
{
    /// <param name="luck">Multiplies every chance.</param>
    /// <param name="times">How often the battle counts.</param>
    public Booty Draw(IEnumerable<IWaveConfig> waves, double luck, int times)
    {
        var booty = new Booty();
        foreach (var wave in waves)
        {
            var enemies = WaveData.EnemiesOf(wave);
            var carriers = booty.Carried[wave.DescId] = [];
            foreach (string entry in wave.Rewards.Split(';', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] pieces = entry.TrimEnd('}').Split('{');
                string reward = pieces[0];
                double listed = pieces is [_, var given] ? double.Parse(given, CultureInfo.InvariantCulture) : 100;
                double percent = luck * listed;
                bool falls = chance.Percent(percent);
                if (Pembra.BattleReward.Parse(reward)?.Type != RewardType.Monster)
                {
                    if (falls) booty.Found.Add(reward);
                    continue;
                }

                // A card that misses its chance has a second one, for a kill by a skill.
                if (!falls && !chance.Percent(percent)) continue;
                string place = CarrierOf(reward, enemies);
                carriers.TryAdd(place, new() { Multiple = times });
                var drop = carriers[place];
                if (falls) drop.Normal = Join(drop.Normal, reward);
                else drop.Special = Join(drop.Special, reward);
            }
        }
        return booty;
    }

    static string Join(string? rewards, string reward) => rewards is null ? reward : $"{rewards};{reward}";

    // An enemy carries its own card, the boss any other, and without a boss somebody does.
    string CarrierOf(string card, List<BattleMonsterData> enemies)
    {
        string kind = Pembra.BattleReward.Parse(card)!.RewardItem;
        int carrier = enemies.FindIndex(enemy => enemy.Id == kind);
        if (carrier < 0) carrier = enemies.FindIndex(enemy => enemy.IsBoss);
        if (carrier < 0) carrier = chance.Range(0, enemies.Count);
        return $"{carrier + 1}";
    }
}
