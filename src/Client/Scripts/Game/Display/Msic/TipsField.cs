/*
 * Floating text on the tips layer, fire and forget: ShowTips builds it from its template and
 * places it, then Started fades it out and destroys its node.
 */
namespace Pembra;

/// <summary>A line that floats over everything for a moment.</summary>
public class TipsField : Component
{
    public Text field = null!;

    public float ReadingTime { get; set; } = 0.4f;

    /// <summary>
    /// ReadingTime is read as the tween is built, so setting it after Started changes nothing.
    /// </summary>
    protected override void Started() => Node.Get<CanvasGroup>()!.TweenAlpha(0, 0.4f).Delayed(ReadingTime).OnComplete(DestoryDamageField);

    public static TipsField ShowTips(string text, float x = 0, float y = 0)
    {
        var tip = SceneObjectHelper.CreateUI<TipsField>("UI/Battle/TipsField", SceneManager.Instance.tipsLayer)!;
        tip.SetData(text, x, y);
        return tip;
    }

    public void SetData(string text, float x, float y)
    {
        field.text = text;
        Node.AnchoredPosition = new(x, y);
    }

    void DestoryDamageField() => Node.Destroy();
}
