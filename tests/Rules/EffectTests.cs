using Side = Pembra.TargetStragetyData.TargetSide;

namespace Pembra.Tests;

public class EffectTests
{
    [Theory]
    [InlineData("ATK<120,12>", 168, 0, false, false)]
    [InlineData("SPD<-20%,-1%,10>", -24, 0, true, true)]
    [InlineData("ATK<10,5%>", 30, 0, true, false)]
    [InlineData("ATK<10,5,3%>", 30, 0, false, true)]
    [InlineData("BURN< 30 ,2,6,9,x>", 38, 9, false, true)]
    [InlineData("ATK<1e1>abc", 10, 0, false, false)]
    [InlineData("ATK", 0, 0, false, false)]
    public void An_item_at_level_five(string text, float value, float fourth, bool isPercent, bool isTimed)
    {
        var item = EffectTypeItemData.parseItem(text);
        item.level = 5;
        Assert.Equal((value, fourth, isPercent, isTimed), (item.GetValue(), item.exValue, item.isPercent, item.timeBase));
    }

    [Fact]
    public void Every_effect_is_known_by_its_word_and_other_words_are_dropped()
    {
        var immediate = ImmeidateEffectData.parse("ATK;HEAL;atk;ENERGY;;VAMP;ERASE_BUFF;ERASE_DEBUFF;NONE")!;
        Assert.Equal([1, 2, 3, 4, 5, 6], immediate.Values.Select(item => item.type));

        var delayed = DelayEffectData.parse(
            "ATK;SHIELD;SPD;CHIT;DEFENSE;POISON;BURN;HEAL;HEAL_DOT;STUN;FROZEN;SILENCE;STONE;DISAPPEAR;SLEEP;NUMB;IMMUNE;VAMP;" +
            "REVENGE;BURST;RESPAWN;RESIST;HIT<60,2>;HP;CHIT_ATK;SKILL_ATK;LEVEL;SKILLPTS_CD;ITEM;COIN;NORM_ATK;EXP;TIME;" +
            "SKILL_TIME;ITEM_DOUBLE;HPP_IN", "entry", true)!;
        int[] numbers = [1, 2, 3, 4, 5, 10, 11, 12, 13, .. Enumerable.Range(20, 7),
            .. Enumerable.Range(30, 6), .. Enumerable.Range(100, 12), 201];
        Assert.Equal(numbers, delayed.Values.Select(item => item.type));
        Assert.Equal(5, delayed.Values.Count(item => item.attrRang == "entry"));

        delayed.SetLevel(2);
        Assert.Equal((62, true), (delayed.GetHitData(false), delayed.IsControlDebuffType));
        Assert.Equal(100, DelayEffectData.parse("", "", false)!.GetHitData(false));
        Assert.Null(DelayEffectData.parse("NONE", "", false));
    }

    [Theory]
    [InlineData("self_ime;enemy", Side.SELF_ONLY, 0, null)]
    [InlineData("current_target", Side.ENEMY, 1, null)]
    [InlineData("self_id<13>", Side.SELF, 1, null)]
    [InlineData("enemy_id<20003>;count<4>", Side.ENEMY, 1, null)]
    [InlineData("Enemy;Count<3>;MIN_HP", Side.ENEMY, 3, 7)]
    [InlineData("self;max_hp", Side.SELF, 1, 8)]
    [InlineData("self;type<1,2>;min_hpp", Side.SELF, 1, 9)]
    [InlineData("max_hpp;min_atk;max_atk;min_spd;max_spd;hp", Side.ENEMY, 1, 10)]
    [InlineData("random;count<2>", Side.ENEMY, 2, 4)]
    [InlineData("prof<1>", Side.ENEMY, 1, 18)]
    [InlineData("leader;monster<1001,abc>;enemy", Side.ENEMY, 1, 20)]
    [InlineData("min_hp;leader", Side.ENEMY, 1, 21)]
    [InlineData("self;max_hp;row;range<3.5>", Side.SELF, 1, 51)]
    [InlineData("leader;row", Side.ENEMY, 1, 52)]
    [InlineData("row;range_front<2>", Side.ENEMY, 1, 53)]
    [InlineData("enemy", Side.ENEMY, 1, null)]
    [InlineData("enemy;", Side.ENEMY, 1, 0)]
    [InlineData("", Side.ENEMY, 1, 0)]
    public void A_target_rule_gives_side_count_and_filter(string text, Side side, int count, int? filter)
    {
        var rule = TargetStragetyData.parse(text);
        Assert.Equal((side, count, filter), (rule.Target, rule.Count, rule.FilterData?.type));
    }

    [Theory]
    [InlineData(null, 1)]
    [InlineData("count<10", 6)]
    [InlineData("self;count>1<", 13)]
    [InlineData("count<>", 7)]
    [InlineData("self;type<1,>", 13)]
    [InlineData("count<NaN>", 7)]
    [InlineData("self;count<1>;self", 15)]
    [InlineData("enemy;;", 8)]
    public void A_mistake_names_its_column(string? text, int column) =>
        Assert.Equal(column, Assert.Throws<EffectFormatException>(() => TargetStragetyData.parse(text)).Column);

    [Theory]
    [InlineData("AND(1,2)", "1", false)]
    [InlineData("AND(1,2)", "2,1,7", true)]
    [InlineData("OR(1,2)", "2", true)]
    [InlineData("OR()", "1", false)]
    [InlineData("AND()", "1", true)]
    [InlineData("XOR(1)", "1", null)]
    public void An_ability_may_need_team_mates(string condition, string team, bool? isMet) =>
        Assert.Equal(isMet, AbilityMonsterActiveModel.Create(condition)?.IsAbilityActive([.. team.Split(',')]));

    [Theory]
    [InlineData("item_101[ 3 ]]", RewardType.Item, "101", 3)]
    [InlineData("monster_13", RewardType.Monster, "13", 1)]
    [InlineData("gApple[5]", RewardType.GoldApple, "gApple", 5)]
    [InlineData("Coin_b_c[2]", RewardType.None, "b", 2)]
    [InlineData("", RewardType.None, "", 1)]
    [InlineData("item_101[]", null, null, null)]
    public void A_reward_text(string text, RewardType? type, string? item, int? count)
    {
        var reward = BattleReward.Parse(text);
        Assert.Equal((type, item, count), (reward?.Type, reward?.RewardItem, reward?.RewardCount));
    }
}
