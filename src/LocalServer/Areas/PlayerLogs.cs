using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The latest changes of the two precious balances, newest first.</summary>
sealed class PlayerLogs
{
    [Method(Methods.PlayerLog.GoldLog_MethodName)]
    public List<PlayLog> GoldLog(Account player) => player.WalletLogs.GetValueOrDefault(Currency.Gold, []);

    [Method(Methods.PlayerLog.MochiLog_MethodName)]
    public List<PlayLog> MochiLog(Account player) => player.WalletLogs.GetValueOrDefault(Currency.GoldApple, []);
}
