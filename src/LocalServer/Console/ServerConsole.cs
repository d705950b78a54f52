/*
 * Steers the server and one player's account for tests and demonstrations, by direct call or by
 * typed line. A typed line goes from Run through TryRun to Obey, which finds the method by
 * reflection, parses the words and invokes it. Commands that change a player, such as Level, work
 * in a store transaction on the account that Chosen looks up. Chosen also notes that account in
 * actedOn, from which Obey takes the name that it puts before the answer. Other commands set
 * switches on mishaps, the clock or the trace and touch no account.
 */
using System.ComponentModel;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Makes a method of the console a command that can be typed: <c>FailNextCall</c> becomes fail-next-call.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandAttribute(string help) : Attribute
{
    public string Help => help;
}

/// <summary>
/// Levers for tests and demonstrations. No network reaches them. A running client sees a changed account at its next load.
/// </summary>
public sealed class ServerConsole(
    Store store, GameTables tables, ServerClock clock, Mishaps mishaps, Newcomers newcomers, Dispatcher dispatcher,
    Rewards rewards, Bags bags, Energies energies, PushChannel push, Agenda agenda, Mail mail, CallTrace trace, Services services)
{
    /// <summary>
    /// The tail of a query for PeekAll and FindAll. Its order matters: Chosen adds LIMIT 1 and
    /// relies on the first row being the oldest account.
    /// </summary>
    internal const string RealPlayers = "WHERE IsSimulated = 0 ORDER BY Added";
    const int DuelPlaces = 5;

    /// <summary>
    /// An id and not an account, so that each command reads the account afresh. While it is null,
    /// Chosen takes the oldest real player.
    /// </summary>
    string? chosen;
    /// <summary>
    /// Null after a command means that it looked up no player; Obey then answers without a name.
    /// </summary>
    Account? actedOn;

    /// <summary>A copy of the account that the commands act on: the chosen one, else the oldest real one.</summary>
    public Account Account => store.Transact(Chosen);

    public int CurrentEnergy => energies.Current(Account);

    /// <summary>
    /// GetMethods gives public methods only, so a command has to be public. The names must differ
    /// even when the parameters do, or ToDictionary throws.
    /// </summary>
    static Dictionary<string, MethodInfo> Commands => field ??= typeof(ServerConsole).GetMethods()
        .Where(method => method.IsDefined(typeof(CommandAttribute)))
        .ToDictionary(method => JsonNamingPolicy.KebabCaseLower.ConvertName(method.Name));

    /// <summary>Changes the account in any way; commands may be used inside.</summary>
    public void Edit(Action<Account> change) => store.Transact(() => change(Chosen()));

    /// <summary>Shapes every account opened from now on before its player sees it; commands may be used inside.</summary>
    public void OnNewAccount(Action<Account> shape) => newcomers.Arrived += player =>
    {
        // The newcomer is the chosen player while shape runs, so commands used inside act on it
        // and not on the one chosen before. The earlier choice returns afterwards.
        string? before = chosen;
        chosen = player.Id;
        shape(player);
        chosen = before;
    };

    /// <summary>A call in the account's name, without a client.</summary>
    public RawResponse Call(string method, Dictionary<string, object?>? parameters = null) =>
        dispatcher.Call(Account.Id, method, parameters);

    [Command("lists the players, without the simulated ones")]
    public string Players() => store.Transact(() => string.Join('\n', store.PeekAll<Account>(RealPlayers).Select(player =>
        $"{player.Id}  level {tables.UserLevels.LevelOf(player.Xp)}  {player.Cards.Count} cards  {player.Name}")));

    [Command("chooses the player that the other commands act on")]
    public void Choose(string playerId)
    {
        // For an unknown id the exception comes before the assignment, so the earlier choice
        // stays.
        chosen = store.Transact(() => store.Find<Account>(playerId)?.Id) ?? throw new ArgumentException($"There is no player {playerId}");
        _ = Account; // the answer names it
    }

    [Command("prints a document without its secrets, such as account 100001")]
    public string Show(string kind, string id)
    {
        // A typed word ends at a space, so kinds with a space in their name are offered with
        // hyphens, and the query below turns these back.
        var kinds = DocumentKind.All.Select(known => known.Name.Replace(' ', '-')).Order().ToList();
        if (!kinds.Contains(kind)) throw new ArgumentException($"There is no {kind}; there are {string.Join(", ", kinds)}");

        object? json = store.Transact(() =>
            store.Database.Value("SELECT json FROM documents WHERE kind = ?1 AND id = ?2", kind.Replace('-', ' '), id));
        if (json is not string document) throw new ArgumentException($"There is no {kind} {id}");
        // The options are copied, so that the indenting doesn't reach the shared Json.Options.
        return Discretion.WithoutSecrets(JsonNode.Parse(document))!.ToJsonString(new(Json.Options) { WriteIndented = true });
    }

    [Command("prints each call of a client with its parameters, answer code and time, or ends that")]
    public void Calls(bool on = true) => trace.Print = on ? Console.WriteLine : null;

    [Command("opens an account without a device, past the tutorial unless asked for, and chooses it")]
    public string NewPlayer(bool tutorial = false)
    {
        // The choice has to be made first, since SkipTutorial acts on the chosen player.
        chosen = store.Transact(newcomers.Welcome).Id;
        if (!tutorial) SkipTutorial();
        return chosen;
    }

    [Command("ends the tutorial, and gives the starters that the player lacks")]
    public void SkipTutorial() => Edit(newcomers.SkipTutorial);

    [Command("grants reward texts, such as gApple[5];xp[100]")]
    public void Give(string reward) => Grant(reward);

    /// <summary>Grants as <see cref="Give"/> does, and answers the change as a call would carry it to the client.</summary>
    public UserPropertiesChange Grant(string reward)
    {
        // The delegate below fills this in while Edit runs, so the caller gets the finished change
        // and not this null.
        UserPropertiesChange change = null!;
        Edit(player => change = rewards.Grant(player, reward, ChangeReason.Admin));
        return change;
    }

    [Command("sends reward texts by mail")]
    public void Mail(string reward, ChangeReason reason = ChangeReason.Admin, string note = "") =>
        Edit(player => mail.Send(player, reward, reason, note));

    /// <summary>
    /// Goes through a reward text, so that coins are granted the same way as any other reward: 500
    /// becomes coin[500].
    /// </summary>
    [Command("adds coins")]
    public void Coins(int count) => Give($"coin[{count}]");

    [Command("adds gold")]
    public void Gold(int count) => Give($"gold[{count}]");

    [Command("adds items")]
    public void Item(string itemId, int count = 1) => Give($"item_{itemId}[{count}]");

    /// <summary>
    /// The card is added first because MonsterLevel finds it by its id. Both steps run within one
    /// transaction, and a level that doesn't exist throws out of the whole of it.
    /// </summary>
    [Command("adds a card and names its id; for magas use give")]
    public string Monster(string kind, int level = 1) => store.Transact(() =>
    {
        if (bags.Kind(kind).IsMaga()) throw new ArgumentException($"{kind} is a maga: give monster_{kind}[1]");
        string id = bags.AddCard(Chosen(), kind, ChangeReason.Admin).Id!;
        MonsterLevel(id, level);
        return id;
    });

    [Command("sets a card's level, exceeding it as far as that takes")]
    public void MonsterLevel(string cardId, int level) => Edit(player =>
    {
        _ = FirstExperience(tables.CardLevels, level); // refuses a level that doesn't exist
        bags.SetLevel(player, Bags.Card(player, cardId), level);
    });

    [Command("sets the player's level and fills the energy")]
    public void Level(int level) => Edit(player =>
    {
        // The level follows from the experience, so the player gets the least that belongs to it.
        // The energy comes second, so that Max is asked about the player with the new experience.
        player.Xp = FirstExperience(tables.UserLevels, level);
        energies.Set(player, energies.Max(player));
    });

    /// <summary>
    /// A negative count is taken as 0.
    /// </summary>
    [Command("sets the energy")]
    public void Energy(int count) => Edit(player => energies.Set(player, Math.Max(0, count)));

    [Command("makes this episode the last one done, and all before it done too")]
    public void Story(int lastEpisode, int stars = 3) => Edit(player =>
    {
        player.LastEpisode = lastEpisode;
        // The stars are replaced as a whole, so episodes after the last one lose theirs. A drama
        // gets 1 star whatever was asked for: with stars at 3, it has 1 and the other episodes
        // have 3.
        player.EpisodeStars = tables.MainEpisodeMap.allValue
            .Where(episode => ConfigNumber.Parse(episode.DescId) <= lastEpisode)
            .ToDictionary(episode => ConfigNumber.Parse(episode.DescId), episode => episode.Type == "drama" ? 1 : stars);
    });

    /// <summary>
    /// Replaces the floors passed so far: "tower 4 2" leaves exactly four floors with 2 stars each.
    /// A negative number makes Repeat throw an ArgumentException, which TryRun turns into a
    /// refusal.
    /// </summary>
    [Command("passes so many floors of the current tower")]
    public void Tower(int floors, int stars = 3) =>
        Edit(player => Towers.Enter(player, ((Calendar)services.Get(typeof(Calendar))).Event()).Stars = [.. Enumerable.Repeat(stars, floors)]);

    [Command("sets the server's clock, such as 2031-05-01T12:00+08:00")]
    public void Date(DateTimeOffset now)
    {
        // The clock has to be set first, as CatchUp is told no time to catch up to.
        clock.Now = now;
        agenda.CatchUp();
    }

    [Command("refuses the next call, or the next of one method, with this code")]
    public void FailNextCall(GameErrorCodes code = GameErrorCodes.RequestThrottled, string? method = null) =>
        mishaps.NextFailure = (code, method);

    [Command("drops the next call before it is carried out")]
    public void LoseNextRequest() => mishaps.LoseRequest();

    [Command("carries the next call out and drops its answer")]
    public void LoseNextAnswer() => mishaps.LoseAnswer();

    [Command("keeps the downloads waiting whose path has this word in it; without a word, lets them go")]
    public void HoldDownloads(string? word = null) => mishaps.HeldPath = word;

    [Command("bans the player; 0 days lifts the ban")]
    public void Ban(int days = 7, BanReason reason = BanReason.Cheating) => Edit(player =>
    {
        player.BannedAt = clock.Seconds;
        // Counted in seconds of the server's clock: 7 days end 604800 seconds from now. Zero or
        // fewer days store 0, which lifts the ban, though the time and reason are still written.
        player.BannedUntil = days > 0 ? clock.Seconds + days * TimeSpan.SecondsPerDay : 0;
        player.BanReason = reason;
    });

    [Command("closes the server for maintenance, or opens it again")]
    public void Maintenance(bool on = true) => mishaps.Maintenance = on;

    [Command("declares every client too old, or takes that back")]
    public void Upgrade(bool on = true) => mishaps.UpgradeRequired = on;

    [Command("lets another device take the account over")]
    public void OtherDevice() => Edit(player => player.DeviceId = $"console-{store.Next("device")}");

    /// <summary>
    /// As the last parameter, the JSON may contain spaces. Malformed JSON raises a JsonException,
    /// which TryRun gives back as a refusal.
    /// </summary>
    [Command("pushes JSON to the player on a channel")]
    public void Push(string channel, string json) => Edit(player => push.Send(player.Id, channel, JsonElement.Parse(json)));

    [Command("opens PvP before its chapter, with the strongest cards in both teams")]
    public void OpenPvp() => Edit(player =>
    {
        var inSlots = player.Cards.Values.SelectMany(card => card.Entanglements ?? []).ToHashSet();
        // Cards that another card lists in its Entanglements stay out, and so do those of the
        // Saver profession. Sorting before DistinctBy keeps the strongest card of each kind. A
        // player with fewer than five fitting kinds gets a shorter team.
        var team = player.Cards.Values
            .Where(card => !inSlots.Contains(card.Id!) && bags.Kind(card.DescId!).Profession != Profession.Saver)
            .OrderByDescending(bags.Strength).DistinctBy(card => card.DescId).Take(DuelPlaces)
            .Select(card => card.Id!).ToList();
        foreach (int number in new[] { Standings.AttackTeam, Standings.DefenceTeam })
        {
            // The spread copies the list, so the two teams don't share one.
            player.PvpParties[number] = [.. team];
            player.PvpBacks[number] = [];
        }
    });

    [Command("lets a simulated player attack now, and win or lose")]
    public void BeAttacked(bool attackerWins = true) => Edit(player =>
    {
        // Attack gives false when it can't take place; throwing makes TryRun report a refusal
        // where "ok" would be printed otherwise.
        if (!((Challengers)services.Get(typeof(Challengers))).Attack(player, attackerWins))
            throw new ArgumentException("The player can't be challenged now");
    });

    [Command("lets a raid boss lie in wait behind the next victory that allows one")]
    public void Ambush() => mishaps.Ambush = true;

    /// <summary>
    /// Usages are padded to 36 columns so that the help texts line up; a longer usage pushes its
    /// own text to the right.
    /// </summary>
    [Command("lists the commands")]
    public string Help() =>
        string.Join('\n',
            Commands.Select(command => $"{Usage(command.Key),-36} {command.Value.GetCustomAttribute<CommandAttribute>()!.Help}"));

    /// <summary>
    /// Runs one typed line and gives what to print, with the player whom the command acted on. The last parameter takes the rest of the line.
    /// </summary>
    public string Run(string line)
    {
        TryRun(line, out string answer);
        return answer;
    }

    /// <summary>False when the line was refused; the answer then says why.</summary>
    public bool TryRun(string line, out string answer)
    {
        // Only the kinds of error that mean a refused line are caught. Others, such as an
        // InvalidOperationException, go on to the caller.
        try
        {
            answer = Obey(line);
            return true;
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or JsonException or GameError)
        {
            answer = error.Message;
            return false;
        }
    }

    [Command("leaves every receipt undecided, so that purchases stay pending, or ends that")]
    public void StoreOutage(bool on = true) => mishaps.StoreOutage = on;

    /// <summary>
    /// Each caller runs this inside a store transaction, and a new one must do the same if it is to
    /// change the account.
    /// </summary>
    Account Chosen()
    {
        var player = chosen is null ? store.FindAll<Account>($"{RealPlayers} LIMIT 1").FirstOrDefault() : store.Find<Account>(chosen);
        actedOn = player ?? throw new ArgumentException("There is no player yet: start the game, or use new-player");
        return actedOn;
    }

    /// <summary>
    /// The least experience that counts as this level. A level without a range is refused, which
    /// also covers zero and negative numbers typed by mistake.
    /// </summary>
    static int FirstExperience(LevelIndex levels, int level) =>
        levels.Ranges.TryGetValue(level, out var range)
            ? range.First : throw new ArgumentException($"Levels go from 1 to {levels.MaxLevel}");

    string Obey(string line)
    {
        const StringSplitOptions Words = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;
        // A blank line splits into nothing and is answered with an empty text. Otherwise rest
        // holds one piece with all that follows the name, or none.
        if (line.Split(' ', 2, Words) is not [var name, .. var rest]) return "";
        if (!Commands.TryGetValue(name, out var method)) throw new FormatException($"There is no command {name}; try help");

        var parameters = method.GetParameters();
        // "mail coin[5] Admin thanks a lot" gives the words "coin[5]", "Admin" and "thanks a lot".
        // Without parameters the limit is still 1, because a limit of 0 would give no words and
        // hide stray ones; this way they are counted and refused below.
        string[] words = rest is [var text] ? text.Split(' ', Math.Max(1, parameters.Length), Words) : [];
        if (words.Length > parameters.Length || words.Length < parameters.Count(parameter => !parameter.HasDefaultValue))
            throw new FormatException(Usage(name));

        // Parameters beyond the typed words get Type.Missing, for which Invoke puts in their
        // default values.
        object?[] arguments =
            [.. parameters.Select((parameter, i) => i < words.Length ? Parse(words[i], parameter) : Type.Missing)];
        // Cleared before the call, or a command that looks up no player, such as calls, would be
        // answered in the name of an earlier one.
        actedOn = null;
        // A void command gives null and so answers "ok". DoNotWrapExceptions lets a command's own
        // exception reach the filter in TryRun in its own type.
        string answer = method.Invoke(this, BindingFlags.DoNotWrapExceptions, null, arguments, null) as string ?? "ok";
        if (actedOn is null) return answer;

        string player = $"{actedOn.Id} {actedOn.Name}".TrimEnd(); // newcomers have no name yet
        return $"{player}: {answer}";
    }

    // A switch is also turned on by its name, as in "new-player tutorial".
    static object? Parse(string word, ParameterInfo parameter) =>
        parameter.ParameterType == typeof(bool) && (word is "on" or "off" || word == parameter.Name)
            ? word != "off"
            : TypeDescriptor.GetConverter(parameter.ParameterType).ConvertFromInvariantString(word);

    /// <summary>
    /// The name has to be a known command, as the indexer throws for others; Help takes it from the
    /// table, and Obey has looked it up before.
    /// </summary>
    static string Usage(string name) => string.Join(' ', [name, .. Commands[name].GetParameters().Select(Usage)]);

    static string Usage(ParameterInfo parameter)
    {
        // A switch named "on" shows the words to type. Another switch shows its own name, which
        // Parse reads as true, so new-player is listed with [tutorial].
        string name = parameter.Name == "on" ? "on|off" : parameter.Name!;
        return parameter.HasDefaultValue ? $"[{name}]" : $"<{name}>";
    }
}
