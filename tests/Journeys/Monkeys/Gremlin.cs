/*
 * Makes trouble around a Monkey, one turn at a time. Meddle rolls for each kind of trouble
 * separately, so one turn may bring several or none. The deeds go through the monkey's Do and so
 * appear in its log among its own moves. Lag and a stopped server last beyond the turn, until a
 * later roll changes them or Calm clears them.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>All that befalls a monkey: a bad line, restarts, jumps of the clock, and what the neighbours do meanwhile.</summary>
sealed class Gremlin(Play play, Monkey monkey, Random random, OtherPlayer[] neighbours)
{
    /// <summary>
    /// Entries that stand twice are drawn twice as often: throttling and bad requests make up two
    /// in eight each.
    /// </summary>
    static readonly GameErrorCodes[] Refusals =
    [
        GameErrorCodes.RequestThrottled, GameErrorCodes.RequestThrottled, GameErrorCodes.BadRequest, GameErrorCodes.BadRequest,
        GameErrorCodes.InternalError, GameErrorCodes.BadToken, GameErrorCodes.PleaseReturnToMainPage, GameErrorCodes.ServerMaintain,
    ];

    /// <summary>
    /// Promotion stands twice, as there must be elders before one can be demoted.
    /// </summary>
    static readonly string[] Offices =
    [
        Methods.Guild.PromoteMemberToElder_MethodName, Methods.Guild.PromoteMemberToElder_MethodName, Methods.Guild.DemoteElder_MethodName,
        Methods.Guild.KickMember_MethodName, Methods.Guild.Abdicate_MethodName,
    ];

    public bool SpoilsTheLine { get; init; }

    /// <summary>
    /// Stays true once set, so a caller can tell that time has run backwards at some point in the
    /// run.
    /// </summary>
    public bool HasSetClockBack { get; private set; }

    public void Meddle()
    {
        // While the server is down nothing else happens. Each turn has a one in three chance to
        // bring it back, which makes an outage last three turns on average.
        if (!play.Server.IsRunning)
        {
            if (random.Next(3) == 0) Calm();
            return;
        }
        if (random.Next(15) == 0 && MonkeyAccount() is { } id) Visit(neighbours[random.Next(neighbours.Length)], id);
        if (random.Next(250) == 0) monkey.Do("close and come back", () => play.Relaunch());
        if (random.Next(80) == 0) Doze();
        // Zero is among the choices, so a slow line can also recover by itself.
        if (SpoilsTheLine && random.Next(10) == 0) Lag(random.GetItems([0, 0.1, 0.4, 1, 2.5], 1)[0]);
        if (SpoilsTheLine && random.Next(15) == 0) SpoilTheLine();
    }

    /// <summary>Brings the server back, and calls off the trouble that is still to come.</summary>
    public void Calm()
    {
        // The server has to run before its mishaps can be reached.
        if (!play.Server.IsRunning) monkey.Do("server starts", () => play.StartServer());
        play.Server.Get<Mishaps>().Spare();
        Http.Lag = default;
    }

    /// <summary>None on the title, and none while a deleted account is still on the screen.</summary>
    string? MonkeyAccount()
    {
        string? id = Player.Exists && !Monkey.IsInTutorial ? Player.Instance.PlayerId : null;
        var store = play.Server.Get<Store>();
        // The id is looked up in the store as well, since the client may still hold a player whose
        // account is gone.
        return id is null ? null : store.Transact(() => store.Peek<Account>(id)?.Id);
    }

    void Doze()
    {
        // One nap in six may last up to 1799 minutes, almost 30 hours; the others stay below 90.
        int minutes = random.Next(random.Next(6) == 0 ? 1800 : 90);
        if (random.Next(30) == 0)
        {
            // One nap in thirty turns the clock back instead, by the same number of minutes.
            minutes = -minutes;
            HasSetClockBack = true;
        }
        bool minimised = random.Next(2) == 0;
        monkey.Do($"{(minimised ? "minimise" : "doze")} for {minutes} minutes", () =>
        {
            // The time passes between pausing and resuming, so the game finds the jump on its
            // return. When merely dozing both calls pass false and the game runs on.
            World.SetPaused(minimised);
            play.SkipTime(TimeSpan.FromMinutes(minutes));
            World.SetPaused(false);
            play.Step();
        });
    }

    void Lag(double seconds) => monkey.Do($"lag {seconds} s", () => Http.Lag = TimeSpan.FromSeconds(seconds));

    void SpoilTheLine()
    {
        var code = Refusals[random.Next(Refusals.Length)];
        // Of sixteen rolls one stops the server, three lose a request, five lose an answer and
        // seven refuse a call.
        switch (random.Next(16))
        {
            case 0: monkey.Do("server stops", () => play.StopServer()); break;
            case < 4: monkey.Do("lose a request", play.Console.LoseNextRequest); break;
            case < 9: monkey.Do("lose an answer", play.Console.LoseNextAnswer); break;
            default: monkey.Do($"refuse with {code}", () => play.Console.FailNextCall(code)); break;
        }
    }

    // Most of these are refused most of the time, which is no matter.
    void Visit(OtherPlayer neighbour, string id)
    {
        // Mail and attack name no account themselves, so the monkey's is chosen first.
        play.Console.Choose(id);
        var store = play.Server.Get<Store>();
        // Null while the monkey is in no guild, and then passed on as it is.
        string? guild = store.Transact(() => play.Server.Get<Guilds>().Of(id)?.Id);
        switch (random.Next(20))
        {
            case 0: monkey.Do("mail comes", () => play.Console.Mail("coin[70];monster_7[1];item_1[1]")); break;
            case 1: monkey.Do("be attacked", () => play.Console.Run($"be-attacked {random.Next(3) > 0}")); break;
            case 2 or 3: Try(Methods.Friend.SendFriendRequest_MethodName, new() { [Methods.Friend.SendFriendRequest_Param_fUId] = id }); break;
            case 4: Try(Methods.Friend.AcceptAllRequests_MethodName); break;
            case 5 or 6 or 7: Try(Methods.Friend.SendMessageTo_MethodName, new() { ["fid"] = id, ["text"] = "Tea <i>at</i> {0}?" }); break;
            case 8: Try(Methods.Friend.RemoveFriend_MethodName, new() { [Methods.Friend.RemoveFriend_Param_fUId] = id }); break;
            case 9 or 10: Try(Methods.Guild.InsertMsgToGuildBbs_MethodName, new() { ["msg"] = "Who took my <b>spoon?" }); break;
            case 11: Try(Methods.Guild.RequestJoinGuild_MethodName, new() { ["gId"] = guild }); break;
            case 12: Try(Methods.Guild.JoinGuild_MethodName, new() { ["gId"] = guild }); break;
            case 13: Try(Methods.Guild.RequestGuildMerge_MethodName, new() { ["gId"] = guild }); break;
            case 14: Try(Methods.Guild.AcceptAllRequests_MethodName); break;
            case 15: Try(Methods.Guild.Donate_MethodName); break;
            // Abdicating has its own name for the target, so both names are sent and one call fits
            // every office.
            case 16 or 17: Try(random.GetItems(Offices, 1)[0], new() { ["targetId"] = id, [Methods.Guild.Abdicate_Param_targetUId] = id }); break;
            // When the condition fails, the roll falls through to the default, so a neighbour
            // quits in only one visit of sixty.
            case 18 when random.Next(3) == 0: Try(Methods.Guild.QuitGuild_MethodName); break;
            default: Try(Methods.Event.LookForGuildRaidBoss_MethodName); break;
        }

        void Try(string method, Dictionary<string, object?>? parameters = null) =>
            monkey.Do($"{neighbour.Id} calls {method}", () => neighbour.Try(method, parameters));
    }
}
