namespace Pembra;

// Changed pages go to the server together, when the page is turned or the view closes. Only its answer changes the player's teams.
public partial class NewTeamsView
{
    public void UpdateTeamsWithCallback(Action? callback)
    {
        TeamUpdatedCallback = callback;
        updateTeams();
    }

    public void ClearTeamCallback() => TeamUpdatedCallback = null;

    void updateTeams()
    {
        if (!model.CanEdit) return;

        var changed = source.FindAll(page => page.NeedUpdate);
        if (changed.Count == 0) TeamUpdatedCallback?.Invoke();
        if (changed.Count == 0 || isSaving) return;

        isSaving = true;
        JRPC.Call("user.updatePartyAll", ParametersFor(changed), (success, _) =>
        {
            isSaving = false;
            if (success && Player.Exists) ApplySaved(changed);
            else ClearTeamCallback(); // or the next turn of a page would take the player somewhere else
        }, lockScreen: true);
    }

    Dictionary<string, object?> ParametersFor(List<TeamItemRenderModel> changed)
    {
        foreach (var page in changed) page.DropMissingMonsters();
        source[0].CaculateStrAndCost();     // a new member of another team may have come out of one of its slots
        var parameters = new Dictionary<string, object?> { ["str"] = source[0].SumStr, ["canUpdateAvatar"] = false };

        if (changed.FindAll(page => !page.IsPvP) is { Count: > 0 } pve)
        {
            parameters["parties"] = pve.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentTeam));
            parameters["backs"] = pve.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentSubTeam));
        }
        if (changed.FindAll(page => page.IsPvP) is { Count: > 0 } pvp)
        {
            parameters["pvpParties"] = pvp.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentTeam));
            parameters["pvpBacks"] = pvp.ToDictionary(page => page.TeamNo, page => Ids(page.CurrentSubTeam));
            parameters["pvpStr"] = pvp.ToDictionary(page => page.TeamNo, page => Teams.GetTeamSTR(
                Teams.GetTeamsModel(Ids(page.CurrentTeam), isClone: true), Teams.GetTeamsModel(Ids(page.CurrentSubTeam), isClone: true)));
        }
        return parameters;
    }

    // The view may be gone by now, so this touches no widget.
    void ApplySaved(List<TeamItemRenderModel> saved)
    {
        foreach (var page in saved)
        {
            Teams.UpdateTeamByNo(page.TeamNo, Ids(page.CurrentTeam), page.IsPvP ? TeamType.pvp : TeamType.pve);
            Teams.UpdateTeamByNo(page.TeamNo, Ids(page.CurrentSubTeam), page.IsPvP ? TeamType.pvpSub : TeamType.pveSub);
            page.NeedUpdate = false;
        }
        foreach (var member in source.SelectMany(page => page.Members).Where(member => member.IsEquiped)) member.ClearSlotFromOwner();

        TeamUpdatedCallback?.Invoke();
        NotificationCenter.RaiseUpdatePlayerCaptin();
    }

    static List<string> Ids(List<MonsterModel> line) => line.ConvertAll(monster => monster.Id);
}
