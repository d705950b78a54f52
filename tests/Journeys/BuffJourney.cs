/*
 * Checks what buffs and abilities do to a unit: the numbers they change, the sign they show, how
 * they get on with each other and how they are undone. Most tests call Open for a fresh drill with
 * the knight, a friend and a foe, put effects on with Lay, Grant or Cast, and let a few frames
 * pass before they read the result. Numbers takes a snapshot of a unit's values, and Changes tells
 * how the knight now differs from it. The later tests open battles with other teams to see which
 * abilities apply.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public sealed class BuffJourney : IDisposable
{
    // What each effect changes on a knight whose numbers all read 100 before, and the sign that shows it.
    static readonly (string Effect, string Change, string? Sign)[] Timed =
    [
        ("ATK<20%,0,3>", "deals=120", "Buff_Attack_Loop"),
        ("ATK<-20%,0,3>", "deals=80", "Buff_DeAttack_Loop"),
        ("SHIELD<30%,0,3>", "takes=70", "Buff_Defense_Loop"),
        ("SPD<-50%,0,3>", "interval=150", "Buff_DeSpeed_Loop"),
        ("CHIT<25%,0,3>", "crit=125", "Buff_Crit_Loop"),
        ("DEFENSE<40,0,3>", "takes=60", "Buff_Defense1_Loop"),
        ("POISON<0,0,2>", "", "DeBuff_Poison"),
        ("BURN<0,0,2>", "", "DeBuff_Burn"),
        ("STUN<3>", "acts=0 attacks=0 casts=0 energy=50", "DeBuff_Stun"),
        ("FROZEN<3>", "takes=110 acts=0 attacks=0 casts=0 moves=0", "DeBuff_Frozen"),
        ("SILENCE<3>", "casts=0", "DeBuff_Silence"),
        ("STONE<3>", "exposed=110 acts=0 attacks=0 casts=0 moves=0 energy=0", null),
        ("DISAPPEAR<3>", "attacks=0 casts=0 energy=0 size=20", null),
        ("SLEEP<3>", "acts=0 attacks=0 casts=0", "DeBuff_Sleep"),
        ("NUMB<3>", "steady=0", "DeBuff_Numb"),
        ("RESIST<20,60,0,3>", "stunnable=40", null),
        ("HP<50%,0,3>", "hp=150", null),
        ("CHIT_ATK<30%,0,3>", "critDamage=130", null),
        ("SKILL_ATK<30%,0,3>", "skillDamage=130", null),
        ("NORM_ATK<30%,0,3>", "commonDamage=130", null),
        ("LEVEL<10,0,3>", "hp=125 attack=122 skillLevel=200", null),
        ("SKILLPTS_CD<-3,0,3>", "pointTime=80", null),
        ("SKILL_TIME<50%,0,3,3>", "controlTime=150", null),
    ];

    readonly Play play = Play.Start();
    /// <summary>
    /// Set by Open and replaced with each new battle, so a unit or card from before must be kept in
    /// a variable of its own.
    /// </summary>
    MonsterComponent knight = null!, friend = null!, foe = null!;

    /// <summary>
    /// The bench has started in the field's initialiser, so the table is loaded; the units that
    /// read it are made later.
    /// </summary>
    public BuffJourney()
    {
        var row = GameConfig.GetMonster("13")!; // the knight, who grows like this however the monsters are balanced
        row.BaseHp = 1010;
        row.MaxHp = 4690;
        row.BaseAtk = 2470;
        row.MaxAtk = 8230;
    }

    public void Dispose() => play.Dispose();

    [Theory]
    [InlineData("time")]
    [InlineData("erased")]
    [InlineData("death")]
    [InlineData("victory")]
    public void Every_timed_effect_changes_what_it_says_shows_its_sign_and_is_undone(string end)
    {
        foreach (var (effect, change, sign) in Timed)
        {
            Open();
            // Scaled before the snapshot, so that an effect which resets the size to a default
            // instead of giving back the former one is noticed.
            knight.AddMonsterScale(0.4f);
            // With 10 here, LEVEL<10> makes 20, which is the skillLevel=200 in the table.
            knight.Data.SkillLevel = 10; // apart from its own, like an enemy's
            var before = Numbers(knight);
            knight.Lay(effect, foe);
            play.Step(2);
            // The effect is part of both sides only so that a failure names it.
            Assert.Equal((effect, change, sign), (effect, Changes(before), Sign(knight)));

            // The longest effects last three seconds; the tenth more leaves room for the last
            // frames.
            if (end == "time") play.Until(() => knight.GetBuffs().Count == 0, 3.1f);
            else if (end == "erased") Cast(friend, "ERASE_BUFF<0>;ERASE_DEBUFF<0>", knight);
            else if (end == "death") Strike(knight, 999_999);
            else knight.WinBattle();
            Assert.Equal((effect, "", null, 0), (effect, Changes(before), Sign(knight), knight.GetBuffs().Count));
        }
    }

    // The knight has lost 1000 HP; after the effect it takes a blow of 400, lands one of 400, and nine seconds pass.
    [Theory]
    [InlineData("POISON<1000,0,5>", -1400, -400)]
    [InlineData("BURN<2500,0,2>", -2900, -400)] // 999, 999 and the rest
    [InlineData("DEFENSE<500,0,20>;POISON<1000,0,5>", -400, -400)]
    [InlineData("POISON<1000>", -400, -400)]
    [InlineData("HEAL<100,0,3>", -100, -400)]
    [InlineData("HEAL_DOT<100,0,4>", -200, -400)]
    [InlineData("VAMP<25%>", -300, -400)]
    [InlineData("REVENGE<50%>", -400, -600)]
    public void Ticks_and_reactions_add_up(string effect, int ownChange, int foeChange)
    {
        // At level 60 the knight has enough HP to outlive the 1000 lost here and up to 2900 more.
        Open(level: 60);
        // This loss comes first so that healing isn't cut off at full HP.
        Strike(knight, 1000);
        var own = knight.CurrentHP;
        var other = foe.CurrentHP;
        knight.Lay(effect);
        play.Step(2);
        // Naming the attacker raises the attack event as well, to which VAMP and REVENGE react.
        Strike(knight, 400, foe);
        Strike(foe, 400, knight);
        play.Wait(0.15f).Look(effect.Split('<')[0].ToLowerInvariant()).Wait(9);
        // Each sum contains the blow of 400. HEAL<100,0,3> gives back 3 * 100 and leaves -100,
        // HEAL_DOT heals only twice in four seconds, and VAMP<25%> returns 100. REVENGE<50%> costs
        // the foe 200 on top. Poison without a duration takes nothing.
        Assert.Equal((ownChange, foeChange), (knight.CurrentHP - own, foe.CurrentHP - other));
    }

    /// <summary>
    /// FROZEN holds against STUN in either order but gives way to STONE, which can't get past
    /// DISAPPEAR. A second POISON or VAMP isn't added, while a second ATK is. IMMUNE&lt;20,100&gt;
    /// stops STUN and lets SLEEP through, and poison wakes a sleeper.
    /// </summary>
    [Theory]
    [InlineData("STUN<9>", "FROZEN<9>", "FROZEN")]
    [InlineData("FROZEN<9>", "STUN<9>", "FROZEN")]
    [InlineData("FROZEN<9>", "STONE<9>", "STONE")]
    [InlineData("DISAPPEAR<9>", "STONE<9>", "DISAPPEAR")]
    [InlineData("STUN<9>;SLEEP<9>", "NUMB<9>", "NUMB")]
    [InlineData("POISON<9,0,9>", "POISON<9,0,9>;BURN<9,0,9>", "POISON BURN")]
    [InlineData("IMMUNE<20,100>", "STUN<9>", "IMMUNE")]
    [InlineData("IMMUNE<20,100>", "SLEEP<9>", "IMMUNE SLEEP")]
    [InlineData("RESIST<10,100>", "POISON<9,0,9>", "RESIST")]
    [InlineData("ATK<9%,0,9>;VAMP<9>", "ATK<9%,0,9>;VAMP<9>", "ATK VAMP ATK")]
    [InlineData("SLEEP<9>", "POISON<90,0,9>", "POISON")]
    [InlineData("ATK<9%>;HP<9%>", "STUN<9>;ATK<9%,0,9>;HIT<0>", "")]
    public void The_gate_decides_what_stays(string first, string second, string held)
    {
        Open();
        foreach (string effect in new[] { first, second })
        {
            knight.Lay(effect, foe);
            // The first effect must be in force before the second arrives, because the order
            // decides.
            play.Step(2);
        }
        Assert.Equal(held, string.Join(' ', knight.GetBuffs().Values.Select(buff => buff.BuffData.name)));
        // Of the results listed, only these three keep the knight from acting; a unit that has
        // disappeared can't attack but still counts as able to act.
        Assert.Equal(held is not ("FROZEN" or "STONE" or "IMMUNE SLEEP"), knight.CanDoAction);
    }

    [Fact]
    public void A_wave_s_end_keeps_stats_ticks_and_auras_and_a_closed_battle_restores_the_card()
    {
        Open();
        var card = knight.Data;
        var before = Card(card);
        Grant(knight, "entry", "ATK<50%>;REVENGE<9>;HP<20%>;LEVEL<5>");
        play.Step(2);
        knight.Lay("STUN<9>;VAMP<9>;HEAL<1,0,9>;LEVEL<3,0,9>;SPD<9%,0,9>;POISON<9,0,9>");
        play.Step(2);
        knight.ClearWaveEndBuffs();
        // HP and LEVEL are no longer among the buffs, but the card still carries what the entry
        // ability gave. Only closing the battle takes that back.
        Assert.Equal(["ATK", "POISON", "REVENGE", "SPD"], knight.GetBuffs().Values.Select(buff => buff.BuffData.name).Order());
        Assert.NotEqual(before, Card(card));

        BattleManager.Instance.ClearBattle();
        play.Step(2);
        Assert.Equal(before, Card(card));
    }

    [Fact]
    public void A_checker_holds_its_buff_only_within_its_range()
    {
        Open();
        Grant(knight, "entry", "HPP_IN<0,50>;SPD<30%>");
        List<string?> signs = [];
        // The knight goes from 100 % of his HP to 70, 40, 70 and 40. HPP_IN<0,50> lets the speed
        // buff hold at 40 only, and it has to come and go each time.
        foreach (float share in new[] { -0.3f, -0.3f, 0.3f, -0.3f })
        {
            play.Step(2);
            int amount = (int)(share * (int)knight.Data.HP);
            if (amount < 0) Strike(knight, -amount);
            else knight.AddHp(amount, CriticleType.NONE, useSFX: false);
            play.Step(2);
            signs.Add(Sign(knight));
        }
        Assert.Equal([null, "Buff_Speed_Loop", null, "Buff_Speed_Loop"], signs);
    }

    [Fact]
    public void A_unit_bursts_as_it_falls_and_gets_up_as_often_as_it_may()
    {
        Open();
        int whole = foe.CurrentHP;
        Grant(knight, "entry", "RESPAWN<2,50>;BURST<20%>");
        for (int life = 0; life < 2; life++)
        {
            play.Step(2);
            Strike(knight, 999_999);
            play.Wait(0.35f).Look($"fall-{life}").Until(() => !knight.Dead);
            // RESPAWN<2,50> lets him get up twice, each time with half his HP.
            Assert.Equal((int)knight.Data.HP / 2, knight.CurrentHP);
        }
        // Two falls have cost the foe one fifth of its HP in all, not one fifth each.
        Assert.Equal(whole - whole / 5, foe.CurrentHP);
        Strike(knight, 999_999);
        play.Wait(3);
        Assert.True(knight.Dead);
    }

    [Fact]
    public void An_attack_ability_with_targets_is_handed_to_them()
    {
        Open();
        AbilityActionHelper.ApplyAbilities(knight, [AbilityModel.CreateEventAbility("attack_all", "self;monster<14>", "NUMB<9>")]);
        // The knight's own attack must not carry the effect: it was handed to monster 14, his
        // friend, whose attack then does. The ability is for all attacks, so a normal and a skill
        // attack both ask for it.
        AbilityActionHelper.CaucalateAbilityActionBuff(knight, foe, AbilityType.attack_normal);
        Assert.Empty(foe.GetBuffs());
        AbilityActionHelper.CaucalateAbilityActionBuff(friend, foe, AbilityType.attack_skill);
        Assert.Single(foe.GetBuffs());
    }

    // Noonmane (47) gives 15 % only as the leader; Dandycub (48) gains 25 % beside him; two Cinderwings (2) hasten their kind once.
    [Theory]
    [InlineData("47:30,48:30", 140, 100)]
    [InlineData("13:30,48:30,47:30", 125, 100)]
    [InlineData("13:30,48:30", 100, 100)]
    [InlineData("2:30,2:30", 100, 88)]
    public void Abilities_open_by_leader_and_team_mates_and_most_do_not_add_up(string team, float deals, float interval)
    {
        var battle = play.Open(team, "49:90", seed: 1);
        // The second unit is the one measured. Behind Noonmane, Dandycub gets 15 + 25 and deals
        // 140; with the knight leading only the 25 remain, and without Noonmane nothing.
        var unit = battle.UnitOf(battle.Tallies[1]);
        play.Until(() => MonsterManager.Instance.Monsters.Values.All(fighter => fighter.InBattle)).Step(2);
        Assert.Equal((deals, interval), (MathF.Round(unit.Stat.DoDamageModify(100)), MathF.Round(unit.Stat.Speed / unit.Data.Speed * 100)));
    }

    /// <summary>
    /// Holds the numbers of a card that a battle may change, for comparing before and after. The
    /// skill's value is rounded to one decimal so that tiny differences in the arithmetic don't
    /// count, and is null where there is no skill.
    /// </summary>
    public static (int, int, int, float?) Card(MonsterModel card) =>
        (card.Level, card.HP, card.Attack,
            card.Skill?.ImmeidateEffect?.GetDefaultData()?.GetValue() is { } value ? MathF.Round(value, 1) : null);

    /// <summary>
    /// The helper only takes the HP. The event that reactions listen to is raised here by hand, and
    /// not at all for a blow without an attacker.
    /// </summary>
    static void Strike(MonsterComponent target, int damage, MonsterComponent? attacker = null)
    {
        var hit = new DamageData { Damage = damage };
        BattleDamageHelper.DoBattleAction(target, attacker?.Key ?? "", 3, hit);
        if (attacker != null) NotificationCenter.RaiseAttackDamage(attacker, target, hit);
    }

    [Theory]
    [InlineData("47:30", "47:30", 115, 115)] // both leaders
    [InlineData("47:30", "48:30", 115, 100)] // the enemy needs that team mate on its own side
    [InlineData("13:30", "48:30,47:5", 100, 125)]
    [InlineData("13:30", "7:30", 100, 100)]  // its skill points come sooner, not the player's
    public void Each_side_has_its_own_abilities(string left, string right, int leftDeals, int rightDeals)
    {
        var sparring = play.Open(left, right, seed: 1);
        var units = sparring.Tallies.ConvertAll(sparring.UnitOf);
        // With one unit on the left, index 1 is the first on the right. It is made leader before
        // the units have arrived, so that leader abilities can open for it.
        units[1].Data.IsCaptain = true;
        play.Until(() => units.TrueForAll(unit => unit.InBattle)).Step(2);
        // One row has a third unit, which isn't measured.
        Assert.Equal([leftDeals, rightDeals], units.Take(2).Select(unit => MathF.Round(unit.Stat.DoDamageModify(100))));
        Assert.Equal(GameConst.SkillPointTimeCD, BattleManager.Instance.PlayerController!.WaveAddPointTime);
    }

    [Fact]
    public void A_unit_without_a_skill_offers_none_and_is_through_with_a_cast_at_once()
    {
        var unit = play.Drill("74:30", "29:30")[0];
        // Enough points are given so that a lack of them can't be what disables the button.
        BattleManager.Instance.PlayerController!.CurrentPoint = 3;
        Assert.False(play.Step(2).Find<MonsterUIController>().Btn.Interactable);
        unit.CastSkillAction(null);
        Assert.True(unit.CanAction && !BattleManager.Instance.BattleLocked);
    }

    [Fact]
    public void A_cast_that_is_broken_off_at_once_leaves_its_caster_as_large_as_before()
    {
        Open();
        float size = foe.Node.Scale;
        foe.CastSkillAction(null);
        play.Step();
        // The silence falls one frame into the cast, while the caster's size may already be
        // changing.
        foe.Lay("SILENCE<1>");
        play.Wait(0.5f);
        Assert.Equal(size, foe.Node.Scale);
    }

    /// <summary>
    /// Gives the effects as an ability of the unit that opens at the named event, whereas Lay puts
    /// them on directly.
    /// </summary>
    static void Grant(MonsterComponent unit, string when, string effects) =>
        AbilityActionHelper.ApplyAbilities(unit, [AbilityModel.CreateEventAbility(when, "self_ime", effects)]);

    /// <summary>
    /// Replaces the caster's skill with these effects and applies it to the target at once, without
    /// playing a cast. The data must be set first, since the second call works from it.
    /// </summary>
    static void Cast(MonsterComponent caster, string effects, MonsterComponent target)
    {
        var action = caster.Node.Get<SkillAttackAction>()!;
        action.SetSkillData(SkillModel.Create(effects, "self", "NONE", 1));
        action.CaucalActionValue(target);
    }

    /// <summary>
    /// Null means that no sign is visible. Two visible signs at once make SingleOrDefault throw, so
    /// this also checks that there is never more than one.
    /// </summary>
    static string? Sign(MonsterComponent unit) => unit.Node.GetAllInChildren<VisualEffectComponent>(hiddenToo: false)
        .Where(effect => effect.durationType == VisualEffectComponent.EffectDuration.ScriptControlled)
        .Select(effect => effect.Node.Template!.Name.Replace("fx_share_", "")).SingleOrDefault();

    /// <summary>
    /// No value may be 0 before an effect, because Changes divides by it. Hence critical chances
    /// are counted from 100, resistance is taken from 100, and flags read 1 or 0, which come out as
    /// 100 or 0 percent.
    /// </summary>
    static (string Name, float Value)[] Numbers(MonsterComponent unit)
    {
        var stat = unit.Stat;
        return
        [
            ("deals", stat.DoDamageModify(100)), ("takes", stat.DoDefenseModify(stat.DoShieldModify(100))), ("interval", stat.Speed),
            ("crit", 100 + stat.Critical - unit.Data.Critical), ("exposed", 100 + stat.HitCritical), ("acts", Flag(unit.CanDoAction)),
            ("attacks", Flag(unit.CommonActionEnabled)), ("casts", Flag(unit.SkillActionEnabled)), ("moves", Flag(!unit.IsFrozen)),
            ("steady", Flag(!unit.IsNumbState)), ("energy", unit.EnergyAddRate), ("size", unit.Model.Scale),
            ("stunnable", 100 - unit.GetResistData((int)DelayEffectType.STUN)), ("hp", (int)unit.Data.HP),
            ("attack", (int)unit.Data.Attack), ("skillLevel", unit.Data.SkillLevel),
            ("critDamage", stat.DoChitDamageModify(100)), ("skillDamage", stat.DoSkillDamageModify(100)),
            ("commonDamage", stat.DoNormalDamageModify(100)), ("pointTime", BattleManager.Instance.PlayerController!.WaveAddPointTime),
            ("controlTime", stat.DoTimeModifer(TimeModifyType.CONTROL, 100)),
        ];

        static float Flag(bool value) => value ? 1 : 0;
    }

    /// <summary>
    /// Pairs the values by position, so both lists must come from Numbers. Unchanged ones are left
    /// out, and the rest read as percent of before: an interval that goes from 2 to 3 gives
    /// "interval=150".
    /// </summary>
    string Changes((string Name, float Value)[] before) => string.Join(' ', Numbers(knight).Zip(before)
        .Where(pair => pair.First != pair.Second).Select(pair => $"{pair.First.Name}={pair.First.Value / pair.Second.Value * 100:0}"));

    void Open(int level = 30)
    {
        var units = play.Drill($"13:{level},14:30", $"29:{level}");
        knight = units[0];
        friend = units[1];
        foe = units[2];
        // The knight's own ability shields him, and without this "takes" wouldn't begin at 100.
        knight.Stat.ShieldModifer.ClearModifers();
    }
}
