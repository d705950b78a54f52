/*
 * Shows a list of data as a row of pages as wide as the view, with two cells that are refilled as
 * the content moves. Started creates the cells and loads the data. Swipes and buttons call SnapTo,
 * which only sets a target; LateFrame moves towards it through StepSnap, and
 * SetContentAnchoredPosition works out the visible pages and refills cells. PinToScreen and
 * MoveToScreen fill a cell themselves and then jump. currentScreen is the page headed for, while
 * CurrentScreen() is read from the content's position.
 */
namespace Pembra;

public enum PaginationAlignment { Middle, Left, Right }

public delegate void ScrollSnapEvent(int page);

/// <summary>A row of pages that are swiped one at a time. Two cells serve them all. Its pivot is its centre.</summary>
public class SnapScroll : ScrollRect2, IPressHandler, IClickHandler
{
    public const int INVALID_INDEX = -1;
    public const string GridChildName = "Grid";
    const float FastSwipeTarget = 30;       // thirtieths of a second
    const float FastSwipeThreshold = 100;
    /// <summary>
    /// Smaller moves are ignored, and the right edge of the view is drawn in by this much when the
    /// last visible page is looked up.
    /// </summary>
    const float ScrollThreshold = 0.005f;
    /// <summary>
    /// Share of the remaining way covered per second, so a frame of 0.02 s takes 15% of it.
    /// </summary>
    const float SnapRate = 7.5f;            // per second
    const float NearlyThere = 10;
    const int DefaultBulletSpacing = 30;

    public bool UseFastSwipe = true;
    public Template ItemRenderPrefab = null!;
    public ToggleGroup? Pagination;
    public int PaginationInterval;
    public PaginationAlignment PageAlign;
    public Template? ToggleItemRenderPrefab;
    public Button? NextButton;
    public Button? PrevButton;
    public bool HideNavigateBtnForCount;
    public bool DisableDrag;
    public bool AutoPlay;
    public float AutoCoolDownTime = 3;
    public int moveToScreenAfterStartup;
    public bool EnableParentClick;

    readonly List<Toggle> bullets = [];
    List<Template>? toggleItemPrefabList;
    List<object> scrollData = [];
    ItemRender firstItem = null!, secondItem = null!;
    /// <summary>
    /// lerp is true while a snap runs. canAuto is false from the start of a drag until EndSnap,
    /// which holds auto play back during the snap after it.
    /// </summary>
    bool initialized, lerp, routeToParent, canAuto = true;
    float autoStartTime, fastSwipeCounter, lerpTarget, dragStartPosition;
    /// <summary>
    /// startIdx and endIdx are the leftmost and rightmost page in view, and are equal when the
    /// pager rests on a page.
    /// </summary>
    int startIdx, endIdx, contentWidth;

    public event ScrollSnapEvent? onValueChanged;

    /// <summary>The scroll view around this one, which gets the vertical drags.</summary>
    public object? SnapParent { get; set; }
    public Action? SnapInitedAction { get; set; }
    public Action? OnSnapScrollClicked { get; set; }
    public Action<ItemRender>? OnItemWillRecycle { get; set; }

    /// <summary>The page that the pager is on or heading to.</summary>
    public int currentScreen { get; private set; }

    int Count => scrollData.Count;
    float PageWidth => m_ViewRect.Width;

    protected override void Started()
    {
        var content = EnsureContent(GridChildName, new(0, 1));
        m_Horizontal = true;
        m_Vertical = false;
        firstItem = SceneObjectHelper.CreateUI<ItemRender>(ItemRenderPrefab, content, default)!;
        secondItem = SceneObjectHelper.CreateUI<ItemRender>(ItemRenderPrefab, content, default)!;
        ClearItems();
        NextButton?.Click += NextScreen;
        PrevButton?.Click += PreviousScreen;
        // Has to follow the creation of the cells and precede reloadData, which does nothing
        // before it. Data set earlier was only stored and is loaded now.
        initialized = true;
        reloadData();
        if (moveToScreenAfterStartup != 0) MoveToScreen(moveToScreenAfterStartup);
        else changeBulletsInfo(CurrentScreen());
        SnapInitedAction?.Invoke();
    }

    protected override void LateFrame()
    {
        // Runs first, so that the snap has the last word on the position in this frame.
        base.LateFrame();
        if (lerp) StepSnap();
        if (m_Dragging) fastSwipeCounter += Clock.Thirtieths;
        if (!AutoPlay || m_Dragging || !canAuto) return;

        autoStartTime += Clock.FrameTime;
        if (autoStartTime < AutoCoolDownTime) return;
        MoveToNextScreen();
        autoStartTime = 0;
    }

    public void setDataProvider(List<object> data, List<Template>? bulletTemplates = null)
    {
        toggleItemPrefabList = bulletTemplates;
        // The list is kept, not copied; after changing it in place, call reloadData.
        scrollData = data;
        if (!initialized) return;

        ClearItems();
        reloadData();
        changeBulletsInfo(CurrentScreen());
    }

