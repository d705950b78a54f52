/*
 * Filters and sorts the picker's monsters by a MonstersSortFilterViewModel that the player edits
 * in a dialog. SetSelectorData loads the stored text into Model, which DoFilter and DoSort then
 * read. When the dialog closes, Take adopts its result, saves it and tells the owner through
 * selectorAction whether the value is new.
 */
namespace Pembra;

/// <summary>The button that names a list's order, lights up while a filter hides someone, and opens the dialog for both.</summary>
public class MonstersSortFilterView : MonstersFilterSelectorInterface
{
    /// <summary>
    /// Indexed by the number of a SortMonstersState, so the order must match the enum: Level is 2
    /// and gives sort_level_label.
    /// </summary>
    static readonly string[] KeyLabels = ["sort_attack_label", "sort_hp_label", "sort_level_label", "sort_rarity_label", "sort_id_label"];

    public SceneObject InFilter = null!, NotInFilter = null!, Direction = null!;
    public Button ShowViewBtn = null!;
    public Text OrderTxt = null!;

    public MonstersSortFilterViewModel Model { get; private set; } = new();

    /// <summary>The album keeps its own order.</summary>
    public bool DonotNeedSort => selectViewModel.UseMonstersCollectionSource;

    protected override void Created() => ShowViewBtn.Click += OpenDialog;

    public override void SetSelectorData(MonstersSelectViewModel model, Action<SelectorActionType>? action)
    {
        base.SetSelectorData(model, action);
        if (IsStored && LocalData.HasKey(model.SortDataType)) Model.ParseJsonData(LocalData.Get<string>(model.SortDataType));
        ShowOrder();
    }

    public override List<MonsterModel> DoFilter(List<MonsterModel> list)
    {
        // Where sorting is off, the type filter is off too; stars, attribute and profession still
        // count.
        var shown = list.FindAll(monster => Model.Shows(monster, anyType: DonotNeedSort));
        InFilter.SetActive(shown.Count < list.Count);
        NotInFilter.SetActive(shown.Count == list.Count);
        return shown;
    }

    public override List<MonsterModel> DoSort(List<MonsterModel> list)
    {
        bool magasFirst = selectViewModel.RenderType == MonsterViewRenderType.MERGE_SELECT_MATERIALS;
        return DonotNeedSort ? list : SortStably(list, (a, b) => Model.Compare(a, b, magasFirst));
    }

    void OpenDialog()
    {
        // The dialog edits a copy, so Model keeps its old values for a cancel and for the
        // comparison in Take.
        var dialog = MonstersSortFilterDialog.Show(Model.Clone(), DonotNeedSort);
        selectorAction?.Invoke(SelectorActionType.ExpandInited);
        // A cancel hands over Model itself, which equals itself, so Take ends in CollapseNeeded.
        dialog.CloseDelegate = this.WhileAlive(() => Take(dialog.IsCancel ? Model : dialog.Model));
    }

    void Take(MonstersSortFilterViewModel chosen)
    {
        // Compared before the assignment, after which both names would mean one object.
        bool isSame = chosen.Equals(Model);
        Model = chosen;
        if (IsStored) LocalData.SaveData(selectViewModel.SortDataType, Model.GetSortLocalDataJson());
        ShowOrder();
        selectorAction?.Invoke(isSame ? SelectorActionType.CollapseNeeded : SelectorActionType.NewSelectorValue);
    }

    void ShowOrder()
    {
        OrderTxt.text = LocManager.DialogString(DonotNeedSort ? "filter_label" : KeyLabels[(int)Model.SortState]);
        Direction.SetActive(!DonotNeedSort);
        Direction.Turn = Model.SortAsc ? 180 : 0;
    }
}
