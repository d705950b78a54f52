/*
 * Checks the arithmetic of a card: its numbers by level, its experience, price, skill text, slots,
 * open abilities and the limits of its modifiers. The constructor loads a small table of five
 * kinds before each test, and the Card helper makes cards from it. Expected values follow from
 * those rows, so a changed row changes results in several tests at once.
 */
namespace Pembra.Tests;

public sealed class CardTests : TableTest
{
    // Kind 1 owns the slots; 2 is a Saver of its attribute, 3 brings a row bound to it, 4 brings nothing, 5 is a magatama.
    const string Rows = """
        {"constant":[{"n":"merge_params","v":"2,1.02"},{"n":"merge_multi_card","v":"1"},{"n":"merge_multi_card2","v":"1"},
           {"n":"merge_multi_maga","v":"1"},{"n":"merge_multi_maga2","v":"1"},{"n":"pvp_dmg_discount","v":"0.5"},
           {"n":"rp_times_p2","v":"0.6"},
           {"n":"sell_card_r_3","v":"coin[100];gApple[2]"},{"n":"sell_maga_r_3","v":"coin[70]"},{"n":"coins_per_level","v":"10"}],
         "monster":[
           {"descId":"1","type":1,"attr":1,"p":1,"rarity":3,"ml":50,"bhp":1000,"mhp":3000,"ba":2600,"ma":8000,"sid":"1","aids":"1;;9"},
           {"descId":"2","type":1,"attr":1,"p":4,"rarity":3,"ml":3,"bhp":0,"mhp":21,"ba":0,"ma":23,"aids":"2","entanglementIds":["1"]},
           {"descId":"3","type":1,"attr":2,"p":1,"rarity":3,"ml":50,"aids":"2","entanglementIds":["1","2","3"]},
           {"descId":"4","type":1,"attr":1,"p":2,"rarity":3,"ml":50},{"descId":"5","type":3,"attr":1,"rarity":3,"ml":1}],
         "monsterSkill":[{"descId":"1","ie":"ATK<-500,-20>","ts":"enemy","de":"ATK<-110%,-5%,3>","iesub":"HEAL<12.5,9>","tssub":"self_ime",
                          "slv1":100,"slvup":10,"tn":5}],
         "monsterAbility":[{"descId":"1","er":"attack_skill","ts":"enemy;count<1>","de":"STUN<1>","uc":"lv_60"},
                           {"descId":"2","er":"entry","ts":"self_ime","de":"COIN<5%>"}],
         "monsterEntanglement":[{"descId":"1","de":"ATK<10%,1%>","str":100},{"descId":"2","de":"HP<50>;CHIT<5>","ts":"7;1"},
                                {"descId":"3","de":"HP<9000>","ts":"7"}],
         "cardExpLevel":[LEVELS]}
        """;

    public CardTests()
    {
        // Seventy levels of 100 experience each, so level n starts at (n - 1) * 100; the last has
        // -1 because nothing follows it. The column es equals the level, which makes its share in
        // a price easy to spot.
        var levels = Enumerable.Range(1, 70).Select(level => $$"""{"cl":"{{level}}","etn":{{(level == 70 ? -1 : 100)}},"es":{{level}}}""");
        Use(Rows.Replace("LEVELS", string.Join(',', levels)));
    }

    /// <summary>
    /// HP and shown attack lie on a line from level 1 to ml. At level 25 HP is 1000 + 2000 * 24 /
    /// 49 = 1979.6, so 1980. Each exceed raises the limit by 5, so 99 with 6 exceeds is computed at
    /// 50 + 4 * 5 = 70, which gives 3816. The last attack column is a separate number, not the
    /// shown one.
    /// </summary>
    [Theory]
    [InlineData("1", 1, 0, 1000, 2600, 147, 1)]
    [InlineData("1", 25, 0, 1980, 5245, 356, 25)]
    [InlineData("1", 50, 0, 3000, 8000, 549, 50)]
    [InlineData("1", 55, 1, 3204, 8551, 586, 55)] // an exceed carries the line on
    [InlineData("1", 200, 0, 3000, 8000, 549, 50)] // stored as given, computed at the limit
    [InlineData("1", 99, 6, 3816, 10204, 694, 70)] // four exceeds at most
    [InlineData("2", 2, 0, 10, 12, -144, 1)] // 10.5 and 11.5 go to the even neighbour
    public void Numbers_follow_the_level(string kind, int level, int exceed, int hp, int shownAttack, int attack, int skillLevel)
    {
        var card = Card(kind, level, exceed);
        Assert.Equal([level, hp, shownAttack, attack, skillLevel],
            new int[] { card.Level, card.HP, card.SimAttack, card.Attack, card.SkillLevel });
    }

    /// <summary>
    /// 4950 lies inside level 50, which starts at 4900. Without an exceed 50 is the limit and the
    /// surplus is cut to 4900; with one the limit is 55 and all 4950 stay. The largest input
    /// exceeds an int and ends at 69 * 100 = 6900.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(199, 0, 2, 199)]
    [InlineData(4950, 0, 50, 4900)]
    [InlineData(4950, 1, 50, 4950)]
    [InlineData(5_000_000_000, 4, 70, 6900)]
    public void Experience_stops_at_the_start_of_the_last_level(long given, int exceed, int level, long kept)
    {
        var card = Card("1", 0, exceed);
        card.Exp = given;
        Assert.Equal((level, kept), (card.Level, card.Exp));
    }

