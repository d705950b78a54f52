/*
 * Holds the raid battle on a root screen with the menus hidden, and passes the server's answer on
 * to it.
 */
using Pembra.Rpc;

namespace Pembra;

public class GuildRaidBattleScreen : UIScreen
{
    public GuildRaidBattle raidBattle = null!;

    public static void Show(GuildRaidTapBoss raidData) => (CreateRoot<GuildRaidBattleScreenType>() as GuildRaidBattleScreen)?.SetBattleData(raidData);

    public override void Init()
    {
        SetRoot(true);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
    }

    public override void OnHardwareBackButtonPressed() => raidBattle.SkipBattle();

    void SetBattleData(GuildRaidTapBoss raidbossData)
    {
        var data = GuildRaidData.ParseRaidData(raidbossData);
        // The order matters: StartBattle sets the show going, so the data and the turns must both
        // be in place by then.
        raidBattle.SetData(data);
        raidBattle.SetTurnData(data.turnListData);
        raidBattle.StartBattle();
    }
}
