/*
 * Shows the rules at once and slides the areas in, while a loading circle holds the place of the
 * posters until LoadAll has answered.
 */
namespace Pembra;

/// <summary>The raid's rules, below the monsters that are stronger while it lasts.</summary>
public class RaidBossEventIntroView : BaseView
{
    public Text IntroTxt = null!;
    public SnapScroll PromosSnap = null!;
    public SceneObject BannerGO = null!, CircleLoadingContainer = null!;
    public SceneObject[] Areas = null!;

    public override void CreateChildren()
    {
        var eventConfig = EventManager.GetCurrentEventConfig(true)!;
        IntroTxt.text = LocText.WithLineBreaks(LocManager.ReplaceTimeFormat(LocManager.EventRules(eventConfig.AssetsId)));
        PromosSnap.SnapParent = Node.GetInChildren<ScrollRect2>();
        // Stays hidden until the posters are here, and for good if none could be had.
        BannerGO.SetActive(false);
        CircleLoadingUI.Create(CircleLoadingContainer);
        foreach (var area in Areas) area.MoveContentOutOfScreen(left: false, animate: false);
        RectTransformHelper.MoveInItems(Areas, 0, 0.2f, 0.02f);
        RaidBossAbilityItemRenderModel.LoadAll(eventConfig.DescId, source =>
        {
            // The last poster can arrive after the player has left, when the nodes below no longer
            // exist.
            if (!this.IsAlive()) return;
            CircleLoadingContainer.SetActive(false);
            BannerGO.SetActive(source.Count > 0);
            PromosSnap.setDataProvider([.. source]);
        });
    }
}
