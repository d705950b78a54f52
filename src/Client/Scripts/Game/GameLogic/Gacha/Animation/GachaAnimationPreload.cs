/*
 * Makes sure the bundles of the given monsters are there, then runs the callback; a touch hold
 * lasts from LoadAssets to Complete. Each attempt lists what is missing, and a timer starts the
 * next one if it hasn't finished.
 */
namespace Pembra;

/// <summary>Fetches the pictures and voices of summoned monsters before their animation, and never gives up.</summary>
public class GachaAnimationPreload : Component
{
    const string EffectPath = "UI/Gacha/VFXGachaAnimation";
    const float RetryAfter = 120;

    List<string> monsters = [];
    Action? callback;
    TouchHold? busy;
    Template? effect;
    AssetBundleDownloadManager? download;
    TimedCall? retry;

    public void LoadAssets(List<string> monsters, Action callback)
    {
        this.monsters = monsters;
        this.callback = callback;
        busy?.Release();
        busy = TouchHold.Busy(Node);
        effect ??= Assets.Load<Template>(EffectPath);
        loadCard();
    }

    void loadCard()
    {
        retry?.Cancel();
        List<AssetBundleData> missing =
        [
            .. AssetBundleHelper.GetMonsterImageNeedDownlist(monsters, MonsterCardType.HD),
            .. AssetBundleHelper.GetMonsterVoiceNeedDownlist(monsters),
        ];
        if (missing.Count == 0)
        {
            Complete();
            return;
        }
        // Belongs to one attempt, so a late success of a cancelled download can't complete the
        // newer one. A failed download just waits for the timer.
        bool timeOut = false;
        retry = CallAfter(RetryAfter, () =>
        {
            timeOut = true;
            if (download.IsAlive()) download.CancelDownadload();
            loadCard();
        });
        download = AssetBundleDownloadManager.Create(missing, success =>
        {
            if (success && !timeOut) Complete();
        });
    }

    void Complete()
    {
        retry?.Cancel();
        busy?.Release();
        var ready = callback;
        // Cleared before the call, so it runs once and may itself call LoadAssets.
        callback = null;
        ready?.Invoke();
    }
}
