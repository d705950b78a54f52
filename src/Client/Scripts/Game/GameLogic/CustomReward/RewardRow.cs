namespace Pembra;

/// <summary>A row of a list whose reward is claimed by a tap.</summary>
public abstract class RewardRowModel
{
    /// <summary>It has been folded away and takes no room.</summary>
    public bool ItemRemoved { get; set; }

    /// <summary>Its claim is still being shown.</summary>
    public bool IsBusy { get; set; }
}

/// <summary>The cell of a mail or an achievement.</summary>
public abstract class RewardRowRender : ItemRender
{
    public CanvasGroup Group = null!;
    public RewardSlot Icon = null!;

    Tween? fade;

    public RewardRowModel Row { get; private set; } = null!;

    public override void setData(object? data)
    {
        base.setData(data);
        Row = (RewardRowModel)data!;
        fade?.Kill();
        Group.Alpha = Row.ItemRemoved ? 0 : 1;
        Group.TakesHits = !Row.ItemRemoved;
    }

    public void Fade(float alpha, float seconds)
    {
        fade?.Kill();
        fade = Group.TweenAlpha(alpha, seconds);
    }
}

/// <summary>
/// A list of such rows. Its cells are reused while a claim is shown, so everything here goes by the row and finds its cell anew.
/// </summary>
public class RewardRowList : Component
{
    const int MostFolds = 6;
    const float PopTime = 0.1f, FoldTime = 0.2f, FadeOut = 0.5f, FadeIn = 1.5f;

    public BaseList ItemList = null!;

    /// <summary>A row that is neither gone nor being claimed was tapped.</summary>
    public Action<RewardRowModel>? Tapped { get; set; }

    protected override void Created()
    {
        ItemList.CellSizeCallback = (row, size, _) => ((RewardRowModel)row).ItemRemoved ? size with { Y = 0 } : size;
        ItemList.SlideInWhenFilled();
        ItemList.ItemClickedEvent += cell =>
        {
            if (cell is RewardRowRender { Row: { ItemRemoved: false, IsBusy: false } row }) Tapped?.Invoke(row);
        };
    }

    /// <summary>Flies the row's reward to the middle of the screen while its cell fades.</summary>
    public void Present(RewardRowModel row, FirstTimeRewardModel reward, Action arrived, Action? closed = null)
    {
        bool lacksCard = reward.FirstReward?.Type == RewardType.Monster && reward.MonsterReward is null;
        if (lacksCard || CellOf(row)?.Icon.Picture is not { } picture)
        {
            arrived();
            closed?.Invoke();
            return;
        }
        row.IsBusy = true;
        picture.SetParent(Node, keepWorldPlace: true);
        var view = RewardClaimView.OpenDialog();
        view.BeforeItemMoveToPositionCallback = () => CellOf(row)?.Fade(0, FadeOut);
        view.RewardItemMovedToPositionCallback = () =>
        {
            row.IsBusy = false;
            arrived();
        };
        view.CloseCompleteCallback = closed;
        view.MoveRewardItem(picture, reward, duplicate: false, showDetail: false);
    }

    public void FoldAway(RewardRowModel row)
    {
        row.ItemRemoved = true;
        if (!this.IsAlive()) return;

        if (CellOf(row) is { } cell)
        {
            cell.Group.TakesHits = false;
            cell.Fade(0, FoldTime);
        }
        ItemList.FoldRow(row);
    }

    /// <summary>One after another, each once its reward has hopped. Of very many the last go together.</summary>
    public void FoldAway(IReadOnlyList<RewardRowModel> rows, Action folded)
    {
        foreach (var row in rows) row.IsBusy = true;
        StartRoutine(Fold());

        IEnumerator Fold()
        {
            foreach (var row in rows.Take(MostFolds))
            {
                MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
                CellOf(row)?.Icon.Node.TweenScale(1.15f, PopTime).Looped(2, LoopKind.Yoyo);
                yield return Wait.Seconds(2 * PopTime);
                FoldAway(row);
                yield return Wait.Seconds(FoldTime);
            }
            foreach (var row in rows) row.ItemRemoved = true;
            if (rows.Count > MostFolds) ItemList.tableView?.DoNewItemsInsertedBefore(); // measures all rows again
            folded();
        }
    }

    public void Redraw(RewardRowModel row)
    {
        if (CellOf(row) is not { } cell) return;

        float alpha = cell.Group.Alpha;
        cell.setData(row);
        cell.Group.Alpha = alpha;
        cell.Fade(1, FadeIn);
    }

    RewardRowRender? CellOf(RewardRowModel row) => this.IsAlive() ? ItemList.CellOf(row) as RewardRowRender : null;
}
