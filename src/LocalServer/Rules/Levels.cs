/*
 * Works out the level from total experience on each call; a gain that crosses a level books energy
 * first and tells the deed last.
 */
namespace Pembra.Server;

/// <summary>The player's experience and the level that follows from it.</summary>
public sealed class Levels(GameTables tables, Energies energies, Deeds deeds)
{
    public int Of(Account player) => tables.UserLevels.LevelOf(player.Xp);

    public void AddExperience(Account player, long amount)
    {
        long xp = Math.Min(int.MaxValue, player.Xp + amount);
        bool rises = tables.UserLevels.LevelOf(xp) != Of(player);
        // The energy maximum follows player.Xp, so growth must be booked while the old total still
        // stands.
        if (rises) energies.Add(player, 0);
        player.Xp = xp;
        if (rises) deeds.Tell(player, Deed.LevelReached, Of(player));
    }

    /// <summary>For the level bar after a battle.</summary>
    public Rpc.ExpChangeSummary Summary(Account player)
    {
        int level = Of(player);
        var range = tables.UserLevels.Ranges[level];
        // Both ends of the range belong to the level: with 100 to 249, 120 experience shows as 20
        // of 150.
        return new()
        {
            Level = level,
            AbsXp = player.Xp,
            LevelXp = player.Xp - range.First,
            LevelMaxXp = (long)range.Last - range.First + 1,
        };
    }
}
