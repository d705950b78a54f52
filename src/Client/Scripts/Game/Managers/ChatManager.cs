using System.Text.Json;
using Pembra.Whisper;

namespace Pembra;

/// <summary>Keeps the push channel connected and hands its messages out, one in each fixed step.</summary>
public class ChatManager : SceneSingleton<ChatManager>
{
    /// <summary>Brings the side data of an answer to a player who has asked nothing.</summary>
    public const string SideDataChannel = "12";

    const float RUN_INTERVAL = 1, FirstCheckDelay = 6, LongestBackoff = 30;

    readonly Lock mutex = new();
    readonly Queue<Message> mq = [];
    WhisperClient? client;
    Rpc.WhisperConnect? whisperInfo;
    int connectAttempt;
    float backoffTimer, timeSinceLastRun;

    /// <summary>Every message of every channel: subscribers pick theirs by <see cref="Message.Channel"/>.</summary>
    public event Action<Message>? MessageEvent;
    public event Action? ConnectEvent;

    public bool IsConnected => client is { IsConnected: true };
    public WhisperClient? Line => client;

    protected override void AfterAwake() => RefreshConnectInfo();

    protected override void Started() => timeSinceLastRun = -FirstCheckDelay;

    protected override void FixedFrame()
    {
        if (client is null) return;
        timeSinceLastRun += Clock.FixedStep;
        if (timeSinceLastRun >= RUN_INTERVAL)
        {
            timeSinceLastRun = 0;
            CheckConnection(client);
        }

        if (MessageEvent is null) return;
        Message? message;
        lock (mutex) mq.TryDequeue(out message);
        if (message is null) return;
        if (message.Channel == SideDataChannel) JRPC.Instance.RaiseResponseExtra(message.GetPayloadAs<Dictionary<string, JsonElement>>() ?? []);
        MessageEvent?.Invoke(message);
    }

    protected override void BeforeDestroy() => Disconnect();

    /// <summary>Moves to the channel that the player model now names, unless it is the same.</summary>
    public void RefreshConnectInfo()
    {
        var info = Player.Instance.WhisperConnectInfo;
        if (info != null && whisperInfo is { } old
            && (old.Host, old.Port, old.Topic, old.Token) == (info.Host, info.Port, info.Topic, info.Token))
            return;

        whisperInfo = info;
        Disconnect();
        if (info is null) return;
        client = new WhisperClient(info.Host ?? "", info.Port, Player.Instance.PlayerId, info.Topic ?? "", info.Token);
        client.Accepted += Connected;
        client.MessageReceived += OnMessage;
    }

    void CheckConnection(WhisperClient line)
    {
        if (line.IsConnected || line.IsConnecting)
        {
            line.PingIfNecessary();
            return;
        }
        backoffTimer -= RUN_INTERVAL;
        if (backoffTimer > 0) return;
        backoffTimer = Math.Min(2 * connectAttempt, LongestBackoff);
        connectAttempt++;
        line.Connect();
        if (connectAttempt > 1) AskForChannel();
    }

    // A server that was started anew has another port and another token.
    void AskForChannel() => JRPC.CallUnReliable<Rpc.UserRefresh?>(Rpc.Methods.User.Refresh_MethodName).Subscribe(refresh =>
    {
        if (!this.IsAlive() || refresh?.Whisper is null) return;
        var before = client;
        Player.Instance.WhisperConnectInfo = refresh.Whisper;
        RefreshConnectInfo();
        if (client != before)
        {
            connectAttempt = 0;
            backoffTimer = 0;
        }
    }, failure => PassOn((RpcException)failure));

    // It has come back with newer content: no call gets through until the game has restarted too.
    void PassOn(RpcException refusal)
    {
        if (refusal.ErrCode != (int)GameErrorCodes.ServerUpgraded || !this.IsAlive()) return;
        Disconnect();
        JRPC.Instance.TryResponseErrorFix(GameErrorCodes.ServerUpgraded, refusal.ServiceMethod, new(), refusal.ErrParams);
    }

    void Connected()
    {
        connectAttempt = 0;
        backoffTimer = 0;
        ConnectEvent?.Invoke();
    }

    void OnMessage(Message message)
    {
        lock (mutex) mq.Enqueue(message);
    }

    void Disconnect()
    {
        client?.Disconnect();
        client = null;
    }
}
