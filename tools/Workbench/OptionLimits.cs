/*
 * Gives a command-line option a range check that runs on parsing, and returns the same option so
 * that calls can be chained.
 */
using System.CommandLine;
using System.Globalization;

namespace Pembra.Bench;

static class OptionLimits
{
    /// <summary>Refuses every number of the option that lies outside these ends.</summary>
    public static Option<T> Within<T>(this Option<T> option, double least, double most)
    {
        option.Validators.Add(given =>
        {
            // Both ends are allowed; NaN fails both comparisons, so the negated test refuses it
            // too.
            foreach (var word in given.Tokens.Select(token => token.Value))
                if (!double.TryParse(word, CultureInfo.InvariantCulture, out double number) || !(number >= least && number <= most))
                    given.AddError($"Expected a number from {least} to {most} for {option.Name}, found \"{word}\".");
        });
        return option;
    }
}
