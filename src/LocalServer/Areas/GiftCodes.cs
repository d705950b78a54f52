/*
 * Pays the reward of a gift code after checking that it exists, is new to the player and has not
 * run out.
 */
using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>
    /// Holds the table's ids, not the words as typed.
    /// </summary>
    public List<string> RedeemedCodes { get; set; } = [];
}

/// <summary>Words that pay a present, once for each player.</summary>
sealed class GiftCodes(GameTables tables, ServerClock clock, Rewards rewards)
{
    [Method(Methods.User.RedeemGiftCode_MethodName)]
    public UserPropertiesChange RedeemGiftCode(Account player, string code)
    {
        var gift = tables.GiftCodeMap.findById(AccountRules.PlainCode(code)) ?? throw new GameError(GameErrorCodes.BadGiftCodeInvalid);
        if (player.RedeemedCodes.Contains(gift.DescId)) throw new GameError(GameErrorCodes.BadGiftCodeUsed);
        if (gift.End.toUnixTime() <= clock.Seconds) throw new GameError(GameErrorCodes.BadGiftOutOfDate);
        // Of codes that share a kind a player can use one; an empty kind sets no such bond. Used
        // codes that have left the table no longer count here.
        if (gift.Kind != "" && player.RedeemedCodes.Exists(used => tables.GiftCodeMap.findById(used)?.Kind == gift.Kind))
            throw new GameError(GameErrorCodes.BadGiftCodeSameTypeUsed);

        player.RedeemedCodes.Add(gift.DescId);
        return rewards.Grant(player, gift.Reward, ChangeReason.GiftCard);
    }
}
