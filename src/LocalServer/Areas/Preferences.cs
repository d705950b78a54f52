using System.Globalization;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.User;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>Where a push service would reach the player's phone.</summary>
    public string PushToken { get; set; } = "";
}

/// <summary>What a player chooses for themselves: their name, and what they want to be told of.</summary>
sealed class Preferences
{
    const int LongestPushToken = 1024;

    [Method(Rename_MethodName)]
    public void Rename(Account player, string name) => player.Name = CheckedName(name);

    [Method(ChangePnSetting_MethodName)]
    public void ChangePnSetting(Account player, List<PushNotificationType> pnSetting) =>
        player.MutedNotifications = [.. Enum.GetValues<PushNotificationType>().Except(pnSetting)];

    [Method(UpdatePnToken_MethodName)]
    public void UpdatePnToken(Account player, string token) =>
        player.PushToken = token.Length is > 0 and <= LongestPushToken ? token : throw new GameError(GameErrorCodes.BadRequest);

    /// <summary>Others read a name inside their own texts, so it holds nothing that is invisible or that a text would act on.</summary>
    public static string CheckedName(string name)
    {
        name = name.Trim();
        if (name == "" || GameUtils.stringAsciiLength(name) > AccountRules.NameWidth || name.Any(IsUnfit))
            throw new GameError(GameErrorCodes.BadUsername);
        return name;
    }

    public static bool IsUnfit(char letter) => letter is '<' or '>' or '{' or '}'
        || char.GetUnicodeCategory(letter) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate
            or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
}
