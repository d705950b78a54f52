/*
 * Reaches the guild pages of a player who applies to the first guild on the list. Join taps its
 * way in, Hall goes on to the info tab, and Open takes the guild from that page and requests a
 * deeper screen with it.
 */
namespace Pembra.Bench;

/// <summary>The guild of a player who has just joined, with the screens behind its page.</summary>
static class GuildStates
{
    [State("UI/Guild/GuildDetailsScreen")]
    static Play Hall(Play play) => Join(play).Tap("InfoTab").Wait(1);

    /// <summary>
    /// The wait ends when BoardTab can be tapped, so later steps do not depend on how long the
    /// application takes.
    /// </summary>
    [State("UI/Guild/GuildDetailsScreen", "board")]
    static Play Join(Play play) =>
        play.Tap("moreBtn").Wait(0.5f).Tap("GuildBtn").Tap("Cell0").Tap("ApplyGuildBtn").Until(() => play.CanTap("BoardTab")).Wait(1);

    [State("UI/Guild/GuildMembersScreen")]
    static void Members(Play play) => Open(play, GuildScreenType.GUILD_Members_SCREEN);

    [State("UI/Guild/ModifyGuildScreen")]
    static void Form(Play play) => Open(play, GuildScreenType.GUILD_Info_Modify_SCREEN);

    static void Open(Play play, GuildScreenType screen)
    {
        // The screens opened below need a guild, so the one already loaded by the details page is
        // passed on.
        var guild = Hall(play).Find<GuildDetailsScreen>().GuildDetails;
        NotificationCenter.RaiseChangeScene(GameState.GAME_GUILD, screen, guild);
    }
}
