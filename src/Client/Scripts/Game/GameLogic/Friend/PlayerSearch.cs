/*
 * Sends a typed name or id, or a wish for suggestions, to SocialManager and lists the players that
 * come back. Both kinds of answer end in Show, so each replaces the other's results.
 */
namespace Pembra;

/// <summary>Finds players by name or id, or suggests some. A tap on one opens their details.</summary>
public class PlayerSearch : Component
{
    public InputField SearchInput = null!;
    public Button SearchBtn = null!, RefreshBtn = null!;
    public LocText SearchInfoTxt = null!;
    public BaseList SearchFriendsResultList = null!;
    public SceneObject EmptyNote = null!;
    public PVPFrom From = PVPFrom.Default;

    protected override void Created()
    {
        SearchBtn.Click += Search;
        SearchInput.Submitted += Search;
        RefreshBtn.Click += () => SocialManager.Instance.GetRecommendedFriends(Show);
        SearchFriendsResultList.ItemClickedEvent += cell => FriendDetailScreen.Show(((FriendItemRender)cell).FriendSummary, From);
        SearchFriendsResultList.SlideInWhenFilled();
    }

    void Search()
    {
        // Spaces around the key are dropped, and a blank one sends no request.
        if (SearchInput.text.Trim() is { Length: > 0 } key) SocialManager.Instance.SearchFriends(key, Show);
    }

    void Show(Dictionary<string, Friend>? found)
    {
        // Null leaves the earlier results standing, while an empty dictionary clears the list and
        // shows the note.
        if (found is null || !this.IsAlive()) return;
        SearchInfoTxt.SetLocale("show_search_friend_count_label", "num", found.Count);
        SearchFriendsResultList.SetListData(found.Values);
        EmptyNote.SetActive(found.Count == 0);
    }
}
