using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Every change of a balance goes through here.</summary>
public sealed class Wallets(ServerClock clock)
{
    const int LogLength = 100;

    /// <summary>All balances by currency number, as answers carry them.</summary>
    public static Dictionary<int, int> Balances(Account player) =>
        player.Wallet.ToDictionary(entry => (int)entry.Key, entry => entry.Value);

    /// <summary>What has changed since those <see cref="Balances"/>, for the answers that carry differences.</summary>
    public static Dictionary<int, int> Differences(Account player, Dictionary<int, int> before) => Balances(player)
        .Select(now => KeyValuePair.Create(now.Key, now.Value - before.GetValueOrDefault(now.Key)))
        .Where(change => change.Value != 0).ToDictionary();

    /// <summary>Refuses the call when the player can't afford it.</summary>
    public void Pay(Account player, Currency currency, long price, ChangeReason reason)
    {
        if (price < 0) throw new GameError(GameErrorCodes.BadRequest, "a price below 0");
        if (price > player.Wallet.GetValueOrDefault(currency)) throw new GameError(Shortage(currency));
        Change(player, currency, -price, reason);
    }

    /// <summary>For what is taken by no call of the player's own: their client has to be told.</summary>
    public void Seize(Account player, Currency currency, long amount, ChangeReason reason)
    {
        Pay(player, currency, amount, reason);
        if (amount > 0 && !player.IsSimulated) player.Tell(ClientEventType.SyncWallet, true);
    }

    public void Earn(Account player, Currency currency, long amount, ChangeReason reason)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        Change(player, currency, amount, reason);
    }

    void Change(Account player, Currency currency, long amount, ChangeReason reason)
    {
        int before = player.Wallet.GetValueOrDefault(currency);
        int after = (int)Math.Min(int.MaxValue, before + amount);
        player.Wallet[currency] = after;
        if (after == before || currency is not (Currency.Gold or Currency.GoldApple)) return;

        player.WalletLogs.TryAdd(currency, []);
        var log = player.WalletLogs[currency];
        log.Insert(0, new PlayLog { TimeStamp = clock.Milliseconds, OldValue = before, NewValue = after, ChangeReason = reason });
        if (log.Count > LogLength) log.RemoveAt(LogLength);
    }

    static GameErrorCodes Shortage(Currency currency) => currency switch
    {
        Currency.Gold => GameErrorCodes.NoEnoughCurrencyTypeGold,
        Currency.Coin => GameErrorCodes.NoEnoughCurrencyTypeCoin,
        Currency.GoldApple => GameErrorCodes.NoEnoughCurrencyTypeGoldApple,
        Currency.EventSummonPoints => GameErrorCodes.NoEnoughCurrencyTypeEventSummonPoint,
        Currency.FreeSummonPoints => GameErrorCodes.NoEnoughCurrencyTypeFreeSummonPoint,
        _ => GameErrorCodes.NoEnoughCurrency,
    };
}
