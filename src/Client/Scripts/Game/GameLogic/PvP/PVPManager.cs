/*
 * Takes a duel from the challenge to the log of its battle. StartDirectPVPBattle keeps the
 * opponent, fetches the team and checks the energy, and its callback opens the way to
 * LoadPvPBattle, which builds the battle from those kept values and so has to come second. During
 * the battle, casts and deaths gather in StatsDic, until GetStatsLog writes them out as JSON and
 * empties it. Apart from this, pushes on the PvP channel raise the alert that the player was
 * challenged.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra;

/// <summary>Leads a challenge up to its battle, keeps that battle's log, and hears when the player has been attacked.</summary>
public class PVPManager : SceneSingleton<PVPManager>
{
    public const string ChallengedAlertKey = "ChallengedIndicator";
    public const int UnlockChapter = 8;

    public const int MaxDeclarationWidth = 32;

    const int FewestRatedBattles = 10;
    const string Unrated = "#ababab";

    /// <summary>
    /// Casts go by unit and skill index, deaths by unit. Entries are added with TryAdd, so the
    /// first one for a key stays and later ones are dropped.
    /// </summary>
    readonly Dictionary<string, PVPStatsInfo> StatsDic = [];
    PVPEnemyInfo enemyData = null!;
    TeamBattleData teamData = null!;
    PVPBattleData pvpData = null!;
    string declaration = "";

    public float PvPBattleTime { get; set; }

    protected override void Started() => ChatManager.Instance.MessageEvent += OnPush;

    protected override void BeforeDestroy()
    {
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent -= OnPush;
    }

    public static bool EnablePVP() => Runtime.getOrDefaultBool("client.enable.pvp", true);

    public static bool IsFitDeclaration(string text) => TextRules.Width(text) <= MaxDeclarationWidth && !text.Any(char.IsControl);

    /// <summary>Tells a player without PvP teams that duels are open, and gives them some.</summary>
    public static void CheckUnlockPvP(Action? callback)
    {
        // The callback also runs when PvP is switched off, so it is no proof that the player has a
        // PvP team.
        if (!EnablePVP() || Player.Instance.Team.HasPvPTeam())
        {
            callback?.Invoke();
            return;
        }
        var dialog = Notices.Insistent("pvp_unlock_title", "pvp_unlock_desc", "btn_ok");
        // The dialog stays up while the teams are made, and is closed by hand once InitPvPTeam
        // calls back.
        dialog.DismissOnAnyButton = false;
        dialog.SetButtonCallbacks(() => Player.Instance.Team.InitPvPTeam(() =>
        {
            dialog.Close();
            callback?.Invoke();
        }));
    }

    public static void ParsePvPSummary(PvpSummary summary, out string summaryText, out string rateText)
    {
        summaryText = VLoc.T2("dialog", "pvp_detail_info_summary_new",
            "atkWin", Numbers.Amount(summary.AtkWinTimes), "defWin", Numbers.Amount(summary.DefWinTimes));

        int total = summary.AtkTimes + summary.DefTimes;
        var shown = "--";
        var color = Unrated;
        // Below ten battles the rate stays "--" in grey; this also keeps a total of zero out of
        // the division.
        if (total >= FewestRatedBattles)
        {
            // Adding a half before Floor rounds to the nearest percent: 8 wins in 12 battles are
            // 66.67, which becomes 67.
            int rate = (int)MathF.Floor((summary.AtkWinTimes + summary.DefWinTimes) * 100f / total + 0.5f);
            shown = rate < GameConst.PvpRateBottom ? $"<{GameConst.PvpRateBottom}%" : $"{rate}%";
            // Takes the first row whose End lies above the rate, so the order of the rows counts
            // and End itself is excluded: a rate of 50 passes over a band that ends at 50.
            color = GameConfig.WinRateColorEntityMap.allValue.FirstOrDefault(band => band.End > rate)?.Color ?? Unrated;
        }
        rateText = $"<color={color}>{VLoc.T2("dialog", "pvp_detail_info_rate", "rate", shown)}</color>";
    }

    /// <summary>What the preparing call and the start both take.</summary>
    public static Dictionary<string, object?> Challenge(PVPEnemyInfo enemy, bool in3x) =>
        new() { [StartDirectBattle_Param_opponentId] = enemy.Id, [StartDirectBattle_Param_in3x] = in3x };

    public string GetDeclaration() => declaration;
    public PVPBattleData GetPvPBattleData() => pvpData;

    /// <summary>Fetches the opponent's team and counts the energy down in the menu bar; the start of the battle takes it.</summary>
    public void StartDirectPVPBattle(PVPEnemyInfo enemy, Action callback, bool in3x)
    {
        enemyData = enemy;
        PvPBattleTime = 0;
        JRPC.Call(PrepareDirectBattle_MethodName, Challenge(enemy, in3x), (success, answer) =>
        {
            // On a failed call or an answer without a team the callback does not run, and the
            // earlier teamData stays.
            if (!success || answer.DataAsObject<TeamBattleData?>() is not { } team) return;

            teamData = team;
            int cost = EnergyFor(in3x);
            EnergyNotEnoughDialog.Require(cost, () => Game.Instance.GameMenuInstance.EnergyView.PlayAnimation(cost, callback));
        });
    }

    public void LoadPvPBattle(string declaration, bool in3x)
    {
        this.declaration = declaration;
        // Drops what a battle left behind if its log was never asked for.
        StatsDic.Clear();
        pvpData = PVPBattleData.CreatePVPData(teamData, enemyData);
        pvpData.RunsThrice = in3x;
        pvpData.Energy = EnergyFor(in3x);
        BattleKind.Of(BattleType.PVP).LoadBattle(pvpData, 0, Player.Instance.Team.GetTeam(0, TeamType.pvp, isClone: true), null);
    }

    /// <param name="index">Counts the caster's skills.</param>
    public void CreatePVPCastSkillLog(float time, MonsterComponent caster, int index) =>
        StatsDic.TryAdd(CastKey(caster, index), Entry(time, caster, isSkill: true));

    public void SetSkillDamageTime(MonsterComponent caster, int index, bool isChit)
    {
        // Marks only a cast that is already logged, so CreatePVPCastSkillLog has to come first
        // with the same caster and index; otherwise nothing happens.
        if (isChit && StatsDic.TryGetValue(CastKey(caster, index), out var cast)) cast.chit = 1;
    }

    public void AddMonsterDeadLog(float time, MonsterComponent unit) => StatsDic.TryAdd($"{unit.Key}_Dead", Entry(time, unit, isSkill: false));

    /// <summary>
    /// Can be asked once per battle, since it empties the entries. The teams' health is read at
    /// this moment, through ToData.
    /// </summary>
    public string GetStatsLog(bool isTimeout, bool isWin, List<PVPMonsterInfo> attack, List<PVPMonsterInfo> defense)
    {
        var log = new PVPStatsData
        {
            isTimeout = isTimeout ? 1 : 0,
            battleTime = CastTime(PvPBattleTime),
            monsterNum = (isWin ? MonsterManager.Instance.LeftMonsters : MonsterManager.Instance.RightMonsters).Count,
            BattleLog = [.. StatsDic.Values.OrderBy(entry => entry.SortTime)],
            attackMonster = attack.ConvertAll(member => member.ToData()),
            defenseMonster = defense.ConvertAll(member => member.ToData()),
        };
        StatsDic.Clear();
        return Json.Write(log);
    }

    static int EnergyFor(bool in3x) => PvPChallengeScreen.GetEnergyRequired(CardRules.Runs(in3x));

    static string CastKey(MonsterComponent caster, int index) => $"{caster.Key}++{index}";

    /// <summary>
    /// Cuts to whole milliseconds without rounding up: 12.3456 becomes 12.345.
    /// </summary>
    static float CastTime(float time) => MathF.Floor(time * 1000) / 1000;

    /// <summary>
    /// The log gets the shortened time, while SortTime keeps the full one, so that two events
    /// within the same millisecond still sort in their true order.
    /// </summary>
    static PVPStatsInfo Entry(float time, MonsterComponent unit, bool isSkill) => new()
    {
        time = CastTime(time),
        SortTime = time,
        skill = isSkill ? 1 : 0,
        MonsterData = $"{new LoggedUnit(unit.Data.DescId, !unit.IsEnemy, unit.Data.GetBattleInitLV(), unit.Data.GetExceedTime())}",
    };

    void OnPush(Whisper.Message push)
    {
        if (push.Channel != GuildManager.pvpChannel) return;

        if (push.GetPayloadAs<PvpMessage>() is { AttackerWin: true }) OosManager.Instance.DoubtWallet();
        // Set whoever won; only a win of the attacker puts the wallet in doubt as well.
        AlertManager.Instance.SetAlert(ChallengedAlertKey, "", 1);
    }
}
