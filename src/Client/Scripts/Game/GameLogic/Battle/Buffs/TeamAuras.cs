namespace Pembra;

/// <summary>
/// All that the abilities of both sides have laid on the player's team. A revive makes new units from the same cards, and they get
/// just this back: no ability acts a second time.
/// </summary>
public class TeamAuras
{
    readonly List<(MonsterModel Card, Action<MonsterComponent> Lay)> auras = [];

    public void Note(MonsterComponent target, Action<MonsterComponent> lay)
    {
        if (!target.IsEnemy) auras.Add((target.Data, lay));
    }

    public void Restore(MonsterComponent revived)
    {
        foreach (var (card, lay) in auras)
        {
            if (card == revived.Data) lay(revived);
        }
    }
}
