/*
 * Fills in its texts once, when it starts, from the player, the wallet and the item cache, so a
 * balance that changes while it is open is not redrawn. A click on LockBtn destroys it.
 */
namespace Pembra;

/// <summary>Drops from the top bar and tells exactly what the player owns.</summary>
public class TopMenuDetailView : Component
{
    public SceneObject Tips = null!;
    public Text LevelUpTip = null!, EnergyTip = null!, CoinsTip = null!, CashTip = null!;
    public Text GoldAppleTip = null!, RareTicketTip = null!, FreeSummonPointsTip = null!, PvpPointTip = null!;
    public Button LockBtn = null!;

    protected override void Started()
    {
        var player = Player.Instance;
        var wallet = player.Wallet;
        LockBtn.Click += Node.Destroy;

        bool canGrow = player.Level < UserExpLevelConfig.MaxLevelLimit;
        // Range.Last is the last experience point that still belongs to this level, hence the + 1:
        // with Last 199 and Exp 150, 50 more points reach the next level. At the top level, or
        // without a range, the text stays empty and the line is hidden below.
        LevelUpTip.text = canGrow && UserExpLevelConfig.absoluteLevelToExp.TryGetValue(player.Level, out var range)
            ? Tip("menu_detail_levelup", range.Last - player.Exp + 1)
            : "";
        LevelUpTip.Node.SetActive(LevelUpTip.text != "");
        // A missing date is treated like full energy, so there is always a text to show.
        EnergyTip.text = player.IsEnergyFull() || player.GetFullEnergyDate() is not { } full
            ? LocManager.DialogString("menu_detail_full_energy")
            : VLoc.T2("dialog", "menu_detail_energy", "time", $"{full.ConvertToDeviceTime().localDateTime:HH:mm}");
        CoinsTip.text = Tip("menu_detail_coins", wallet.Coin);
        CashTip.text = Tip("menu_detail_cash", wallet.Gold);
        GoldAppleTip.text = Tip("menu_detail_goldapple", wallet.GoldApple);
        RareTicketTip.text = Tip("menu_detail_rareticket", ItemCache.GetItemCountByType(ItemType.GachaTicket));
        FreeSummonPointsTip.text = Tip("menu_detail_freesummonpts", wallet.FreeSummonPoints);
        PvpPointTip.text = Tip("menu_detail_pvppoints", wallet.PvpPoints);
        PvpPointTip.Node.SetActive(PVPManager.EnablePVP() && player.Team.HasPvPTeam());

        Tips.TweenScale(1, 0.5f).From(0.01f).Eased(Ease.OutBack);
    }

    /// <summary>
    /// The format groups thousands and still prints a plain 0 for nothing.
    /// </summary>
    static string Tip(string key, long amount) => VLoc.T2("dialog", key, "num", $"{amount:#,0}");
}
