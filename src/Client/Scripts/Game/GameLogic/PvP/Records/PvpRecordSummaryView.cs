/*
 * Shows the attacking and the defending team at the end of a duel, with names, duration and marks
 * for who won. Show opens the dialog and passes the row's record and log to Fill, which lets
 * FillTeam put a card into each slot that has a member. The card,
 * PvpRecordMonsterTeamCardItemRender, parses the member's text itself. Teams and marks are sorted
 * by attacker and defender, while the record speaks of player and opponent, so Fill translates
 * between the two.
 */
namespace Pembra;

/// <summary>Both teams as a duel left them.</summary>
public class PvpRecordSummaryView : BaseDialog, IHardwareBackButtonHandler
{
    public SceneObject[] AttackSlots = [], DefenseSlots = [];
    public Text AttackNameTxt = null!, DefenseNameTxt = null!, TimeTxt = null!;
    public SceneObject AttackWinMark = null!, AttackLoseMark = null!, DefenseWinMark = null!, DefenseLoseMark = null!;

    public static void Show(PvpRecordDetailModel row) =>
        PopupManager.Open<PvpRecordSummaryView>("UI/Friend/PvpRecordSummaryView", view => view.Fill(row.Model, row.StatsData));

    public void OnHardwareBackButtonPressed() => Dismiss();

    static void FillTeam(SceneObject[] slots, List<string> team)
    {
        // Zip stops at the shorter of the two: with five slots and three members, two slots stay
        // empty, and members beyond the last slot aren't shown.
        foreach (var (slot, member) in slots.Zip(team))
            SceneObjectHelper.CreateStretchUI<ItemRender>("UI/Friend/PvpRecordMonsterTeamCardItemRender", slot)!.setData(member);
    }

    void Fill(PvpBattleRecordModel record, PVPStatsData log)
    {
        FillTeam(AttackSlots, log.attackMonster);
        FillTeam(DefenseSlots, log.defenseMonster);
        string own = $"{Player.Instance.Name} (Lv{Player.Instance.Level})", opponent = $"{record.Name} (Lv{record.Level})";
        (AttackNameTxt.text, DefenseNameTxt.text) = record.Attack ? (own, opponent) : (opponent, own);
        TimeTxt.text = VLoc.T2("dialog", "pvp_battle_time_label", "time", $"{log.battleTime:0.#}");

        // Win is the player's, so it is compared with the player's role. A player who defended and
        // lost has false and false, which are equal: the attacker won. One who attacked and lost
        // has false and true: the defender won.
        bool attackerWon = record.Win == record.Attack;
        AttackWinMark.SetActive(attackerWon);
        DefenseLoseMark.SetActive(attackerWon);
        AttackLoseMark.SetActive(!attackerWon);
        DefenseWinMark.SetActive(!attackerWon);
    }
}

/// <summary>A team's member with the health that it had left; grey when that was none.</summary>
public class PvpRecordMonsterTeamCardItemRender : ItemRender
{
    public SceneObject Holder = null!;
    public ProgressPercentBar HpBar = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        var member = LoggedMember.Parse((string?)d)!;
        DuelTeam.Fill(Holder, MonsterModel.CreateRPCMonster(MonsterModel.CreateRPCConfigData(member.Kind, member.Level, member.Exceed)));
        // The bar takes a share instead of a percentage, so 45 becomes 0.45.
        HpBar.ProgressBarValue = member.HealthPercent / 100f;
        // This comes after the monster is filled in, since the loop reaches only graphics that
        // exist by now.
        foreach (var graphic in Node.GetAllInChildren<Graphic>()) graphic.Grey = member.HealthPercent == 0;
    }
}
