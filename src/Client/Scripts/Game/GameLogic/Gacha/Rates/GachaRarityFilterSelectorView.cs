/*
 * Holds the chosen rarity and two toggles, and takes them over together in Take, which reports
 * whether anything changed; until then SelectedRarity and the filters keep their old values.
 */
namespace Pembra;

/// <summary>Chooses the rarity on the rates screen. Its filters take effect when it folds up.</summary>
public class GachaRarityFilterSelectorView() : MonstersDropDownSelector(expandedHeight: 340)
{
    const int TopRarity = 5;

    public Toggle[] FilterToggles = [];
    public Image[] FilterToggleImg = [];

    /// <summary>
    /// Entry 0 is rarity 5, entry 2 is rarity 3.
    /// </summary>
    public int SelectedRarity => TopRarity - filterIndex;
    public bool FilterNotCollected { get; private set; }
    public bool FilterNotLimited { get; private set; }

    protected override void Created()
    {
        base.Created();
        FilterToggles.OnChanged(onTabChanged);
    }

    public void DoFilterAction() => Close(filterIndex);

    protected override bool Take(int index)
    {
        var choice = (index, FilterToggles[0].IsOn, FilterToggles[1].IsOn);
        bool isNew = choice != (filterIndex, FilterNotCollected, FilterNotLimited);
        (filterIndex, FilterNotCollected, FilterNotLimited) = choice;
        return isNew;
    }

    protected override void Arrange()
    {
        // The chosen label goes to the first place and the others follow in their own order: with
        // entry 1 chosen, the places get 1, 0, 2.
        var chosen = RarityGo[filterIndex];
        foreach (var (label, place) in RarityGo.Except([chosen]).Prepend(chosen).Zip(TiersGo))
        {
            label.SetParent(place);
            label.AnchoredPosition = default;
        }
    }

    void onTabChanged(int idx, bool on) => FilterToggleImg[idx].Node.SetActive(!on);
}
