/*
 * Sorts a monster list by one key, held in filterIndex and read as a SortMonstersState.
 * SetSelectorData restores that index when storing is on. DoSort saves it, then orders the list
 * through CompareKeys in the view model's direction.
 */
namespace Pembra;

/// <summary>A drop-down of sort keys. It stores a number, so it can't share an entry with a <see cref="MonstersSortFilterView"/>.</summary>
public class MonstersSortFilterSelectorView() : MonstersDropDownSelector(expandedHeight: 335)
{
    public override void SetSelectorData(MonstersSelectViewModel model, Action<SelectorActionType>? action)
    {
        base.SetSelectorData(model, action);
        // The clamp keeps a stored number inside the entries: with five of them, a stored 7
        // becomes 4.
        if (IsStored && LocalData.HasKey(model.SortDataType))
            filterIndex = Math.Clamp(LocalData.Get<int>(model.SortDataType), 0, RarityGo.Length - 1);
        else if (IsStored && model.ShowIdSelector)
            filterIndex = (int)SortMonstersState.Id;
        Collapse();
    }

    public override List<MonsterModel> DoSort(List<MonsterModel> list)
    {
        if (IsStored) LocalData.SaveData(selectViewModel.SortDataType, filterIndex);
        return SortStably(list, (a, b) =>
        {
            // Swapping the arguments reverses the whole of CompareKeys, its tie-breaks included,
            // while the DescId below stays ascending both ways.
            int order = selectViewModel.orderAsc ? CompareKeys(a, b) : CompareKeys(b, a);
            return order != 0 ? order : string.CompareOrdinal(a.DescId, b.DescId);
        });
    }

    int CompareKeys(MonsterModel a, MonsterModel b)
    {
        var key = (SortMonstersState)filterIndex;
        if (key == SortMonstersState.ATK) return ((int)a.Attack, a.Rarity).CompareTo((b.Attack, b.Rarity));

        int order = MonstersSortFilterViewModel.CompareBy(key, a, b);
        if (order != 0 || key != SortMonstersState.Rarity) return order;
        // At equal rarity, different kinds go by DescId and copies of one kind by level.
        return a.DescId != b.DescId ? GameUtils.stringIntCompare(a.DescId, b.DescId) : a.Level.CompareTo(b.Level);
    }
}