    public void reloadData()
    {
        if (!initialized) return;

        // Reset before setButtons reads it; updatePositions moves the content back to page 0 to
        // match.
        currentScreen = 0;
        EndSnap();
        updatePositions();
        if (Pagination != null) createPagination(Pagination);
        setButtons();
        if (HideNavigateBtnForCount && Count <= 1)
        {
            NextButton?.Node.SetActive(false);
            PrevButton?.Node.SetActive(false);
        }
        if (Count > 0) ShowOnFirstItem(0);
    }

    /// <summary>The page under the content's present position.</summary>
    public int CurrentScreen() =>
        contentWidth <= 1 ? 0 : (int)(Math.Clamp(-ContentPosition.X, 1, contentWidth - 1) / contentWidth * Count);

    public ItemRender GetFrontItemRender() => currentScreen == firstItem.idx ? firstItem : secondItem;

    public List<ItemRender> GetActiveItemRenders() => initialized ? [firstItem, secondItem] : [];

    public void SetMoveToScreenAfterStartup(int screen) => moveToScreenAfterStartup = screen;

    /// <summary>Jumps to a page without telling anyone; the cell in front stays the same object.</summary>
    public void PinToScreen(int index)
    {
        if (!HasPage(index)) return;

        // The front cell's old page moves to the other cell before the front one gets the new
        // page. Going from page 2 to 3, the other cell ends up with 2 and the front one with 3.
        var front = GetFrontItemRender();
        if (front.idx != index && HasPage(front.idx)) setDataForItem(front.idx, front == firstItem ? secondItem : firstItem);
        setDataForItem(index, front);
        JumpTo(index);
        LightBullet(index);
    }

    /// <summary>Jumps to a page and reports it.</summary>
    public void MoveToScreen(int index)
    {
        if (!HasPage(index)) return;

        // The jump itself fills no cell, so the page is put into one first.
        ShowOnFirstItem(index);
        JumpTo(index);
        changeBulletsInfo(index);
    }

    /// <summary>
    /// Wraps from the last page to the first; with no pages, PinToScreen turns the 0 away.
    /// </summary>
    public void MoveToNextScreen() => PinToScreen(CurrentScreen() < Count - 1 ? CurrentScreen() + 1 : 0);

    public void NextScreen() => TurnPage(1);

    public void PreviousScreen() => TurnPage(-1);

    /// <summary>
    /// Counts from the page headed for, and SnapTo clamps the result, so a swipe past the last page
    /// springs back to it.
    /// </summary>
    public void NextScreenCommand() => SnapTo(currentScreen + 1);

    public void PrevScreenCommand() => SnapTo(currentScreen - 1);

    public override void SetContentAnchoredPosition(Vector2 position)
    {
        // Only X is taken over. Before Started there are no cells to refill, so nothing moves.
        if (initialized && Math.Abs(position.X - ContentPosition.X) > ScrollThreshold)
        {
            m_Content!.AnchoredPosition = ContentPosition with { X = position.X };
            scrollViewDidScroll(ContentPosition);
        }
        UpdateBounds();
    }

    /// <summary>
    /// Needs at least one page, as Math.Clamp throws when its upper bound is below the lower;
    /// scrollViewDidScroll checks that first.
    /// </summary>
    protected virtual int _indexFromOffset(float x) => Math.Clamp((int)MathF.Floor(x / PageWidth), 0, Count - 1);

    protected virtual void scrollViewDidScroll(Vector2 offset)
    {
        if (Count == 0) return;

        startIdx = _indexFromOffset(-offset.X);
        // At a page width of 400, x = -600 shows pages 1 and 2. At x = -400 the right edge falls
        // exactly on page 2, and the threshold keeps it on page 1.
        endIdx = _indexFromOffset(PageWidth - offset.X - ScrollThreshold);
        resetItemPositions();
    }

    public void changeBulletsInfo(int page)
    {
        LightBullet(page);
        // Raised on every call, so listeners can hear the same page several times, as at the end
        // of a snap.
        onValueChanged?.Invoke(page);
    }

    public virtual void PointerDown(PointerEvent pointer)
    {
        if (CanDrag(pointer)) (SnapParent as IPressHandler)?.PointerDown(pointer);
    }

    /// <summary>
    /// Not tied to CanDrag, so a parent that got the press also gets the release if a guide has
    /// started in between.
    /// </summary>
    public virtual void PointerUp(PointerEvent pointer) => (SnapParent as IPressHandler)?.PointerUp(pointer);

    public virtual void PointerClick(PointerEvent pointer)
    {
        // OnEndDrag clears the state behind both drag checks, so they hold back only a click that
        // arrives before it.
        if (!CanDrag(pointer) || DragMovedContent || routeToParent) return;

        if (EnableParentClick) Node.Parent?.GetInParents<IClickHandler>()?.PointerClick(pointer);
        OnSnapScrollClicked?.Invoke();
    }

    public override void OnScroll(PointerEvent pointer) => (SnapParent as IWheelHandler)?.Wheel(pointer);

