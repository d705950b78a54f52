/*
 * Fills the shared form from the guild's details and locks the name while its rest period runs.
 * Saving takes three steps: Confirm asks the player and fetches the latest details, Save merges
 * them with what was typed and sends the result, and Saved writes the accepted values into the
 * model. Each step after an answer first checks that the screen is still alive.
 */
namespace Pembra;

/// <summary>The leader or the elder edits the guild. Its data is the page's <see cref="GuildDetailsModel"/>, which it changes in place.</summary>
public class ModifyGuildScreen : GuildFormScreen
{
    public InputField GuildNoticeInput = null!;
    public LocText GuildNoticeInfoTxt = null!;
    public SceneObject NameLock = null!;

    public GuildDetailsModel GuildDetails => (GuildDetailsModel)m_data!;

    protected override string CurrentName => GuildDetails.Summary.GuildName;

    public override void CreateChildren()
    {
        base.CreateChildren();
        var guild = GuildDetails.Summary;
        CreateGuildTitleInput.text = guild.GuildName;
        CreateGuildEnounceInput.text = guild.GuildEnounce;
        Language = guild.Language;
        PublicToggle.IsOn = guild.IsPublic;
        GuildNoticeInput.CharacterLimit = GuildRules.TextWidth;
        GuildNoticeInput.text = GuildDetails.Notice;
        GuildNoticeInfoTxt.SetLocale("guild_notice_limit_label", "num", GuildRules.TextWidth);

        // Were the rest 7 days and the last renaming 5 days ago, 2 days would remain and the name
        // would lock. At zero or less it stays open.
        var rest = GuildDetails.NameModifiedTime.AddDays(GuildRules.RenameRestDays) - GameTimeZoneInfo.Current.now();
        if (rest <= TimeSpan.Zero) return;
        CreateGuildTitleInput.Interactable = false;
        NameLock.SetActive(true);
        // Written last, because the base class puts the width hint into the same label.
        CreateGuildTitleLimitTxt.SetLocale("guild_name_modify_cooldown_label", "time", LocManager.FormatTimeInterval(rest));
    }

    protected override void Confirm()
    {
        // The base class has checked the name and the manifesto before calling this, so only the
        // notice is left.
        if (!Fits(GuildNoticeInput, "guild_notice_label")) return;
        Notices.Closable("title_notice", "confirm_modify_guild_info_label", "cancel_label", "confirm_label").AskedBy(this)
            .SetButtonCallbacks(null, () => GuildManager.Instance.GetGuildDetails(null, (code, latest) =>
            {
                if (latest is null) GuildRefusals.ExplainOrLeave(code);
                else if (this.IsAlive()) Save(latest);
            }));
    }

    // The other officer may have edited the guild meanwhile, and the call sends every text.
    void Save(GuildDetailsModel latest)
    {
        // The old model tells which fields the player left alone, so the comparisons must come
        // before TakeTexts. If the notice was "A", the player kept it and the server now has "B",
        // the field becomes "B"; had the player typed "C", "C" would stay and be sent.
        var guild = GuildDetails.Summary;
        var now = latest.Summary;
        if (TypedName == guild.GuildName) CreateGuildTitleInput.text = now.GuildName;
        if (CreateGuildEnounceInput.text == guild.GuildEnounce) CreateGuildEnounceInput.text = now.GuildEnounce;
        if (GuildNoticeInput.text == GuildDetails.Notice) GuildNoticeInput.text = latest.Notice;
        if (Language == guild.Language) Language = now.Language;
        if (PublicToggle.IsOn == guild.IsPublic) PublicToggle.IsOn = now.IsPublic;
        GuildDetails.TakeTexts(latest);
        GuildManager.Instance.ModifyGuild(
            TypedName == CurrentName ? null : TypedName, CreateGuildEnounceInput.text, PublicToggle.IsOn, Language, GuildNoticeInput.text, Saved);
    }

    void Saved(GameErrorCodes code, ZonedDateTime time)
    {
        GuildRefusals.ExplainOrLeave(code);
        if (!this.IsAlive()) return;
        if (code == GameErrorCodes.GuildNameMustUnique) ShowNameTaken();
        // After a refusal the time is made from 0 and means nothing, so neither it nor the model
        // is touched before this point.
        if (code != 0) return;

        var guild = GuildDetails.Summary;
        // The name and the notice each have their own time, which moves only when that text has
        // changed, so each comparison must precede its assignment. The name's time starts the rest
        // that CreateChildren counts down.
        if (TypedName != CurrentName)
        {
            guild.GuildName = TypedName;
            GuildDetails.NameModifiedTime = time;
        }
        if (GuildNoticeInput.text != GuildDetails.Notice)
        {
            GuildDetails.Notice = GuildNoticeInput.text;
            GuildDetails.NoticeChangedTime = time;
        }
        guild.GuildEnounce = CreateGuildEnounceInput.text;
        guild.Language = Language;
        guild.IsPublic = PublicToggle.IsOn;
        Notices.Insistent("edit_succ_label", "edit_succ_label", "btn_ok").AskedBy(this).SetButtonCallbacks(onBack);
    }
}
