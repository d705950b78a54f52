namespace Pembra;

/// <summary>Requests, to be answered one by one or all at once. Its template is "UI/Parts/Requests"; its owner makes the calls.</summary>
public class RequestPage : Component
{
    const float PanelOpenX = -255, PanelShutX = 330, SlideSeconds = 0.2f;

    public BaseList RequestList = null!;
    public SceneObject EmptyLabel = null!, BatchViewGo = null!;
    public Button BatchViewBtn = null!, MaskBtn = null!, AcceptAllBtn = null!, IgnoreAllBtn = null!;

    Tween? slide;

    /// <summary>Gets the row, and whether the answer is yes.</summary>
    public Action<RequestRow, bool>? Answer { get; set; }
    public Action<bool>? AnswerAll { get; set; }
    public Action<RequestRow>? ShowAsker { get; set; }

    public IEnumerable<RequestRow> OpenRows => RequestList.getDataProvider().Cast<RequestRow>().Where(row => !row.IsAnswered);

    protected override void Created()
    {
        RequestList.SlideInWhenFilled();
        RequestList.CellSizeCallback = (row, size, _) => size with { Y = ((RequestRow)row).Height };
        RequestList.ItemClickedEvent += cell =>
        {
            ((RequestCell)cell).DoTogglExpandActionArea();
            RequestList.ExpandCellValue(cell.idx, null);
        };
        BatchViewBtn.Click += () => SlidePanel(open: true);
        MaskBtn.Click += () => SlidePanel(open: false);
        AcceptAllBtn.Click += () => AnswerEveryone(accept: true);
        IgnoreAllBtn.Click += () => AnswerEveryone(accept: false);
    }

    protected override void Enabled()
    {
        slide?.Kill();
        MaskBtn.Node.SetActive(false);
        BatchViewGo.AnchoredX = PanelShutX;
    }

    public void Show(IEnumerable<RequestRow> rows)
    {
        RequestList.SetListData(rows);
        ShowEmptiness();
    }

    /// <summary>Folds requests that are gone, and adds new ones below those that the player may be about to answer.</summary>
    public void Follow(IEnumerable<RequestRow> all)
    {
        var now = all.ToDictionary(row => row.AskerId);
        foreach (var row in OpenRows.ToList())
            if (!now.Remove(row.AskerId)) Fold(row);
        RequestList.InsertItemDatas(RequestList.getDataProvider().Count, [.. now.Values]);
        ShowEmptiness();
    }

    /// <summary>The server has taken the answer to this row.</summary>
    public void Fold(RequestRow row)
    {
        row.IsAnswered = true;
        RequestList.Redraw(row);
        RequestList.FadeRow(row, () =>
        {
            row.ItemRemoved = true;
            RequestList.Redraw(row);
            ShowEmptiness();
        });
    }

    void ShowEmptiness()
    {
        bool isEmpty = RequestList.getDataProvider().TrueForAll(row => ((RequestRow)row).ItemRemoved);
        EmptyLabel.SetActive(isEmpty);
        BatchViewBtn.Node.SetActive(!isEmpty);
    }

    void AnswerEveryone(bool accept)
    {
        SlidePanel(open: false);
        AnswerAll?.Invoke(accept);
    }

    void SlidePanel(bool open)
    {
        MaskBtn.Node.SetActive(open);
        slide?.Kill();
        slide = BatchViewGo.TweenAnchoredX(open ? PanelOpenX : PanelShutX, SlideSeconds);
    }
}
