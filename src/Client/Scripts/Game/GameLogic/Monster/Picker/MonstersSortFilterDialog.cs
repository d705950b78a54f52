/*
 * Shows a MonstersSortFilterViewModel as rows of toggles and writes each change into that same
 * object at once, not when OK is pressed. Show opens the popup and passes the model to SetData,
 * which calls reflectModel to set the toggles from it. After that the handlers wired in Created
 * change the model and Draw repaints the rows. The arrays run in parallel, so one index means the
 * same choice in the toggles, labels, shadows and images.
 */
namespace Pembra;

/// <summary>Where the player says which monsters a list shows and how it is ordered. It edits the model that it is given.</summary>
public class MonstersSortFilterDialog : BaseDialog, IHardwareBackButtonHandler
{
    const float FilterOnlyHeight = 540;

    public Toggle[] AttrToggles = [], ProToggles = [], MonsterTypeToggles = [], StarToggles = [], SortToggles = [];
    public Text[] AttrTxt = [], ProTxt = [], MonsterTypeTxt = [], SortTxt = [];
    public Text[] AttrShadowTxt = [], ProShadowTxt = [], MonsterTypeShadowTxt = [], SortShadowTxt = [];
    public Image[] StarToggleImg = [], ToggleImg = [];      // they show while their toggle is off
    public Image[] SortUpImg = [], SortDownImg = [];
    public Button[] SortButtons = [];                       // each lies over its key while that is the chosen one
    public SceneObject MonsterTypesArea = null!, SortArea = null!;
    public Button OkBtn = null!, ResetBtn = null!, CloseBtn = null!;
    public Sprite upSprite = null!, downSprite = null!;     // the lit arrow and the plain one
    public Color selectTxtColor, selectShadowColor, unSelectTxtColor, unSelectShadowColor;

    /// <summary>
    /// False until reflectModel has finished, so toggles that report changes before then don't
    /// touch the model.
    /// </summary>
    bool inited;

    public MonstersSortFilterViewModel Model { get; private set; } = new();
    public bool DonotNeedSort { get; private set; }

    public static MonstersSortFilterDialog Show(MonstersSortFilterViewModel model, bool doNotNeedSort) =>
        PopupManager.Open<MonstersSortFilterDialog>("UI/Monster/MonstersSortFilterDialog", dialog => dialog.SetData(model, doNotNeedSort));

    protected override void Created()
    {
        // An index becomes a value by its position, so the toggles must stand in the order of the
        // enums; stars count from 1, so index 0 is one star.
        Wire(AttrToggles, (index, on) => Model.FilteringAttrs.Include(MonsterAttribute.Divina + index, on));
        Wire(ProToggles, (index, on) => SwitchProfession(Profession.Melee + index, on));
        Wire(MonsterTypeToggles, (index, on) => Model.FilteringMonsterTypes.Include((MonsterFilterTypes)index, on));
        Wire(StarToggles, (index, on) => Model.FilteringStars.Include(index + 1, on));
        // The report of a key going off is ignored, because the one going on says all that is
        // needed. A newly chosen key starts in descending order.
        Wire(SortToggles, (index, on) =>
        {
            if (on)
            {
                Model.SortState = (SortMonstersState)index;
                Model.SortAsc = false;
            }
        });
        foreach (var (index, button) in SortButtons.Index()) button.Click += () => sortButtonClicked(index, (SortMonstersState)index);
        OkBtn.Click += () => CloseDialog(immediately: true);
        CloseBtn.Click += CancelDialog;
        ResetBtn.Click += () =>
        {
            Model.Reset();
            CloseDialog(immediately: true);
        };
    }

    public void SetData(MonstersSortFilterViewModel model, bool donotNeedSort)
    {
        // Both properties are set first because reflectModel reads them.
        Model = model;
        DonotNeedSort = donotNeedSort;
        reflectModel();
    }

    public void OnHardwareBackButtonPressed() => CancelDialog();

    public void sortButtonClicked(int index, SortMonstersState key)
    {
        // Only the chosen key can turn its direction round; the other rows don't depend on it, so
        // one row is redrawn.
        if (key != Model.SortState) return;

        Model.SortAsc = !Model.SortAsc;
        DrawSortKey(index);
    }

    void Wire(Toggle[] toggles, Action<int, bool> change) => toggles.OnChanged((index, on) =>
    {
        // Without this test, setting the sort toggle in reflectModel could run its handler and
        // lose a stored ascending order by setting SortAsc to false.
        if (!inited) return;
        change(index, on);
        Draw();
    });

    void SwitchProfession(Profession profession, bool on)
    {
        Model.FilteringPros.Include(profession, on);
        // Saves 1 whether the toggle went on or off, so the stored value tells that the player has
        // used it, not how it stands.
        if (profession == Profession.Saver) LocalData.SaveData(LocalDataType.Monsters_PlayerControlSaverFilter, 1);
    }

    void reflectModel()
    {
        inited = false;
        Set(AttrToggles, index => Model.FilteringAttrs.Contains(MonsterAttribute.Divina + index));
        Set(ProToggles, index => Model.FilteringPros.Contains(Profession.Melee + index));
        Set(MonsterTypeToggles, index => Model.FilteringMonsterTypes.Contains((MonsterFilterTypes)index));
        Set(StarToggles, index => Model.FilteringStars.Contains(index + 1));
        Set(SortToggles, index => index == (int)Model.SortState);
        Draw();
        MonsterTypesArea.SetActive(!DonotNeedSort);
        SortArea.SetActive(!DonotNeedSort);
        // Without sorting, the monster types and the sort keys are both hidden, and the dialog
        // shrinks to fit what is left.
        if (DonotNeedSort) Node.Height = FilterOnlyHeight;
        inited = true;

        static void Set(Toggle[] toggles, Predicate<int> isOn)
        {
            foreach (var (index, toggle) in toggles.Index()) toggle.IsOn = isOn(index);
        }
    }

    void Draw()
    {
        Paint(AttrToggles, AttrTxt, AttrShadowTxt);
        Paint(ProToggles, ProTxt, ProShadowTxt);
        Paint(MonsterTypeToggles, MonsterTypeTxt, MonsterTypeShadowTxt);
        Paint(SortToggles, SortTxt, SortShadowTxt);
        foreach (var (index, toggle) in StarToggles.Index()) StarToggleImg[index].Node.SetActive(!toggle.IsOn);
        // A new key also changes the row of the old one, so all rows are redrawn.
        for (int index = 0; index < SortToggles.Length; index++) DrawSortKey(index);
    }

    void Paint(Toggle[] toggles, Text[] labels, Text[] shadows)
    {
        // Labels and shadows are reached by the toggle's index, so each array needs at least as
        // many entries as there are toggles.
        foreach (var (index, toggle) in toggles.Index())
        {
            labels[index].Color = toggle.IsOn ? selectTxtColor : unSelectTxtColor;
            shadows[index].Color = shadows[index].OutlineColor = toggle.IsOn ? selectShadowColor : unSelectShadowColor;
        }
    }

    void DrawSortKey(int index)
    {
        bool chosen = index == (int)Model.SortState;
        SortButtons[index].Node.SetActive(chosen);
        ToggleImg[index].Node.SetActive(!chosen);
        // The sprite names don't mean direction: for the chosen key in ascending order the up
        // arrow gets upSprite, the lit one, and the down arrow downSprite. For a key that isn't
        // chosen both get downSprite.
        SortUpImg[index].Sprite = chosen && Model.SortAsc ? upSprite : downSprite;
        SortDownImg[index].Sprite = chosen && !Model.SortAsc ? upSprite : downSprite;
    }
}
