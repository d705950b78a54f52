using System.Security.Cryptography;
using System.Text;

namespace Pembra.Server;

/// <summary>
/// The six digits by which a player proves that an address is theirs. They are kept in memory: a refused call forgets what it
/// has stored, and a wrong guess must count all the same.
/// </summary>
sealed class EmailCodes(Store store, ServerClock clock)
{
    public const int Minutes = 10;

    const int Tries = 5, LettersAnHour = 5, Hour = 60 * 60;

    sealed record Code(string PlayerId, string Address, string Digits, long SentAt)
    {
        public int TriesLeft { get; set; } = Tries;
    }

    readonly List<Code> lastHour = [];

    /// <summary>Each new code brings new tries, so neither a player nor an address gets many.</summary>
    public string Issue(Account player, string address)
    {
        lastHour.RemoveAll(code => Age(code) >= Hour);
        if (lastHour.Count(code => code.PlayerId == player.Id || code.Address == address) >= LettersAnHour)
            throw new GameError(GameErrorCodes.MethodCurrentlyNotAllowed, "too many letters");

        lastHour.Add(new(player.Id, address, RandomNumberGenerator.GetString("0123456789", 6), clock.Seconds));
        return lastHour[^1].Digits;
    }

    /// <summary>Refuses the call unless these are the digits that this player had sent to this address last.</summary>
    public void Check(Account player, string address, string digits)
    {
        if (Latest(player, address) is { TriesLeft: > 0 } code && Age(code) < Minutes * 60)
        {
            if (CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(code.Digits), Encoding.UTF8.GetBytes(digits.Trim()))) return;
            code.TriesLeft--;
        }
        throw new GameError(GameErrorCodes.SnTokenInvalid);
    }

    public void UseUp(Account player, string address) => store.AfterCommit(() => Latest(player, address)?.TriesLeft = 0);

    Code? Latest(Account player, string address) => lastHour.FindLast(code => code.PlayerId == player.Id && code.Address == address);

    // A clock that was set back must not keep a code young.
    long Age(Code code) => Math.Abs(clock.Seconds - code.SentAt);
}
