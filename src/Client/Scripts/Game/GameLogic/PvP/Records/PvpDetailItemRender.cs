namespace Pembra;

/// <summary>One side's half of a row in a duel's timeline.</summary>
public class PvpDetailSide : Component
{
    public PlayerAvatar Header = null!;
    public Image Plate = null!;
    public Text TimeTxt = null!, InfoTxt = null!;
    public SceneObject CriticalMark = null!;

    public void Show(Rpc.MonsterBattleData? avatar, float time, string words, bool isFall = false, bool isCritical = false)
    {
        Node.SetActive(true);
        Header.Show(avatar);
        TimeTxt.text = LocManager.FormatSeconds(time);
        InfoTxt.text = words;
        CriticalMark.SetActive(isCritical);
        foreach (var graphic in Node.GetAllInChildren<Graphic>()) graphic.Grey = isFall;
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
            "name", LocManager.MonsterName(unit.Kind), "level", $"Lv{unit.Level}", "skill", LocManager.MonsterSkillName(unit.Kind));
        var side = unit.IsAttacker == Row.Model.Attack ? OwnSide : OpponentSide;
        side.Show(MonsterModel.CreateRPCConfigData(unit.Kind, unit.Level, unit.Exceed), entry.time, words, !isSkill, entry.chit == 1);
    }

    void ShowResult(PVPStatsData log)
    {
        if (log.isTimeout == 1) OpponentSide.Show(Row.Model.Avatar, log.battleTime, LocManager.DialogString("pvp_timeout_label"));
        else if (Row.Model.Win) OwnSide.Show(Friend.Self().Avatar, log.battleTime, Ending("pvp_fail_label"));
        else OpponentSide.Show(Row.Model.Avatar, log.battleTime, Ending("pvp_success_label"));

        string Ending(string key) => VLoc.T2("dialog", key, "n", log.monsterNum, "s", $"{log.battleTime:0.#}");
    }
}
