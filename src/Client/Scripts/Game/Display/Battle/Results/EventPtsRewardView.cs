/*
 * Shows an event point reward that its owner creates early and plays later. Show fills in the icon
 * and count but leaves EventPtsGo off. DoEventPtsAnimation or SkipEventPtsAnimation then switches
 * it on, starts the wheels and calls the owner back, after the growth or at once.
 */
namespace Pembra;

/// <summary>The event points of a result, in front of two wheels of light.</summary>
public class EventPtsRewardView : BaseView
{
    public SceneObject EventPtsGo = null!, ItemRewardRect = null!, ItemHolder = null!;
    public Image Flash2 = null!, Flash3 = null!;
    public Text ItemCount = null!;

    bool isRotating;
    Tween? itemSeq;

    public static EventPtsRewardView Show(BattleReward? reward, int count, SceneObject parent)
    {
        var view = SceneObjectHelper.CreateUI<EventPtsRewardView>("UI/Battle/EventPtsRewardView", parent)!;
        view.InitReward(reward, count);
        return view;
    }

    public void DoEventPtsAnimation(Action callback)
    {
        MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
        doRotate();
        itemSeq = ItemRewardRect.TweenScale(1, 0.2f).From(0).OnComplete(callback);
    }

    /// <summary>
    /// Works with or without a running animation: itemSeq is null if the tap came before
    /// DoEventPtsAnimation.
    /// </summary>
    public void SkipEventPtsAnimation(Action callback)
    {
        doRotate();
        itemSeq?.Kill();
        ItemRewardRect.Scale = 1;
        callback();
    }

    void InitReward(BattleReward? reward, int count)
    {
        EventPtsGo.SetActive(false);
        ItemCount.text = $"<color=#FFE5B4>x</color> <color=#FFC045>{count}</color>";
        // Without a reward just the count is shown.
        if (reward != null) RewardIcon.Show(reward, ItemHolder, counted: false);
    }

    void doRotate()
    {
        EventPtsGo.SetActive(true);
        // A skip during the animation comes through here again, and a second pair of turns would
        // add to the first.
        if (isRotating) return;
        isRotating = true;
        // Half a turn in 2 s, the other wheel going the opposite way. Incremental loops go on from
        // the angle reached instead of jumping back.
        Flash2.Node.TweenTurn(-180, 2).Eased(Ease.Linear).Looped(kind: LoopKind.Incremental);
        Flash3.Node.TweenTurn(180, 2).Eased(Ease.Linear).Looped(kind: LoopKind.Incremental);
    }
}
