using static Pembra.Rpc.Methods.Card;

namespace Pembra;

/// <summary>The calls that change slots, each mirrored in the cache. One that fails changes nothing and doesn't call back.</summary>
public static class Entanglement
{
    /// <summary>The owner's slots after a choice for one of them. Choosing the monster that sits there, or none, empties it.</summary>
    public static List<string> AfterChoice(List<string> placed, string? current, string? chosen)
    {
        if (chosen == null || chosen == current) return placed.FindAll(id => id != current);
        if (current == null || !placed.Contains(current)) return [.. placed.Where(id => id != chosen), chosen];

        // One that sits in another of these slots changes places with the current one.
        return placed.ConvertAll(id => id == current ? chosen : id == chosen ? current : id);
    }

    public static void Save(MonsterModel owner, List<string> ids, Action done) =>
        JRPC.Request(SaveEntanglements_MethodName, new()
        {
            [SaveEntanglements_Param_monsterId] = owner.Id,
            [SaveEntanglements_Param_entanglementIds] = ids,
        }, _ =>
        {
            owner.ClearSlotFromOwner();
            foreach (string id in ids) MonsterCache.Get(id)?.ClearAllSlot();
            owner.AddAutoSlots(ids);
            done();
        });

    /// <param name="done">Gets whether anyone was found.</param>
    public static void Fill(MonsterModel owner, Action<bool> done) =>
        JRPC.Request(AutoSetEntanglements_MethodName, new() { [AutoSetEntanglements_Param_monsterId] = owner.Id }, answer =>
        {
            owner.ClearSlotFromOwner();
            var ids = answer.TryDataAsObject(out List<string>? listed) ? listed ?? [] : [];
            if (ids.Count > 0) owner.AddAutoSlots(ids);
            done(ids.Count > 0);
        });

    public static void FillTeams(Action done) => JRPC.Request(AutoSetEntanglementsForAllMainTeam_MethodName, null, answer =>
    {
        if (!answer.TryDataAsObject(out Dictionary<string, List<string>>? slots) || slots is not { Count: > 0 }) return;

        foreach (var (id, placed) in slots) MonsterCache.Get(id)?.AddAutoSlots(placed);
        ReportStrength([.. slots.Keys], done);
    });

    public static void EmptyAll(Action done) => JRPC.Request(UnsetEntanglements_MethodName, null, _ =>
    {
        var placed = MonsterCache.Instance.MonstersList.FindAll(monster => monster.IsEquiped);
        var owners = placed.ConvertAll(monster => monster.SlotOwnerID);
        foreach (var monster in placed) monster.ClearSlotFromOwner();
        ReportStrength(owners, done);
    });

    /// <summary>Tells the server, when one of these owners is in a team, and then the screens.</summary>
    public static void ReportStrength(List<string> owners, Action? done = null) =>
        Player.Instance.Team.CheckPlayerTeamSTRUpdate(owners, () =>
        {
            NotificationCenter.RaiseUpdateTeamSTR();
            done?.Invoke();
        });
}
