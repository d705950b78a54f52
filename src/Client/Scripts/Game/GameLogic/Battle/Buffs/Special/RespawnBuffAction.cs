/*
 * Listens for deaths while it is on the unit, and marks its own unit for a respawn until the times
 * are used up.
 */
namespace Pembra;

/// <summary>RESPAWN&lt;times, percent of its HP&gt;: the unit gets up again.</summary>
public class RespawnBuffAction : BuffAction
{
    int respawnTimes;

    public override bool IsRespawnAura() => true;

    public override void OnEnter()
    {
        respawnTimes = (int)BuffData.baseValue;
        NotificationCenter.MonsterDead += RespawnActionHandler;
    }

    public override void OnExit() => NotificationCenter.MonsterDead -= RespawnActionHandler;

    public void RespawnActionHandler(string killerKey, MonsterComponent dead)
    {
        if (dead != Owner) return;

        if (respawnTimes > 0)
        {
            dead.CanRespawn = true;
            // With lvValue 30 and 2000 HP the unit comes back with 600.
            dead.RespanHP = BuffData.lvValue * (int)dead.Data.HP / 100;
        }
        // With one time, the first death is granted and ends the buff in the same call.
        if (--respawnTimes <= 0) Remove();
    }
}
