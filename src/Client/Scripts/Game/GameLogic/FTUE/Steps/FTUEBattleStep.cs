/*
 * Runs a tutorial battle. Excute sorts the step's dramas into those before, during and after the
 * battle, waits until they are loaded, and plays the first or goes straight to StartBattle. The
 * battle receives Finish as a callback, which plays the closing drama, if there is one, and
 * completes the step. A failed order leads back to StartBattle instead of ending the step.
 */
using static Pembra.Rpc.Methods.Ftue2;

namespace Pembra;

/// <summary>A battle between its dramas. The last one leads into the story.</summary>
public class FTUEBattleStep : FTUEStep
{
    BattleType type = BattleType.FTUE;
    string begin = "", inBattle = "", end = "";
    bool finished;

    public override void Excute()
    {
        // The actions split this list by position. For SecondBattle, a, b, c and d become a before
        // the battle, "b,c" during it and d after it, so it needs at least two entries;
        // FirstBattle needs two as well, and the default case one.
        string[] dramas = m_data.Dramas;
        (type, begin, inBattle, end) = m_data.FtueAction switch
        {
            FtueAction.DreamBattle => (BattleType.FTUEDREAM, "", m_data.DramaId, ""),
            FtueAction.FirstBattle => (BattleType.FTUEFIRST, "", dramas[0], dramas[1]),
            FtueAction.SecondBattle => (BattleType.FTUESECOND, dramas[0], string.Join(',', dramas[1..^1]), dramas[^1]),
            _ => (BattleType.FTUE, dramas[0], "", dramas.ElementAtOrDefault(1) ?? ""),
        };
        HideMenu();
        WhenDramasAreReady(() =>
        {
            if (type == BattleType.FTUEDREAM) Manager.ShowGuide(m_data, NotificationCenter.RaiseHideMessageTip);
            if (begin == "") StartBattle();
            else PlayDrama(begin, StartBattle);
        });
    }

    void StartBattle()
    {
        var team = Player.Instance.Team.GetTeam(0, TeamType.pve, isClone: true);
        if (type == BattleType.FTUEDREAM) team.AddRange(LentMonsters());

        var order = BattleParmas.Create(StartBattle_MethodName, new() { [StartBattle_Param_action] = (int)m_data.FtueAction }, type);
        order.SetBattleData(team, BattlePointData.Create(m_data.BattleId, 0), null, null);
        order.battleBG = order.battleData!.BattleBG;
        // Either way StartBattle builds a new order; wasTold only decides whether Apologize comes
        // in between.
        order.Failed = wasTold =>
        {
            HideMenu();
            if (wasTold) StartBattle();
            else FTUECalls.Apologize(StartBattle);
        };
        BattleManager.LoadBattle(order, (_, _) => order.SetExtraData(new FTUEBattleData(Finish, inBattle, m_data.FtueAction)));
    }

    List<MonsterModel> LentMonsters()
    {
        // ToList has to come before the levels are set: a query left lazy would create new models
        // when it is read again, and their levels would not be 1.
        var lent = m_data.ActionParam.Split(';').Select(kind => MonsterModel.Create(kind, MonsterOwnerType.Monster))
            .Where(monster => monster.IsMonsterExsit).ToList();
        foreach (var monster in lent) monster.Level = 1;
        return lent;
    }

    void Finish()
    {
        // Only the first call gets through, so the closing drama can't play twice and the tutorial
        // can't skip a step.
        if (finished) return;

        finished = true;
        HideMenu();
        if (end == "") OnComplete();
        else PlayDrama(end, m_data.FtueAction == FtueAction.FifthBattle ? EnterStory : OnComplete);
    }

    void EnterStory()
    {
        // OnComplete clears the dialogs and starts the next step, so it runs before the menu, the
        // chapter screen and the reward are brought up.
        OnComplete();
        ShowMenu();
        NotificationCenter.RaiseChangeScene(GameState.GAME_DRAMA, DramaSceneType.CHAPTER_SCREEN,
            new ChapterScreenModel { chapterDescId = "1", sectionDescId = "2" });
        LoginRewardManager.Instance.ClaimLoginRewardAfterFtue(() =>
        {
            if (Player.Instance.LoginBonusBr != null) PlayerLoginRewardView.Show();
        });
    }
}
