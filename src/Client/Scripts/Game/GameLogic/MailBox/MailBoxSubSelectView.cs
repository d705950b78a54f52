namespace Pembra;

public record MailBoxModel(BattleReward br, bool shownTxt);

/// <summary>The rewards of one mail side by side. Where they are many they go without their names, and then shrink.</summary>
public class MailBoxSubSelectView : Component
{
    const float Gap = 16;

    public SceneObject List = null!;

    readonly List<MailBoxSubItemRender> cells = [];

    public void Show(List<BattleReward> rewards)
    {
        while (cells.Count < rewards.Count)
            cells.Add(SceneObjectHelper.CreateUI<MailBoxSubItemRender>("UI/MailBox/MailBoxSubItemRender", List)!);
        foreach (var (place, cell) in cells.Index()) cell.Node.SetActive(place < rewards.Count);
        foreach (var (reward, cell) in rewards.Zip(cells)) cell.setData(new MailBoxModel(reward, shownTxt: rewards.Count > 1));

        float width = LineUp(rewards.Count, named: true);
        if (width > Node.Width) width = LineUp(rewards.Count, named: false);
        List.LocalScale = new(width > Node.Width ? Node.Width / width : 1);
    }

    /// <summary>Gives the width of the line.</summary>
    float LineUp(int count, bool named)
    {
        float x = 0;
        foreach (var cell in cells.Take(count))
        {
            cell.Node.AnchoredPosition = new(x, 0);
            x += cell.Lay(named) + Gap;
        }
        return x - Gap;
    }
}

public class MailBoxSubItemRender : ItemRender
{
    const float Gap = 5;

    public RewardSlot Icon = null!;
    public Text NameTxt = null!, CountTxt = null!;

    public override void setData(object? data)
    {
        base.setData(data);
        var (reward, shownTxt) = (MailBoxModel)data!;
        Icon.Show(reward);
        NameTxt.text = shownTxt ? reward.GetItemLocName() : "";
        CountTxt.text = shownTxt ? $"x {Numbers.Amount(reward.RewardCount)}" : "";
    }

    /// <summary>Puts the count behind the name or else the icon, and gives the width of it all.</summary>
    public float Lay(bool named)
    {
        NameTxt.Node.SetActive(named);
        float x = NameTxt.Node.AnchoredPosition.X + (named ? NameTxt.PreferredWidth + Gap : 0);
        CountTxt.Node.AnchoredPosition = new(x, 0);
        return x + CountTxt.PreferredWidth;
    }
}
