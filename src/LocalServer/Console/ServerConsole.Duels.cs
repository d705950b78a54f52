/*
 * Prepares player-versus-player fights for the account that the commands act on: one command fills
 * its attack and defence teams, the other provokes an attack on it.
 */
namespace Pembra.Server;

public sealed partial class ServerConsole
{
    const int DuelPlaces = 5;

    [Command("opens PvP before its chapter, with the strongest cards in both teams")]
    public void OpenPvp() => Edit(player =>
    {
        var inSlots = player.Cards.Values.SelectMany(card => card.Entanglements ?? []).ToHashSet();
        // Sorting comes before DistinctBy, so of two cards of one kind the stronger stays.
        var team = player.Cards.Values.Where(card => !inSlots.Contains(card.Id!) && bags.Kind(card.DescId!).Profession != Profession.Saver)
            .OrderByDescending(bags.Strength).DistinctBy(card => card.DescId).Take(DuelPlaces).Select(card => card.Id!).ToList();
        // Each team gets a list of its own, so that changing one later leaves the other alone.
        foreach (int number in new[] { Standings.AttackTeam, Standings.DefenceTeam })
            (player.PvpParties[number], player.PvpBacks[number]) = ([.. team], []);
    });

    [Command("lets a simulated player attack now, and win or lose")]
    public void BeAttacked(bool attackerWins = true) => Edit(player =>
    {
        if (!((Challengers)services.Get(typeof(Challengers))).Attack(player, attackerWins))
            throw new ArgumentException("The player can't be challenged now");
    });
}
