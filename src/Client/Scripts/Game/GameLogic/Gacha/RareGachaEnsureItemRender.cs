namespace Pembra;

/// <summary>The guarantee: how many summons are left until it is kept, and how long it runs.</summary>
public class RareGachaEnsureItemRender : ItemRender
{
    public Text TimeLeft = null!, Title = null!, TitleShadow = null!;
    public ProgressPercentBar Progress = null!;
    public Button MoreInfoBtn = null!;

    public GachaGuaranteeConfig Config { get; private set; } = null!;

    public static GachaGuaranteeConfig? getActiveGachaEnasure()
    {
        var now = GameTimeZoneInfo.Current.now();
        return GameConfig.GachaGuarenteeMap.allValue.LastOrDefault(row => row.IsOpen(now));
    }

    /// <summary>Shows the running guarantee, in a banner made on first need; false when none runs and the holder is hidden.</summary>
    public static bool ShowIn(SceneObject holder, ref RareGachaEnsureItemRender? banner)
    {
        var guarantee = getActiveGachaEnasure();
        holder.SetActive(guarantee != null);
        if (guarantee is null) return false;

        banner ??= SceneObjectHelper.CreateStretchUI<RareGachaEnsureItemRender>("UI/Gacha/RareGachaEnsureItemRender", holder)!;
        banner.setData(guarantee);
        return true;
    }

    /// <summary>How long an offer of the summon screen still runs.</summary>
    public static string TimeLeftText(ScheduledConfig offer)
    {
        var left = offer.OpenTime.end - GameTimeZoneInfo.Current.now();
        if (left.TotalMinutes >= 1) return VLoc.T2("dialog", "gacha_trade_time_left_label", "time", LocManager.FormatTimeCountdown(left));
        return VLoc.T("dialog", left > TimeSpan.Zero ? "time_will_over" : "time_over");
    }

    protected override void Created()
    {
        base.Created();
        MoreInfoBtn.Click += () => GachaEnsuranceInfoView.Show(Config);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        Config = (GachaGuaranteeConfig)d!;
        int left = Config.GetLeftCount();
        TimeLeft.text = TimeLeftText(Config);
        Title.text = VLoc.T2("dialog", "ensurance_time_label", "count", left);
        TitleShadow.text = VLoc.T2("dialog", "ensurance_time_shadow_label", "count", left);
        Progress.Set(1 - (float)left / Config.Step);
    }
}
