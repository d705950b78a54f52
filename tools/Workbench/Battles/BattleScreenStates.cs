namespace Pembra.Bench;

/// <summary>The moments of a story battle, fought by a team of four and a helper.</summary>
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

    [State("UI/Battle/EndlessBattleHUD")]
    static void EndlessRun(Play play) => play.OpenEndlessRun().Wait(6);

    [State("UI/Battle/WorldBossBattleHUD")]
    static void WorldBoss(Play play) => play.OpenWorldBoss(boss: "1", seed: 1).Wait(4);

    [State("UI/Battle/BattleLastKillAnim")]
    static void LastKill(Play play) => FightUntil<BattleLastKillAnim>(play);

    [State("UI/Battle/BattleWinAnim")]
    static void Victory(Play play) => FightUntil<BattleWinAnim>(play);

    [State("UI/Battle/BattleEndView")]
    static void Result(Play play)
    {
        Fighting(play);
        play.UntilWon(180);
    }

    [State("UI/Battle/BattleEndView", "cards")]
    static void ManyCards(Play play) => ShowResult(play, "coin[480];xp[900];monster_13[3];monster_30011[4];monster_29[20]");

    [State("UI/Battle/BattleEndView", "two-rows")]
    static void TwoRows(Play play) => ShowResult(play, "coin[480];xp[900];monster_13[3];monster_30011[4]");

    [State("UI/Battle/BattleEndView", "points")]
    static void EventPoints(Play play) => ShowResult(play, "coin[480];eventSummonPt[120]");

    static void FightUntil<T>(Play play) where T : class
    {
        Fighting(play);
        play.Find<T>(180);
    }

    // In place of the battle's own.
    static void ShowResult(Play play, string rewards)
    {
        Result(play);
        play.Find<BattleEndView>().Node.SetActive(false);
        BattleEndView.ShowBattleEndView(Player.Instance.HandlerRewards(new() { Reward = [.. rewards.Split(';')] }, null, "", isFree: true));
    }
}
