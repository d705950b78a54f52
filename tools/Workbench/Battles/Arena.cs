using System.Text.RegularExpressions;

namespace Pembra.Bench;

/// <summary>Stages battles in a running game. A team is written "13:30,20017:25x3": kind, level and how many.</summary>
public static partial class Arena
{
    public const string Heroes = "13:30,14:30,15:30,25:30,39:30", Rivals = "1:26,6:26,44:26,48:26,28:26";

    /// <summary>Closes the last battle and opens a new one; it runs as the game is stepped.</summary>
    public static Sparring Open(
        this Play play, string left, string right, int seed,
        float timeLimit = 180, SpeedType speed = SpeedType.NORMAL, string background = "1", bool abilities = true) =>
        play.Open(left, Read(right), seed, timeLimit, speed, background, abilities);

    public static Sparring Open(
        this Play play, string left, List<BattleMonsterData> right, int seed,
        float timeLimit = 180, SpeedType speed = SpeedType.NORMAL, string background = "1", bool abilities = true)
    {
        var wave = new WaveData { EnemiesData = right };
        var owner = abilities ? MonsterOwnerType.Monster : MonsterOwnerType.Npc;
        var team = Read(left).ConvertAll(member => Card(member, owner));
        team[0].IsCaptain = true;
        var sparring = new Sparring(wave.EnemiesData, timeLimit, speed, background, owner);
        play.Open(sparring, team, new() { BattleWaves = [wave], CurrentTeamDesIDList = team.ConvertAll(card => card.DescId) }, seed);
        return sparring;
    }

    public static Play OpenEndlessRun(this Play play) =>
        play.Open(new EndlessBattle(), Team(Heroes), EndlessBattleData.Create(), seed: 1, BattleType.ENDLESS);

    /// <summary>Past the boss's entry.</summary>
    public static Play OpenWorldBoss(this Play play, string boss, int seed)
    {
        var attack = WorldBossBattleData.Create(1, boss)!;
        attack.CurrentBossHP = attack.Config.Hp;
        return play.Open(new WorldBossBattle(), Team(Heroes), attack, seed, BattleType.WorldBoss).Wait(0.5f).Tap("SkipBtn");
    }

    /// <summary>The same for any mode that needs no server.</summary>
    public static Play Open(this Play play, Battle mode, List<MonsterModel> team, BattleData battle, int seed, BattleType type = BattleType.PVE)
    {
        if (BattleManager.isLoad) BattleManager.Instance.ClearBattle();
        var parmas = BattleParmas.Create("", null, type);
        parmas.SetBattleData(team, battle, null, null);
        Download(play.Step(), parmas.GetMonstersIDS());

        Dice.Seed(seed);
        BattleManager.Load().StartLocalBattle(mode, parmas);
        return play;
    }

    /// <summary>Steps until the battle is decided; cut-ins may take as long again as its clock allows.</summary>
    public static Sparring Finish(this Play play, Sparring sparring)
    {
        play.Until(() => sparring.Winner != null, BattleManager.Instance.BattleTime * 2 + 10, "the battle's end");
        return sparring;
    }

    public static List<MonsterModel> Team(string team) => Read(team).ConvertAll(member => Card(member, MonsterOwnerType.Monster));

    public static List<BattleMonsterData> Read(string team)
    {
        List<BattleMonsterData> members = [];
        foreach (string entry in team.Split(','))
        {
            if (Member().Match(entry) is not { Success: true, Groups: var parts } || !GameConfig.HasMonsterID(parts[1].Value))
                throw new FormatException($"Expected a monster such as 13:30 or 20017:25x3, found \"{entry}\".");

            int level = int.Parse(parts[2].Value), count = parts[3].Success ? int.Parse(parts[3].Value) : 1;
            for (int i = 0; i < count; i++) members.Add(new() { Id = parts[1].Value, MonsterLevel = level, SkillLevel = level });
        }
        return members.Count <= 5
            ? members
            : throw new FormatException($"Expected five monsters at most, found {members.Count} in \"{team}\".");
    }

    static MonsterModel Card(BattleMonsterData member, MonsterOwnerType owner)
    {
        var card = MonsterModel.Create(member.Id, owner);
        card.ResetLevel(member.MonsterLevel, checkLimit: false);
        return card;
    }

    static void Download(Play play, List<string> kinds)
    {
        var missing = AssetBundleHelper.GetMonsterNeedDownloadList(kinds);
        bool ended = missing.Count == 0;
        if (!ended) AssetBundleDownloadManager.Create(missing, _ => ended = true, _ => { });
        play.Until(() => ended);
    }

    [GeneratedRegex(@"^(\d+):([1-9]\d{0,2})(?:x([1-5]))?$")]
    private static partial Regex Member();
}
