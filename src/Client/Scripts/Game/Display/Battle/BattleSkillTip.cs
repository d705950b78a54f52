/*
 * Shows the skill of one unit at a time and keeps its cost and countdown current. Show fills in
 * the texts and brightens the unit; Frame then redraws a number only when it differs from the one
 * last drawn. Hide undoes both, and also runs when the battle locks or the shown unit dies.
 */
namespace Pembra;

/// <summary>While a unit's card is held: its skill, the cost, and the seconds until that cost falls.</summary>
public class BattleSkillTip : Component
{
    public Text SkillDesc = null!, SkillName = null!, CDField = null!;
    public Image[] Points = [];

    MonsterComponent? monsterComp;
    /// <summary>
    /// These hold the values last drawn; -1 matches no real count of points.
    /// </summary>
    int costCDTime, skillPoint = -1;

    public bool isShown { get; private set; }

    protected override void Created()
    {
        NotificationCenter.BattleLocked += HideOnLock;
        NotificationCenter.MonsterDead += HideOnFall;
        Node.SetActive(false);
    }

    protected override void Frame()
    {
        if (!isShown || !monsterComp.IsAlive()) return;

        // While the cost isn't falling, the time counts as 0, which blanks the countdown.
        int seconds = monsterComp.CostMinusFlag ? monsterComp.CostMinustime : 0;
        if (seconds != costCDTime) ShowSkillTips(seconds);
        if (monsterComp.CurrentCastPoint != skillPoint) SetSkillPoint(monsterComp.CurrentCastPoint);
    }

    protected override void Destroyed()
    {
        NotificationCenter.BattleLocked -= HideOnLock;
        NotificationCenter.MonsterDead -= HideOnFall;
    }

    public void Show(MonsterComponent unit)
    {
        // Closing first gives the unit shown before its normal brightness back. It also means that
        // a unit without a skill leaves the tip hidden.
        Hide();
        if (unit.Data.Skill is not { } skill) return;

        monsterComp = unit;
        isShown = true;
        unit.SetLoopBrightness();
        Node.SetActive(true);
        SetSkillPoint(unit.CurrentCastPoint);
        SkillName.text = skill.Config.NameStr;
        SkillDesc.text = skill.GetSkillDesc(unit.Stat, null, BattleManager.InPvPBattle);
        ShowSkillTips(unit.CostMinustime);
    }

    public void Hide()
    {
        if (!isShown) return;

        isShown = false;
        skillPoint = -1;
        // The unit may have died while its tip was open, so only a living one is reset.
        if (monsterComp.IsAlive()) monsterComp.ResetBrightness();
        Node.SetActive(false);
    }

    public void SetSkillPoint(int point)
    {
        skillPoint = point;
        for (int i = 0; i < Points.Length; i++) Points[i].Node.SetActive(i < point);
        // The countdown moves 35 units left for each point, to stay clear of the row: 3 points put
        // it at -245.
        CDField.Node.AnchoredPosition = new(point * -35 - 140, -30.3f);
    }

    void ShowSkillTips(int secondsRun)
    {
        costCDTime = secondsRun;
        int left = (int)MathF.Floor(GameConst.SkillMinusCostCD - secondsRun);
        CDField.text = secondsRun == 0 ? "" : $"CD: {left,2}";
    }

    void HideOnLock(bool isLocked)
    {
        if (isLocked) Hide();
    }

    void HideOnFall(string castKey, MonsterComponent deadMonster)
    {
        if (deadMonster == monsterComp) Hide();
    }
}
