namespace Pembra;

public class FriendRequestItemModel(FriendRequest request)
{
    public FriendRequest FriendReq => request;
    public bool ShowActions { get; set; }

    /// <summary>Accepted or ignored; it is still fading.</summary>
    public bool IsAnswered { get; set; }
    public bool ItemRemoved { get; set; }
}

/// <summary>Somebody who asks for friendship. A tap draws the answers out from under the card.</summary>
public class FriendRequestItemRender : FriendItemRender
{
    public const float ShutHeight = 188, OpenHeight = 253;
    const float ShutY = -110, OpenY = -180, SlideSeconds = 0.5f;

    public SceneObject Body = null!, ActionsGo = null!;
    public Button AcceptBtn = null!, IgnoreBtn = null!, InfoBtn = null!;
    public CanvasGroup ItemCanvasGroup = null!;

    Tween? slide;

    /// <summary>Gets the row, and whether the answer is yes.</summary>
    public Action<FriendRequestItemModel, bool>? Answered { get; set; }

    public FriendRequestItemModel FriendModel => (FriendRequestItemModel)data!;

    protected override void Created()
    {
        base.Created();
        AcceptBtn.Click += () => Answered?.Invoke(FriendModel, true);
        IgnoreBtn.Click += () => Answered?.Invoke(FriendModel, false);
        InfoBtn.Click += () => FriendDetailScreen.Show(FriendSummary);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        slide?.Kill();
        ActionsGo.AnchoredY = FriendModel.ShowActions ? OpenY : ShutY;
        ItemCanvasGroup.Alpha = FriendModel.ItemRemoved ? 0 : 1;
        Body.SetActive(!FriendModel.ItemRemoved); // or it would take the taps of the row below
        AcceptBtn.Interactable = IgnoreBtn.Interactable = !FriendModel.IsAnswered;
    }

    public void ToggleActions()
    {
        FriendModel.ShowActions = !FriendModel.ShowActions;
        slide?.Kill();
        slide = ActionsGo.TweenAnchoredY(FriendModel.ShowActions ? OpenY : ShutY, SlideSeconds);
    }

    protected override Friend PlayerOf(object row) => ((FriendRequestItemModel)row).FriendReq.FriendSummary;
}
