/*
 * Declares two plain data shapes with public fields, a small one and a wide one, and has no
 * parsing or behaviour of its own.
 */
namespace Pembra;

/// <summary>Two records to try the JSON reader on.</summary>
public class JsonTest : Component
{
    public class Customer
    {
        public string? a, b;
        public double c;
    }

    public class Monster
    {
        /// <summary>
        /// A key missing from the input leaves null here but 0 in the number fields below, where it
        /// can't be told from a real zero.
        /// </summary>
        public string? descId, ver, talentIds, expMultiple;
        public int gender, attr, rarity, skillId, abilityId;
        public int baseCritical, maxCritical1, maxCritical2, baseAtk, maxAtk1, maxAtk2, baseDef, maxDef1, maxDef2, baseHp, maxHp1, maxHp2;
        public bool album;
    }
}
