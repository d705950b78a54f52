namespace Pembra;

/// <param name="Helper">None for the page with the tower's own picture.</param>
public record TowerBossAbilityItemRenderModel(RaidBossAbilityItemRenderModel? Helper);

/// <summary>A page at the top of the tower's main tab: the key art, or a monster that the tower favours.</summary>
public class TowerBossAbilityItemRender : ItemRender
{
    public AssetRawImage LiveCard = null!;
    public SceneObject EventNameRect = null!;
    public AssetLocRawImage EventNameField = null!;
    public RaidBossAbilityItemRender HelperPage = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        var helper = ((TowerBossAbilityItemRenderModel)d!).Helper;
        LiveCard.Node.SetActive(helper is null);
        HelperPage.Node.SetActive(helper != null);
        if (helper != null)
        {
            HelperPage.setData(helper);
            return;
        }
        EventAssetsHelper.SetEventUI(LiveCard, "tower_main_view_monster");
        EventAssetsHelper.SetBnnerLocUI(EventNameField, "tower_name");
        EventNameRect.AnchoredPosition = EventManager.GetEventNamePos();
    }
}
