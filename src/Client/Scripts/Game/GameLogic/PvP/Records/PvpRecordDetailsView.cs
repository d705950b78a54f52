/*
 * Plays back one duel as a list of rows. Show fetches the log first and opens the dialog only if
 * it could be read; Fill then writes the heading and builds the rows. Created and Destroyed hide
 * and restore the canvases as a pair. The record is the same object that the caller holds, so a
 * reported declaration is cleared there too.
 */
namespace Pembra;

/// <summary>One duel, second by second. Scene and menu are hidden for as long as it is open.</summary>
public class PvpRecordDetailsView : BaseDialog, IHardwareBackButtonHandler
{
    const float SummaryRowHeight = 100;

    public PlayerAvatar Header = null!;
    public Text TitleTxt = null!, NameTxt = null!, TimeTxt = null!, DescTxt = null!;
    public BaseList DetailList = null!;
    public Button ReportBtn = null!;

    protected override void Created() => ShowScene(false);

    protected override void Destroyed()
    {
        // The dialog can be destroyed when the SceneManager is gone already, and then there is no
        // canvas left to restore.
        if (SceneManager.Exists) ShowScene(true);
    }

    public static void Show(PvpBattleRecordModel record, Action closed) => PvpRecordCalls.GetLog(record.BattleId, log =>
    {
        if (log is null)
        {
            // No dialog was opened, so closed isn't called on this path.
            GenericDialog.ShowTips("pvp_record_unreadable_label");
            return;
        }
        PopupManager.Open<PvpRecordDetailsView>("UI/Friend/PvpRecordDetailsView", view =>
        {
            view.CloseDelegate = closed;
            view.Fill(record, log);
        });
    });

    public void OnHardwareBackButtonPressed() => Dismiss();

    static void ShowScene(bool show) => SceneManager.Instance.sceneCanvas.Alpha = SceneManager.Instance.menuCanvas.Alpha = show ? 1 : 0;

    void Fill(PvpBattleRecordModel record, PVPStatsData log)
    {
        TitleTxt.text = VLoc.T2("dialog", "pvp_record_title_details_label", "name", record.Name);
        // Picture and name are the attacker's: the player's own if Attack is set, else the
        // opponent's.
        Header.Show(record.Attack ? Friend.Self().Avatar : record.Avatar);
        NameTxt.text = VLoc.T2("dialog", "pvp_attack_mo", "name", record.Attack ? Player.Instance.Name : record.Name);
        TimeTxt.Follow(() => LocManager.TimeAgo(record.Time));
        ShowDeclaration(record);
        ReportBtn.Click += () =>
            Notices.Insistent("title_notice", "report_info_label", "btn_cancel", "btn_ok").SetButtonCallbacks(null, () => Report(record));

        // Five log entries make seven rows: the five, the result, and the way to the teams. That
        // last one is left out when either team is empty, which can also happen because GetLog
        // drops unknown monsters.
        var rows = log.BattleLog.ConvertAll(entry => new PvpRecordDetailModel(record, log, entry));
        rows.Add(new(record, log, null));
        if (log.attackMonster.Count > 0 && log.defenseMonster.Count > 0) rows.Add(new(record, log, null, LastSummary: true));
        DetailList.CellSizeCallback = (row, size, _) => ((PvpRecordDetailModel)row).LastSummary ? size with { Y = SummaryRowHeight } : size;
        DetailList.SetListData(rows);
    }

    void ShowDeclaration(PvpBattleRecordModel record)
    {
        DescTxt.text = record.Desc;
        // Only the words of an opponent who attacked can be reported, not the player's own.
        ReportBtn.Node.SetActive(!record.Attack && record.Desc != "");
    }

    void Report(PvpBattleRecordModel record) => PvpRecordCalls.ReportDeclaration(record.BattleId, () =>
    {
        record.Desc = "";
        // The answer may come after the dialog was closed. The record is cleared regardless, but
        // the texts are touched only while the view lives.
        if (this.IsAlive()) ShowDeclaration(record);
        Notices.Closable("title_notice", "report_bad_pvp_success", "btn_ok");
    });
}
