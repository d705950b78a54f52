/*
 * Shows a member's picture and level, or a no-data image that is made at the first empty place and
 * from then on merely switched, so the card can be refilled either way.
 */
namespace Pembra;

/// <summary>A team member as a slim card with its level.</summary>
public class MonsterTeamItemRender : MonsterRender
{
    public MonsterImage CardImage = null!;
    public Text ValueTxt = null!;
    Image? noDataImage;

    public override void setData(object? d)
    {
        base.setData(d);
        if (Config == null) noDataImage ??= SceneObjectHelper.CreateImage("Share3_Team_NoData", Node);
        noDataImage?.Node.SetActive(Config == null);
        CardImage.Node.SetActive(Config != null);
        if (Config != null) CardImage.SetIDData(Config.AssetID);
        ShowLevel(ValueTxt);
    }
}
