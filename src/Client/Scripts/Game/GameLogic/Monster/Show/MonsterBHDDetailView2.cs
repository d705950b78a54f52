namespace Pembra;

/// <summary>A monster's whole card, with frame and numbers, as large as the screen allows.</summary>
public class MonsterBHDDetailView2 : MonsterFullCardView
{
    public static MonsterBHDDetailView2 Show(MonsterModel monster, Action? callback)
    {
        var view = Open<MonsterBHDDetailView2>(monster, callback);
        var card = SceneObjectHelper.CreateScaleToParentUI<MonsterHDItemRender>("UI/Monster/MonsterHDItemRender", view.cardContainer)!;
        card.setData(monster);
        foreach (var graphic in card.Node.GetAllInChildren<Graphic>()) graphic.TakesHits = false;
        return view;
    }
}
