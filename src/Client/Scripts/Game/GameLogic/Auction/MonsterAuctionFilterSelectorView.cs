namespace Pembra;

/// <summary>The market's filter: a drop-down whose chosen option is the top one, and the only one to be seen while it is closed.</summary>
public class MonsterAuctionFilterSelectorView() : MonstersDropDownSelector(expandedHeight: 293, collapsedHeight: 43)
{
    public int SelectedIndex => filterIndex;

    protected override void Arrange()
    {
        var chosen = RarityBtns[filterIndex];
        foreach (var (button, place) in RarityBtns.OrderByDescending(button => button == chosen).Zip(TiersGo))
            button.Node.SetParent(place, keepWorldPlace: false);
    }
}
