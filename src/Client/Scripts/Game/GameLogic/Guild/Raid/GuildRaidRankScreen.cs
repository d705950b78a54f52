/*
 * Shows two rankings of raid damage under two tabs, with the player's own row apart from the list.
 * Opening a tab leads to onTabChanged, which draws from the kept list or requests it. The answer
 * fills that list and goes through onTabChanged again, which now finds it.
 */
using Pembra.Rpc;

namespace Pembra;

/// <param name="Rank">From 0.</param>
public record GuildMemberInRankingListWithRank(GuildMemberInRankingList Model, string PlayerId, int Rank);

/// <summary>The damage of the guild's members, and of all guilds. Each tab is fetched once.</summary>
public class GuildRaidRankScreen : SceneScreen
{
    const int MembersTab = 0;

    public Toggle[] viewToggles = null!;
    public BaseList FullRanksList = null!;
    public GuildRaidRankItemRender selfGuildRaidRank = null!;
    public SceneObject RankContentGo = null!;

    List<GuildMemberInRankingListWithRank>? memberRankSource;
    List<GuildInRankingList>? guildRankSource;
    /// <summary>
    /// Null when the player isn't among the ranked members, and Show then hides the own row.
    /// </summary>
    GuildMemberInRankingListWithRank? selfRank;
    GuildInRankingList? selfGuildRank;
    int currentIndex = MembersTab;

    public override void Init()
    {
        base.Init();
        SceneAtlasKey = "Event";
        IsContentScreen = true;
        viewToggles.OnChanged(onTabChanged);
        FullRanksList.ItemClickedEvent += showRankDetails;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        onTabChanged(MembersTab, toggled: true);
    }

    void onTabChanged(int idx, bool toggled)
    {
        // Only the toggle that is switched on counts, and answers come through here too, perhaps
        // after the screen has closed.
        if (!toggled || !this.IsAlive()) return;
        currentIndex = idx;
        // Hidden until the rows are there, so the other tab's list isn't seen under this one while
        // it loads.
        RankContentGo.SetActive(false);
        if (idx == MembersTab) renderMemberRankList();
        else renderGuildRankList();
    }

    void renderMemberRankList()
    {
        if (memberRankSource != null) Show(memberRankSource, selfRank);
        else GuildRaidEventManager.GetMemberRanking(members =>
        {
            // Ranks follow the sorted order from 0: scores of 50, 90 and 70 get ranks 2, 0 and 1.
            // Equal scores still get different ranks.
            memberRankSource = [.. members.OrderByDescending(member => member.Value.Score)
                .Select((member, rank) => new GuildMemberInRankingListWithRank(member.Value, member.Key, rank))];
            selfRank = memberRankSource.Find(row => row.PlayerId == Player.Instance.PlayerId);
            // Draws the tab that is open now, which needn't be the one that asked.
            onTabChanged(currentIndex, toggled: true);
        }, dismissed: this.WhileAlive(onBack));
    }

    void renderGuildRankList()
    {
        if (guildRankSource != null) Show(guildRankSource, selfGuildRank);
        else GuildRaidEventManager.GetGuildRanking(ranking =>
        {
            // A missing list becomes an empty one, because null here means not fetched yet.
            guildRankSource = ranking.Ranks ?? [];
            selfGuildRank = ranking.MyGuild;
            onTabChanged(currentIndex, toggled: true);
        }, dismissed: this.WhileAlive(onBack));
    }

    void Show<T>(List<T> rows, T? own)
    {
        RankContentGo.SetActive(true);
        FullRanksList.SetListData(rows);
        selfGuildRaidRank.Node.SetActive(own != null);
        if (own != null) selfGuildRaidRank.setData(own);
    }

    void showRankDetails(ItemRender item)
    {
        var row = (GuildRaidRankItemRender)item;
        if (row.IsOwn) return;
        // A row holds either a member or a guild, so without a member the guild must be there.
        if (row.Model is { } member) FriendDetailScreen.Show(new() { PlayerId = member.PlayerId }, PVPFrom.Friend)?.RankMode = true;
        else GuildDetailsScreen.Push(this, row.GuildModel!.Id);
    }
}
