/*
 * Replaces the formulas in a cell by recursive descent, with one Formula object for one cell. Fill
 * copies the plain text and calls Bracket at each "$(". From there Bracket, Product, Power and
 * Term call one another from the loosest binding to the tightest, and share the cursor at, which
 * Takes moves on.
 */
using System.Globalization;
using System.Text;

namespace Pembra.Content;

/// <summary>The arithmetic in a cell of a range row: $(…) with the row's id n, + - * / % ^, floor(…) and round(…).</summary>
public sealed class Formula
{
    readonly string cell;
    readonly int n;
    readonly Place place;
    int at;

    Formula(string cell, int n, Place place)
    {
        this.cell = cell;
        this.n = n;
        this.place = place;
    }

    /// <summary>The cell with each formula replaced by its value, to three decimals.</summary>
    public static string Fill(string cell, int n, Place place) => new Formula(cell, n, place).Fill();

    string Fill()
    {
        var filled = new StringBuilder();
        while (cell.IndexOf("$(", at, StringComparison.Ordinal) is >= 0 and var start)
        {
            filled.Append(cell, at, start - at);
            at = start + 2;
            // At most three decimals and a point in every culture: 2/3 is written 0.667 and 5/2 is
            // 2.5.
            filled.Append(Bracket().ToString("0.###", CultureInfo.InvariantCulture));
        }
        return filled + cell[at..];
    }

    /// <summary>
    /// The caller has already taken the opening bracket; this takes the closing one, and a cell
    /// that ends before it is an error.
    /// </summary>
    double Bracket()
    {
        var value = Product();
        while (!Takes(")"))
            value += Takes("+") ? Product() : Takes("-") ? -Product() : throw Expected("an operator or \")\"");
        return value;
    }

    double Product()
    {
        var value = Power();
        while (true)
        {
            if (Takes("*")) value *= Power();
            else if (Takes("/")) value /= Power();
            else if (Takes("%")) value %= Power();
            else return value;
        }
    }

    double Power()
    {
        // The sign binds looser than the power, so -2^2 is -4.
        if (Takes("-")) return -Power();
        var value = Term();
        // Calling Power again groups from the right: 2^3^2 is 2^9, or 512. It also allows a sign
        // in the exponent.
        return Takes("^") ? Math.Pow(value, Power()) : value;
    }

    double Term()
    {
        if (Takes("n")) return n;
        if (Takes("(")) return Bracket();
        if (Takes("floor(")) return Math.Floor(Bracket());
        if (Takes("round(")) return Math.Round(Bracket(), MidpointRounding.AwayFromZero);

        // The failed Takes above have skipped the spaces. Without a digit here the slice is empty,
        // and parsing fails with the message.
        var start = at;
        while (at < cell.Length && (char.IsAsciiDigit(cell[at]) || cell[at] == '.')) at++;
        return double.TryParse(cell[start..at], CultureInfo.InvariantCulture, out var number) ? number : throw Expected("a number or n");
    }

    bool Takes(string word)
    {
        while (at < cell.Length && cell[at] == ' ') at++;
        if (!cell.AsSpan(at).StartsWith(word)) return false;
        at += word.Length;
        return true;
    }

    ContentException Expected(string what) => new(place, $"expected {what} after \"{cell[..at]}\"");
}
