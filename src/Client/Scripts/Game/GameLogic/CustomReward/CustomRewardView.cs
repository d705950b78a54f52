namespace Pembra;

public class CustomRewardModel
{
    public List<string> Reward = [];    // reward texts such as gold[300]
    public string TitleStr = "";
    public Action? CallBack;
}

/// <summary>Lays out what the player has just received and owns already. Only OK closes it.</summary>
public class CustomRewardView : BaseDialog
{
    const int CellsInView = 3;

    public Text TitleTxt = null!;
    public BaseList RewardList = null!;
    public Button OkBtn = null!;

    CustomRewardModel? dataModel;

    protected override void Created() => OkBtn.Click += Accept;

    public static void Show(Rpc.UserPropertiesChange change, string titleKey) =>
        Show(new() { Reward = change.Reward ?? [], TitleStr = LocManager.DialogString(titleKey) });

    public static void Show(CustomRewardModel model) =>
        PopupManager.Open<CustomRewardView>("UI/CustomReward/CustomRewardView", view => view.Fill(model));

    void Fill(CustomRewardModel model)
    {
        dataModel = model;
        TitleTxt.text = model.TitleStr;
        List<BattleReward> rewards = [.. model.Reward.Select(BattleReward.Parse).OfType<BattleReward>()];
        if (rewards.Count <= CellsInView)
        {
            // The template's list is a little wider, so that a fourth reward peeps in and invites to scroll.
            float cell = RewardList.CellItemSize.X;
            RewardList.MoveType = MovementType.Clamped;
            RewardList.Node.Width = CellsInView * cell;
            RewardList.Node.LocalX = rewards.Count == 0 ? 0 : (CellsInView - rewards.Count) * cell / 2;
        }
        RewardList.SetListData(rewards);
    }

    void Accept()
    {
        if (IsRemoved) return;
        PopupManager.RemoveDialog(this);
        dataModel?.CallBack?.Invoke();
    }
}
