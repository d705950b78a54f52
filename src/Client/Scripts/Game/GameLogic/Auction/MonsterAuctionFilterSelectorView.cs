namespace Pembra;

/// <summary>The market's filter: a drop-down whose chosen option is the top one, and the only one to be seen while it is closed.</summary>
public class MonsterAuctionFilterSelectorView() : MonstersDropDownSelector(expandedHeight: 293, collapsedHeight: 43)
{
    public int SelectedIndex => filterIndex;

    protected override void Arrange()
    {
        foreach (var (button, place) in RarityBtns.OrderBy(button => button != RarityBtns[filterIndex]).Zip(TiersGo))
            button.Node.SetParent(place, keepWorldPlace: false);
    }
}
