namespace Pembra;

/// <summary>The meadow on which the three starters wait to be chosen. One that is touched comes to the front.</summary>
public class MonsterSelectManager : SceneSingleton<MonsterSelectManager>
{
    const int Slots = 3;

    public SceneObject? BattleBGRoad;
    public SceneObject Heros = null!, StartPos = null!;
    /// <summary>The front, the left and the right.</summary>
    public SceneObject[] PosSlots = [];

    readonly List<MonsterSelectComponent> monsterSelects = [];
    int finishIndex;

    /// <summary>Nobody is on their way.</summary>
    public bool CanClick { get; private set; }

    static Template Meadow => Template.Load("UI/Scenes/MonsterSelectScene");

    protected override void Enabled() => Pointer.Pressing += Touch;

    protected override void Disabled() => Pointer.Pressing -= Touch;

    /// <summary>Readies the meadow's pictures while the drama before it plays.</summary>
    public static void Expect(DramaScreen drama)
    {
        foreach (var layer in Meadow.Prototype.GetAllInChildren<SpriteRenderer>()) layer.Sprite?.Texture.Expect(holder: drama);
    }

    /// <param name="kinds">Joined by ";", in the order of their models.</param>
    public static MonsterSelectManager Create(string kinds, List<SceneObject> models)
    {
        var scene = Meadow.Instantiate<MonsterSelectManager>();
        scene.Node.MoveToBack();
        scene.Init(kinds, models);
        SceneManager.Instance.ShowBattleEnvironment();
        return scene;
    }

    /// <summary>All go round by one place, in the direction that brings the touched one to the front.</summary>
    public static int SlotAfterTurn(int slot, int touched) => (slot + Slots - touched) % Slots;

    public void Init(string kinds, List<SceneObject> models)
    {
        BattleBGRoad?.SetActive(true);
        foreach (var (slot, kind) in kinds.Split(';').Index())
        {
            models[slot].SetParent(Heros);
            monsterSelects.Add(models[slot].Add<MonsterSelectComponent>());
            monsterSelects[slot].SetData(MonsterModel.CreateMaxLevelMonsterModel(kind, $"initModel{kind}", false, MonsterOwnerType.Npc), slot);
        }
    }

    public void Show(bool show) => Node.SetActive(show);

    public void Dispose()
    {
        Node.Destroy();
        MonsterModelLoader.ClearMonsterModelCache();
    }

    public void InitMoveComplete() => CanClick = true;

    public void SelectMonster(int slot)
    {
        CanClick = false;
        foreach (var starter in monsterSelects) starter.SelectMonster(slot);
        NotificationCenter.SendSelectFirstMonster(slot);
    }

    public void FinishMoveAndForward()
    {
        if (++finishIndex == Slots)
        {
            finishIndex = 0;
            CanClick = true;
        }
    }

    void Touch(SceneObject? onCanvas)
    {
        if (!CanClick || onCanvas != null) return;
        monsterSelects.Where(starter => starter.IsAt(Pointer.Position)).MinBy(starter => starter.index)?.Touch();
    }
}
