/*
 * Searches from the button or from submitting the field, and shows the hits as a list whose rows
 * open the guild's page. Search checks the trimmed key before it asks GuildManager. The info label
 * starts with the width hint and shows the number of hits once an answer has come.
 */
namespace Pembra;

/// <summary>Finds guilds by a part of their name.</summary>
public class JoinGuildScreen : SceneScreen
{
    public InputField SearchInput = null!;
    public Button SearchBtn = null!;
    public LocText SearchInfoTxt = null!;
    public BaseList SearchGuildsResultList = null!;
    public SceneObject EmptyLabel = null!;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        SearchBtn.Click += Search;
        SearchInput.Submitted += Search;
        SearchGuildsResultList.SlideInWhenFilled();
        SearchGuildsResultList.ItemClickedEvent += cell => PushScreen(GuildScreenType.GUILD_Details_SCREEN, cell.data);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        SearchInfoTxt.SetLocale("guild_name_create_limit_with_color_label", "num", GuildRules.NameWidth);
    }

    void Search()
    {
        string key = SearchInput.text.Trim();
        // A key that fails the check sends nothing and leaves the earlier results standing.
        if (!TypedName.Check(key, GuildRules.NameWidth)) return;
        GuildManager.Instance.SearchGuilds(key, guilds =>
        {
            // The player may have left the screen before the answer came.
            if (!this.IsAlive()) return;
            SearchInfoTxt.SetLocale("show_search_result_count_label", "num", guilds.Count);
            SearchGuildsResultList.SetListData(guilds.Values);
            EmptyLabel.SetActive(guilds.Count == 0);
        });
    }
}
