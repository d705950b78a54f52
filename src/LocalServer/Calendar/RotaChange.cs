namespace Pembra.Server;

/// <summary>The rota that the world goes by, as it was released.</summary>
[Document("rota")]
public sealed record RotaInUse(string Text);

/// <summary>
/// A release may bring another rota. An event or world boss that it breaks off is closed by the rota which began it, before anybody can
/// play on: the ranks are paid as they stand.
/// </summary>
public sealed class RotaChange(Store store, Catalog catalog, Calendar calendar, Agenda agenda, EventRivals events, WorldBosses bosses)
{
    const string Current = "current";

    [Job("rota.change", AtStart = true)]
    public void Follow()
    {
        string? before = store.Peek<RotaInUse>(Current)?.Text;
        if (before == catalog.Rota.Text) return;

        if (before != null) BreakOff(new Rota(before));
        store.Put(Current, new RotaInUse(catalog.Rota.Text));
    }

    void BreakOff(Rota old)
    {
        foreach (string id in agenda.SubjectsOf(EventRivals.CloseJob))
            if (old.FindEvent(id) is { } turn && !turn.GoesOnAs(calendar.Event())) events.Close(turn);
        foreach (string id in agenda.SubjectsOf(WorldBosses.ClearJob))
            if (old.FindWorldBoss(id) is { } turn && !turn.GoesOnAs(calendar.WorldBoss())) bosses.Close(turn);
    }
}
