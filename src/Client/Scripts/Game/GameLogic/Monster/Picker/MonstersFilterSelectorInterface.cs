namespace Pembra;

public enum SelectorActionType { ExpandInited, NewSelectorValue, CollapseNeeded }

/// <summary>The control above a list of monsters that orders and filters it.</summary>
public abstract class MonstersFilterSelectorInterface : Component
{
    protected MonstersSelectViewModel selectViewModel { get; private set; } = new();
    protected Action<SelectorActionType>? selectorAction { get; private set; }

    /// <summary>Whether this list keeps its choice from one visit to the next.</summary>
    protected bool IsStored => selectViewModel.SortDataType != LocalDataType.None;

    public virtual void Expand() { }

    public virtual void Collapse() { }

    public virtual void SetSelectorData(MonstersSelectViewModel model, Action<SelectorActionType>? action)
    {
        selectViewModel = model;
        selectorAction = action;
    }

    /// <summary>The monsters to show, in the order given.</summary>
    public virtual List<MonsterModel> DoFilter(List<MonsterModel> list) => list;

    /// <summary>Sorts the list itself.</summary>
    public virtual List<MonsterModel> DoSort(List<MonsterModel> list) => list;

    /// <summary>Equals keep their order, so that no card changes places for nothing.</summary>
    protected static List<MonsterModel> SortStably(List<MonsterModel> list, Comparison<MonsterModel> comparison)
    {
        var sorted = list.Order(Comparer<MonsterModel>.Create(comparison)).ToArray();
        list.Clear();
        list.AddRange(sorted);
        return list;
    }
}
