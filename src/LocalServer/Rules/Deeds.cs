namespace Pembra.Server;

/// <summary>A class of the server that implements this hears every deed of every player; it needs no registering.</summary>
public interface IDeedListener
{
    /// <summary>Runs within the call that did the deed, after its changes.</summary>
    void Hear(Account player, Deed deed, long amount);
}

/// <summary>Tells achievements and events what a player has done, without the teller knowing who listens.</summary>
public sealed class Deeds(Services services)
{
    static readonly Type[] Listeners =
        [.. typeof(Deeds).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IDeedListener)))];

    /// <param name="amount">How many; for a mark, how far.</param>
    public void Tell(Account player, Deed deed, long amount = 1)
    {
        if (amount <= 0 || player.IsSimulated) return;

        // Asked for only now, so a listener may itself need the services that tell.
        foreach (var type in Listeners) ((IDeedListener)services.Get(type)).Hear(player, deed, amount);
    }
}
