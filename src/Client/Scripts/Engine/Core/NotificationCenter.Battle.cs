/*
 * Lets the parts of a battle tell each other what happens without holding references to one
 * another. Only this class can invoke its events, so each has a Raise method for senders
 * elsewhere. A call runs the subscribers at once, in the order they joined, and does nothing when
 * there are none. The events are static and hold on to their subscribers, so an object that goes
 * away must unsubscribe first.
 */
namespace Pembra;

public static partial class NotificationCenter
{
    public delegate void BattleResultHandler(bool isWin);
    public static event BattleResultHandler? BattleEnd;
    /// <summary>
    /// An exception in one handler reaches the sender and keeps the later handlers from running;
    /// the same goes for the other Raise methods.
    /// </summary>
    public static void RaiseBattleEnd(bool isWin) => BattleEnd?.Invoke(isWin);

    public static event Action? BattleTimeOut;
    public static void RaiseBattleTimeOut() => BattleTimeOut?.Invoke();

    public delegate void BattleDropRewardHandler(MonsterComponent monster, string casterKey, bool isSkillAttack, Vector3 dropPoint);
    public static event BattleDropRewardHandler? BattleDropReward;
    public static void RaiseBattleDropReward(MonsterComponent monster, string casterKey, bool isSkillAttack, Vector3 dropPoint) =>
        BattleDropReward?.Invoke(monster, casterKey, isSkillAttack, dropPoint);

    public static event Action? MonsterMoveOut;
    public static void RaiseMonsterMoveOut() => MonsterMoveOut?.Invoke();

    public static event Action? MonsterInitMoveIn;
    public static void RaiseMonsterInitMoveIn() => MonsterInitMoveIn?.Invoke();

    public static event Action? MonsterMoveIn;
    /// <summary>
    /// No order is enforced among the move events; whoever raises them has to keep the sequence
    /// that the subscribers count on.
    /// </summary>
    public static void RaiseMonsterMoveIn() => MonsterMoveIn?.Invoke();

    public static event Action? MonsterStartAttack;
    public static void RaiseMonsterStartAttack() => MonsterStartAttack?.Invoke();

    public static event Action? BattleShowFixBonus;
    public static void RaiseBattleShowFixBonus() => BattleShowFixBonus?.Invoke();

    public static event Action? BattleShowRandomBonus;
    public static void RaiseBattleShowRandomBonus() => BattleShowRandomBonus?.Invoke();

    public static event Action? BattleHeroClick;
    public static void RaiseBattleHeroClick() => BattleHeroClick?.Invoke();

    public delegate void AddSkillPointHandler(bool isPlayer, int count);
    /// <summary>
    /// Named differently from its Raise method, RaiseAddSkillPoint, so a search for one name misses
    /// the other.
    /// </summary>
    public static event AddSkillPointHandler? SkillPointAdding;
    public static void RaiseAddSkillPoint(bool isPlayer, int count) => SkillPointAdding?.Invoke(isPlayer, count);

    public delegate void UpdatePlayerSkillPointHandler(int point);
    public static event UpdatePlayerSkillPointHandler? UpdatePlayerSkillPoint;
    public static void RaiseUpdatePlayerSkillPoint(int point) => UpdatePlayerSkillPoint?.Invoke(point);

    public delegate void UpdateAutoCastHandler(bool auto);
    public static event UpdateAutoCastHandler? UpdateAutoCast;
    public static void RaiseUpdateAutoCast(bool auto) => UpdateAutoCast?.Invoke(auto);

    public delegate void BattleLockedHandler(bool isLocked);
    public static event BattleLockedHandler? BattleLocked;
    public static void RaiseBattleLocked(bool isLocked) => BattleLocked?.Invoke(isLocked);

    public delegate void BattleRoadSwitchHandler(int wave, float xPos);
    public static event BattleRoadSwitchHandler? BattleRoadSwitch;
    public static void RaiseBattleRoadSwitch(int wave, float xPos) => BattleRoadSwitch?.Invoke(wave, xPos);

    public static event Action? CheckBattleEnd;
    /// <summary>
    /// Doesn't raise BattleEnd by itself; a subscriber has to do that.
    /// </summary>
    public static void RaiseCheckBattleEnd() => CheckBattleEnd?.Invoke();

    public delegate void MonsterDeadHandler(string castKey, MonsterComponent deadMonster);
    public static event MonsterDeadHandler? MonsterDead;
    public static void RaiseMonsterDead(string castKey, MonsterComponent deadMonster) => MonsterDead?.Invoke(castKey, deadMonster);

    public delegate void AttackDamageHandler(MonsterComponent caster, MonsterComponent target, DamageData damage);
    /// <summary>
    /// The counterpart of RaiseAttackDamage, again under another name.
    /// </summary>
    public static event AttackDamageHandler? MonsterAttackDamage;
    public static void RaiseAttackDamage(MonsterComponent caster, MonsterComponent target, DamageData damage) =>
        MonsterAttackDamage?.Invoke(caster, target, damage);

    public static event Action? ShowBattleMonsterReward;
    public static void RaiseShowBattleMonsterReward() => ShowBattleMonsterReward?.Invoke();

    public static event Action? SkipBattleMonsterReward;
    /// <summary>
    /// Nothing is remembered here, so a subscriber that joins after the call never learns of it.
    /// </summary>
    public static void RaiseSkipBattleMonsterReward() => SkipBattleMonsterReward?.Invoke();
}
