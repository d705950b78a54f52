namespace Pembra.Bench;

/// <summary>The moments of a story battle, fought by a team of four.</summary>
static class BattleScreenStates
{
    const int Episode = 12;

    [State("UI/Battle/BattleHUD")]
    static void Fighting(Play play)
    {
        play.Console.Story(Episode - 1);
        play.Console.Edit(player =>
        {
            player.Parties[0].Add(play.Console.Monster("25"));
            foreach (string card in player.Parties[0]) play.Console.MonsterLevel(card, 8);
        });
        play.Restart().Fight($"{Episode}");
    }

    [State("UI/Battle/BattleLastKillAnim")]
    static void LastKill(Play play) => FightUntil<BattleLastKillAnim>(play);

    [State("UI/Battle/BattleWinAnim")]
    static void Victory(Play play) => FightUntil<BattleWinAnim>(play);

    [State("UI/Battle/BattleEndView")]
    static void Result(Play play) => FightUntil<BattleEndView>(play);

    [State("UI/Battle/BattleEndView", "cards")]
    static void ManyCards(Play play) => ShowResult("coin[480];xp[900];monster_13[3];monster_30011[4];monster_29[20]");

    [State("UI/Battle/BattleEndView", "points")]
    static void EventPoints(Play play) => ShowResult("coin[480];eventSummonPt[120]");

    static void FightUntil<T>(Play play) where T : class
    {
        Fighting(play);
        play.Find<T>(180);
    }

    static void ShowResult(string rewards) =>
        BattleEndView.ShowBattleEndView(BattleResultModel.ParseRewardInfo(new() { Reward = [.. rewards.Split(';')] }, null));
}
