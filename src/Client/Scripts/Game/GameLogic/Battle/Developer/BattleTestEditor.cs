/*
 * Reads two teams and the run settings from input fields and starts a series of test battles with
 * them. Created builds the rows of both sides and puts back what was typed before. OnSave gathers
 * the rows into a BattleTestData, then Start chooses between the typed enemies and an existing
 * battle and has missing monsters downloaded first. Wrong input travels as a FormatException up to
 * OnSave, which shows its message and leaves the dialog open. The two subclasses settle the row
 * type and where rows stand.
 */
namespace Pembra;

public record BattleTestEditorSaveData(string times, string speed, string battleId);

/// <summary>What both battle editors are: five rows a side, and a series to start. Each remembers what was typed while the game runs.</summary>
public abstract class BattleTestEditor<TRow, TSaved> : BaseDialog, IHardwareBackButtonHandler where TRow : BattleTestEditorRow<TSaved>
{
    const int Seats = 5, MostSpeed = 10;

    /// <summary>
    /// Static fields of a generic class exist once per set of type arguments, so the two editors do
    /// not overwrite each other's memory.
    /// </summary>
    static List<TSaved>? datas;
    static BattleTestEditorSaveData? sdata;

    public Button closeBtn = null!, saveBtn = null!, resetBtn = null!;
    public InputField times_if = null!, speed_if = null!;
    public InputField? battleId_if;
    public SceneObject playerContainer = null!, enemyContainer = null!;
    public Text Complaint = null!;

    protected readonly List<TRow> itemlist = [];

    protected override void Created()
    {
        closeBtn.Click += OnClose;
        saveBtn.Click += OnSave;
        resetBtn.Click += OnReset;
        createItems(playerContainer, isEnemy: false);
        createItems(enemyContainer, isEnemy: true);
        // Zip pairs by position, so rows must be created in the same order each time, players
        // first. On the first opening there is nothing to pair and the rows stay as they are.
        foreach (var (row, saved) in itemlist.Zip(datas ?? [])) row.InitData(saved);
        times_if.text = sdata?.times ?? "";
        speed_if.text = sdata?.speed ?? "";
        battleId_if?.text = sdata?.battleId ?? "";
    }

    public void OnHardwareBackButtonPressed() => OnClose();

    protected abstract Vector2 PlaceOfRow(int index);

    void createItems(SceneObject container, bool isEnemy)
    {
        for (int index = 0; index < Seats; index++)
        {
            var row = Template.Load($"UI/BattleTestEditor/{typeof(TRow).Name}").Instantiate<TRow>(container);
            row.Index = index;
            row.IsEnemy = isEnemy;
            row.Node.LocalPosition = new(PlaceOfRow(index), 0);
            itemlist.Add(row);
        }
    }

    void OnReset() => itemlist.ForEach(row => row.ResetData());

    void OnClose()
    {
        CloseDialog();
        SaveData();
    }

    void OnSave()
    {
        try
        {
            // Start comes before OnClose, so a refusal skips the closing and the input can be
            // corrected.
            Start(ReadData(), battleId_if?.text ?? "");
            OnClose();
        }
        catch (FormatException refusal)
        {
            Complaint.text = refusal.Message;
        }
    }

    void SaveData()
    {
        datas = itemlist.ConvertAll(row => row.Typed);
        sdata = new(times_if.text, speed_if.text, battleId_if?.text ?? "");
    }

    BattleTestData ReadData()
    {
        // An empty or zero number of runs becomes 1, and a speed of 50 becomes 10.
        var data = new BattleTestData
        {
            times = Math.Max(1, times_if.Number(ifEmpty: 1)),
            playspeed = Math.Clamp(speed_if.Number(ifEmpty: 1), 1, MostSpeed),
        };
        // Both sides are read in full, so a bad row on the right refuses the series even when a
        // battle id is given.
        foreach (var row in itemlist)
        {
            var side = row.IsEnemy ? data.enemies : data.players;
            if (row.SaveData() is { } card) side.Add(card);
        }
        return data.players.Count > 0 ? data : throw new FormatException("The left side is empty.");
    }

    static void Start(BattleTestData data, string battleId)
    {
        if (battleId != "")
        {
            var waves = TestEditorBattleData.Create(battleId, data) ?? throw new FormatException($"There is no battle {battleId}.");
            // The battle brings its own enemies, so those typed on the right are dropped.
            data.enemies.Clear();
            Fetch(waves, () => TestEditorWaveBattle.StartSeries(waves));
        }
        else if (data.enemies.Count > 0) Fetch(data, () => TestEditorBattle.StartSeries(data));
        else throw new FormatException("The right side is empty.");

        // No loading screen downloads for these battles.
        void Fetch(BattleData battle, Action start)
        {
            var missing = AssetBundleHelper.GetMonsterNeedDownloadList([.. data.players.Select(card => card.DescId).Union(battle.GetAllIDS())]);
            // With nothing missing the series starts at once, before OnSave closes the dialog;
            // otherwise it waits for the callback and starts only if the download succeeded.
            if (missing.Count == 0) start();
            else AssetBundleDownloadManager.Create(missing, fetched => { if (fetched) start(); });
        }
    }
}

/// <summary>The editor in which every number of a monster can be changed.</summary>
public class BattleTestEditorView : BattleTestEditor<BattleTestEditorItemRender, BattleTestEditorItemSaveData>
{
    public Button loadBtn = null!;

    protected override void Created()
    {
        base.Created();
        loadBtn.Click += OnLoad;
    }

    /// <summary>
    /// Rows stand side by side, with x running from -156 to 244.
    /// </summary>
    protected override Vector2 PlaceOfRow(int index) => new(index * 100 - 156, -20);

    void OnLoad()
    {
        itemlist.ForEach(row => row.LoadData());
        Complaint.text = "";
    }
}

/// <summary>The editor for monsters as the tables have them, against each other or against a story battle.</summary>
public class BattleTestEditorSimpleView : BattleTestEditor<BattleTestEditorSimpleItemRender, BattleTestEditorSimpleItemSaveData>
{
    /// <summary>
    /// Rows are stacked downwards, with y running from -65 to -341.
    /// </summary>
    protected override Vector2 PlaceOfRow(int index) => new(-156, -69 * index - 65);
}
