/*
 * Turns the server's answer to one attack into the data that the battle plays. ParseRaidData
 * copies the totals and looks up the team and the boss's config, then AddTurns splits each step
 * into at most two turns, the team's before the boss's. Blows and entities find each other by key:
 * a team blow targets bossKey and a boss blow playerKey.
 */
using Pembra.Rpc;

namespace Pembra;

public class GuildRaidTurnTarget : BaseTurnTarget
{
    /// <summary>The card that strikes; none for the boss.</summary>
    public string? monsterKey { get; init; }

    /// <summary>1 for a critical hit.</summary>
    public int isChit { get; init; }

    public bool IsCritical => isChit == 1;
}

public class GuildRaidRoundData : BaseTurnData
{
    public bool isBossTurn { get; init; }
    public GuildRaidTurnTarget? bossAttack { get; init; }
    public List<GuildRaidTurnTarget> captainAttack { get; init; } = [];

    /// <summary>
    /// A boss turn must have its bossAttack set, as AddTurns does; it then has exactly one target.
    /// </summary>
    public override List<BaseTurnTarget> GetTargets() => isBossTurn ? [bossAttack!] : [.. captainAttack];
}

/// <summary>One attack on the guild's boss, as the server fought it. The totals decide the result; the turns are only the show.</summary>
public class GuildRaidData
{
    public string bossKey => "boss101";
    public string playerKey { get; private set; } = "";
    public string bossID { get; private set; } = "";
    public int bossLV { get; private set; }
    public GuildRaidBossConfig? bossConfig { get; private set; }

    /// <summary>Before this attack.</summary>
    public int bossHP { get; private set; }
    /// <summary>
    /// A level with no config falls back to the HP before the attack, so the bar starts full.
    /// </summary>
    public int bossTotalHP => bossConfig?.Hp ?? bossHP;
    public int playerHP { get; private set; }
    public int teamHurt2Boss { get; private set; }
    public int bossHurt2Team { get; private set; }
    public List<MonsterModel> teams { get; private set; } = [];
    public List<GuildRaidRoundData> turnListData { get; } = [];

    /// <summary>
    /// Clamped at zero, since the last blow may deal more than is left: 300 HP against 450 damage
    /// gives 0 and not -150.
    /// </summary>
    public int BossLeft => Math.Max(0, bossHP - teamHurt2Boss);
    public int TeamLeft => Math.Max(0, playerHP - bossHurt2Team);

    public static GuildRaidData ParseRaidData(GuildRaidTapBoss bossData)
    {
        var data = new GuildRaidData
        {
            playerKey = bossData.Team?.FirstOrDefault() ?? "",
            teams = GuildRaidTeam.MonstersOf(bossData.Team ?? []),
            bossID = GuildRaidEventManager.Instance.RaidModel?.BossAssetID ?? "",
            bossLV = bossData.BossLevel,
            bossConfig = GameConfig.GuildRaidBossMap.findById($"{bossData.BossLevel}"),
            bossHP = bossData.BossHp,
            playerHP = bossData.TeamHp,
            teamHurt2Boss = bossData.TeamHurt2Boss,
        };
        // The steps are added after the initializer because AddTurns reads playerKey.
        foreach (var step in bossData.TapBossSteps ?? []) data.AddTurns(step);
        return data;
    }

    static GuildRaidTurnTarget Hit(GuildRaidTapBossStepDetail blow, string target) =>
        new() { monsterKey = blow.Id, targetkey = target, damage = blow.Hurt, isChit = blow.Chit ? 1 : 0 };

    /// <summary>
    /// A step with three team blows and a boss blow gives two turns, the first with three targets.
    /// A step whose boss did not strike gives the team's turn alone.
    /// </summary>
    void AddTurns(GuildRaidTapBossStep step)
    {
        if (step.Team != null) turnListData.Add(new() { AttackKey = playerKey, captainAttack = step.Team.ConvertAll(blow => Hit(blow, bossKey)) });
        if (step.Boss is null) return;
        turnListData.Add(new() { isBossTurn = true, AttackKey = bossKey, bossAttack = Hit(step.Boss, playerKey) });
        // The damage to the team is summed from the boss's blows, while the damage to the boss
        // comes as a total from the server.
        bossHurt2Team += step.Boss.Hurt;
    }
}
