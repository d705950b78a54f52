using Pembra.Server;

namespace Pembra.Bench;

/// <summary>Somebody else in the world. They have no client: they act by calls, under the same rules as anybody.</summary>
/// <param name="server">Asked each time, since a journey may restart it.</param>
public sealed class OtherPlayer(Func<LocalServer> server, string id)
{
    public string Id => id;

    /// <summary>A copy of what the server holds of them now.</summary>
    public Account Account
    {
        get
        {
            Account account = null!;
            Edit(console => account = console.Account);
            return account;
        }
    }

    public static OtherPlayer Create(Func<LocalServer> server, string name, Action<ServerConsole>? prepare = null)
    {
        var console = server().Console;
        string before = console.Account.Id;
        var player = new OtherPlayer(server, console.NewPlayer());
        console.Edit(account => account.Name = name);
        console.Choose(before);
        return prepare is null ? player : player.Edit(prepare);
    }

    /// <summary>Turns the console's commands on them for a moment.</summary>
    public OtherPlayer Edit(Action<ServerConsole> commands)
    {
        var console = server().Console;
        string before = console.Account.Id;
        console.Choose(id);
        try
        {
            commands(console);
            return this;
        }
        finally
        {
            console.Choose(before);
        }
    }

    /// <summary>A call that may be refused.</summary>
    public RawResponse Try(string method, Dictionary<string, object?>? parameters = null) =>
        server().Get<Dispatcher>().Call(id, method, parameters);

    /// <summary>A call that must be taken.</summary>
    public RawResponse Call(string method, Dictionary<string, object?>? parameters = null)
    {
        var answer = Try(method, parameters);
        if (answer.Success) return answer;
        throw new InvalidOperationException($"{method} of player {id} was refused: {(GameErrorCodes)answer.errCode} {answer.errMsg}");
    }

    public T Call<T>(string method, Dictionary<string, object?>? parameters = null) => Call(method, parameters).DataAsObject<T>();
}
