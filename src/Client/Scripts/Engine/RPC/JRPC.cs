using System.Text.Json;

namespace Pembra;

public delegate void RPCResponse(bool success, RawResponse data);
public delegate void RPCResponseWithErrorCode(bool success, GameErrorCodes errorCode, RawResponse data);
public delegate void ServerResponseExtraHandler(Dictionary<string, JsonElement> extra);
public delegate void ServerResponseErrorHandler(
    GameErrorCodes code, string method, ErrorHandleArgument argument, Dictionary<string, string>? errorParams);

/// <summary>The door through which every feature calls the game server.</summary>
public class JRPC : SceneSingleton<JRPC>
{
    RPCClient? mClient;

    /// <summary>While set, the retry dialog has no close button.</summary>
    public static bool JRPCErrorNotShowClose { get; set; }

    /// <summary>Takes the player home at the server's word. The game hands it in, and answers false while there is no home to go to.</summary>
    public static Func<bool> GoHome { get; set; } = () => false;

    /// <summary>
    /// While a caller takes an answer: another call was answered since this one went out. Nobody knows which the server carried out first,
    /// so a balance may be the older one, or hold a gain that is added once more.
    /// </summary>
    public static bool IsAnswerOvertaken { get; private set; }

    /// <summary>How many calls have succeeded.</summary>
    public static int AnswerCount { get; private set; }

    public RPCClient Client => mClient ?? throw new InvalidOperationException("The server can't be called after its scene has ended");

    /// <summary>Sees a refused call first and may repair its cause or end it.</summary>
    public event ServerResponseErrorHandler? ServerResponsePreFixer;

    /// <summary>The side data of a successful answer, after the caller has had its turn.</summary>
    public event ServerResponseExtraHandler? ServerResponseExtra;

    /// <summary>A refusal for which neither a window nor the caller had anything to say.</summary>
    public static event Action<RawResponse> UnhandledRPCError
    {
        add => Instance.Client.UnhandledRPCError += value;
        remove
        {
            if (Exists && Instance.mClient is { } client) client.UnhandledRPCError -= value;
        }
    }

    protected override void AfterAwake()
    {
        mClient = new RPCClient();
        Http.IdleSeconds = 60;
    }

    protected override void BeforeDestroy()
    {
        mClient = null;
        ServerResponseExtra = null;
        ServerResponsePreFixer = null;
    }

    public static void Call(
        string method, Dictionary<string, object?>? parameters = null, RPCResponse? callback = null, bool lockScreen = true) =>
        Instance.Client.Call(method, parameters ?? [], callback, lockScreen);

    /// <summary>A call whose failure the error layer tells the player.</summary>
    /// <param name="failed">Runs at once when the call fails.</param>
    /// <param name="dismissed">Runs when the player has read why it failed.</param>
    public static void Request(
        string method, Dictionary<string, object?>? parameters, Action<RawResponse> taken,
        bool lockScreen = true, Action? failed = null, Action? dismissed = null) =>
        Call(method, parameters, (success, answer) =>
        {
            if (success)
            {
                taken(answer);
                return;
            }
            if (dismissed != null) answer.ErrorWindowCloseCallback = dismissed;
            failed?.Invoke();
        }, lockScreen);

    /// <summary>The same, for the record that it is answered with. Who listens for a failure also hears of an answer without sense.</summary>
    /// <param name="isQuiet">
    /// The game asks by itself, and the player notices neither the wait nor a failure. The server must know the method as quiet too, or a lost
    /// answer takes its side data along.
    /// </param>
    public static void Request<T>(
        string method, Dictionary<string, object?>? parameters, Action<T> taken,
        bool lockScreen = true, Action? failed = null, Action? dismissed = null, bool isQuiet = false)
    {
        if (isQuiet) CallUnReliable<T>(method, parameters).Subscribe(taken, _ => failed?.Invoke());
        else Request(method, parameters, answer =>
        {
            if (failed is null) taken(answer.DataAsObject<T>());
            else if (answer.TryDataAsObject(out T record) && record is not null) taken(record);
            else
            {
                Log.Warning($"The answer to {method} makes no sense");
                failed();
            }
        }, lockScreen, failed, dismissed);
    }

    public static void CallWithErrorCode(
        string method, Dictionary<string, object?>? parameters, RPCResponseWithErrorCode callback, bool lockScreen = true) =>
        Instance.Client.Call(method, parameters,
            (success, data) => callback(success, success ? 0 : (GameErrorCodes)data.errCode, data), lockScreen);

    /// <summary>Sent when subscribed; a network failure asks the player to retry.</summary>
    public static IObservable<T> CallPublic<T>(string method, Dictionary<string, object?>? parameters = null) =>
        Instance.Client.CallPublic<T>(method, parameters);

    /// <summary>Sent when subscribed; the first failure goes to the subscriber and the player sees nothing.</summary>
    public static IObservable<T> CallUnReliable<T>(string method, Dictionary<string, object?>? parameters = null) =>
        Instance.Client.CallUnReliable<T>(method, parameters);

    public static void AddBatchCall(
        string method, Dictionary<string, object?>? parameters, RPCResponse? callback, bool sendImmidate = false) =>
        Instance.Client.AddBatchCall(method, parameters, callback, sendImmidate);

    /// <summary><paramref name="failed"/> runs after the callbacks when the batch is given up or not answered in full.</summary>
    public static void SendBatch(Action? failed = null) => Instance.Client.SendBatch(failed);

    public static void SetToken(string? token) => Instance.Client.SetToken(token);
    public static string? GetToken() => Exists ? Instance.mClient?.AuthToken : null;

    /// <param name="countBefore">The <see cref="AnswerCount"/> when the call went out.</param>
    public static void HandOver(int countBefore, Action answer)
    {
        IsAnswerOvertaken = AnswerCount != countBefore;
        AnswerCount++;
        try
        {
            answer();
        }
        finally
        {
            IsAnswerOvertaken = false;
        }
    }

    public void RaiseResponseExtra(Dictionary<string, JsonElement> extra) => ServerResponseExtra?.Invoke(extra);

    public void TryResponseErrorFix(
        GameErrorCodes code, string method, ErrorHandleArgument argument, Dictionary<string, string>? errorParams) =>
        ServerResponsePreFixer?.Invoke(code, method, argument, errorParams);
}
