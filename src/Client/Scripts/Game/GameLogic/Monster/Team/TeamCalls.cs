/*
 * Sends a team's new name, a new captain and edited team pages to the server, and copies each
 * change into the player's data from the callback. Rename and SetCaptain write a single value and
 * then tell their caller. Save first tidies the changed pages, has ParametersFor turn them into
 * lists of ids, and runs Apply only on success, while its caller hears of either result.
 */
using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>The calls that rename and rearrange teams. Only their answers change the player's teams.</summary>
public static class TeamCalls
{
    static TeamData Teams => Player.Instance.Team;

    public static void Rename(TeamItemRenderModel page, string name, Action renamed) => JRPC.Request(UpdatePartyName_MethodName, new()
    {
        [UpdatePartyName_Param_name] = name,
        [UpdatePartyName_Param_index] = page.TeamNo,
        [UpdatePartyName_Param_isPvp] = page.IsPvP,
    }, _ =>
    {
        page.TeamName = name;
        Teams.UpdateTeamNameByNo(page.TeamNo, name, isPVE: !page.IsPvP);
        renamed();
    });

    /// <summary>Sends nothing, and doesn't call back, for the present captain.</summary>
    public static void SetCaptain(MonsterModel monster, Action done)
    {
        // The caller must not wait for done in this case, as it won't come.
        if (monster.Id == Player.Instance.CaptainMonsterId) return;
        JRPC.Request(UpdateAvatar_MethodName, new() { [UpdateAvatar_Param_avatarMonsterId] = monster.Id }, _ =>
        {
            Player.Instance.CaptainMonsterId = monster.Id;
            NotificationCenter.RaiseUpdatePlayerCaptin();
            done();
        });
    }

    /// <param name="pages">All pages of the view; the changed ones are sent.</param>
    public static void Save(List<TeamItemRenderModel> pages, Action<bool> done)
    {
        // With no changed page the call still goes out, carrying just the strength and the avatar
        // flag. The list of pages must not be empty, since its first page is read below.
        var changed = pages.FindAll(page => page.NeedUpdate);
        // This has to come before the ids and strengths are taken, or a monster that has left the
        // cache would still be sent and counted.
        foreach (var page in changed) page.DropMissingMonsters();
        pages[0].CaculateStrAndCost();     // a new member of another team may have come out of one of its slots
        JRPC.Call(UpdatePartyAll_MethodName, ParametersFor(changed, pages[0].SumStr), (success, _) =>
        {
            if (success) Apply(changed, pages);
            done(success);
        });
    }

    /// <summary>
    /// PvE and PvP pages go under separate keys because their TeamNo values overlap: with five PvE
    /// teams, TeamIndex 1 and TeamIndex 6 both have TeamNo 1, and one dictionary would throw on the
    /// second. A kind without changed pages leaves its keys out altogether.
    /// </summary>
    static Dictionary<string, object?> ParametersFor(List<TeamItemRenderModel> changed, int strength)
    {
        Dictionary<string, object?> parameters = new()
        {
            [UpdatePartyAll_Param_str] = strength,
            [UpdatePartyAll_Param_canUpdateAvatar] = false,
        };
        if (changed.FindAll(page => !page.IsPvP) is { Count: > 0 } pve)
        {
            parameters[UpdatePartyAll_Param_parties] = pve.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentTeam));
            parameters[UpdatePartyAll_Param_backs] = pve.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentSubTeam));
        }
        if (changed.FindAll(page => page.IsPvP) is { Count: > 0 } pvp)
        {
            parameters[UpdatePartyAll_Param_pvpParties] = pvp.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentTeam));
            parameters[UpdatePartyAll_Param_pvpBacks] = pvp.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentSubTeam));
            // Each PvP team sends its own strength, whereas the PvE side has only the one of the
            // first page.
            parameters[UpdatePartyAll_Param_pvpStr] = pvp.ToDictionary(page => page.TeamNo, page => Teams.GetTeamSTR(
                Teams.GetTeamsModel(Ids(page.CurrentTeam), isClone: true), Teams.GetTeamsModel(Ids(page.CurrentSubTeam), isClone: true)));
        }
        return parameters;
    }

    static void Apply(List<TeamItemRenderModel> saved, List<TeamItemRenderModel> pages)
    {
        foreach (var page in saved)
        {
            Teams.UpdateTeamByNo(page.TeamNo, Ids(page.CurrentTeam), page.IsPvP ? TeamType.pvp : TeamType.pve);
            Teams.UpdateTeamByNo(page.TeamNo, Ids(page.CurrentSubTeam), page.IsPvP ? TeamType.pvpSub : TeamType.pveSub);
            // Cleared only after a success, so a failed page is sent again by the next Save.
            page.NeedUpdate = false;
        }
        // This runs over the members of all pages, not just of the saved ones.
        foreach (var member in pages.SelectMany(page => page.Members).Where(member => member.IsEquiped)) member.ClearSlotFromOwner();
    }

    static List<string> Ids(List<MonsterModel> line) => line.ConvertAll(monster => monster.Id);
}
