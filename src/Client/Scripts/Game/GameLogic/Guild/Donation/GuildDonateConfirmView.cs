/*
 * Extends the price check with a preview of the guild's level and experience after the donation.
 * With too few coins the preview is hidden and the dialog shortened; otherwise the gain blinks on
 * the bar while the arrows cycle.
 */
namespace Pembra;

/// <summary>The price of a donation, and how far it will bring the guild.</summary>
public class GuildDonateConfirmView : CoinConfirmView
{
    const float ShortHeight = 295, GainAlpha = 0.6f, BlinkSeconds = 0.6f;

    public SceneObject DonationLevelupGo = null!;
    public Text LevelTxt = null!, LevelUpTxt = null!;
    public ProgressPercentBar ExpProgressBar = null!;
    public Image ExpBarAnimateImg = null!;
    public Image[] LevelUpArrows = null!;
    public OnUpdateComponent LevelUpOnUpdate = null!;

    protected override void Created() => LevelUpOnUpdate.OnUpdateAction = ShiftArrows;

    public void setData(GuildDetailsModel details, int price, int times)
    {
        ShowPrice(price, "cofirm_with_one_space_label", "guild_donate_coin_needed_label");
        DonationLevelupGo.SetActive(IsCoinEnough);
        if (IsCoinEnough) ShowGain(details.Summary, times * GameConst.GuildDonateXpParam);
        else Node.Height = ShortHeight;
    }

    void ShowGain(GuildModel guild, int gain)
    {
        // Worked out from the total experience, so a gain that passes several levels shows the
        // final one.
        int level = GuildExpLevelConfig.AbsoluteExpToLevel(guild.Xp + gain);
        LevelTxt.text = Numbers.Level(guild.Level);
        LevelUpTxt.text = Numbers.Level(level);
        ExpProgressBar.Set(guild.LevelProgress);
        // When the level rises, the blinking bar is filled completely, since the new percentage
        // belongs to another level.
        ExpBarAnimateImg.FillAmount = level == guild.Level ? GuildExpLevelConfig.GetExpPercentage(level, guild.Xp + gain) : 1;
        // Fades between 0.6 and 0 and back without a break.
        Tween.Between(this, GainAlpha, 0, BlinkSeconds, alpha => ExpBarAnimateImg.Alpha = alpha).Eased(Ease.Linear).Looped(kind: LoopKind.Yoyo);
    }

    void ShiftArrows()
    {
        // Saved before the loop overwrites it: sprites A, B, C become B, C, A.
        var first = LevelUpArrows[0].Sprite;
        for (int i = 1; i < LevelUpArrows.Length; i++) LevelUpArrows[i - 1].Sprite = LevelUpArrows[i].Sprite;
        LevelUpArrows[^1].Sprite = first;
    }
}
