/*
 * Fights battles on the bench whose result is a number, and returns it as an Outcome. Each public
 * method prepares the battle's data and passes it with a trial to Run, which enters the team,
 * opens the battle and lets it go on until the trial has an Outcome. The trials derive from the
 * game's own battles, switch them to automatic, and override SendDataToServer to keep the result
 * instead of sending it.
 */
namespace Pembra.Bench;

/// <summary>The battles that end in a number, on automatic and without a server: a raid boss, the world boss and the endless run.</summary>
static class ScoreTrials
{
    const int LongestSeconds = 3600;

    interface ITrial
    {
        /// <summary>
        /// Null as long as the battle runs; Run waits for nothing else.
        /// </summary>
        Outcome? Outcome { get; }
    }

    public static Outcome Raid(Play play, int level, string bossId, int bossHp, List<MonsterModel> team, int seed)
    {
        var battle = RaidBossBattleData.Create(level, bossId)!;
        // Battle and trial must get the same HP, because the trial works out the damage as the
        // difference.
        battle.Boss = new() { currentHP = bossHp };
        battle.BossScale = 1;
        return Run(play, new RaidTrial(bossHp), battle, team, seed, BattleType.RAID);
    }

    public static Outcome WorldBoss(Play play, int level, string bossId, List<MonsterModel> team, int seed)
    {
        var battle = WorldBossBattleData.Create(level, bossId)!;
        battle.CurrentBossHP = battle.Config.Hp;
        return Run(play, new WorldBossTrial(), battle, team, seed, BattleType.WorldBoss);
    }

    public static Outcome Endless(Play play, List<MonsterModel> team, int seed) =>
        Run(play, new EndlessTrial(), EndlessBattleData.Create(), team, seed, BattleType.ENDLESS);

    static Outcome Run<T>(Play play, T trial, BattleData battle, List<MonsterModel> team, int seed, BattleType type) where T : Battle, ITrial
    {
        Lineup.Enter(battle, team);
        play.Open(trial, team, battle, seed, type).Until(() => trial.Outcome != null, LongestSeconds, "the battle's end");
        return trial.Outcome!;
    }

    sealed class RaidTrial(int bossHp) : RaidBossBattle, ITrial
    {
        MonsterComponent? boss;

        public Outcome? Outcome { get; private set; }

        protected override bool canBattleRevieFlag => false;

        public override bool CanShowDrama(string? dramaID, bool endBattle) => false;

        /// <summary>
        /// Leaves out the base method and goes straight to the end of the opening, with automatic
        /// play already on.
        /// </summary>
        public override void StartBattle()
        {
            manager.SetAutoData(true);
            FinishStartAnim();
        }

        public override void PostMonsterComponentData(MonsterComponent monster, bool isEnemy)
        {
            base.PostMonsterComponentData(monster, isEnemy);
            // Only the enemies' captain is the boss; damage to its followers doesn't count.
            if (isEnemy && monster.Data.IsCaptain) boss = monster;
        }

        protected override void PostBattleStartData() { } // the event's music is not at hand

        /// <summary>
        /// With 5000 HP at the start and 1200 left, the score is 3800. HP below zero counts as
        /// zero, so the score can't exceed bossHp.
        /// </summary>
        protected override void SendDataToServer(bool isWin, int stars) =>
            Outcome = new(isWin, boss is null ? 0 : bossHp - Math.Max(0, boss.CurrentHP));
    }

    sealed class WorldBossTrial : WorldBossBattle, ITrial
    {
        WorldBossComponent? boss;

        public Outcome? Outcome { get; private set; }

        public override void PostMonsterComponentData(MonsterComponent monster, bool isEnemy)
        {
            base.PostMonsterComponentData(monster, isEnemy);
            // The cast gives null for other monsters, so the first world boss to come is kept.
            boss ??= monster as WorldBossComponent;
        }

        protected override void FinishStartAnim()
        {
            manager.SetAutoData(true);
            base.FinishStartAnim();
        }

        /// <summary>
        /// Won is false whatever the battle says: the damage is what matters, and Ring keeps a
        /// victory for good.
        /// </summary>
        protected override void SendDataToServer(bool isWin, int stars) => Outcome = new(false, boss!.GetBossDamageData());
    }

    // Two healers can hold each other up for good; then the player ends the run.
    sealed class EndlessTrial : EndlessBattle, ITrial
    {
        const int Patience = 300;

        float waveStart;
        Outcome? end;

        /// <summary>
        /// Worked out anew at each reading, so a stalemate ends the run though the battle itself
        /// reports nothing. Stuck in wave 8 for more than 300, the team has cleared 7.
        /// </summary>
        public Outcome? Outcome => end ?? (manager.GetBattleTime() - waveStart > Patience ? new(false, GetWaveIndex() - 1) : null);

        protected override void CreateNextWave()
        {
            base.CreateNextWave();
            // Each wave gets the full patience again.
            waveStart = manager.GetBattleTime();
        }

        public override void StartBattle()
        {
            manager.SetAutoData(true);
            FinishStartAnim();
        }

        /// <summary>
        /// The current wave counts only if it was won: a team that falls in wave 8 scores 7, one
        /// that wins there scores 8.
        /// </summary>
        protected override void SendDataToServer(bool isWin, int stars) => end = new(false, GetWaveIndex() - (isWin ? 0 : 1));
    }
}
