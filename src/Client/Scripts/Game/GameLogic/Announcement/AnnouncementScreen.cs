/*
 * Shows the news as a list and opens the detail screen for the row that is clicked. Load asks
 * AnnouncementManager for the news, wraps each item in an AnnouncementModel with its claimed
 * state, and hands the rows to the list, whose cells draw them in setData. Init and OnRefresh both
 * go through Load, so the claimed state is worked out afresh each time.
 */
namespace Pembra;

public class AnnouncementModel(AnnouncementContent content, bool claimedReward)
{
    public AnnouncementContent Content => content;

    /// <summary>Also true when there never was a reward.</summary>
    public bool ClaimedReward { get; set; } = claimedReward;
}

/// <summary>The headlines, loaded anew whenever the player comes or returns to them.</summary>
public class AnnouncementScreen : SceneScreen
{
    public BaseList ItemList = null!;

    static AnnouncementManager Manager => AnnouncementManager.Instance;

    public static void Show() => CreateRoot<AnnouncementScreenType>();

    public override void Init()
    {
        base.Init();
        mRoot = IsContentScreen = true;
        ItemList.ItemClickedEvent += cell =>
            PushScreen(AnnouncementScreenType.ANNOUNCEMENT_DETAIL_SCREEN, ((AnnouncementItemRender)cell).Model);
        Load();
    }

    public override void OnRefresh() => Load();

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    void Load() => Manager.LoadAnnouncement(news =>
    {
        // FilterReceivedReward also updates the player's lists, so the rows are built and the
        // alert raised even if the screen has gone by then; just the list needs a living screen.
        var rows = news.ConvertAll(content => new AnnouncementModel(content, Manager.FilterReceivedReward(content)));
        AlertManager.RaiseAnnouncementAlert();
        if (this.IsAlive()) ItemList.SetDataAndScrollToOriginIndex([.. rows]);
    });
}

/// <summary>A headline with its date, and a mark while its present waits.</summary>
public class AnnouncementItemRender : ItemRender
{
    public Text TitleTxt = null!, DescTxt = null!;
    public Image ClaimableImg = null!;

    public AnnouncementModel Model { get; private set; } = null!;

    public override void setData(object? data)
    {
        base.setData(data);
        // The click handler reads Model from the cell, so it must follow the data whenever a cell
        // is reused.
        Model = (AnnouncementModel)data!;
        TitleTxt.text = LocText.WithLineBreaks(Model.Content.Title);
        DescTxt.text = Model.Content.Date;
        ClaimableImg.Node.SetActive(!Model.ClaimedReward);
    }
}
