/*
 * Splits a price text at its bracket into a count and a currency word, which is looked up in
 * Wallet.CurrencyConvertMap.
 */
namespace Pembra;

/// <summary>A price as the summon table writes it: "coin[100]".</summary>
public class WalletItem
{
    public int Count { get; set; }
    public Currency Type { get; set; }

    /// <summary>
    /// Throws when the bracket is missing or the count isn't an integer.
    /// </summary>
    public static WalletItem Parse(string str) =>
        str.Trim(']').Split('[') is [var word, var number, ..] && int.TryParse(number, out int count)
            ? new() { Count = count, Type = Wallet.CurrencyConvertMap.GetValueOrDefault(word) }
            : throw new FormatException("wrong wallet item count format " + str);
}
