/*
 * Fills the two cells and the row of bullets of the pager. Scrolling sets startIdx and endIdx, and
 * resetItemPositions makes sure that both pages have a cell, reusing the one that shows neither.
 * The cells' idx values record which page each holds, so they have to change together with the
 * data, as setDataForItem does.
 */
namespace Pembra;

public partial class SnapScroll
{
    const int DefaultBulletSpacing = 30;

    public void changeBulletsInfo(int page)
    {
        LightBullet(page);
        onValueChanged?.Invoke(page);
    }

    void LightBullet(int page)
    {
        // The row can be shorter than the pages, or empty without a pagination, so a page without
        // a bullet is passed over.
        if (page < bullets.Count && !bullets[page].IsOn) bullets[page].IsOn = true;
    }

    void setButtons()
    {
        PrevButton?.Interactable = currentScreen > 0;
        NextButton?.Interactable = currentScreen < Count - 1;
    }

    void createPagination(ToggleGroup group)
    {
        SceneObjectHelper.ClearImmediateUI(group.Node);
        bullets.Clear();
        float spacing = PaginationInterval > 0 ? PaginationInterval : DefaultBulletSpacing;
        // Counted in bullets: five in the middle with spacing 30 shift by 2.5 and start at -75.
        float shift = PageAlign switch { PaginationAlignment.Middle => Count / 2f, PaginationAlignment.Right => Count, _ => 0 };
        for (int index = 0; index < Count; index++)
        {
            var template = toggleItemPrefabList?.Count == Count ? toggleItemPrefabList[index] : ToggleItemRenderPrefab;
            if (SceneObjectHelper.CreateUI<Toggle>(template, group.Node, new((index - shift) * spacing, 0, 0)) is not { } bullet) return;

            bullet.Group = group;
            bullet.Interactable = false;
            bullets.Add(bullet);
            if (bullet.Node.Get<ItemRender>() is not { } item) continue;
            item.idx = index;
            item.setData(scrollData[index]);
        }
    }

    void ClearItems()
    {
        firstItem.Node.SetActive(false);
        secondItem.Node.SetActive(false);
        (firstItem.idx, secondItem.idx) = (0, INVALID_INDEX);
    }

    void ShowOnFirstItem(int index)
    {
        if (secondItem.idx == index) ClearItems();
        setDataForItem(index, firstItem);
    }

    void resetItemPositions()
    {
        BringIntoView(startIdx);
        BringIntoView(endIdx);
    }

    void BringIntoView(int page)
    {
        if (firstItem.idx == page || secondItem.idx == page) return;

        // Never the cell that holds the other visible page: with pages 1 and 2 in view and cells
        // on 0 and 1, the one on 0 is reused.
        var spare = firstItem.idx == startIdx || firstItem.idx == endIdx ? secondItem : firstItem;
        if (spare.idx != INVALID_INDEX) OnItemWillRecycle?.Invoke(spare);
        setDataForItem(page, spare);
    }

    void setDataForItem(int index, ItemRender cell)
    {
        var view = m_ViewRect.Size;
        var node = cell.Node;
        node.AnchorMin = node.AnchorMax = new(0, 1);
        node.Pivot = default;
        node.SizeDelta = view;
        node.AnchoredPosition = new((int)getCellPosition(index), -view.Y);
        cell.idx = index;
        cell.setData(scrollData[index]);
        node.SetActive(true);
    }
}
