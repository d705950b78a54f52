namespace Pembra;

/// <summary>The friends screen's page of those who ask for friendship, to be answered one by one or all at once.</summary>
public class FriendRequestsPage : Component
{
    const float PanelOpenX = -255, PanelShutX = 330, SlideSeconds = 0.2f;

    public BaseList FriendRequestList = null!;
    public SceneObject FriendRequestsEmptyLabel = null!, BatchViewGo = null!;
    public Button BatchViewBtn = null!, MaskBtn = null!, AcceptAllBtn = null!, IgnoreAllBtn = null!;

    Tween? slide;

    public event Action<int>? CountChanged;

    static SocialManager Social => SocialManager.Instance;

    protected override void Created()
    {
        FriendRequestList.SlideInWhenFilled();
        FriendRequestList.CellSizeCallback = (row, size, _) => size with { Y = HeightOf((FriendRequestItemModel)row) };
        FriendRequestList.CellRenderCallback = cell => ((FriendRequestItemRender)cell).Answered = Answer;
        FriendRequestList.ItemClickedEvent += cell =>
        {
            ((FriendRequestItemRender)cell).ToggleActions();
            FriendRequestList.ExpandCellValue(cell.idx, null);
        };
        BatchViewBtn.Click += () => SlidePanel(open: true);
        MaskBtn.Click += () => SlidePanel(open: false);
        AcceptAllBtn.Click += () => AnswerAll(Social.AcceptAllFriendRequests);
        IgnoreAllBtn.Click += () => AnswerAll(Social.IgnoreAllFriendRequests);
    }

    protected override void Enabled()
    {
        slide?.Kill();
        MaskBtn.Node.SetActive(false);
        BatchViewGo.AnchoredX = PanelShutX;
    }

    public void Show()
    {
        FriendRequestList.SetListData(Social.GetFriendRequests().Values.Select(request => new FriendRequestItemModel(request)));
        ShowCount();
    }

    static float HeightOf(FriendRequestItemModel row) => row switch
    {
        { ItemRemoved: true } => 0,
        { ShowActions: true } => FriendRequestItemRender.OpenHeight,
        _ => FriendRequestItemRender.ShutHeight,
    };

    void ShowCount()
    {
        int count = Social.GetFriendRequests().Count;
        FriendRequestsEmptyLabel.SetActive(count == 0);
        BatchViewBtn.Node.SetActive(count > 0);
        CountChanged?.Invoke(count);
    }

    void Answer(FriendRequestItemModel row, bool accept)
    {
        string playerId = row.FriendReq.FriendSummary.PlayerId;
        if (accept) Social.AcceptFriendRequest(playerId, Answered);
        else Social.IgnoreFriendRequest(playerId, Answered);

        void Answered(bool success)
        {
            if (!success || !this.IsAlive()) return;
            row.IsAnswered = true;
            FriendRequestList.Redraw(row);
            FriendRequestList.FadeRow(row, () =>
            {
                row.ItemRemoved = true;
                FriendRequestList.Redraw(row);
                ShowCount();
            });
        }
    }

    void AnswerAll(Action<Action<bool>> call)
    {
        SlidePanel(open: false);
        call(success =>
        {
            if (success && this.IsAlive()) Show();
        });
    }

    void SlidePanel(bool open)
    {
        MaskBtn.Node.SetActive(open);
        slide?.Kill();
        slide = BatchViewGo.TweenAnchoredX(open ? PanelOpenX : PanelShutX, SlideSeconds);
    }
}
