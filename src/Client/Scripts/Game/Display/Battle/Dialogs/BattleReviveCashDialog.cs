namespace Pembra;

public record BattleReviveCashModel(int StoneCount, int CashCount);

/// <summary>Offers the revive items that are missing for gold.</summary>
public class BattleReviveCashDialog : QuestionDialog
{
    public Text CashCount = null!, StoneCount = null!;
    public Button OkBtn = null!, CancelBtn = null!;

    public void SetData(BattleReviveCashModel model)
    {
        CashCount.text = $"{model.CashCount}";
        StoneCount.text = $"{model.StoneCount}";
    }

    /// <summary>A slip beside the window doesn't give the battle up.</summary>
    public override void CloseDialogByClickingOutside() { }
}
