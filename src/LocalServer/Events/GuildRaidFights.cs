using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Picks a player's raid team and fights its battles. It books nothing.</summary>
public sealed class GuildRaidFights(GameTables tables, Chance chance, Bags bags)
{
    const int MostCards = 7, EnergyPerCard = 2;
    const int Rounds = 5, FewestStrikers = 2, MostStrikers = 4;
    const int CriticalFactor = 2, BossCriticalPercent = 10;

    public sealed record Fighter(string Id, int Attack, int Hp, double CriticalPercent);

    /// <summary>The captain, then the player's hardest hitters. Savers don't fight.</summary>
    public List<Fighter> TeamOf(Account player) =>
    [
        .. player.Cards.Values.Where(card => Fights(bags.Kind(card.DescId!))).Select(Enlist)
            .OrderByDescending(fighter => (fighter.Id == player.AvatarCardId, fighter.Attack)).Take(MostCards),
    ];

    public int CostOf(List<Fighter> team) => Math.Clamp(EnergyPerCard * team.Count, tables.Const.EventTeamMinEnergy, tables.Const.EventTeamMaxEnergy);

    /// <summary>
    /// In each round the captain strikes with the next few in the queue, who then go to its end, as the client's row shows them. The boss
    /// answers while it stands. The last blow is booked with no more than the boss had left.
    /// </summary>
    public GuildRaidTapBoss Fight(List<Fighter> team, GuildRaidBossConfig boss, int bossHp)
    {
        var queue = new Queue<Fighter>(team.Skip(1));
        int teamHp = team.Sum(fighter => fighter.Hp);
        int teamLeft = teamHp;
        int bossLeft = bossHp;
        List<GuildRaidTapBossStep> steps = [];
        while (steps.Count < Rounds && teamLeft > 0 && bossLeft > 0)
        {
            var step = new GuildRaidTapBossStep { Team = [] };
            int strikers = Math.Min(team.Count, chance.Range(FewestStrikers, MostStrikers + 1));
            while (step.Team.Count < strikers && bossLeft > 0)
            {
                var striker = step.Team is [] ? team[0] : NextOf(queue);
                var blow = Blow(striker.Attack, striker.CriticalPercent);
                blow.Id = striker.Id;
                blow.Hurt = Math.Min(blow.Hurt, bossLeft);
                bossLeft -= blow.Hurt;
                step.Team.Add(blow);
            }
            if (bossLeft > 0) step.Boss = Blow(boss.Attack, BossCriticalPercent);
            teamLeft -= step.Boss?.Hurt ?? 0;
            steps.Add(step);
        }
        return new()
        {
            Team = team.ConvertAll(fighter => fighter.Id),
            TeamHp = teamHp,
            BossLevel = ConfigNumber.Parse(boss.DescId),
            BossHp = bossHp,
            BossState = bossLeft > 0 ? RaidBossState.Living : RaidBossState.Killed,
            TeamHurt2Boss = bossHp - bossLeft,
            TapBossSteps = steps,
        };
    }

    static bool Fights(MonsterConfig kind) => !kind.IsMaga() && kind.Profession != Profession.Saver;

    static Fighter NextOf(Queue<Fighter> queue)
    {
        var next = queue.Dequeue();
        queue.Enqueue(next);
        return next;
    }

    Fighter Enlist(Monster card)
    {
        var kind = bags.Kind(card.DescId!);
        var level = bags.Level(card);
        return new(
            card.Id!, CardRules.AtLevel(kind.BaseAtk, kind.MaxAtk, level, kind.MaxLevel),
            CardRules.AtLevel(kind.BaseHp, kind.MaxHp, level, kind.MaxLevel), kind.Chit / 100.0);
    }

    GuildRaidTapBossStepDetail Blow(int attack, double criticalPercent)
    {
        bool isCritical = chance.Percent(criticalPercent);
        int hurt = attack * chance.Range(90, 111) / 100;
        if (isCritical) hurt *= CriticalFactor;
        return new() { Chit = isCritical, Hurt = Math.Max(1, hurt) };
    }
}
