/*
 * Checks the rules that prepare and steer a battle, from picking targets and seating a team to
 * lending pooled objects and reading wave texts. The seating and target tests open a battle
 * through the play and read the outcome from MonsterManager.Instance, while the pool test works on
 * ObjectPoolManager.Instance and needs the play just to step time. The wave test turns texts into
 * data and opens no battle.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Targets, formations, pools and wave texts, tried on a battle that stands still.</summary>
public sealed class BattleRuleTests : IDisposable
{
    /// <summary>
    /// xUnit builds this class anew for each case, so each gets a play of its own, and Dispose ends
    /// it before the next.
    /// </summary>
    readonly Play play = Play.Start();

    public void Dispose() => play.Dispose();

    [Fact]
    public void Target_rules_choose_their_units()
    {
        // Seats: 0 the knight (Divina) and 1 a sprout (Anima) in front; 2 and 3 cats (Phantom) and 4 the healer (Anima) behind.
        play.Open("13:1", "13:40,20017:1,14:10,14:40,15:20", seed: 1);
        play.Until(() => MonsterManager.Instance.Monsters.Values.All(unit => unit.InBattle));
        foreach (var unit in MonsterManager.Instance.Monsters.Values) unit.Stat.SpeedModifer.ClearModifers(); // whatever abilities did
        var caster = MonsterManager.Instance.GetMonster(BattleSide.LEFT, 0)!;
        // Seat 3 is hurt first so that min_hp and min_hpp give different answers below: 1 and 2
        // for the former, 3 for the latter.
        BattleDamageHelper.DoBattleAction(MonsterManager.Instance.GetMonster("1_3")!, "0_0;2000;3;0;0", DamageColorType.Common);

        (string Rule, string Seats)[] cases =
        [
            ("min_hp;count<2>", "1 2"), ("max_hp", "0"), ("min_hpp", "3"), ("max_atk;count<2>", "3 0"), ("min_atk", "1"), ("max_spd", "4"),
            ("count<9>", "0 1 2 3 4"), ("count<0>", ""), ("type<2>;count<3>;min_hp", "2 3"), ("type<1,3>;count<2>;max_hp", "0 4"),
            ("type<5>;count<3>;max_hp", "0"), ("prof<3,1>;count<3>", "4 0 1"), ("prof<4>", ""), ("monster<14,15>", "2 3 4"), ("leader", ""),
            ("row", "0 1"),
        ];
        // The order of the seats counts too: max_atk;count<2> must give 3 before 0. No unit here
        // has type 5, yet that rule still expects seat 0, as plain max_hp does, whereas prof<4>
        // expects nobody.
        Assert.All(cases, wanted =>
        {
            List<MonsterComponent> found = [];
            TargetStrategyManager.GetSkillTargetStrategy(caster, TargetStragetyData.parse(wanted.Rule))
                .FindTargets(MonsterManager.Instance.GetEnemyMonsterList(caster.Side), found);
            Assert.Equal(wanted, (wanted.Rule, string.Join(' ', found.Select(unit => unit.Seq))));
        });
    }

    /// <summary>
    /// Each expected entry is seat, X and Z, in team order. X -1.5 is the front row and -3 the
    /// back; a row is centred on Z 6 with steps of 5, so three stand at 6, 11 and 1 and two at 8.5
    /// and 3.5. Five 13s put three in front and two behind; of four 14s one has to go to the front.
    /// </summary>
    [Theory]
    [InlineData("14:1,13:1,14:1,13:1,15:1", "2 -3 6|0 -1.5 8.5|3 -3 11|1 -1.5 3.5|4 -3 1")]
    [InlineData("13:1x5", "0 -1.5 6|1 -1.5 11|2 -1.5 1|3 -3 8.5|4 -3 3.5")]
    [InlineData("14:1x4", "0 -1.5 6|1 -3 6|2 -3 11|3 -3 1")]
    public void Melee_units_stand_in_front_and_a_full_row_overflows(string team, string seatsAndPlaces)
    {
        play.Open(team, "13:1", seed: 1);
        Assert.Equal(seatsAndPlaces, string.Join('|', MonsterManager.Instance.LeftMonsters.Values
            .Select(unit => $"{unit.Seq} {unit.InitedPositionTemp.X} {unit.InitedPositionTemp.Z}")));
    }

    [Theory]
    [InlineData("PreInstance", 3, 3)]
    [InlineData("AutoConfig", 5, 5)]
    [InlineData("ResourceCache", 5, 0)]
    public void A_pool_asked_five_times_lives_until_its_last_release(string mode, int handedOut, int kept)
    {
        BattleManager.Load();
        var pools = ObjectPoolManager.Instance;
        var template = Template.FromText($"""<ObjectPoolSetting name="Spark" poolSize="3" poolMode="{mode}" />""");
        pools.CheckPoolableAndDependent(template, false);
        var pool = pools.EnsureObjectPoolCreated(template)!;

        var taken = Enumerable.Range(0, 5).Select(_ => EntityPool.Instantiate(template)).OfType<SceneObject>().ToList();
        // Each instance is given back twice, and the second time must not count: AutoConfig keeps
        // 5, not 10.
        foreach (var instance in taken.Concat(taken)) EntityPool.Destory(instance);
        Assert.Equal((handedOut, kept), (taken.Count, pool.AvailableCount));

        pools.ReleasePoolAndDependent(template);
        // Taken between the two releases and returned after the last, this instance has no pool to
        // go back to and must be destroyed, which the Step lets happen.
        var late = EntityPool.Instantiate(template)!;
        pools.ReleasePoolAndDependent(template);
        EntityPool.Destory(late);
        play.Step();
        Assert.True(late.IsDestroyed && !pools.DoesPoolExist(template));
    }

    [Fact]
    public void A_wave_knows_its_boss_and_what_each_enemy_drops()
    {
        // The unreadable level x becomes 1 and the empty entry is skipped. BossIndex marks the 14,
        // whose scale of 1.5 arrives as 0.5, the part above normal size, while the 3 arrives
        // unchanged.
        var wave = WaveData.Create(new MainBattlesConfig { DescId = "7", Monsters = "[13,x,1];;[14,2,0];[13,5,5]", BossIndex = "2,1.5,3" });
        Assert.Equal([("13", 1, 0f, 0f), ("14", 2, 0.5f, 3f), ("13", 5, 0f, 0f)],
            wave.EnemiesData.Select(enemy => (enemy.Id, enemy.MonsterLevel, enemy.BossScale, enemy.HPScale)));

        // Of wave 1's three drops just coin[5] is listed: coin[x] has no readable amount, and
        // gold[1] does not appear even for a kill by skill.
        wave.ParseDropPreviewData(
            new() { ["1"] = new() { Normal = "coin[5];coin[x]", Special = "gold[1]" }, ["2"] = new() { Special = "gold[1]" } });
        Assert.True(wave.HasMonsterDropRewards("7_1_13", isSkillKill: true, out var drops));
        Assert.Equal(RewardType.Coin, Assert.Single(drops!).Type);
        Assert.False(wave.HasMonsterDropRewards("7_2_14", isSkillKill: false, out _));

        // A missing third field is an error, unlike an unreadable level, and the message has to
        // name the wave.
        var torn = new MainBattlesConfig { DescId = "8", Monsters = "[13,1]" };
        Assert.StartsWith("Wave 8:", Assert.Throws<FormatException>(() => WaveData.Create(torn)).Message);
    }
}
