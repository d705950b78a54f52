namespace Pembra;

/// <summary>The last word on a lost battle: what would have helped most, and the way there.</summary>
public static class DefeatAdvice
{
    // Whoever is much weaker than the leader would lose more than the attribute wins.
    const float LeastShareOfLeader = 0.6f;

    public static GenericDialog Open(BattleData battle, Action leave)
    {
        var team = FTUEManager.IsNewUser ? [] : Player.Instance.Team.GetTeam(battle.CurrentTeamNo, TeamType.pve, isClone: false);
        if (Hungry(team) is { } pupil)
        {
            return Notices.Insistent("battle_lose_title", "battle_lose_feed", "btn_ok", "btn_merge")
                .SetLocReplacements(new() { ["monster"] = LocManager.MonsterName(pupil.DescId) })
                .SetButtonCallbacks(leave, () =>
                {
                    leave();
                    MonsterMergeScreen.Show(pupil);
                });
        }
        if (BetterLeader(team, battle) is { } leader)
        {
            return Notices.Insistent("battle_lose_title", "battle_lose_lead", "btn_ok").SetButtonCallbacks(leave).SetLocReplacements(new()
            {
                ["monster"] = LocManager.MonsterName(leader.DescId),
                ["boss"] = LocManager.MonsterName(battle.BossID!),
            });
        }
        return Notices.Insistent("battle_lose_title", "battle_lose_message", "btn_ok").SetButtonCallbacks(leave);
    }

    /// <summary>The most promising member for whom there are magatamas left.</summary>
    static MonsterModel? Hungry(List<MonsterModel> team)
    {
        var food = MonsterCache.Instance.MagatamasList.FindAll(magatama => !magatama.Config.IsExceedCard());
        return team.Where(member => !member.IsCardReachLevelLimit() && food.Exists(magatama => MergeRules.Feeds(member.Config, magatama.Config)))
            .OrderByDescending(member => member.Rarity).ThenBy(member => member.Level).FirstOrDefault();
    }

    /// <summary>The strongest whose attribute beats the boss's; none when the leader's does already.</summary>
    static MonsterModel? BetterLeader(List<MonsterModel> team, BattleData battle)
    {
        if (team is not [var leader, ..] || !battle.CanUseRaceOver() || GameConfig.GetMonster(battle.BossID ?? "") is not { } boss) return null;
        return Beats(leader) ? null : MonsterCache.Instance.MonstersList
            .Where(card => Beats(card) && !card.IsSaverType && card.GetStrength() >= LeastShareOfLeader * leader.GetStrength())
            .MaxBy(card => card.GetStrength());

        bool Beats(MonsterModel card) => MonsterManager.CompareMonsterType(card.Attribute, (MonsterAttribute)boss.Attr) > 0;
    }
}
