/*
 * Keeps the sell button in a drawer that slides between OpenX and ClosedX. When there is a
 * surplus, Present opens it at once, and after the Glimpse pause onMask slides it shut. MaskBtn's
 * node is active while the drawer is open, and ShowBatchView reads that to choose between opening
 * and closing.
 */
namespace Pembra;

/// <summary>The other layout of the result, whose sell button lies in a drawer at the side.</summary>
public class GachaResultScreenTemp : BaseGachaResultScreen
{
    const float OpenX = -144, ClosedX = 110, Slide = 0.2f, Glimpse = 0.8f;

    public Button SellExtraMonstersBtn = null!, BatchViewBtn = null!, MaskBtn = null!;
    public SceneObject BatchViewGo = null!;

    /// <summary>
    /// The running slide, or the pause before it; a new movement kills it first, so that an old one
    /// can't pull the drawer back.
    /// </summary>
    Tween? move;

    public override void Init()
    {
        base.Init();
        SellExtraMonstersBtn.Click += doSellExtra;
        MaskBtn.Click += onMask;
        BatchViewBtn.Click += ShowBatchView;
    }

    public override void doSellExtra()
    {
        onMask();
        base.doSellExtra();
    }

    protected override void Present()
    {
        base.Present();
        if (canSellExtraSource.Count == 0) return;
        ShowBatchViewAnimation(animation: false);
        // Kept in move, so a press during the pause cancels the automatic closing.
        move = this.Sequence().AppendPause(Glimpse).OnComplete(onMask);
    }

    protected override void renderGachaItems()
    {
        base.renderGachaItems();
        BatchViewBtn.Node.SetActive(canSellExtraSource.Count > 0);
    }

    void ShowBatchView()
    {
        if (MaskBtn.Node.ActiveSelf) onMask();
        else ShowBatchViewAnimation(animation: true);
    }

    void ShowBatchViewAnimation(bool animation)
    {
        MaskBtn.Node.SetActive(true);
        move?.Kill();
        if (animation) move = BatchViewGo.TweenAnchoredX(OpenX, Slide);
        else BatchViewGo.AnchoredX = OpenX;
    }

    void onMask()
    {
        MaskBtn.Node.SetActive(false);
        CollapseBatchView();
    }

    void CollapseBatchView()
    {
        move?.Kill();
        move = BatchViewGo.TweenAnchoredX(ClosedX, Slide);
    }
}
