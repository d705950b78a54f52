/*
 * Gives each player an invite code and rewards both sides when a newcomer enters it. CodeOf files
 * an Invitation under the code on first demand; UseInviteCode looks it up there, marks the
 * newcomer and mails the gifts.
 */
using System.Security.Cryptography;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.User;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>
    /// Empty until CodeOf has made one.
    /// </summary>
    public string InviteCode { get; set; } = "";
    public bool WasInvited { get; set; }
}

/// <summary>A player's invite code, under which it is filed.</summary>
[Document("invitation")]
public sealed class Invitation
{
    public string PlayerId { get; set; } = "";
    /// <summary>
    /// Counts all guests, also those past the rewarded number.
    /// </summary>
    public int Guests { get; set; }
}

/// <summary>A newcomer names the friend who brought them, and both get a present by mail.</summary>
sealed class Invitations(Store store, GameTables tables, Levels levels, Mail mail)
{
    const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789"; // none that looks like another
    /// <summary>
    /// With 32 letters this makes 32^8 codes, about 1.1 trillion, so a clash is rare.
    /// </summary>
    const int CodeLength = 8;

    [Method(UseInviteCode_MethodName)]
    public void UseInviteCode(Account player, string code)
    {
        // A player exactly at the highest level may still enter a code.
        if (player.WasInvited || levels.Of(player) > tables.Const.InputInviteCodeMaxLevel)
            throw new GameError(GameErrorCodes.InviteCodeCouldOnlyUseOnce);
        var invitation = store.Find<Invitation>(AccountRules.PlainCode(code));
        // An unknown code and the player's own get the same answer.
        if (invitation is null || invitation.PlayerId == player.Id) throw new GameError(GameErrorCodes.BadEvangelistCode);

        string gift = $"gold[{AccountRules.InviteGems}]";
        player.WasInvited = true;
        mail.Send(player, gift, ChangeReason.UseEvangelistReward);
        invitation.Guests++;
        // Counted before it is compared: with a limit of 3, the third guest still pays the host
        // and the fourth doesn't. The newcomer's gift doesn't depend on it.
        if (invitation.Guests <= AccountRules.MostRewardedInvites)
            mail.Send(store.Find<Account>(invitation.PlayerId)!, gift, ChangeReason.ShareEvangelistReward);
    }

    [Method(InviteCodeInfo_MethodName)]
    public InviteCode InviteCodeInfo(Account player)
    {
        string code = CodeOf(player);
        // CodeOf has just made sure that this document exists.
        return new() { Code = code, InviteCodeUsedCount = store.Peek<Invitation>(code)!.Guests, InviteCodeUsed = player.WasInvited };
    }

    /// <summary>Made when it is first asked for.</summary>
    public string CodeOf(Account player)
    {
        while (player.InviteCode == "")
        {
            string code = RandomNumberGenerator.GetString(Letters, CodeLength);
            // Taken already: InviteCode is still empty, so the loop draws again.
            if (store.Peek<Invitation>(code) != null) continue;
            player.InviteCode = code;
            store.Add(code, new Invitation { PlayerId = player.Id });
        }
        return player.InviteCode;
    }
}
