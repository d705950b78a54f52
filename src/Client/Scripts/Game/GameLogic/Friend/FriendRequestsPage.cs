/*
 * Joins the shared RequestPage to the friend requests that SocialManager holds. Created hands it
 * the callbacks, Show fills it, and Follow passes it the changed rows while it is open. Answers go
 * to SocialManager, and CountChanged then reports how many requests are left.
 */
namespace Pembra;

/// <summary>The friends screen's page of those who ask for friendship.</summary>
public class FriendRequestsPage : Component
{
    public RequestPage Requests = null!;

    public event Action<int>? CountChanged;

    static SocialManager Social => SocialManager.Instance;

    protected override void Created()
    {
        Requests.Answer = Answer;
        Requests.AnswerAll = AnswerAll;
        Requests.ShowAsker = row => FriendDetailScreen.Show(AskerOf(row));
    }

    public void Show()
    {
        Requests.Show(Rows());
        ShowCount();
    }

    /// <summary>Somebody has asked, or given it up, while the page is open.</summary>
    public void Follow()
    {
        Requests.Follow(Rows());
        ShowCount();
    }

    static IEnumerable<RequestRow> Rows() => Social.GetFriendRequests().Values.Select(request => new FriendRequestItemModel(request));

    static Friend AskerOf(RequestRow row) => ((FriendRequestItemModel)row).FriendReq.FriendSummary;

    /// <summary>
    /// Counts the manager's requests, not the rows on view, so it must run after the manager has
    /// dealt with an answer.
    /// </summary>
    void ShowCount() => CountChanged?.Invoke(Social.GetFriendRequests().Count);

    void Answer(RequestRow row, bool accept)
    {
        if (accept) Social.AcceptFriendRequest(AskerOf(row).PlayerId, Answered);
        else Social.IgnoreFriendRequest(AskerOf(row).PlayerId, Answered);

        void Answered(bool success)
        {
            if (!success || !this.IsAlive()) return;
            // Folds away just the answered row. After a failure the row stays and can be answered
            // again.
            Requests.Fold(row);
            ShowCount();
        }
    }

    void AnswerAll(bool accept)
    {
        if (accept) Social.AcceptAllFriendRequests(Answered);
        else Social.IgnoreAllFriendRequests(Answered);

        void Answered(bool success)
        {
            // Every row is affected here, so the page is filled anew.
            if (success && this.IsAlive()) Show();
        }
    }
}
