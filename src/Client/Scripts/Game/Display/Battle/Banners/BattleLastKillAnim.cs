namespace Pembra;

/// <summary>The flash of the blow that decides a battle.</summary>
public class BattleLastKillAnim : Component
{
    Action? callback;

    public static void ShowLastKillAnim(Action? callback) =>
        SceneObjectHelper.CreateUI<BattleLastKillAnim>("UI/Battle/BattleLastKillAnim", SceneManager.Instance.tipsLayer)!
            .callback = callback;

    /// <summary>Called by the template's clip.</summary>
    public void AnimationDone()
    {
        callback?.Invoke();
        Node.Destroy();
    }
}
