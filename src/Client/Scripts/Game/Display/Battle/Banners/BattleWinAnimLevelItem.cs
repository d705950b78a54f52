/*
 * Shows one condition's row in its missed look, even when the condition was met. BattleWinAnim
 * calls SetData as it builds the list, then ShowSuccess on one met row for each star that falls.
 */
namespace Pembra;

/// <summary>One condition for a star. It appears as missed, and lights up when its star falls.</summary>
public class BattleWinAnimLevelItem : Component
{
    const float FadeTime = 0.2f;

    public Image LevelFailBG = null!, LevelSuccBG = null!, WhiteImage = null!;
    public Text LevelFailText = null!;
    public LocImage LevelSuccImage = null!;

    /// <summary>It was met, and its star is still to come.</summary>
    public bool Success { get; private set; }

    public void SetData(BattleWinAnim.LevelType levelType, bool success)
    {
        Success = success;
        LevelFailText.text = LocManager.DialogString(levelType switch
        {
            BattleWinAnim.LevelType.Quick => "win_anim_quick_label",
            BattleWinAnim.LevelType.NoDead => "win_anim_nodead_label",
            _ => "player_monster_total_hp_label",
        });
        if (LocManager.IsEnUsLocalCode) LevelFailText.FontSize = 32;
        // The key is the enum member's own name, so renaming a LevelType member also changes the
        // key that is looked up.
        LevelSuccImage.SetLocaleKey($"{levelType}");
        LevelSuccImage.SetNativeSize();
        LevelFailText.TweenAlpha(1, FadeTime).From(0);
        LevelFailBG.TweenAlpha(1, FadeTime).From(0);
    }

    public void ShowSuccess()
    {
        // BattleWinAnim looks for the first row that still has this set, so clearing it hands the
        // next star on to the next row.
        Success = false;
        LevelFailBG.Node.SetActive(false);
        LevelFailText.Node.SetActive(false);
        WhiteImage.Node.SetActive(true);
        LevelSuccBG.Node.SetActive(true);
        WhiteImage.TweenAlpha(0, FadeTime);
        LevelSuccBG.TweenAlpha(1, FadeTime).From(0);
        LevelSuccImage.TweenAlpha(1, FadeTime).From(0);
    }
}
