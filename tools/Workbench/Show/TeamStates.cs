/*
 * Shows the team editor, the member selection reached from it, and the team selection before a
 * battle, which is opened directly with a request built here.
 */
namespace Pembra.Bench;

static class TeamStates
{
    [State("UI/Monster/Team/NewTeamEditScreen"), State("UI/Monster/Team/NewTeamsView")]
    static Play Editing(Play play)
    {
        NewTeamEditScreen.Show();
        return play.Wait(1);
    }

    [State("UI/Monster/Team/TeamMemberSelectScreen")]
    static void Choosing(Play play) => Editing(play).Tap("Member1").Wait(1);

    [State("UI/Monster/Team/NewSelectTeamScreen")]
    static void BeforeBattle(Play play)
    {
        // No episode stands behind this battle: boss, level and energy cost are set by hand.
        var battle = new BattleData { BossID = "16", BossType = MonsterAttribute.Phantom, BossLevel = 35 };
        var request = new SelectBattleTeamModel { BattleData = battle, EnergyCost = 6 };
        UIScreen.CreateRootByKey<DramaSceneType>((int)DramaSceneType.SELECT_Team_SCREEN, request);
        play.Wait(1);
    }
}
