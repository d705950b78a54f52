/*
 * Runs two slow measures and yields their results as readings with a limit. The endless one plays
 * a single run up to wave 200 and divides the memory held there by that of an early wave. The boss
 * one times frames of two kinds of battle within one Play; its local functions share the painter
 * and the target, and a battle must be open before FrameTime steps it.
 */
using Stage.Screen;

namespace Pembra.Bench;

static class DailyMeasures
{
    [Measure("endless")]
    static IEnumerable<Reading> Endless()
    {
        using var play = Play.Start();
        yield return new("Memory after wave 200 of an endless run, against after wave 20", EndlessGrowth(play), 1.1);
    }

    [Measure("world-boss")]
    static IEnumerable<Reading> WorldBoss()
    {
        Host.SaveMemory();
        using var play = Play.Start();
        using var painter = new Painter(Window.Hidden.GL);
        using var target = new Target(Window.Hidden.GL, Display.Width, Display.Height);
        foreach (string boss in WbLvConfig.BossMaxLevel.Keys)
        {
            // In turns, and the best round of each, so that a busy machine doesn't decide.
            var rounds = Enumerable.Range(0, 4).Select(seed => (Boss: WorldBossFrame(boss, seed), Ordinary: OrdinaryFrame(seed))).ToList();
            yield return new($"A frame against world boss {boss}, against one of five against five",
                rounds.Min(round => round.Boss) / rounds.Min(round => round.Ordinary), 1.25);
        }

        double OrdinaryFrame(int seed)
        {
            play.Open(Arena.Heroes, Arena.Rivals, seed);
            return FrameTime(after: 1.5f);
        }

        double WorldBossFrame(string boss, int seed)
        {
            play.OpenWorldBoss(boss, seed);
            return FrameTime(after: 4);
        }

        double FrameTime(float after)
        {
            play.Wait(after);
            // The median of 40 steps keeps a few slow frames from moving the result.
            return MeasureTool.Median([.. Enumerable.Range(0, 40).Select(_ => MeasureTool.Seconds(() => World.Step(1 / 60f, Draw)))]);
        }

        void Draw()
        {
            painter.Paint(target);
            // Waits for the graphics work to end, or the clock would stop with part of the frame
            // still pending.
            painter.Batch.GL.Finish();
        }
    }

    // Each wave gets a moment to fight and is then struck down, so that the team lasts.
    static double EndlessGrowth(Play play)
    {
        play.OpenEndlessRun();
        var battle = BattleManager.Instance;
        var units = MonsterManager.Instance;
        // Has to be read first, since the same run then goes on to wave 200.
        long early = MemoryAt(21);
        return (double)MemoryAt(200) / early;

        long MemoryAt(int wave)
        {
            play.Until(() => Fight() >= wave, seconds: wave * 10);
            return GC.GetTotalMemory(forceFullCollection: true);
        }

        int Fight()
        {
            // Repeated at each check of Until, so that damage to the team doesn't add up over the
            // waves.
            foreach (var unit in units.LeftMonsters.Values) unit.InitCurrentHP(unit.Data.HP = 1_000_000);
            // At most one enemy falls per check, by a hit of exactly the HP it has left.
            if (!battle.BattleLocked && units.RightMonsters.Values.FirstOrDefault(enemy => enemy.InBattle && enemy.CurrentTime > 4) is { } doomed)
                ActionBuffHelper.Hurt(doomed, "", 1, doomed.CurrentHP);
            return battle.GetCurrentWaveIndex();
        }
    }
}
