using static Pembra.GameErrorCodes;

namespace Pembra;

/// <summary>The refusals that the guild's screens explain themselves, because their button may lead somewhere.</summary>
public static class GuildRefusals
{
    /// <summary>A name that is taken gets no window: the form says so below its field.</summary>
    public static bool Knows(GameErrorCodes code) => code == GuildNameMustUnique || MessageOf(code) != null;

    /// <summary>Opens the window for a code, if it has one here.</summary>
    public static GenericDialog? Explain(GameErrorCodes code) => MessageOf(code) is { } message
        ? Notices.Insistent(code == GuildIsAlreadyFull ? "guild_full_label" : "error_label", message, "confirm_label")
        : null;

    /// <summary>Whoever has lost the office or the guild that a page is for goes on to their guild's page, or to the lobby.</summary>
    public static void ExplainOrLeave(GameErrorCodes code)
    {
        if (code == UserNotInAnyGuild)
        {
            GuildScreen.ShowLobbyWithoutGuild();
            return;
        }
        var window = Explain(code);
        if (code is GuildPermissionNotEnough or UserNotInThisGuild) window!.SetButtonCallbacks(() => GuildScreen.Show(0));
    }

    static string? MessageOf(GameErrorCodes code) => code switch
    {
        GuildPermissionNotEnough => "user_permit_not_enough_label",
        GuildIsAlreadyFull => "cannot_join_full_guild_label",
        UserAlreadyInGuild => "user_already_in_guild_label",
        UserNotInAnyGuild or UserNotInThisGuild or UserGuildNotMatch => "user_not_in_this_guild_label",
        GuildNotExist => "RPCError_1012",
        UserActionForGuildInCoolDown => "guild_join_cooldown_label",
        _ => null,
    };
}
