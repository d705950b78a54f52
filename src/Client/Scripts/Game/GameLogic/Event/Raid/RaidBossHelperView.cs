/*
 * Lists the helpers that RaidEventManager took from its last parsed answer, one
 * RaidBossHelperItemRender to a row. With no helpers a plain notice appears and the dialog is
 * never opened.
 */
namespace Pembra;

/// <summary>Who has hurt the player's boss, and how much.</summary>
public class RaidBossHelperView : BaseDialog, IHardwareBackButtonHandler
{
    public Button CloseBtn = null!, OKBtn = null!;
    public BaseList HelperList = null!;

    public static void Show()
    {
        // A later answer puts a new list in the manager and doesn't alter this one, so an open
        // dialog keeps its rows.
        var helpers = RaidEventManager.Instance.HelperList;
        if (helpers.Count == 0)
        {
            Notices.Closable("title_notice", "raid_no_helper", "btn_ok");
            return;
        }
        PopupManager.Open<RaidBossHelperView>("UI/Event/Raid/RaidBossHelperView", view => view.HelperList.SetListData(helpers));
    }

    protected override void Created()
    {
        CloseBtn.Click += Dismiss;
        OKBtn.Click += Dismiss;
    }

    public void OnHardwareBackButtonPressed() => Dismiss();
}

public class RaidBossHelperItemRender : ItemRender
{
    public Text HelperNameTxt = null!, DamageTxt = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        // The rows must be RaidBossHelperModel; null or another type fails here.
        var model = (RaidBossHelperModel)d!;
        HelperNameTxt.text = model.Name;
        DamageTxt.text = Numbers.Amount(model.Damage);
    }
}
