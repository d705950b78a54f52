/*
 * Draws one row of a duel's timeline. PvpDetailItemRender hides both halves, then hands a log
 * entry to ShowEntry and the result to ShowResult, while the row marked LastSummary shows just the
 * button to the teams. Both methods ask SideOf for the half to use and the avatar that belongs to
 * it, and PvpDetailSide.Show turns that half on and fills it.
 */
namespace Pembra;

/// <summary>One side's half of a row in a duel's timeline.</summary>
public class PvpDetailSide : Component
{
    public PlayerAvatar Header = null!, Actor = null!;
    public SceneObject Plate = null!;
    public Text TimeTxt = null!, InfoTxt = null!;
    public SceneObject CriticalMark = null!;

    /// <param name="actor">The monster that the words are about; the result has none, and a flag shows in its place.</param>
    public void Show(Rpc.MonsterBattleData? avatar, Rpc.MonsterBattleData? actor, float time, string words, bool isFall, bool isCritical)
    {
        Node.SetActive(true);
        Header.Show(avatar);
        Actor.Show(actor);
        Actor.Node.SetActive(actor != null);
        TimeTxt.text = LocManager.FormatSeconds(time);
        InfoTxt.text = words;
        CriticalMark.SetActive(isCritical);
        foreach (var graphic in Plate.GetAllInChildren<Graphic>()) graphic.Grey = isFall;
    }
}

/// <summary>A row in a duel's timeline: the opponent's deeds stand on the left, the player's on the right.</summary>
public class PvpDetailItemRender : ItemRender
{
    public PvpDetailSide OpponentSide = null!, OwnSide = null!;
    public Button SummaryBtn = null!;

    PvpRecordDetailModel Row => (PvpRecordDetailModel)data!;

    protected override void Created() => SummaryBtn.Click += () => PvpRecordSummaryView.Show(Row);

    public override void setData(object? d)
    {
        base.setData(d);
        // A cell may have shown another row before, so both halves go dark first; Show lights up
        // the one that it fills.
        OpponentSide.Node.SetActive(false);
        OwnSide.Node.SetActive(false);
        SummaryBtn.Node.SetActive(Row.LastSummary);
        if (Row.StatsInfo is { } entry) ShowEntry(entry);
        else if (!Row.LastSummary) ShowResult(Row.StatsData);
    }

    void ShowEntry(PVPStatsInfo entry)
    {
        var unit = LoggedUnit.Parse(entry.MonsterData)!;
        bool isSkill = entry.skill == 1;
        string words = VLoc.T2("dialog", isSkill ? "pvp_attack_info_label" : "attack_fail_label",
            "name", LocManager.MonsterName(unit.Kind), "level", Numbers.Level(unit.Level), "skill", LocManager.MonsterSkillName(unit.Kind));
        // The monster is the player's own when its side and the player's agree. If the player
        // defended, Attack is false, so a unit with IsAttacker false lands on the right and an
        // attacking one on the left.
        var (side, avatar) = SideOf(isOwn: unit.IsAttacker == Row.Model.Attack);
        side.Show(avatar, MonsterModel.CreateRPCConfigData(unit.Kind, unit.Level, unit.Exceed), entry.time, words, !isSkill, entry.chit == 1);
    }

    void ShowResult(PVPStatsData log)
    {
        // The result goes to the player's half only for a win within the time; a timeout puts it
        // on the opponent's half, whatever Win says.
        bool isOwn = Row.Model.Win && log.isTimeout == 0;
        string ending = isOwn ? "pvp_fail_label" : "pvp_success_label";
        string words = VLoc.T2("dialog", log.isTimeout == 1 ? "pvp_timeout_label" : ending, "n", log.monsterNum, "s", $"{log.battleTime:0.#}");
        var (side, avatar) = SideOf(isOwn);
        side.Show(avatar, null, log.battleTime, words, isFall: false, isCritical: false);
    }

    (PvpDetailSide Side, Rpc.MonsterBattleData? Avatar) SideOf(bool isOwn) =>
        isOwn ? (OwnSide, Friend.Self().Avatar) : (OpponentSide, Row.Model.Avatar);
}
