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

    public static string CheckedName(string name) =>
        TextRules.IsName(name, AccountRules.NameWidth) ? name.Trim() : throw new GameError(GameErrorCodes.BadUsername);
}
