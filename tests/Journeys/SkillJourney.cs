/*
 * Runs practice battles through play.Drill and checks casting by tap and by auto play, the points
 * that pay for it, damage and healing against the written description, and the tips on the HUD.
 * Drill returns the player's own fighters first and the enemies after them, and the tests pick
 * units by that order. Manager reads the running battle, so it is of use only after Drill has set
 * one up.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public sealed class SkillJourney
{
    const string Sandbags = "49:90,45:90,81:90,26:90,37:90";

    static BattleManager Manager => BattleManager.Instance;

    [Fact]
    public void A_tapped_card_casts_orbs_pay_for_the_next_and_auto_play_goes_on_alone()
    {
        using var play = Play.Start();
        var units = play.Drill("14:20,13:20", Sandbags, seed: 2);
        var cat = units[0];
        var enemies = units[2..];
        var points = Manager.PlayerController!;
        var card = play.Wait(2).All<MonsterUIController>()[0].Btn.Node;
        points.CurrentPoint = 1;
        play.Tap(card).UntilSees("I know ONE spell!").Wait(0.5f).Look("skill-cut-in");
        Assert.True(Manager.IsBattleStop && play.Sees("for 335 damage"));

        play.Until(() => enemies.Exists(enemy => enemy.ContainsBuffType((int)DelayEffectType.POISON))).Wait(0.7f).Look("skill-landed");
        Assert.Equal(3, enemies.Count(enemy => (int)enemy.Data.HP - enemy.CurrentHP > 300));
        Assert.Contains(enemies, enemy => enemy.ContainsBuffType((int)DelayEffectType.STUN));
        // The cast has used up the one point given above, and the cat's next one costs 2.
        Assert.Equal((0, 2), (points.CurrentPoint, cat.CurrentCastPoint));

        // Orbs from both sides count for the player: two of them lift the points from 0 to 2, the
        // price of the next cast.
        cat.DropSkillPoint(initWave: false);
        enemies[0].DropSkillPoint(initWave: false);
        MonsterDroper.Create(enemies[1].Position);
        play.Wait(0.4f).Look("orbs-flying").Until(() => points.CurrentPoint == 2, 2);
        Manager.HUD!.SkillTip.Show(cat);
        play.Wait(0.3f).Look("skill-tip").UntilSees("CD: ");
        Manager.SetAutoData(true);
        play.Find<SplashActionUI>();
        Assert.False(Manager.HUD.SkillTip.isShown);
        Assert.True(points.CurrentPoint < 2);
    }

    [Fact]
    public void Orbs_that_find_the_strip_full_vanish_without_a_trace()
    {
        using var play = Play.Start();
        var knight = play.Drill("13:20", "49:90")[0];
        // Twenty orbs are more than the 12 points the strip holds; the surplus must leave neither
        // points nor entries in droperList.
        for (int i = 0; i < 20; i++) knight.DropSkillPoint(initWave: true);
        Assert.InRange(SkillPointDroper.droperList.Count, 9, 12);
        play.Wait(3);
        Assert.Equal((12, 0), (Manager.PlayerController!.CurrentPoint, SkillPointDroper.droperList.Count));
    }

    // Without luck and shields, whatever its show and however many pieces it comes in.
    [Fact]
    public void Every_skill_deals_or_heals_exactly_what_its_description_says()
    {
        using var play = Play.Start();
        foreach (var row in GameConfig.GetMonsterConfigs(CardType.Monster).Where(row => row.SkillId != ""))
        {
            var units = play.Drill($"{row.DescId}:20,10:90", Sandbags);
            var caster = units[0];
            var skill = units[0].Data.Skill!;
            var main = skill.ImmeidateEffect!.GetDefaultData()!;
            bool heals = main.type == (int)ImmediateEffectType.HEAL;
            caster.Stat.CritModifer.BaseValue = 0;
            Dictionary<MonsterComponent, int> got = [];
            foreach (var unit in units)
            {
                unit.Stat.ShieldModifer.ClearModifers();
                // Two thirds of the health leave room for healing as well as for damage: 900 would
                // become 600, so up to 300 could be healed.
                unit.InitCurrentHP((int)unit.Data.HP * 2 / 3);
                // Sums what the caster does to each target, however many pieces it comes in. A
                // damaging skill counts enemies and records marked as skill attacks, a healing one
                // counts own units and records without that mark.
                unit.Affected += (record, _) =>
                {
                    if (record.CasterKey == caster.Key && unit.IsEnemy != heals && record.isSkillAttack != heals)
                        got[unit] = got.GetValueOrDefault(unit) + record.Damage;
                };
            }
            // Read before the cast, since a skill that raises its caster's stats could change the
            // numbers. The delayed effects are cleared only afterwards, to keep their damage out
            // of the sums.
            string said = skill.GetSkillDesc(caster.Stat, null, isPVPFlag: false);
            skill.DelayEffects.Clear();
            caster.CastSkillAction(null);
            play.Wait(2.5f);
            // Sends 100 through the caster's modifiers while the cast is still fresh. Any other
            // result means that the skill boosts its own caster, and then the exact amount is not
            // demanded.
            bool raisesItself = caster.Stat.DoSkillDamageModify(caster.Stat.DoDamageModify(100)) != 100;
            play.Wait(2);

            Assert.True(got.Count > 0 && !said.Contains('{') && !Manager.BattleLocked, $"{row.DescId}: {said}");
            // The spaces around the amount stop 35 from being found inside 335.
            Assert.All(got.Values,
                amount => Assert.True(raisesItself || said.Contains($" {amount} "), $"{row.DescId} gave {amount}: {said}"));
        }
    }

    [Fact]
    public void The_pieces_of_a_split_hit_rise_and_add_up()
    {
        // Some cases have less damage than pieces: 2 cut in 9 must still give nine pieces, zeros
        // first, as they may not fall and must add up to 2.
        foreach (int damage in new[] { 1, 2, 7, 1000, 99_999 })
        {
            for (int count = 1; count <= 9; count++)
            {
                var pieces = BaseProjectileComponent.CutDamage(new() { Damage = damage }, count).ConvertAll(piece => piece.Damage);
                Assert.Equal((count, damage), (pieces.Count, pieces.Sum()));
                Assert.Equal(pieces.Order(), pieces);
                Assert.True(pieces[0] >= 0);
            }
        }
    }

    [Theory]
    [InlineData(RaceOverType.Repress, 14, "Team damage +14%")]
    [InlineData(RaceOverType.Counter, -12, "Team damage -12%")]
    public void The_leader_s_advantage_is_announced_and_explained_on_a_tap(RaceOverType type, float bonus, string words)
    {
        using var play = Play.Start();
        play.Drill("13:20", "49:90");
        var display = Manager.HUD!.TeamRepress;
        display.ShowFixBonus(new()
        {
            raceOverType = type,
            TeamDamageBonus = bonus,
            LeaderType = MonsterAttribute.Divina,
            BossType = MonsterAttribute.Phantom,
            BonusData = new(GameConfig.RandomRaceOverBonusMap.allValue.First(), IsPureTeam: true),
        });
        display.ShowRandomBonus();
        play.Tap("Bonus1_btn").UntilSees(words).UntilSees("Divina VS Phantom").Wait(0.5f).Look("race-over");
        // The tip has to be gone about 2.5 seconds after it was seen: 1.8 waited and at most 0.7
        // more.
        play.Tap("Bonus2_btn").UntilSees("Whole team has the edge").Wait(1.8f).Until(() => !play.Sees("Whole team has the edge"), 0.7f);
    }
}
