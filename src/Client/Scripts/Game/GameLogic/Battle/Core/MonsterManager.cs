/*
 * Units are kept in one dictionary for all and one for each side, under the same key, and
 * AddMonster and RemoveMonster keep these in step. Searches copy a side into a list, so a caller
 * can remove units while walking through it. The HP star needs InitPlayerMonsterTotalHP first,
 * which sets the total that later percentages are measured against. Two flags hold state between
 * calls: checkedEnd lets the end be announced once, and canUpdateState lets the HUD's HP bar move.
 */
namespace Pembra;

/// <summary>The units that are still in the fight, by side and seat. Their order decides ties in the choice of targets.</summary>
public class MonsterManager : SceneSingleton<MonsterManager>
{
    readonly Dictionary<string, MonsterComponent> allMonsters = [], leftMonsters = [], rightMonsters = [];
    bool checkedEnd;
    bool canUpdateState;
    int playerTotalHP;

    public Dictionary<string, MonsterComponent> Monsters => allMonsters;
    public Dictionary<string, MonsterComponent> LeftMonsters => leftMonsters;
    public Dictionary<string, MonsterComponent> RightMonsters => rightMonsters;
    public BattleHUD? HUD { get; set; }

    /// <summary>
    /// Rounded down, so 599 HP left of 1000 gives 59. Both users check CanEarnHPStar first, which
    /// keeps a total of zero out of the division.
    /// </summary>
    int PlayerHPPercent => (int)MathF.Floor(CaucalPlayerMonsterTotalHP() * 100f / playerTotalHP);
    /// <summary>
    /// The star is lost once the player has revived, and can't be earned before a total above zero
    /// has been taken.
    /// </summary>
    bool CanEarnHPStar => playerTotalHP > 0 && !BattleManager.Instance.HasRevived;

    public static string GetKey(MonsterComponent monster) => GetKey(monster.Side, monster.Seq);

    public static string GetKey(BattleSide side, int seq) => $"{(int)side}_{seq}";

    public static BattleSide Opposite(BattleSide side) => side == BattleSide.LEFT ? BattleSide.RIGHT : BattleSide.LEFT;

    /// <inheritdoc cref="CardRules.CompareAttributes"/>
    public static int CompareMonsterType(MonsterAttribute cast, MonsterAttribute target) => CardRules.CompareAttributes((int)cast, (int)target);

    public static int CompareMonsterType(MonsterComponent caster, MonsterComponent monster) =>
        CompareMonsterType(caster.Data.Attribute, monster.Data.Attribute);

    public void AddMonster(MonsterComponent monster)
    {
        string key = GetKey(monster);
        // A seat that is taken keeps its unit: the newcomer is not listed, and its Key stays as it
        // was.
        if (!allMonsters.TryAdd(key, monster)) return;

        monster.Key = key;
        Of(monster.Side)[key] = monster;
    }

    /// <summary>Leaves alone whoever has taken the unit's seat since.</summary>
    public void RemoveMonster(MonsterComponent monster)
    {
        if (GetMonster(monster.Key) != monster) return;

        allMonsters.Remove(monster.Key);
        Of(monster.Side).Remove(monster.Key);
        BattleManager.Instance.SaveMonsterActions(monster);
    }

    /// <summary>
    /// A null key would make the dictionary throw, so it is replaced before the lookup; a key
    /// without a unit gives null.
    /// </summary>
    public MonsterComponent? GetMonster(string? key) => allMonsters.GetValueOrDefault(key ?? "");

    public MonsterComponent? GetMonster(BattleSide side, int seq) => GetMonster(GetKey(side, seq));

    /// <param name="doTarget">Only those that can be aimed at.</param>
    /// <param name="list">Filled instead of a new list, for searches that may run every frame.</param>
    public List<MonsterComponent> GetMonsterList(BattleSide side, bool doTarget, List<MonsterComponent>? list = null)
    {
        list ??= [];
        list.Clear();
        foreach (var unit in Of(side).Values)
        {
            if (unit.CanTarget || !doTarget) list.Add(unit);
        }
        return list;
    }

    /// <summary>
    /// Includes enemies that can't be aimed at, and so does the random pick below.
    /// </summary>
    public List<MonsterComponent> GetEnemyMonsterList(BattleSide side) => GetMonsterList(Opposite(side), doTarget: false);

    public MonsterComponent? GetRandomEnemyMonster(BattleSide side) => RandomUtil.GetRandomMonster(GetEnemyMonsterList(side));

    public void HideMonster(BattleSide side)
    {
        foreach (var unit in Of(side).Values) unit.SetMonsterActive(false);
    }

    /// <summary>
    /// Only an empty right side raises this. No flag holds it back, so each call raises it again
    /// while that side stays empty.
    /// </summary>
    public void CheckMonsterMoveOut(BattleSide side)
    {
        if (side == BattleSide.RIGHT && rightMonsters.Count == 0) NotificationCenter.RaiseMonsterMoveOut();
    }

    /// <summary>Announces the end when that side is empty, once until <see cref="ResetCheck"/>.</summary>
    public void CheckBattleIsEnd(BattleSide side)
    {
        if (checkedEnd || Of(side).Count > 0) return;

        // The side passed in is the one that has run out of units, so an empty right side is the
        // player's win.
        NotificationCenter.RaiseBattleEnd(isWin: side == BattleSide.RIGHT);
        checkedEnd = true;
    }

    public void ResetCheck() => checkedEnd = false;

    public void Clear()
    {
        allMonsters.Clear();
        leftMonsters.Clear();
        rightMonsters.Clear();
        ResetCheck();
    }

    /// <summary>
    /// Units that were removed no longer count, so a fallen one lowers the sum by its whole share.
    /// </summary>
    public int CaucalPlayerMonsterTotalHP()
    {
        int total = 0;
        foreach (var unit in leftMonsters.Values) total += unit.CurrentHP;
        return total;
    }

    public void InitPlayerMonsterTotalHP(bool showStar)
    {
        if (showStar) HUD?.ShowTotalHpStar();
        canUpdateState = true;
        // The total is the HP at this moment, so the left side must be filled before the call.
        playerTotalHP = CaucalPlayerMonsterTotalHP();
    }

    public void UpdatePlayerMonsterHPState()
    {
        if (canUpdateState && CanEarnHPStar) HUD?.UpdateTotalHpBarState(PlayerHPPercent);
    }

    /// <summary>Whether the team has kept enough of its HP for the star. The HUD's bar stands still from here on.</summary>
    public bool IsPlayerMonsterHPEnough()
    {
        if (!CanEarnHPStar) return false;

        canUpdateState = false;
        return PlayerHPPercent >= GameConst.BattleTotalHPStar;
    }

    Dictionary<string, MonsterComponent> Of(BattleSide side) => side == BattleSide.LEFT ? leftMonsters : rightMonsters;
}
