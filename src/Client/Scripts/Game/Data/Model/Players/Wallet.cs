/*
 * Keeps currency and event currency balances in one dictionary of numbers. The named properties,
 * and the changes UpdateWalletChanges applies, pass through the indexer, which stores the value
 * and then notifies the screens for that currency. setEventCurrency writes to the dictionary
 * directly and sends no notification. A balance that was never set reads as 0.
 */
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>Gold is the one bought with real money.</summary>
public enum Currency
{
    [EnumMember(Value = "gold")] Gold = 1,
    [EnumMember(Value = "coin")] Coin = 2,
    [EnumMember(Value = "gApple")] GoldApple = 3,
    [EnumMember(Value = "freeSummonPt")] FreeSummonPoints = 5,
    [EnumMember(Value = "eventSummonPt")] EventSummonPoints = 7,
    [EnumMember(Value = "pvpPt")] PvpPoint = 10,
}

/// <summary>The player's balances. Every write tells the screens, even one that changes nothing.</summary>
public class Wallet(Dictionary<int, int>? bal)
{
    public static readonly Dictionary<string, Currency> CurrencyConvertMap = SceneObjectHelper.GetEnumValueDictionary<Currency>();

    /// <summary>
    /// A currency that can be written needs an entry here: the indexer looks it up after storing
    /// the balance and throws when it is missing.
    /// </summary>
    static readonly Dictionary<Currency, PlayerUpdateType> updates = new()
    {
        [Currency.Gold] = PlayerUpdateType.UPDATE_CASH,
        [Currency.Coin] = PlayerUpdateType.UPDATE_COIN,
        [Currency.GoldApple] = PlayerUpdateType.UPDATE_GOLDAPPLE,
        [Currency.FreeSummonPoints] = PlayerUpdateType.UPDATE_FREEGACHA,
        [Currency.EventSummonPoints] = PlayerUpdateType.UPDATE_EVENTGACHA,
        [Currency.PvpPoint] = PlayerUpdateType.UPDATE_PVPPOINT,
    };

    /// <summary>
    /// The dictionary passed in is used itself, so later writes show in the caller's too.
    /// </summary>
    readonly Dictionary<int, int> balance = bal ?? [];

    public int Gold { get => this[Currency.Gold]; set => this[Currency.Gold] = value; }
    public int Coin { get => this[Currency.Coin]; set => this[Currency.Coin] = value; }
    public int GoldApple { get => this[Currency.GoldApple]; set => this[Currency.GoldApple] = value; }
    public int FreeSummonPoints { get => this[Currency.FreeSummonPoints]; set => this[Currency.FreeSummonPoints] = value; }
    public int EventSummonPoints { get => this[Currency.EventSummonPoints]; set => this[Currency.EventSummonPoints] = value; }
    public int PvpPoints { get => this[Currency.PvpPoint]; set => this[Currency.PvpPoint] = value; }

    public int this[Currency currency]
    {
        get => getKey((int)currency);
        set
        {
            balance[(int)currency] = value;
            if (JRPC.IsAnswerOvertaken) OosManager.Instance.DoubtWallet();
            NotificationCenter.RaiseUpdatePlayer(updates[currency]);
        }
    }

    public int getKey(int key) => balance.GetValueOrDefault(key);

    public int getEventCurrency(int eventId, Currency currencyType) => getKey(EventKey(eventId, currencyType));

    public void setEventCurrency(int eventId, Currency currencyType, int newValue) => balance[EventKey(eventId, currencyType)] = newValue;

    /// <param name="isDelta">Whether the numbers are differences or new balances; each server method has its own habit.</param>
    public void UpdateWalletChanges(Dictionary<int, int>? walletChanges, bool isDelta)
    {
        foreach (var (key, change) in walletChanges ?? [])
        {
            // A first difference needs a zero to start from, as reading a missing key would throw.
            // With 50 coins held, 20 gives 70 as a difference and 20 as a new balance.
            balance.TryAdd(key, 0);
            if (updates.ContainsKey((Currency)key)) this[(Currency)key] = isDelta ? balance[key] + change : change;
        }
    }

    /// <summary>
    /// Event 12 with PvpPoint gives 1210. The keys stay apart as long as currency numbers are below
    /// 100 and no event id is 0, which would give the plain currency's key.
    /// </summary>
    static int EventKey(int eventId, Currency currency) => eventId * 100 + (int)currency;
}
