namespace Pembra;

/// <summary>What client and server both know of names and codes. Widths are those of <see cref="TextRules"/>.</summary>
public static class AccountRules
{
    public const int NameWidth = 20, TeamNameWidth = 12, CodeWidth = 50;
    public const int InviteGems = 50, MostRewardedInvites = 10;

    /// <summary>A code counts however it was typed: in any case, and with spaces or hyphens.</summary>
    public static string PlainCode(string typed) => string.Concat(typed.Where(char.IsLetterOrDigit)).ToUpperInvariant();
}
