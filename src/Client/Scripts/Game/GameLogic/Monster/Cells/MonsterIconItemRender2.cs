namespace Pembra;

/// <summary>A monster's face and nothing else.</summary>
public class MonsterIconItemRender2 : MonsterRender
{
    public MonsterImage CardImage = null!;

    public override void setData(object? d)
    {
        if (IsShownAlready(d)) return;

        base.setData(d);
        CardImage.Node.SetActive(Config != null);
        if (Config != null) CardImage.SetIDData(Config.AssetID);
    }
}
