/*
 * Plays one step of the tutorial by sending the server the call that ends it. PassStep reads the
 * step from the account, CallOf turns it into a method name and parameters, and the console makes
 * the call. The raw response goes back unexamined, so judging it is up to the caller.
 */
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The tutorial without its screens.</summary>
public static class TutorialCalls
{
    public static RawResponse PassStep(ServerConsole console)
    {
        // The step is read afresh each time, so repeated calls advance only as the account's
        // number does. Step 6, for example, falls to the last arm and sends ftue2.endBattle with
        // action 5.
        var (method, parameters) = CallOf(int.Parse(console.Account.Tutorial["1"]), console.Account);
        return console.Call(method, parameters);
    }

    /// <summary>The call that ends a step of the first series.</summary>
    public static (string Method, Dictionary<string, object?> Parameters) CallOf(int step, Account player) => step switch
    {
        1 => ("ftue2.userForward", []),
        2 => ("ftue2.firstCard", new() { ["id"] = "14" }),
        4 => ("ftue2.firstName", new() { ["name"] = "Wren" }),
        5 => ("ftue2.getTeamMember", []),
        8 => ("ftue2.firstFreeGacha", []),
        11 => ("ftue2.firstRareGacha", []),
        9 or 12 => ("ftue2.updateFirstParty", new() { ["party"] = player.Cards.Keys.Take(3).Append(player.Cards.Keys.LastOrDefault()).ToList() }),
        14 => ("ftue2.firstEnhance", new() { ["id"] = player.AvatarCardId, ["magas"] = new Dictionary<string, int> { ["30011"] = 1 } }),
        _ => ("ftue2.endBattle", new() { ["action"] = step switch { 3 => 2, 6 => 5, 7 => 6, 10 => 9, 13 => 11, _ => 13 } }),
    };
}
