namespace Pembra;

public partial class BaseList
{
    /// <summary>Fetches more rows. It must always answer, if need be with none: the list takes no input until then.</summary>
    public Action<Action<List<object>>>? LoadingMoreAction { get; set; }
    public Action? BeginLoadingMore { get; set; }
    public bool LoadingMoreWillTrigger { get; private set; }

    /// <summary>The same for a second edge.</summary>
    public Action<Action<List<object>>>? LoadingPreAction { get; set; }
    public Action? BeginLoadingPre { get; set; }
    public bool LoadingPreWillTrigger { get; private set; }

    // A side is armed when it has both a tip and a way to load.
    SceneObject? MoreTip => LoadingMoreAction != null ? LoadingMoreTipRectT : null;
    SceneObject? PreTip => LoadingPreAction != null ? LoadingPreTipRectT : null;

    protected virtual void TableViewBeginElasticRubberValue(TableView table, Vector2 delta)
    {
        BeginPull(MoreTip, BeginLoadingMore);
        BeginPull(PreTip, BeginLoadingPre);
    }

    protected virtual void TableViewElasticRubberValue(TableView table, Vector2 delta)
    {
        LoadingMoreWillTrigger = Pull(MoreTip, LoadingMoreTriggerDelta, delta);
        LoadingPreWillTrigger = Pull(PreTip, LoadingPreTriggerDelta, delta);
    }

    protected virtual void TableViewEndElasticRubberValue(TableView table, Vector2 delta, bool endDragging)
    {
        EndPull(MoreTip, endDragging && LoadingMoreWillTrigger ? LoadingMoreAction : null);
        EndPull(PreTip, endDragging && LoadingPreWillTrigger ? LoadingPreAction : null);
        LoadingMoreWillTrigger = LoadingPreWillTrigger = false;
    }

    static void BeginPull(SceneObject? tip, Action? begin)
    {
        if (tip == null) return;
        tip.SetActive(true);
        tip.SizeDelta = default;
        begin?.Invoke();
    }

    /// <summary>Lets the tip grow with the pull and tells whether a release would load.</summary>
    bool Pull(SceneObject? tip, float trigger, Vector2 delta)
    {
        if (tip == null || Direction != TableViewDirection.Vertical || trigger >= 0 != delta.Y >= 0) return false;
        tip.SizeDelta = new(delta.X, Math.Abs(delta.Y));
        return Math.Abs(delta.Y) > Math.Abs(trigger);
    }

    void EndPull(SceneObject? tip, Action<Action<List<object>>>? load)
    {
        if (load == null) tip?.SetActive(false);
        else Load(tip!, load);
    }

    void Load(SceneObject tip, Action<Action<List<object>>> load)
    {
        Table.IsEnabled = false;
        load(rows =>
        {
            if (!this.IsAlive()) return;
            if (ReplaceAfterLoadingMoreOrPre) setDataProvider(rows);
            else InsertItemDatas(Rows.Count, rows);
            Table.IsEnabled = true;
            tip.SetActive(false);
        });
    }
}
