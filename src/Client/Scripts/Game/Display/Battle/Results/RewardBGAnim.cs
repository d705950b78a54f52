/*
 * Opens a band by fading its edges and background while its height grows. The owner sets the
 * height first, then calls Play for the 0.3 s opening with a callback, or Skip to have it open at
 * once.
 */
namespace Pembra;

/// <summary>The dark band that opens behind the cards won.</summary>
public class RewardBGAnim : BaseView
{
    const float bgAlpha = 0.75f, fadeTime = 0.3f;

    public CanvasGroup TopCanvasGroup = null!, BottomCanvasGroup = null!;
    public Image BGImg = null!;

    float rectHeight;
    Tween? seq;

    /// <summary>
    /// Takes effect at the next Play or Skip, as Open reads the height when it builds the tween.
    /// </summary>
    public void SetRectHeight(float height) => rectHeight = height;

    public void Play(Action callback) => seq = Open().OnComplete(callback);

    /// <summary>
    /// The callback given to Play is dropped with the killed sequence, so the owner has to carry on
    /// by itself.
    /// </summary>
    public void Skip()
    {
        seq?.Kill();
        Open().Complete();
    }

    Sequence Open()
    {
        Node.SetActive(true);
        return this.Sequence()
            .Append(TopCanvasGroup.TweenAlpha(1, fadeTime))
            .Join(BottomCanvasGroup.TweenAlpha(1, fadeTime))
            .Join(BGImg.TweenAlpha(bgAlpha, fadeTime))
            .Join(Node.TweenHeight(rectHeight, fadeTime));
    }
}
