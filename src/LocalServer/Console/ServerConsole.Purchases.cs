/*
 * Lets purchases be tested while receipts stay undecided, through a switch on mishaps.
 */
namespace Pembra.Server;

public sealed partial class ServerConsole
{
    [Command("leaves every receipt undecided, so that purchases stay pending, or ends that")]
    public void StoreOutage(bool on = true) => mishaps.StoreOutage = on;
}