    public override void OnInitializePotentialDrag(PointerEvent pointer)
    {
        (SnapParent as IDragHandler)?.DragPossible(pointer);
        base.OnInitializePotentialDrag(pointer);
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        if (!CanDrag(pointer)) return;

        // Mostly vertical moves go to the parent: (3, 8) does, (8, 3) and (5, 5) stay here.
        // Without a parent the pager takes them all.
        routeToParent = SnapParent != null && Math.Abs(pointer.Delta.X) < Math.Abs(pointer.Delta.Y);
        if (routeToParent) (SnapParent as IDragHandler)?.DragBegin(pointer);
        if (routeToParent || DisableDrag) return;

        base.OnBeginDrag(pointer);
        dragStartPosition = ContentPosition.X;
        fastSwipeCounter = 0;
        // The drag may interrupt a snap, so the page is read from the position again, and the snap
        // is stopped or it would pull against the pointer.
        currentScreen = CurrentScreen();
        lerp = canAuto = false;
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (routeToParent) (SnapParent as IDragHandler)?.Drag(pointer);
        else base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        if (routeToParent) (SnapParent as IDragHandler)?.DragEnd(pointer);
        routeToParent = false;
        if (!m_Dragging) return;

        base.OnEndDrag(pointer);
        // Positive when the content has gone left, towards the next page.
        float x = ContentPosition.X, moved = dragStartPosition - x;
        // A short, quick swipe turns the page where rounding would not: 120 of a 400 wide page
        // within a second is enough.
        bool fastSwipe = UseFastSwipe && fastSwipeCounter <= FastSwipeTarget && Math.Abs(moved) > FastSwipeThreshold;
        if (!fastSwipe) SnapTo((int)MathF.Ceiling(-x / PageWidth - 0.5f));
        else if (moved > 0) NextScreenCommand();
        else PrevScreenCommand();
    }

    bool HasPage(int index) => initialized && index >= 0 && index < Count;

    float getCellPosition(int idx) => PageWidth * idx;

    void updatePositions()
    {
        // The way from the first page to the last, one page less than there are: three pages of
        // 400 give 800.
        contentWidth = (int)(PageWidth * Math.Max(0, Count - 1));
        m_Content!.SizeDelta = new(contentWidth, 0);
        m_Content.AnchoredPosition = default;
        StopMovement();
    }

    void JumpTo(int index)
    {
        currentScreen = startIdx = endIdx = index;
        // Written to the node directly, which skips the refilling in SetContentAnchoredPosition;
        // callers see to the cells.
        m_Content!.AnchoredPosition = new(-getCellPosition(index), 0);
        StopMovement();
        EndSnap();
        setButtons();
    }

    void TurnPage(int step)
    {
        int from = CurrentScreen();
        if (!HasPage(from + step)) return;

        SnapTo(from + step);
        // Both the page left and the page entered get a cell before the first step of the snap.
        startIdx = Math.Min(from, from + step);
        endIdx = Math.Max(from, from + step);
        resetItemPositions();
        // Reports the page being left; StepSnap reports the new one when the content is close to
        // it.
        changeBulletsInfo(from);
    }

    void SnapTo(int index)
    {
        if (Count == 0) return;

        // Set at once, so the buttons already match the target while the content is still on its
        // way.
        currentScreen = Math.Clamp(index, 0, Count - 1);
        lerpTarget = -getCellPosition(currentScreen);
        lerp = true;
        StopMovement();
        setButtons();
    }

    void StepSnap()
    {
        // Each step covers a share of what is left: with 400 to go, a frame of 0.02 s moves 60.
        // The cap at 1 keeps a long frame from overshooting.
        float x = float.Lerp(ContentPosition.X, lerpTarget, Math.Min(1, Clock.FrameTime * SnapRate));
        float rest = Math.Abs(lerpTarget - x);
        // Such steps only get ever closer, so the last bit is a jump, which also ends the snap.
        if (rest < 0.1f) JumpTo(currentScreen);
        else SetContentAnchoredPosition(new(x, 0));
        resetItemPositions();
        if (rest < NearlyThere) changeBulletsInfo(CurrentScreen());
    }

    void EndSnap()
    {
        lerp = false;
        canAuto = true;
        autoStartTime = 0;
    }

    void LightBullet(int page)
    {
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
        // In units of one bullet: four in the middle with spacing 30 stand at -60, -30, 0 and 30.
        float shift = PageAlign switch { PaginationAlignment.Middle => Count / 2f, PaginationAlignment.Right => Count, _ => 0 };
        for (int index = 0; index < Count; index++)
        {
            // The templates per page are used only when there is exactly one for each page.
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
        firstItem.idx = 0;
        secondItem.idx = INVALID_INDEX;
    }

    void ShowOnFirstItem(int index)
    {
        // Clearing both first keeps one page from showing in two cells.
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

        var spare = firstItem.idx == startIdx || firstItem.idx == endIdx ? secondItem : firstItem;
        // Called while the cell still has its old idx and data.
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
        // Anchored at the top left with its pivot at the bottom left, the cell has to hang one
        // view height down to fill the view. X is cut to a whole unit.
        node.AnchoredPosition = new((int)getCellPosition(index), -view.Y);
        // Set before setData, so that the cell can already read its page there.
        cell.idx = index;
        cell.setData(scrollData[index]);
        node.SetActive(true);
    }
}
