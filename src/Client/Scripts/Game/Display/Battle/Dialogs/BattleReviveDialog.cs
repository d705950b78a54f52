namespace Pembra;

public record BattleReviveModel(int NeedCount);

/// <summary>Offers a revive. Only its buttons answer it.</summary>
public class BattleReviveDialog : QuestionDialog
{
    public Text CountTxt = null!;
    public Button OkBtn = null!, CancelBtn = null!;

    public void SetData(BattleReviveModel model) => CountTxt.text = $"{model.NeedCount}";

    public override void OnHardwareBackButtonPressed() { }
}
