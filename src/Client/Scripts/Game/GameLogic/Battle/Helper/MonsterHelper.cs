namespace Pembra;

/// <summary>What a team gains from sharing its leader's attribute.</summary>
public static class MonsterHelper
{
    /// <summary>In percent: the damage won against a boss whose attribute the leader's beats, or lost against one that beats it.</summary>
    public static float CaucalRaceOverTeamBonus(int teamNo, List<MonsterModel> team)
    {
        if (team is not [var leader, ..]) return 0;

        int members = team.Skip(1).Count(SharesAttribute);
        int assistants = Line(teamNo, TeamType.pveSub).Count(SharesAttribute);
        return GameConst.RaceAboveLeader + members * GameConst.RaceAboveMember + assistants * GameConst.RaceAboveAssitant;

        bool SharesAttribute(MonsterModel member) => member.Attribute == leader.Attribute;
    }

    public static bool IsPureTeam(int teamNo) => IsPureTeamList(Line(teamNo, TeamType.pve));

    public static bool IsPureTeamList(List<MonsterModel> team) =>
        team.Count > 0 && team.TrueForAll(member => member.Attribute == team[0].Attribute);

    static List<MonsterModel> Line(int teamNo, TeamType type) =>
        Player.Exists ? Player.Instance.Team.GetTeam(teamNo, type, isClone: false) : [];
}
