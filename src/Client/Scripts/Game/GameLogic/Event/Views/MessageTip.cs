/*
 * Show builds the tip, and one sequence then moves it, holds it, fades it and destroys it, so
 * nobody has to keep or close it.
 */
namespace Pembra;

/// <summary>A line that rises over the screen, stays a moment and fades.</summary>
public class MessageTip : Component
{
    const float startPosY = -50, endPosY = 0, moveTime = 0.5f, idleTime = 1, fadeTime = 0.5f;

    public Text TipTxt = null!;
    public Image BgImg = null!;

    public static void Show(string message, Action? callback, bool lockScreen)
    {
        var tip = SceneObjectHelper.CreateUI<MessageTip>("UI/Event/Raid/MessageTip", SceneManager.Instance.tipsLayer, new(0, startPosY, 0))!;
        tip.TipTxt.text = message;
        // The lock lasts as long as the sequence: 0.5 + 1 + 0.5 = 2 seconds. That holds because
        // the two fades are joined and run together, so a step added to the sequence has to be
        // added here too.
        if (lockScreen) TouchHold.Lock(tip.Node).ReleaseAfter(moveTime + idleTime + fadeTime);
        tip.Sequence()
            .Append(tip.Node.TweenLocalY(endPosY, moveTime).Eased(Ease.Linear))
            .AppendPause(idleTime)
            .Append(tip.TipTxt.TweenAlpha(0, fadeTime))
            .Join(tip.BgImg.TweenAlpha(0, fadeTime))
            .OnComplete(() =>
            {
                // The tip goes first, so the callback can show another without the two
                // overlapping.
                tip.Node.Destroy();
                callback?.Invoke();
            });
    }
}
