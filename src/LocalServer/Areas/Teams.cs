/*
 * Saves the player's teams, their names and the captain. UpdatePartyAll is the main path: Checked
 * turns the request's dictionaries into Team records and tests their places, cards and levels, and
 * only then is anything written to the account. The same rule against Savers holds for team
 * members and for the captain. The tutorial saves its first team through UpdatePartyAll too.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Who fights together, what the teams are called, and who stands for the player as captain.</summary>
sealed class Teams(GameTables tables, Bags bags, Deeds deeds)
{
    const int PvePlaces = 4; // the helper is the fifth
    const int PvpPlaces = 5;
    const int BackPlaces = 3, AttackBackPlaces = 1;
    const int LongestStoredName = 64; // with the blanks around it

    /// <summary>Only the teams that are named change.</summary>
    [Method(Methods.User.UpdatePartyAll_MethodName)]
    public void UpdatePartyAll(
        Account player, Dictionary<int, List<string>>? parties, Dictionary<int, List<string>>? backs,
        Dictionary<int, List<string>>? pvpParties, Dictionary<int, List<string>>? pvpBacks, Dictionary<int, int>? pvpStr, int? str)
    {
        // Both kinds of team and the strengths are checked in full before the first assignment, so
        // a refused request leaves the teams as they were. A missing dictionary counts as one that
        // names no team.
        var pve = Checked(player, parties ?? [], backs ?? [], isPvp: false);
        var pvp = Checked(player, pvpParties ?? [], pvpBacks ?? [], isPvp: true);
        pvpStr ??= [];
        // A null str passes, since a comparison with null is false.
        if (str < 0 || pvpStr.Values.Any(strength => strength < 0)) throw Impossible("a strength below 0");

        foreach (var team in pve)
        {
            player.Parties[team.No] = team.Main;
            player.Backs[team.No] = team.Backs;
        }
        foreach (var team in pvp)
        {
            player.PvpParties[team.No] = team.Main;
            player.PvpBacks[team.No] = team.Backs;
        }

        // A card that now fights in one of the saved teams can't stay entangled, so its id is
        // taken out of the list of whichever card holds it.
        HashSet<string> members = [.. pve.Concat(pvp).SelectMany(team => team.Members)];
        foreach (var owner in player.Cards.Values) owner.Entanglements?.RemoveAll(members.Contains);

        // A strength that wasn't sent keeps its old value, and pvpStr is read for the attack and
        // defence teams only.
        player.Strength = str ?? player.Strength;
        player.AttackStrength = pvpStr.GetValueOrDefault(Standings.AttackTeam, player.AttackStrength);
        player.DefenceStrength = pvpStr.GetValueOrDefault(Standings.DefenceTeam, player.DefenceStrength);
        deeds.Tell(player, Deed.TeamSaved);
    }

    [Method(Methods.User.UpdatePartyName_MethodName)]
    public void UpdatePartyName(Account player, string name, int index, bool isPvp = false)
    {
        CheckNumber(index, isPvp);
        // Width is measured without the surrounding blanks, but the name is stored with them, so
        // its raw length needs a cap of its own. A name of nothing but blanks has width 0 and is
        // refused.
        int width = TextRules.Width(name.Trim());
        if (width is 0 or > AccountRules.TeamNameWidth || name.Length > LongestStoredName || name.Any(char.IsControl))
            throw new GameError(GameErrorCodes.BadUsername);

        (isPvp ? player.PvpPartyNames : player.PartyNames)[index] = name;
    }

    [Method(Methods.User.UpdateAvatar_MethodName)]
    public void UpdateAvatar(Account player, [Key("avatarMonsterId")] string cardId)
    {
        // The card is looked up among the player's own before its id is stored, and a Saver can't
        // be captain.
        CheckFighter(Bags.Card(player, cardId));
        player.AvatarCardId = cardId;
    }

    List<Team> Checked(Account player, Dictionary<int, List<string>> parties, Dictionary<int, List<string>> backs, bool isPvp)
    {
        // Teams 0 and 2 in one dictionary need exactly 0 and 2 in the other. This also keeps the
        // lookup in backs below from failing.
        if (!parties.Keys.ToHashSet().SetEquals(backs.Keys)) throw Impossible("a team comes with its backs");

        List<Team> teams = [.. parties.Select(party => new Team(party.Key, party.Value, backs[party.Key]))];
        foreach (var team in teams)
        {
            CheckPlaces(team, isPvp);
            var cards = team.Members.Select(id => Bags.Card(player, id)).ToList();
            // Two different cards of one kind clash as well, whether in the main places or the
            // backs. Cards are compared within one team only, so a card may stand in several
            // teams.
            if (cards.DistinctBy(card => card.DescId).Count() < cards.Count)
                throw new GameError(GameErrorCodes.TeamMemberShouldNeverDuplicate);
            cards.ForEach(CheckFighter);
            if (isPvp && !cards.All(card => MayDuel(player, card))) throw Impossible("too young for PvP");
        }
        return teams;
    }

    static void CheckNumber(int no, bool isPvp)
    {
        // Numbers start at 0, so the team count itself is already too high.
        if (no < 0 || no >= (isPvp ? TeamData.pvpTeamCount : TeamData.pveTeamCount)) throw Impossible("no such team");
    }

    static void CheckPlaces(Team team, bool isPvp)
    {
        CheckNumber(team.No, isPvp);
        int places = isPvp ? PvpPlaces : PvePlaces;
        // Only the attack team is cut to a single back. The defence team has as many as a PvE
        // team.
        int backPlaces = isPvp && team.No == Standings.AttackTeam ? AttackBackPlaces : BackPlaces;
        if (team.Main.Count > places || team.Backs.Count > backPlaces) throw Impossible("more members than places");
        // Team 0 always needs someone in its main places. Another team may be sent empty, which
        // clears it, but not with backs alone.
        if (team.Main.Count == 0 && (team.No == 0 || team.Backs.Count > 0)) throw Impossible("no leader");
    }

    void CheckFighter(Monster card)
    {
        if (bags.Kind(card.DescId!).Profession == Profession.Saver) throw Impossible("Savers don't fight");
    }

    // A player with nobody old enough begins with the captain, who may then stay.
    bool MayDuel(Account player, Monster card) =>
        bags.Level(card) >= tables.Const.PvpMinCardLevelInTeam || card.Id == player.AvatarCardId || Bags.IsInPvpTeam(player, card.Id!);

    /// <summary>No screen lets a player ask for this, so the client is out of step.</summary>
    static GameError Impossible(string why) => new(GameErrorCodes.PleaseReturnToMainPage, why);

    sealed record Team(int No, List<string> Main, List<string> Backs)
    {
        /// <summary>
        /// Main places and backs together, so that the checks on cards and the clearing of
        /// entanglements cover both.
        /// </summary>
        public IEnumerable<string> Members => Main.Concat(Backs);
    }
}
