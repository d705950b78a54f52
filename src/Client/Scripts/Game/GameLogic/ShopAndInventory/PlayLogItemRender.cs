using Pembra.Rpc;

namespace Pembra;

public record PlayLogItemRenderModel(string ItemName, PlayLog Log)
{
    /// <summary>The rows of a log, and the empty one that closes it.</summary>
    public static List<PlayLogItemRenderModel?> Rows(string itemName, List<PlayLog> log) =>
        log.Count == 0 ? [] : [.. log.Select(entry => new PlayLogItemRenderModel(itemName, entry)), null];
}

/// <summary>One change of a balance. Without a model it is the row that closes the log.</summary>
public class PlayLogItemRender : ItemRender
{
    public Text TimeTxt = null!, NumChangeTxt = null!, ReasonTxt = null!, MoreTxt = null!, OwnedTxt = null!;
    public Text TimeTxtShadow = null!, NumChangeTxtShadow = null!, ReasonTxtShadow = null!, MoreTxtShadow = null!;
    public SceneObject BG = null!;  // holds all the texts of an entry

    public PlayLogItemRenderModel? Model { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = d as PlayLogItemRenderModel;
        BG.SetActive(Model != null);
        MoreTxt.Node.SetActive(Model is null);
        MoreTxtShadow.Node.SetActive(Model is null);
        if (Model is not var (currency, entry)) return;

        string reason = VLoc.T("reward_from", $"{(int)entry.ChangeReason}");
        TimeTxt.text = TimeTxtShadow.text = $"{GameTimeZoneInfo.Current.fromUnixTime(entry.TimeStamp / 1000).localDateTime:MM/dd HH:mm}";
        NumChangeTxt.text = NumChangeTxtShadow.text = LocManager.Labelled(currency, $"{entry.NewValue - entry.OldValue:+#,0;-#,0}");
        ReasonTxt.text = ReasonTxtShadow.text = VLoc.T2("dialog", "reason_by_what_label", "reason", reason);
        OwnedTxt.text = Numbers.Amount(entry.NewValue);
    }
}
