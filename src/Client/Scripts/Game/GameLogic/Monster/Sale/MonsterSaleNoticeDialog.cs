namespace Pembra;

/// <summary>A warning over a row of cards. Whoever opens it reads <see cref="BaseDialog.IsCancel"/> when it closes.</summary>
public class MonsterSaleNoticeDialog : BaseDialog, IHardwareBackButtonHandler
{
    const int CardsInSight = 4;

    public Button OkBtn = null!, CancelBtn = null!;
    public BaseList MonsterList = null!;
    public Text NoticeTxt = null!;

    /// <param name="closed">Gets true when the player cancelled.</param>
    public static MonsterSaleNoticeDialog Ask(List<MonsterModel> monsters, Action<bool> closed, List<MonsterModel>? more = null)
    {
        var dialog = SceneObjectHelper.CreateUI<MonsterSaleNoticeDialog>("UI/Monster/Sale/MonsterSaleNoticeDialog")!;
        dialog.setData(monsters, more ?? []);
        dialog.CloseDelegate = () => closed(dialog.IsCancel);
        PopupManager.AddDialog(dialog);
        return dialog;
    }

    protected override void Created()
    {
        IsCancel = true;    // being swept away with all other dialogs is no consent
        OkBtn.Click += () =>
        {
            IsCancel = false;
            PopupManager.RemoveDialog(this);
        };
        CancelBtn.Click += CancelDialog;
        MonsterList.CellRenderCallback = cell => cell.SetHightlightScaleFactor(1);
    }

    public void setData(List<MonsterModel> rarityMonsters, List<MonsterModel> levelLimitMonsters)
    {
        NoticeTxt.text = VLoc.T("dialog", FTUEManager.IsNewUser ? "ftue_select_notice_label" : "monster_sale_notice_label");
        int count = rarityMonsters.Count + levelLimitMonsters.Count;
        if (count <= CardsInSight)
        {
            MonsterList.MoveType = MovementType.Clamped;
            MonsterList.Node.Width = count * MonsterList.CellItemSize.X;    // it stands in the middle
        }
        MonsterList.SetListData(rarityMonsters.Concat(levelLimitMonsters));
    }

    public void OnHardwareBackButtonPressed() => CancelDialog();
}
