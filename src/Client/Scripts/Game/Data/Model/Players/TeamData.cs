/*
 * Stores the player's PvE and PvP teams as lists of card ids by team number, with the assistants
 * of a team under the same number in a second dictionary. Lookups that return cards resolve the
 * ids through MonsterCache at each call and skip those it doesn't find, while GetTeamIDs and the
 * sets return the ids as stored. Strengths are worked out from those cards and sent by
 * updateSTRToServer, which CheckPlayerTeamSTRUpdate calls when one of the given cards is in a
 * team. InitPvPTeam picks and registers the first PvP teams.
 */
using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>Each team has a main line, led by its first card, and a line of assistants.</summary>
public enum TeamType { pve, pveSub, pvp, pvpSub }

/// <summary>The player's teams as card ids; a card that has left the collection drops out of every answer.</summary>
public class TeamData
{
    public const int pveTeamCount = 5;
    /// <summary>Team 0 attacks, team 1 defends.</summary>
    public const int pvpTeamCount = 2;
    const int PvpMainPlaces = 5;
    const int PvpAssistantPlaces = 3;

    readonly Dictionary<int, List<string>> pveTeam = [], pveSubTeam = [], pvpTeam = [], pvpSubTeam = [];
    readonly Dictionary<int, string> pveTeamName = [], pvpTeamName = [];

    public bool UseNewStrCalMethod { get; set; }

    /// <summary>
    /// Hands out the stored dictionary itself, so a write to the result changes the team.
    /// </summary>
    public Dictionary<int, List<string>> getTeam(TeamType tt) => tt switch
    {
        TeamType.pve => pveTeam,
        TeamType.pveSub => pveSubTeam,
        TeamType.pvp => pvpTeam,
        TeamType.pvpSub => pvpSubTeam,
        _ => [],
    };

    public void UpdateTeam(Dictionary<int, List<string>>? data, TeamType tt)
    {
        if (data == null) return;

        var teams = getTeam(tt);
        // Replaces the whole set: a team number missing from the data is gone afterwards. The data
        // must not be the dictionary getTeam returned, as this would empty it before the copy.
        teams.Clear();
        foreach (var (no, ids) in data) teams[no] = ids;
    }

    /// <summary>Ids of cards that are gone are dropped from the caller's list too.</summary>
    public void UpdateTeamByNo(int no, List<string> data, TeamType tt)
    {
        data.RemoveAll(id => MonsterCache.Get(id) == null);
        // Stored as a copy, so a later edit of the caller's list doesn't reach the team.
        getTeam(tt)[no] = [.. data];
    }

    public void UpdateTeamName(Dictionary<int, string>? data, bool isPVE)
    {
        if (data == null) return;

        for (int no = 0; no < (isPVE ? pveTeamCount : pvpTeamCount); no++)
        {
            // A number without a name loses its old one, and GetTeamName falls back to the label,
            // "team1_label" for PvE team 0.
            if (data.TryGetValue(no, out string? name)) UpdateTeamNameByNo(no, name, isPVE);
            else Names(isPVE).Remove(no);
        }
    }

    public void UpdateTeamNameByNo(int no, string data, bool isPVE) => Names(isPVE)[no] = data;

    public string GetTeamName(int no, bool isPVE) =>
        Names(isPVE).GetValueOrDefault(no) ?? VLoc.T("dialog", isPVE ? $"team{no + 1}_label" : $"pvp_team{no + 1}_label");

    public List<string> GetTeamIDs(int no, TeamType tt) => [.. getTeam(tt).GetValueOrDefault(no) ?? []];

    public List<MonsterModel> GetTeam(int no, TeamType tt, bool isClone)
    {
        var cards = GetTeamsModel(GetTeamIDs(no, tt), isClone: false);
        // These copies don't go through CloneBattleSlotFromCache, unlike those GetTeamsModel
        // makes.
        return isClone ? cards.ConvertAll(card => card.Clone()) : cards;
    }

