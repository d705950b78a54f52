using Pembra.Server;

namespace Pembra.Bench;

/// <summary>A local server and just the client's network parts, in a folder of their own, for measuring and testing calls.</summary>
public class BareGame : IDisposable
{
    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    readonly string outerFolder = Folders.Persistent;
    readonly KeptPorts ports = new();

    public string Folder { get; } = Directory.CreateTempSubdirectory("pembra-").FullName;
    public LocalServer Server { get; private set; }
    public UserTokenManager Tokens { get; } = new();

    public BareGame()
    {
        Folders.Persistent = Folder;
        GameClient.ForgetLastRun();
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);
        (GameConst.EncyptSalt, GameConst.DefaultPassword, GameConst.PasswordSalt) = Deployment.Current.RpcKeys;
        RPCLoader.ServerVersion = null;
        Server = LocalServer.Start(Folder, ports.Take());
        Server.Console.OnNewAccount(_ => Server.Console.SkipTutorial());
        StartClient(Server.Address);
    }

    public void StartClient(Uri server)
    {
        World.Clear();
        Deployment.Current.UseServer(server);
        var root = new SceneObject("Network");
        root.Add<JRPC>();
        root.Add<ServerUrlManager>();
    }

    /// <summary>Starts the server anew on the same folder and port.</summary>
    public void RestartServer()
    {
        Server.Dispose();
        Server = LocalServer.Start(Folder, Server.Address.Port);
    }

    /// <summary>Registers unless the device has an account, then fetches a token and loads the player.</summary>
    public Rpc.UserLoad LogIn()
    {
        if (DeviceManager.Instance.Account is null)
        {
            string password = Guid.NewGuid().ToString();
            var account = Call<Rpc.DeviceAccount>(Rpc.Methods.Auth.RegisterDevice_MethodName, new() { ["passwd"] = password });
            DeviceManager.Instance.SaveUidAndPassword(account.userId!, password);
        }
        Tokens.IssueToken(JRPC.SetToken, error => throw error, persist: true);
        Step();
        return Call<Rpc.UserLoad>(Rpc.Methods.User.Load_MethodName, new() { ["deviceId"] = "bare" });
    }

    /// <summary>One attempt, whose failure is thrown.</summary>
    public T Call<T>(string method, Dictionary<string, object?>? parameters = null)
    {
        T result = default!;
        Exception? failure = null;
        JRPC.CallUnReliable<T>(method, parameters).Subscribe(value => result = value, error => failure = error);
        Step();
        return failure is null ? result : throw failure;
    }

    /// <summary>One frame, once the calls under way have come back.</summary>
    public static void Step(float seconds = 1f / 60)
    {
        Http.WaitForPending();
        World.Step(seconds);
    }

    public virtual void Dispose()
    {
        World.Clear();
        Server.Dispose();
        ports.Dispose();
        SynchronizationContext.SetSynchronizationContext(outerContext);
        Folders.Persistent = outerFolder;
        Directory.Delete(Folder, recursive: true);
    }
}
