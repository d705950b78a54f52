/*
 * Fills a card from a SharedRaidModel and, in Help, decides by escape time and lock whether the
 * boss can be fought. An empty LockerId means that nobody holds the boss.
 */
namespace Pembra;

/// <summary>A guild mate's boss, its health and the time until it escapes. A tap attacks it.</summary>
public class GuildSharedBossItemRender : ItemRender
{
    public Text NameTxt = null!, RestHPTxt = null!, BossLvTxt = null!;
    public CountDownLabel TimeTxt = null!;
    public AssetRawImage Icon = null!, Figure = null!;
    public ProgressPercentBar HpBar = null!;
    public SceneObject Mask = null!;

    SharedRaidModel model = null!;

    /// <summary>
    /// Worked out anew at each call, so a card drawn in time can still be refused later.
    /// </summary>
    bool isEnd => GameTimeZoneInfo.HasPassed(model.BossEscapeTime);

    public override void setData(object? d)
    {
        base.setData(d);
        model = (SharedRaidModel)d!;
        Figure.SetImageData("events/raid/raid_guild_shared_figure");
        EventAssetsHelper.SetEventUI(Icon, "raid_guild_shared_icon");
        NameTxt.text = $"{model.Nickname}(lv{model.UserLevel})";
        BossLvTxt.text = $"Boss lv{model.BossLevel}";
        // Without a table row for the level the bar is left as it is. The cast keeps the fraction:
        // 300 of 1200 gives 0.25.
        if (GameConfig.GetRaidBossConfig($"{model.BossLevel}") is { } row) HpBar.Set((float)model.BossRestHp / row.Hp);
        RestHPTxt.text = Numbers.Amount(model.BossRestHp);
        TimeTxt.CountDownTime = model.BossEscapeTime;
        Mask.SetActive(model.LockerId != "");
    }

    void Help()
    {
        // Time is tested before the lock, so an escaped boss is reported as gone even if someone
        // holds it. A player who holds the lock may go on, though the mask covers the card for
        // them too.
        if (isEnd)
            Notices.Insistent("title_notice", "EventBossNotLiving", "btn_ok").SetButtonCallbacks(NotificationCenter.RaiseSharedBossTimeout);
        else if (model.LockerId == "" || model.LockerId == Player.Instance.PlayerId)
            RaidEventManager.Instance.DoRaidBoss(model.BossLevel, model.BossId, model.UserId);
        else Notices.Insistent("title_notice", "raid_boss_lock_notice", "btn_ok").SetLocReplacements(new() { ["username"] = model.LockerName });
    }
}
