/*
 * Describes to the monster picker which place is being filled and who stands where on the page.
 * For takes this from the page as it is edited, saved or not, and copies the ids into new sets, so
 * the picker can change them without touching the page.
 */
namespace Pembra;

/// <summary>The place that a member is chosen for, and who is in the team already.</summary>
public class TeamMemberSelectModel
{
    public TeamMemberSelectScreen.SelectType SelectType { get; init; }

    /// <summary>The place's occupant, if it has one.</summary>
    public Dictionary<string, MonsterModel> PreselectMonsters { get; init; } = [];

    /// <summary>Everybody else on the page.</summary>
    public HashSet<string> TeamMonsters { get; init; } = [];
    /// <summary>
    /// Unlike TeamMonsters, this and the set of backs include the occupant.
    /// </summary>
    public HashSet<string> MainTeamMonsters { get; init; } = [];
    public HashSet<string> SubTeamMonsters { get; init; } = [];
    public MonsterModel? TeamLeader { get; init; }
    public BattleKind ViewType { get; init; } = TeamsViewType.PVE;

    /// <summary>
    /// For a team of A and B with C in the back, place 1 of the main line gives B as preselected, A
    /// and C as TeamMonsters, A and B as the main set and C as the sub set.
    /// </summary>
    public static TeamMemberSelectModel For(TeamItemRenderModel page, int place, bool isSub)
    {
        // Null for a place beyond the last member; everybody then counts as somebody else.
        var occupant = page.Line(isSub).ElementAtOrDefault(place);
        return new()
        {
            SelectType = place == 0 && !isSub
                ? TeamMemberSelectScreen.SelectType.SelectLeader
                : TeamMemberSelectScreen.SelectType.SelectMember,
            PreselectMonsters = occupant == null ? [] : new() { [occupant.Id] = occupant },
            TeamMonsters = [.. page.Members.Where(member => member != occupant).Select(member => member.Id)],
            MainTeamMonsters = [.. page.CurrentTeam.Select(member => member.Id)],
            SubTeamMonsters = [.. page.CurrentSubTeam.Select(member => member.Id)],
            TeamLeader = page.Leader,
            ViewType = page.ViewType,
        };
    }
}