    /// <param name="isClone">Copies, each with copies of its slots.</param>
    public List<MonsterModel> GetTeamsModel(List<string> ids, bool isClone)
    {
        // OfType drops the nulls of cards that weren't found and keeps the order, on which the
        // leader depends.
        var cards = ids.Select(MonsterCache.Get).OfType<MonsterModel>().ToList();
        if (!isClone) return cards;

        var copies = cards.ConvertAll(card => card.Clone());
        foreach (var copy in copies) copy.CloneBattleSlotFromCache();
        return copies;
    }

    public List<string> GetTeamAllDesID(int no, bool isPve) => Kinds(MainLine(no, isPve), Assistants(no, isPve));

    /// <summary>
    /// The first card still found leads, so when the first id has no card the second one moves up.
    /// </summary>
    public MonsterModel? GetTeamLeader(int no, TeamType tt) => GetTeam(no, tt, isClone: false).FirstOrDefault();

    public bool IsTeamLeader(int no, string monsterId, TeamType tt) => GetTeamLeader(no, tt) is { } leader && leader.Id == monsterId;

    public bool HasPvPTeam() => GetTeamLeader(0, TeamType.pvp) != null;

    public HashSet<string> GetTeamSet(TeamType tt) => Members(tt);

    public HashSet<string> GetTeamSet() => Members(Enum.GetValues<TeamType>());

    public HashSet<string> GetPvpTeamSet() => Members(TeamType.pvp, TeamType.pvpSub);

    public HashSet<string> GetMainTeamSet() => Members(TeamType.pve, TeamType.pvp);

    public HashSet<string> GetSubTeamSet() => Members(TeamType.pveSub, TeamType.pvpSub);

    public bool IsTeamMember(string id) => GetTeamSet().Contains(id);

    public bool IsInPvpTeam(string id) => GetPvpTeamSet().Contains(id);

    public int GetTeamEnergyCost(int no, TeamType tt, bool isMultiAtk) => CardRules.TeamEnergyCost(
        GetTeam(no, tt, isClone: false).Sum(card => card.GetEnergyCost()),
        GameConst.EventTeamMinEnergy, GameConst.EventTeamMaxEnergy, isMultiAtk);

    /// <summary>Assistants count only by their abilities.</summary>
    public int GetTeamSTR(List<MonsterModel> teamList, List<MonsterModel> subList)
    {
        // Both lines go into the kinds, because the abilities of main cards and assistants are
        // valued against the whole team.
        var kinds = Kinds(teamList, subList);
        return teamList.Sum(card => card.GetStrength() + AbilityActionHelper.CalculMonsterAbilitySTR(card, kinds))
            + subList.Sum(card => AbilityActionHelper.CalculAssistantAbilitySTR(card, card.GetTeamAssistantAbilities(true), kinds));
    }

    public int GetTeamSTRByNo(int teamNo, bool isPve) => GetTeamSTR(MainLine(teamNo, isPve), Assistants(teamNo, isPve));

    public int GetPlayerTeamSTR() => GetTeamSTRByNo(0, isPve: true);

    /// <summary>
    /// On a tie the lowest number wins, so team 0 is the answer when all teams are empty.
    /// </summary>
    public int GetTopSTRPvETeamNo() => Enumerable.Range(0, pveTeamCount).MaxBy(no => GetTeamSTRByNo(no, isPve: true));

    /// <summary>
    /// Keeps the first card of each kind, so the order of the input decides which one stays.
    /// </summary>
    public List<MonsterModel> filterSameDescId(List<MonsterModel> models) => [.. models.DistinctBy(card => card.DescId)];

    public void CheckPlayerTeamSTRUpdate(string id, Action? callback) => CheckPlayerTeamSTRUpdate([id], callback);

