using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The attacks of simulated players. They have no client to fight in, so strength and luck decide, and the log is made up.</summary>
sealed class Challengers(People people, Duels duels, Standings standings, Bags bags, Sayings sayings, Chance chance)
{
    const int Steepness = 6; // a tenth more strength wins about two duels in three
    const int CriticalPercent = 25;

    /// <summary>False when the player can't be challenged now.</summary>
    /// <param name="attackerWins">Left out, the teams decide.</param>
    public bool Attack(Account player, bool? attackerWins = null)
    {
        int defence = standings.Defence(player);
        var rivals = defence == 0 ? [] : duels.Rivals(defence, [player.Id], among: "IsSimulated AND Defence > 0");
        if (rivals.Count == 0) return false;

        var rival = chance.Pick(rivals, rival => people.Find(rival.Id)?.Habit == Habit.Duellist ? 4 : 1);
        return people.Act(rival.Id, person =>
        {
            string key = duels.StartDirectBattle(person, player.Id).Key!;
            double edge = Math.Pow((double)standings.Attack(person) / defence, Steepness);
            bool won = attackerWins ?? chance.Percent(100 * edge / (1 + edge));
            var log = Imagine(Battles.Team(person, BattleType.PVP, Standings.AttackTeam),
                Battles.Team(player, BattleType.PVP, Standings.Defenders(player)), won);
            person.Battle!.StartedAtMilliseconds -= (long)(log.battleTime * 1000);

            string declaration = sayings.Text(player.Language, chance.Pick(sayings.Keys("duel_declaration_")));
            duels.FinishDirectBattle(person, key, won ? BattleResultType.Win : BattleResultType.Lose, declaration, Json.Write(log));
        });
    }

    // All losers fall, and some winners before the last of them; each fall follows a skill or two of the other side.
    PVPStatsData Imagine(List<Monster> attackers, List<Monster> defenders, bool won)
    {
        var (winners, losers) = won ? (attackers, defenders) : (defenders, attackers);
        var lastLoser = chance.Pick(losers);
        var fallenWinners = chance.Shuffled(winners).Take(chance.Range(0, winners.Count));
        List<Monster> falls = [.. chance.Shuffled(losers.Where(card => card != lastLoser).Concat(fallenWinners)), lastLoser];

        var log = new PVPStatsData();
        HashSet<Monster> fallen = [];
        int milliseconds = 5000;
        foreach (var victim in falls)
        {
            var strikers = (attackers.Contains(victim) ? defenders : attackers).FindAll(card => !fallen.Contains(card));
            foreach (var striker in chance.Shuffled(strikers).Take(chance.Range(1, 3))) Note(striker, isSkill: true);
            Note(victim, isSkill: false);
            fallen.Add(victim);
        }
        log.battleTime = milliseconds / 1000f;
        log.monsterNum = winners.Count(card => !fallen.Contains(card));
        log.attackMonster = attackers.ConvertAll(AtTheEnd);
        log.defenseMonster = defenders.ConvertAll(AtTheEnd);
        return log;

        void Note(Monster card, bool isSkill)
        {
            milliseconds += chance.Range(800, 4000);
            log.BattleLog.Add(new()
            {
                time = milliseconds / 1000f,
                MonsterData = $"{new LoggedUnit(card.DescId!, attackers.Contains(card), bags.Level(card), card.ExceedTime)}",
                skill = isSkill ? 1 : 0,
                chit = isSkill && chance.Percent(CriticalPercent) ? 1 : 0,
            });
        }

        string AtTheEnd(Monster card) =>
            $"{new LoggedMember(card.DescId!, bags.Level(card), card.ExceedTime, fallen.Contains(card) ? 0 : chance.Range(8, 90))}";
    }
}
