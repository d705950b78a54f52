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

    void SaveOnLeaving()
    {
        if (!isGameQuit && Player.Exists && !FTUEManager.IsNewUser) updateTeams();
    }

    void updateTeams()
    {
        if (!model.CanEdit) return;

        bool changed = source.Exists(page => page.NeedUpdate);
        if (!changed) TeamUpdatedCallback?.Invoke();
        if (!changed || isSaving) return;

        isSaving = true;
        TeamCalls.Save(source, Saved);
    }

    // The view may be gone by now, so this touches no widget.
    void Saved(bool success)
    {
        isSaving = false;
        if (!success)
        {
            ClearTeamCallback(); // or the next turn of a page would take the player somewhere else
            return;
        }
        TeamUpdatedCallback?.Invoke();
        NotificationCenter.RaiseUpdatePlayerCaptin();
    }
}