    public void CheckPlayerTeamSTRUpdate(List<string> ids, Action? callback)
    {
        if (GetTeamSet().Overlaps(ids)) updateSTRToServer(callback);
        else callback?.Invoke();
    }

    /// <summary>Calls back whatever the answer: nothing the player does waits on this report.</summary>
    public void updateSTRToServer(Action? callback)
    {
        var strengths = new Dictionary<string, object?> { [UpdateStr_Param_str] = GetPlayerTeamSTR() };
        // Attack and defence strengths are sent just when PvP team 0 has a leader.
        if (HasPvPTeam())
        {
            strengths[UpdateStr_Param_atkStr] = GetTeamSTRByNo(0, isPve: false);
            strengths[UpdateStr_Param_defStr] = GetTeamSTRByNo(1, isPve: false);
        }
        JRPC.Call(UpdateStr_MethodName, strengths, (_, _) => callback?.Invoke(), lockScreen: true);
    }

    /// <summary>Gives a player without PvP teams two of their strongest cards. A failed call doesn't call back.</summary>
    public void InitPvPTeam(Action? callback)
    {
        if (HasPvPTeam())
        {
            callback?.Invoke();
            return;
        }

        var eligible = MonsterCache.Instance.MonstersList
            .Where(card => !card.IsEquiped && !card.IsSaverType && card.Level >= GameConst.PvpMinCardLevelInTeam);
        // Sorted before the duplicates go, so the strongest card of each kind is kept.
        var best = filterSameDescId([.. eligible.OrderByDescending(card => card.GetStrength())]).ConvertAll(card => card.Id);
        List<string> main = best.Count > 0 ? [.. best.Take(PvpMainPlaces)] : [Player.Instance.CaptainMonsterId];
        // With seven kinds to choose from, five form the main line and two remain as assistants;
        // the attack team takes the first of them and the defence team both.
        List<string> assistants = [.. best.Skip(PvpMainPlaces).Take(PvpAssistantPlaces)];
        // Both teams get the same cards but separate lists, because UpdateTeam stores a list
        // without copying it and an edit in place would otherwise change both teams.
        Dictionary<int, List<string>> parties = new() { [0] = [.. main], [1] = main };
        Dictionary<int, List<string>> backs = new() { [0] = [.. assistants.Take(1)], [1] = assistants };
        // Worked out from the chosen ids, as GetTeamSTRByNo reads stored teams and these are
        // stored after the server has answered.
        var strengths = parties.Keys.ToDictionary(no => no,
            no => GetTeamSTR(GetTeamsModel(parties[no], true), GetTeamsModel(backs[no], true)));

        JRPC.Request(UpdatePartyAll_MethodName, new()
        {
            [UpdatePartyAll_Param_pvpParties] = parties,
            [UpdatePartyAll_Param_pvpBacks] = backs,
            [UpdatePartyAll_Param_pvpStr] = strengths,
        }, _ =>
        {
            UpdateTeam(parties, TeamType.pvp);
            UpdateTeam(backs, TeamType.pvpSub);
            callback?.Invoke();
        });
    }

    static List<string> Kinds(List<MonsterModel> main, List<MonsterModel> assistants) =>
        [.. main.Concat(assistants).Select(card => card.DescId)];

    Dictionary<int, string> Names(bool isPve) => isPve ? pveTeamName : pvpTeamName;

    List<MonsterModel> MainLine(int no, bool isPve) => GetTeam(no, isPve ? TeamType.pve : TeamType.pvp, isClone: false);

    List<MonsterModel> Assistants(int no, bool isPve) => GetTeam(no, isPve ? TeamType.pveSub : TeamType.pvpSub, isClone: false);

    /// <summary>
    /// A card in several teams appears once, and empty ids are left out.
    /// </summary>
    HashSet<string> Members(params TeamType[] types) =>
        [.. types.SelectMany(type => getTeam(type).Values).SelectMany(ids => ids).Where(id => !string.IsNullOrEmpty(id))];
}
