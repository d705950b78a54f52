namespace Pembra;

/// <summary>Base of the two screens for looking at monsters: the player's own, and the album.</summary>
public abstract class MonsterListScreen : SceneScreen
{
    public SceneObject SelectViewParent = null!;

    public MonstersSelectView SelectView { get; private set; } = null!;

    public override void CreateChildren()
    {
        base.CreateChildren();
        SelectView = MonstersSelectView.Create(SelectViewParent);
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    /// <summary>The team editor saves first.</summary>
    protected static void Show(MonsterSceneType screen) => NewTeamEditScreen.AfterSaving(() => CreateRootByKey<MonsterSceneType>((int)screen));

    /// <summary>Adds what both lists have to the model, and shows it.</summary>
    protected void ShowList(MonstersSelectViewModel model)
    {
        model.ShowBagCapacity = true;
        model.BattleMainTeamMonsters = Player.Instance.Team.GetMainTeamSet();
        model.BattleSubTeamMonsters = Player.Instance.Team.GetSubTeamSet();
        model.MonsterSelected = model.MonsterLongPressed = cell => OpenDetails(cell.Model!);
        SelectView.Setup(model);
    }

    protected abstract void OpenDetails(MonsterModel monster);
}
