/*
 * Fills the head of a guild's page from a GuildDetailsModel, with IsOwn choosing between two
 * layouts: bulletin and donation for members, manifesto and terms for others. The cell can be
 * given another guild later, so setData sets both sides each time, hiding one as it shows the
 * other.
 */
namespace Pembra;

/// <summary>The head of a guild's page. Members read the bulletin here and donate; anybody else reads the manifesto.</summary>
public class GuildInfoItemRender : ItemRender
{
    const int Crests = 6;

    public Image Crest = null!;
    public Text Name = null!, Level = null!, NoticeTxt = null!, NoticeTimeTxt = null!;
    public LocText MemberInfoTxt = null!, NoticeTitleTxt = null!;
    public SceneObject GuildNoticeInputPlace = null!;
    public ProgressPercentBar ExpProgressBar = null!;
    public Text ExpTxt = null!;
    public GuildTerms Terms = null!;
    public DonationItemRender Donation = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        var guild = (GuildDetailsModel)d!;
        var summary = guild.Summary;
        // The character codes of the id are summed and reduced to 0 to 5, so a guild keeps its
        // crest everywhere: "ab" gives 97 + 98 = 195, and 195 % 6 = 3.
        Crest.Sprite = SpritesCache.GetSpriteFrame($"guild-banner-{summary.GuildId.Sum(digit => digit) % Crests}");
        Name.text = summary.GuildName;
        Level.text = Numbers.Level(summary.Level);
        MemberInfoTxt.SetLocale("guild_member_info_label", "count", summary.MemberCount, "limit", summary.MemberLimit);
        ShowExperience(summary);

        NoticeTitleTxt.SetLocale(guild.IsOwn ? "guild_notice_label" : "guild_enounce_label");
        NoticeTxt.text = guild.IsOwn ? guild.Notice : summary.GuildEnounce;
        // Evaluated on each call, so it follows later changes to the notice. It is blank for other
        // guilds, an empty notice or an unknown time.
        NoticeTimeTxt.Follow(() =>
            guild is { IsOwn: true, Notice: not "", NoticeChangedTime: { } changed } ? LocManager.TimeAgo(changed) : "");
        GuildNoticeInputPlace.SetActive(NoticeTxt.text == "");

        Terms.Node.SetActive(!guild.IsOwn);
        Terms.Show(summary);
        Donation.Node.SetActive(guild.IsOwn);
        Donation.setData(guild);
    }

    void ShowExperience(GuildModel guild)
    {
        var (first, last) = GuildExpLevelConfig.absoluteLevelToExp.GetValueOrDefault(guild.Level);
        ExpProgressBar.Set(guild.LevelProgress);
        // Both bounds belong to the level, hence the + 1: with a level from 100 to 299, 150 XP is
        // shown as 50 out of 200.
        ExpTxt.text = guild.IsFullyGrown ? "" : $"XP {Numbers.Share(guild.Xp - first, last - first + 1)}";
    }
}
