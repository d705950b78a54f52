namespace Pembra;

public record MailBoxModel(BattleReward br, bool shownTxt);

/// <summary>The rewards of one mail side by side, smaller where they are many.</summary>
public class MailBoxSubSelectView : Component
{
    const float Gap = 20;

    public SceneObject List = null!;

    readonly List<MailBoxSubItemRender> cells = [];

    public void Show(List<BattleReward> rewards)
    {
        while (cells.Count < rewards.Count)
            cells.Add(SceneObjectHelper.CreateUI<MailBoxSubItemRender>("UI/MailBox/MailBoxSubItemRender", List)!);
        foreach (var (place, cell) in cells.Index()) cell.Node.SetActive(place < rewards.Count);

        float x = 0;
        foreach (var (reward, cell) in rewards.Zip(cells))
        {
            cell.setData(new MailBoxModel(reward, shownTxt: rewards.Count > 1));
            cell.Node.AnchoredPosition = new(x, 0);
            x += cell.Icon.Node.Width + cell.CountTxt.PreferredWidth + Gap;
        }
        List.LocalScale = new(x > Node.Width ? Node.Width / x : 1);
    }
}

public class MailBoxSubItemRender : ItemRender
{
    public RewardSlot Icon = null!;
    public Text CountTxt = null!;

    public override void setData(object? data)
    {
        base.setData(data);
        var (reward, shownTxt) = (MailBoxModel)data!;
        Icon.Show(reward);
        CountTxt.text = shownTxt ? $"×{reward.RewardCount:N0}" : "";
    }
}
