namespace Pembra;

/// <summary>What it costs to found a guild.</summary>
public class CreateGuildCoinConfirmView : CoinConfirmView
{
    protected override void Started() => ShowPrice(GameConst.GuildCreateCostCoin, "create_guild_coin_confirm_label", "create_guild_coin_needed_label");
}
