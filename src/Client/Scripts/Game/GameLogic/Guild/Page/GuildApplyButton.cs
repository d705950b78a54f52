/*
 * Offers one button whose label and action depend on the guild shown. Show picks the label and
 * Apply the action, testing for a merge first and a public guild second; the two must keep the
 * same order, or the button would do something other than it says. A successful request ends in
 * Asked, which locks the button, and a successful join in Joined, which moves to the guild's
 * screen.
 */
namespace Pembra;

/// <summary>The way into another guild: walking in, applying, or asking to merge.</summary>
public class GuildApplyButton : Component
{
    public Button Button = null!;
    public LocText ApplyGuildBtnTxt = null!;

    /// <summary>
    /// The guild last asked is remembered by reference, so showing that same object again keeps the
    /// button locked.
    /// </summary>
    GuildDetailsModel? guild, asked;

    protected override void Created() => Button.Click += Apply;

    /// <param name="other">None hides it.</param>
    public void Show(GuildDetailsModel? other)
    {
        guild = other;
        Node.SetActive(guild != null);
        if (guild is null) return;

        Button.Interactable = guild != asked && Player.Instance.Level >= GameConst.MoreGuildLockedLevel;
        if (guild == asked) ApplyGuildBtnTxt.SetLocale("friend_request_sent_label");
        else if (guild.CanGuildMerge) ApplyGuildBtnTxt.SetLocale("apply_guild_merge_label");
        else ApplyGuildBtnTxt.SetLocale(guild.Summary.IsPublic ? "join_label" : "apply_for_enter_label");
    }

    void Apply()
    {
        var summary = guild!.Summary;
        if (guild.CanGuildMerge) Notices.Closable("title_notice", "guild_merge_notice_label", "cancel_label", "confirm_label").AskedBy(this)
            .SetButtonCallbacks(null, () => GuildManager.Instance.SendApplyGuildMergeRequest(summary, Asked));
        else if (summary.IsPublic) GuildManager.Instance.JoinGuild(summary, code => Answered(code, Joined));
        else GuildManager.Instance.SendApplyGuildRequest(summary, code => Answered(code, Asked));
    }

    static void Answered(GameErrorCodes code, Action succeeded)
    {
        // Explain runs for success too, and its window is used only for the one code that needs
        // another way out: a player already in a guild is led to it.
        var window = GuildRefusals.Explain(code);
        if (code == GameErrorCodes.UserAlreadyInGuild) window!.SetButtonCallbacks(() => GuildScreen.Show(0));
        if (code == 0) succeeded();
    }

    void Asked()
    {
        asked = guild;
        // Marked even if the button is gone by now, since the summary may be shown elsewhere.
        guild!.Summary.CanRequest = false;
        if (this.IsAlive()) Show(guild);
    }

    void Joined()
    {
        Player.Instance.EnterGuild(guild!.Summary.GuildId);
        GuildScreen.Show(0);
    }
}
