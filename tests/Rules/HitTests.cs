using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>A whole hit, from the attacker's strength to what gets through.</summary>
public sealed class HitTests
{
    // A skill of 1000. The attacker's bonuses come first, then the critical hit, then the target's shield and last its defence.
    static readonly (string OnAttacker, string OnTarget, int Plain, int Critical)[] Hits =
    [
        ("", "", 1000, 1500),
        ("ATK<25%,0,9>", "", 1250, 1875),
        ("SKILL_ATK<50%,0,9>;NORM_ATK<25%,0,9>", "", 1500, 2250),
        ("CHIT_ATK<50%,0,9>", "", 1000, 2250),
        ("", "SHIELD<25%,0,9>", 750, 1125),
        ("", "DEFENSE<40,0,9>", 960, 1460),
        ("", "DEFENSE<5000,0,9>", 1, 1),
        ("ATK<100%,0,9>;CHIT_ATK<50%,0,9>", "SHIELD<50%,0,9>;DEFENSE<40,0,9>", 960, 2210),
    ];

    [Fact]
    public void Bonuses_a_critical_hit_shield_and_defence_count_in_their_order()
    {
        using var play = Play.Start();
        Assert.All(Hits, hit =>
        {
            var units = play.Drill("13:20", "13:20");
            var attacker = units[0];
            var target = units[1];
            target.Stat.ShieldModifer.ClearModifers(); // what its profession gives
            attacker.Lay($"CHIT<40%,0,9>;{hit.OnAttacker}".TrimEnd(';'));
            if (hit.OnTarget != "") target.Lay(hit.OnTarget);
            play.Step(2);

            var dealt = Enumerable.Range(0, 50).Select(_ => AttackAction.DoCalSkillActionDamage(attacker, target, 1000))
                .Select(damage => (damage.Type == CriticleType.CRITICLE, damage.Damage));
            Assert.Equal([(false, hit.Plain), (true, hit.Critical)], dealt.Distinct().Order());
        });
    }
}
