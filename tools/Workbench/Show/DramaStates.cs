/*
 * Opens one fixed drama with the menus hidden and taps on to a chosen line, where the log can be
 * opened.
 */
namespace Pembra.Bench;

static class DramaStates
{
    const string Screen = "UI/Drama/DramaScreen";

    [State(Screen)]
    static void Line(Play play) => ReadTo(play, 3);

    [State(Screen, "log")]
    static void ReadSoFar(Play play) => ReadTo(play, 12).Tap("DramaLogBtn");

    static Play ReadTo(Play play, int line)
    {
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        DramaScreen.CreateDrama(DramaModel.Create(DramaType.Pve_Drama, "2009", "9", newEpisode: false, null, null, false, false));
        for (int shown = 1; shown < line; shown++) play.Wait(1.2f).TapAt(Vector2.Zero);
        return play.Wait(1.2f);
    }
}
