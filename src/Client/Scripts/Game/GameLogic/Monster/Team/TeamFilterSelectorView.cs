/*
 * Lets the player open a list of teams and pick one, with the current team kept on top. Setup
 * turns the pages into entries and the entries into items; ResortFilters later changes only the
 * ranks, while UpdateInfo rereads the pages as well. All clicks arrive in onItemSelect, which
 * opens a closed list or takes the choice from an open one. Opening and closing only change the
 * height of the background that holds the items.
 */
namespace Pembra;

/// <summary>A drop-down of all team pages. Closed, it shows only its first entry, which is the current page.</summary>
public class TeamFilterSelectorView : BaseView
{
    const float FirstHeight = 54, EntryHeight = 68, Seconds = 0.2f;

    public Image BGImg = null!;

    readonly List<TeamFilterItemModel> filters = [];
    readonly List<TeamFilterSelectorItem> items = [];
    bool collapsed = true;
    Action<int>? filterSelect;
    Action? filterExpand;
    Tween? motion;

    public void Setup(List<TeamItemRenderModel> pages, Action<int> select, Action expand)
    {
        filterSelect = select;
        filterExpand = expand;
        updateModel(pages);
        updateItems();
    }

    /// <summary>
    /// Ranks start in page order, and the items don't change until updateItems runs. UpdateInfo
    /// therefore goes on to ResortFilters, which puts the current page back on top.
    /// </summary>
    public void updateModel(List<TeamItemRenderModel> pages)
    {
        filters.Clear();
        filters.AddRange(pages.Select((page, position) => new TeamFilterItemModel
        {
            CellCanEdit = page.CellCanEdit,
            CanViewRaceOver = page.CanViewRaceOver,
            CompareMonsterType = page.CompareMonsterType,
            TeamIndex = page.TeamIndex,
            TeamName = page.TeamName,
            Leader = page.Leader,
            OrderIndex = position,
            SelectAction = onItemSelect,
        }));
    }

    public void updateItems()
    {
        filters.Sort((one, other) => one.OrderIndex.CompareTo(other.OrderIndex));
        while (items.Count < filters.Count) items.Add(CreateItem(items.Count));
        // Items are reused by rank, since their height and position depend on that alone.
        foreach (var (index, entry) in filters.Index()) items[index].Setup(entry);
    }

    public void ResortFilters(int page)
    {
        // With page 2 of five chosen, pages 0 to 4 get ranks 1, 2, 0, 4 and 5, which sort as 2, 0,
        // 1, 3, 4. The gap at 3 does no harm, because only the order counts.
        foreach (var entry in filters) entry.OrderIndex = entry.TeamIndex == page ? 0 : entry.TeamIndex + 1;
        updateItems();
    }

    public void UpdateInfo(int page, List<TeamItemRenderModel> pages)
    {
        updateModel(pages);
        ResortFilters(page);
    }

    public void Expand() => Unroll(filters.Count, collapse: false);

    public void Collapse() => Unroll(1, collapse: true);

    /// <summary>
    /// One entry takes 54 and three take 54 + 2 * 68 = 190. It also places the items: the one at
    /// position 2 starts below the first two, at -122.
    /// </summary>
    static float HeightOf(int entries) => entries == 0 ? 0 : FirstHeight + EntryHeight * (entries - 1);

    TeamFilterSelectorItem CreateItem(int position)
    {
        var item = Template.Load("UI/Monster/Team/TeamFilterSelectorItem").Instantiate<TeamFilterSelectorItem>(BGImg.Node);
        item.Node.Height = position == 0 ? FirstHeight : EntryHeight;
        item.Node.AnchoredY = -HeightOf(position);
        return item;
    }

    void Unroll(int entries, bool collapse)
    {
        // Set before the motion ends, so clicks during it already count for the new state.
        collapsed = collapse;
        // Two tweens running at once would pull the height in different directions.
        motion?.Kill();
        motion = BGImg.Node.TweenHeight(HeightOf(entries), Seconds);
    }

    void onItemSelect(int page)
    {
        // While the list is closed, the click only opens it and the page is ignored.
        if (collapsed)
        {
            filterExpand?.Invoke();
            Expand();
            return;
        }

        // The first click of a double click may have just opened the list, and the second must not
        // count as a choice.
        if (Pointer.IsDoubleClick) return;

        ResortFilters(page);
        filterSelect?.Invoke(page);
        Collapse();
    }
}
