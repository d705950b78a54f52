using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra.Server;

/// <summary>Runs a call: finds out who asks, runs the method, adds side data, and saves state and answer together.</summary>
public sealed class Dispatcher(
    Services services, Store store, Agenda agenda, StoredAnswers answers, Sessions sessions, Mishaps mishaps, Editions editions,
    CallTrace trace)
{
    static readonly JsonSerializerOptions WithoutNulls = new(Json.Options) { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    // The client acts on only the first of these that an answer carries, so the others wait for later answers.
    static readonly ClientEventType[] OneAtATime =
        [ClientEventType.SyncEnergy, ClientEventType.GuildMessage, ClientEventType.SyncPvpEnergy];

    /// <summary>A call by a player who has no client, as other players in a test are.</summary>
    public RawResponse Call(string playerId, string method, Dictionary<string, object?>? parameters = null)
    {
        var body = new Dictionary<string, object?>(parameters ?? [])
        {
            [RPCLoader.METHOD_NODE] = method,
            [RPCLoader.HEADER_SEQ_CONFUSING_NAME] = 0,
        };
        return RPCLoader.Decode(Guarded(() =>
        {
            var request = new Request(JsonElement.Parse(Json.Bytes(body)));
            var player = store.Find<Account>(playerId) ?? throw new GameError(GameErrorCodes.AccountNotExist);
            byte[] answer = Run(request, player, new Session());
            sessions.NoteCall(player);
            return answer;
        }));
    }

    internal byte[] Answer(JsonElement body, string serverVersion)
    {
        var began = Stopwatch.GetTimestamp();
        string? playerId = null;
        byte[] answer = Guarded(() =>
        {
            var request = new Request(body);
            if (mishaps.Maintenance) throw new GameError(GameErrorCodes.ServerMaintain);
            if (serverVersion.Length > 0 && !editions.IsGood(serverVersion)
                && !request.Holds(Rpc.Methods.Meta.CurrentVersion_MethodName))
                throw new GameError(GameErrorCodes.ServerUpgraded);

            // Calls that need no player never look at the token: they are how a client replaces a bad one.
            var session = request.Calls.Exists(call => call.Method.NeedsPlayer) ? sessions.Find(request.Token) : null;
            playerId = session?.PlayerId;
            if (answers.Find(playerId, request.Content) is { } repeated) return repeated;

            mishaps.Strike(request); // a call that was carried out is never refused afterwards
            var player = session is null ? null : sessions.Admit(session, toLoad: request.Holds(Rpc.Methods.User.Load_MethodName));
            byte[] fresh = Run(request, player, session);
            if (store.HasChanged()) answers.Keep(playerId, request.Name, request.Content, fresh); // a read may simply run again
            if (player != null) sessions.NoteCall(player);
            return fresh;
        });
        trace.Tell(body, playerId, answer, Stopwatch.GetElapsedTime(began));
        return answer;
    }

    byte[] Guarded(Func<byte[]> work)
    {
        try
        {
            agenda.CatchUp();
            return store.Transact(work);
        }
        catch (GameError refusal)
        {
            return refusal.ToAnswer();
        }
        catch (Exception error) when (error is not ObjectDisposedException)
        {
            Log.Error("Server: a call failed and changed nothing", error);
            Dictionary<string, string>? culprit = error is DamagedFileException ? new() { ["file"] = $"server/{Database.FileName}" } : null;
            return new GameError(GameErrorCodes.InternalError) { Placeholders = culprit }.ToAnswer();
        }
    }

    byte[] Run(Request request, Account? player, Session? session)
    {
        var results = request.Calls.ConvertAll(call => JsonSerializer.SerializeToElement(
            mishaps.ReadyAnswer ?? call.Method.Invoke(services, player, session, call.Parameters), WithoutNulls));
        object result = request.IsBatch ? results : results[0];
        bool mayGoUnheard = !request.IsBatch && request.Calls[0].Method.IsQuiet;
        var sideData = player is null ? null : TakeSideData(player, mayGoUnheard);
        return JsonSerializer.SerializeToUtf8Bytes(new { d = result, ext = sideData }, WithoutNulls);
    }

    static Dictionary<string, JsonElement>? TakeSideData(Account player, bool mayGoUnheard)
    {
        var later = OneAtATime.Where(player.SideData.ContainsKey).Skip(1);
        var due = player.SideData.Keys.Except(later).ToList();
        if (mayGoUnheard) due.RemoveAll(entry => entry != ClientEventType.RenewToken); // which every call is told anew
        if (due.Count == 0) return null;
        var taken = due.ToDictionary(entry => $"{entry}", entry => player.SideData[entry]);
        due.ForEach(entry => player.SideData.Remove(entry));
        return taken;
    }
}