    /// <summary>
    /// The card's 920 fits (100 + 20 * 10) * 3 + 20: two exceeds make three copies, and the last 20
    /// is es of level 20. Its apples are 2 * 3. The magatama's 71 fits 70 + 1, with no share for
    /// its exceeds.
    /// </summary>
    [Theory]
    [InlineData("1", 20, 2, 920, 6)]
    [InlineData("5", 1, 2, 71, 0)]
    public void The_price(string kind, int level, int exceed, int coins, int apples)
    {
        Card(kind, level, exceed).GetSellPrice(out int coinPrice, out int applePrice);
        Assert.Equal((coins, apples), (coinPrice, applePrice));
    }

    /// <summary>
    /// At level 5 the first value is 500 + 4 * 20 = 580 and the second 110% + 4 * 5% = 130%, shown
    /// as 100%. In PvP the halving comes before that cap, so the text says 65% and not 50%. The
    /// HEAL value stays at 12.5 at level 5 despite its second number.
    /// </summary>
    [Theory]
    [InlineData(1, false, "500 100% 12.5")]
    [InlineData(5, false, "580 100% 12.5")]
    [InlineData(5, true, "290 65% 6.25")]
    public void A_skill_tells_its_numbers(int level, bool isPvp, string text)
    {
        GameConfig.GetSkill("1")!.DescStr = "{value} {delay1} {value2}";
        Assert.Equal(text, Card("1", level).Skill!.GetSkillDesc(null, null, isPvp));
    }

    [Fact]
    public void Slots_strengthen_their_owner_and_savers_lend_abilities()
    {
        var owner = Card("1", 1);
        // 100 is the skill's slv1 and 5 its tn; 260 is a tenth of the shown attack, and 1000 is
        // the HP.
        Assert.Equal((100 * 5 + 260 * 4) * 1000 / 5000, owner.GetStrength());

        MonsterModel saver = Card("2", 1), bound = Card("3", 1), plain = Card("4", 1);
        // The slots are filled out of order to show that the list follows slot numbers, and the
        // fourth card must not turn up in it.
        owner.AddMonsterSlot(plain, 3, true);
        owner.AddMonsterSlot(saver, 1, true);
        owner.AddMonsterSlot(bound, 2, true);
        owner.AddMonsterSlot(Card("2", 1), 4, true);
        owner.UpdateEquipAbility();
        Assert.Equal([saver, bound, plain], owner.GetSlotMosterList());
        // Attack rises by 15% from the Saver and 10% from the bound card, 2600 * 1.25 = 3250, and
        // HP by the flat 50. The closing 250 fits the str of 100, taken one and a half times for
        // the Saver and once for the bound card.
        Assert.Equal([3250, 1050, (500 + 325 * 4) * 1050 / 5000 + 250], new int[] { owner.SimAttack, owner.SimHP, owner.GetStrength() });
        // HP<9000> is missing because its row names 7 and not the owner's kind 1.
        Assert.Equal([15f, 10, 50, 5], owner.GetSlotAblities()!.Select(ability => ability.DelayEffect!.GetDefaultData()!.baseValue));
        Assert.Equal(["1", "2"], owner.GetOpenAbilityList());
        Assert.Equal(["1"], owner.GetTeamAssistantAbilities(false).Select(ability => ability.AbilityID));
        // A clone starts without the slots of its source.
        Assert.Null(owner.Clone().GetSlotList());

        owner.ClearAllSlot();
        Assert.Equal((2600, false, 1), ((int)owner.SimAttack, saver.IsEquiped, owner.GetAbilities(false).Count));
    }

    [Fact]
    public void The_owner_decides_which_abilities_are_open()
    {
        // Level 70 would satisfy lv_60, yet a card made from a record opens nothing until the
        // record's UnlockAbility names the ability.
        var record = MonsterModel.CreateRPCConfigData("1", 70, 4);
        Assert.Empty(MonsterModel.CreateRPCMonster(record).GetOpenAbilityList());
        Assert.Empty(MonsterModel.CreateFullExceedMonsterModel("1", "a").GetAbilities(false));

        record.UnlockAbility = ["1"];
        var handedOut = Assert.Single(MonsterModel.CreateRPCMonster(record).GetAbilities(true));
        // The ability is handed out as an entry one, though its row says attack_skill; the clone
        // for the attack link bears the row's type.
        Assert.Equal((AbilityType.entry, AbilityType.attack_skill), (handedOut.type, handedOut.GetCloneAttackLinkAbility().type));
    }

    /// <summary>
    /// Outside PvP damage stays between 20% and 190% or more, and the shield factor between 25% and
    /// 175%: -95% would leave 50 of 1000, but 200 and 250 remain. In PvP the floor is 40% for both,
    /// and +60% passes in full.
    /// </summary>
    [Theory]
    [InlineData(false, -95, 200, 250)]
    [InlineData(false, 90, 1900, 1750)]
    [InlineData(true, -95, 400, 400)]
    [InlineData(true, 60, 1600, 1600)]
    public void Modifiers_keep_their_limits(bool isPvp, float percent, float dealt, float taken)
    {
        var stat = new MonsterStat();
        stat.InitStat(Card("1", 1), isPvp);
        var change = StatModify.Create(ModifyType.MOFIFY_PERCENT, percent);
        stat.DamageModifer.AddModify(change);
        stat.ShieldModifer.AddModify(change);
        Assert.Equal((dealt, taken), (stat.DoDamageModify(1000), stat.DoShieldModify(1000)));
    }

    static MonsterModel Card(string kind, int level, int exceed = 0)
    {
        var card = MonsterModel.Create(kind, MonsterOwnerType.Monster);
        // A fresh Id keeps two cards of the same kind apart.
        card.Id = Guid.NewGuid().ToString();
        card.SetLevelData(level, exceed);
        return card;
    }
}
