/*
 * Lets the player pick materials for SelectedTarget and hands them back through
 * MaterialsSelectedAction. The target, an earlier choice and the mode from SetData must be in
 * place before CreateChildren, which builds the picker from them. Each change of the choice runs
 * onMonsterSelected, which works out the cost and the labels anew; onOk relies on that cost, then
 * reports the choice and closes the screen.
 */
namespace Pembra;

/// <summary>The choice of what a monster eats, or with true as its data of the four magas that enhance a fifth.</summary>
public class MaterialsSelectScreen : SceneScreen
{
    const int CardsAboveButtons = 20;

    public SceneObject SelectViewParent = null!, OkBackdrop = null!;
    public Button OkBtn = null!;
    public Text CoinTxt = null!, CountTxt = null!;
    public Color TooDearColor;

    bool selectMaga;
    int cost;

    public MonsterModel SelectedTarget { get; set; } = null!;
    public Dictionary<string, MonsterModel> SelectedMaterials { get; set; } = [];
    public Action<Dictionary<string, MonsterModel>>? MaterialsSelectedAction { get; set; }
    public MonstersSelectView SelectView { get; private set; } = null!;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        SetGuideModuleKey(GuideConst.M_ENHANCE_MATERIAL_VIEW);
        AddGuide(GuideConst.T_MATERIAL_VIEW_CONFIRM, OkBtn);
    }

    public override void SetData(object? data)
    {
        base.SetData(data);
        selectMaga = data is true;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        SelectView = MonstersSelectView.Create(SelectViewParent);
        SelectView.MonsterList.ListInitedAction += () => IsModuleReady = true;  // a guide needs the cells to point at
        SelectView.PresetSelectMonsters(SelectedMaterials);
        SelectView.Setup(BuildViewModel());
        OkBackdrop.SetActive(MonsterCache.Count > CardsAboveButtons);
        // Sets the cost and labels for the preset choice, before the player has tapped anything.
        onMonsterSelected();

        // After the picker, which drops what a details view has locked or sold.
        NotificationCenter.MonsterChangedFromDetailsView += FollowDetails;
    }

    public override void OnExit() => NotificationCenter.MonsterChangedFromDetailsView -= FollowDetails;

    public void onOk()
    {
        var chosen = SelectView.GetSelectResult();
        // An empty choice, or a cost that CanAfford turns down, leaves the screen open and reports
        // nothing.
        if (chosen.Count == 0 || !MonsterMergeScreen.CanAfford(cost)) return;

        MaterialsSelectedAction?.Invoke(SelectView.GetSelectMonsterIds().ToDictionary(id => id, id => chosen[id]));
        Pop();
    }

    MonstersSelectViewModel BuildViewModel()
    {
        var target = SelectedTarget;
        var model = MonstersSelectViewModel.ForSpares();
        model.ShowSameDescIdFirst = target.DescId;
        model.MonsterSelected = _ => onMonsterSelected();
        if (selectMaga)
        {
            model.SelectCount = MergeRules.MagaMaterials;
            // Leaves out the target itself and whatever doesn't enhance it, so the picker can't
            // offer an unfit maga.
            model.ExcludeMonsters = TargetSelectScreen.Ids(maga => maga == target || !MergeRules.Enhances(target.Config, maga.Config));
            model.HideSelector = model.CanReplaceTeamMember = model.ShowIdSelector = true;
            model.orderAsc = false;
            return model;
        }

        model.SelectCount = MergeRules.MaxMaterials;
        // Feeds decides here where the maga mode asks Enhances, so the two modes can offer
        // different monsters for one target.
        model.ExcludeMonsters = TargetSelectScreen.Ids(material => material == target || !MergeRules.Feeds(target.Config, material.Config));
        model.RenderType = MonsterViewRenderType.MERGE_SELECT_MATERIALS;
        model.SortDataType = LocalDataType.Monsters_MaterialsSort;
        return model;
    }

    void FollowDetails(NotificationCenter.MonsterChangedFromDetailsType change, string? id) => onMonsterSelected();

    void onMonsterSelected()
    {
        var chosen = SelectView.GetSelectResult().Values;
        // The maga price comes from the target alone and stays the same for one material or for
        // all. The other price is computed from the chosen monsters, so it must be renewed at each
        // change.
        cost = selectMaga
            ? MergeRules.MagaCost(GameConfig.Tables.Const, SelectedTarget.Config)
            : MergeResultModel.Gain(SelectedTarget, chosen).Cost;
        // The button depends on the count alone. Too high a price merely colours the text, and
        // onOk does the refusing; coins equal to the cost are enough.
        OkBtn.Interactable = chosen.Count > 0;
        CountTxt.text = $"{chosen.Count}/{SelectView.GetViewData().SelectCount}";
        CoinTxt.text = Numbers.Amount(cost);
        CoinTxt.Color = Player.Instance.Wallet.Coin >= cost ? Color.White : TooDearColor;
    }
}
