namespace Pembra;

// The buffs that run on the unit, its resistances, and the states that hold it still.
public partial class MonsterComponent
{
    /// <summary>Replaces a buff of the same key; only a second respawn aura is refused.</summary>
    public bool AddBuff(BuffAction buff)
    {
        if (buff.IsRespawnAura() && buffs.ContainsKey(buff.Key)) return false;

        RemoveBuff(buff.Key);
        buffs[buff.Key] = buff;
        return true;
    }

    public void RemoveBuff(string key)
    {
        if (GetBuff(key) is { } buff) RemoveBuff(buff);
    }

    public void RemoveBuff(BuffAction buff)
    {
        Forget(buff);
        buff.ClearBuff();
    }

    public BuffAction? GetBuff(string key) => buffs.GetValueOrDefault(key);

    public Dictionary<string, BuffAction> GetBuffs() => buffs;

    public AttrBuffAction? ContainsAttrBuff(string key) => GetBuff(key) as AttrBuffAction;

    public bool ContainsBuffType(int delayType) => buffs.Values.Any(buff => buff.BuffData?.type == delayType);

    public void UpdateAttrBuffView(AttrBuffType type, AttrBuffState state)
    {
        attrBuffComp ??= AttrBuffViewComponent.Create(Spot.Node);
        attrBuffComp.UpdateAttrBuffView(type, state);
    }

    public void ClearAttrBuffView()
    {
        attrBuffComp?.ClearView();
        attrBuffComp = null;
    }

    /// <summary>At its death and at the victory; only a respawn aura stays.</summary>
    public void ClearBuffs()
    {
        resistData.Clear();
        if (buffs.Count == 0) return;

        EndBuffsAtOnce(buff => !buff.IsRespawnAura());
        ClearAttrBuffView();
    }

    public void ClearWaveEndBuffs() => EndBuffsAtOnce(buff => !buff.IsAura && !buff.CanCrossWave());

    public void RemoveBattleState()
    {
        ClearWaveEndBuffs();
        attackSlots.Clear();
    }

    public void AddAllResistData(float p) => allDebuffResistData = p;

    /// <summary>A first resistance may be above 100, which makes immune; sums stop at 100.</summary>
    public void AddResistData(int id, float p) =>
        resistData[id] = resistData.TryGetValue(id, out float held) ? MathF.Min(held + p, 100) : p;

    public void RemoveResistData(int id, float p)
    {
        if (!resistData.TryGetValue(id, out float held)) return;
        if (held > p) resistData[id] = held - p;
        else resistData.Remove(id);
    }

    public float GetResistData(int id) => allDebuffResistData + resistData.GetValueOrDefault(id);

    public void SetMonsterFrozen(bool value)
    {
        if (Dead) return;
        IsFrozen = value;
        anim.SetFrozen(value);
    }

    public void SetMonsterStoneState(bool stone)
    {
        IsStoneState = stone;
        Model.Get<Model>()?.IsStone = stone;
        SetMonsterFrozen(stone);
        if (stone) ModelComponent.SetMonsterStoneState();
        else ModelComponent.ResetMonsterColor();
    }

    // Buffs write into the card, and a revive makes its units from the same cards.
    void RestoreCard()
    {
        foreach (var buff in buffs.Values) buff.TearDown();
        if (Stat != null) Data.ResetBattleMonsterData();
    }

    void Forget(BuffAction buff)
    {
        if (GetBuff(buff.Key) == buff) buffs.Remove(buff.Key);
    }

    void EndBuffsAtOnce(Func<BuffAction, bool> ends)
    {
        AttrBuffAction.ClearAllBuffFlag = true;
        EndBuffs(ends);
        AttrBuffAction.ClearAllBuffFlag = false;
    }

    void EndBuffs(Func<BuffAction, bool> ends)
    {
        foreach (var (key, buff) in buffs.Where(entry => ends(entry.Value)).ToList())
        {
            if (buffs.Remove(key)) buff.ClearBuff(); // the end of one buff may have ended another
        }
    }
}
