using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The latest changes of the two precious balances, newest first.</summary>
sealed class PlayerLogs
{
    [Method("playerLog.goldLog")]
    public List<PlayLog> GoldLog(Account player) => player.WalletLogs.GetValueOrDefault(Currency.Gold, []);

    [Method("playerLog.mochiLog")]
    public List<PlayLog> MochiLog(Account player) => player.WalletLogs.GetValueOrDefault(Currency.GoldApple, []);
}
