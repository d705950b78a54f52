namespace Pembra;

/// <summary>Opens a profile as the root of the profile state: the player's own, or that of a found opponent.</summary>
public static class AvartarScreen
{
    public static void ShowAvartarDetailsScreen(bool directOpenRecord = false) =>
        NewTeamEditScreen.AfterSaving(() => Open(Friend.Self(), PVPFrom.PlayerRecord, directOpenRecord));

    public static void ShowDirectPvPSearch(PVPDirectSearch pvpSearch) =>
        NewTeamEditScreen.AfterSaving(() => Open(pvpSearch, PVPFrom.Default, false));

    // A profile that is open already is used again, so each flag is set either way.
    static void Open(object profile, PVPFrom from, bool openRecord)
    {
        NotificationCenter.RaiseChangeScene(GameState.GAME_AVARTAR, AvartarScreenType.User_Detail_SCREEN, profile);
        if (Game.Instance.CurrentScene?.CurrentScreen is not FriendDetailScreen screen) return;

        screen.SetRoot(true);
        screen.PvpFrom = from;
        screen.CaptainMode = from == PVPFrom.PlayerRecord;
        screen.OpenRecord = openRecord;
        screen.PvpMode = false;
        screen.ShowBackBtn(false);
    }
}
