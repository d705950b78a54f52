using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>What a battle of waves brings in: its bonus and drops are drawn at the start, and paid with the prize of a victory.</summary>
public sealed class Spoils(GameTables tables, Chance chance, Drops drops, Rewards rewards, Levels levels, Bags bags)
{
    const int BonusPercent = 50, FriendPointsPerHelper = 10;

    /// <summary>Sets <see cref="OpenBattle.BonusId"/> and <see cref="OpenBattle.Booty"/>.</summary>
    /// <param name="above">The client's word that the whole team has the better of the boss's attribute.</param>
    public void Draw(Account player, OpenBattle battle, IEnumerable<IWaveConfig> waves, bool above, string bossId)
    {
        if (above && Outmatches(Battles.Team(player, battle.Type, battle.Team), bossId) && chance.Percent(BonusPercent))
            battle.BonusId = chance.Pick([.. tables.RandomRaceOverBonusMap.allValue], bonus => bonus.Weight).DescId;
        battle.Booty = drops.Draw(waves, Factor(battle, RaceOverBonusType.RandomBonusItemDrop, DelayEffectType.ITEM), battle.Times);
    }

    /// <summary>Coins and experience grow by a third with each star. A helper brings friend points.</summary>
    /// <param name="extra">A reward text that is paid once as it stands, such as that of a first victory.</param>
    public PveFinish Pay(
        Account player, OpenBattle battle, int coin, int exp, int stars, Dictionary<string, List<string>> skillKills, string extra = "",
        ChangeReason reason = ChangeReason.PveBattleReward)
    {
        int Earned(int amount, double factor) => (int)(amount * (Battles.AllStars + stars) / Battles.AllStars * factor) * battle.Times;

        int coins = Earned(coin, Factor(battle, RaceOverBonusType.RandomBonusCoins, DelayEffectType.COIN));
        int xp = Earned(exp, Factor(battle, RaceOverBonusType.RandomBonusExp, DelayEffectType.EXP));
        int friendPoints = battle.HelperId == "" ? 0 : FriendPointsPerHelper * battle.Times;
        bool doubled = battle.Perks.TryGetValue(DelayEffectType.ITEM_DOUBLE, out float percent) && chance.Percent(percent);
        var won = new Rpc.BattleReward
        {
            RewardChange = rewards.Grant(player, $"coin[{coins}];xp[{xp}];freeSummonPt[{friendPoints}];{extra}", reason),
            DropChange = rewards.Grant(player, battle.Booty.Collect(skillKills), reason, battle.Times * (doubled ? 2 : 1)),
        };
        return new() { RewardsInfo = won, ExpChangeSummaryView = levels.Summary(player) };
    }

    double Factor(OpenBattle battle, RaceOverBonusType type, DelayEffectType perk)
    {
        var bonus = tables.RandomRaceOverBonusMap.findById(battle.BonusId);
        double factor = 1 + battle.Perks.GetValueOrDefault(perk) / 100.0;
        return bonus?.Type == type ? factor + bonus.Value : factor;
    }

    bool Outmatches(List<Monster> team, string bossId) =>
        tables.MonsterMap.findById(bossId) is { } boss && team.All(card => CardRules.CompareAttributes(bags.Kind(card.DescId!).Attr, boss.Attr) > 0);
}
