/*
 * Fetches the records once when the screen is built, lists them and opens the details of the one
 * that is tapped. Opening clears the record's Notice, and InfoGo stays on for as long as another
 * record still has it.
 */
namespace Pembra;

/// <summary>The player's latest attacks and defences.</summary>
public class PvpRecordsScreen : SceneScreen
{
    public BaseList RecordsList = null!;
    public SceneObject EmptyTxt = null!, InfoGo = null!;

    List<PvpBattleRecordModel> records = [];

    public override void CreateChildren()
    {
        base.CreateChildren();
        IsContentScreen = true;
        RecordsList.ItemClickedEvent += cell => Open((PvpBattleRecordModel)cell.data!);
        PvpRecordCalls.GetRecords(fetched =>
        {
            // The player may have left the screen before the answer came.
            if (!this.IsAlive()) return;
            RecordsList.SetListData(records = fetched);
            EmptyTxt.SetActive(records.Count == 0);
            ShowNewMark();
        });
    }

    void ShowNewMark() => InfoGo.SetActive(records.Exists(record => record.Notice));

    void Open(PvpBattleRecordModel record)
    {
        record.Notice = false;
        RecordsList.Redraw(record);
        ShowNewMark();
        PvpRecordDetailsView.Show(record, closed: this.WhileAlive(() => RecordsList.Redraw(record))); // its words may have been reported
    }
}
