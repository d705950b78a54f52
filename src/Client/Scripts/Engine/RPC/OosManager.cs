using System.Text.Json;

namespace Pembra;

/// <summary>
/// The server lacks energy or room that the client believed in: refreshes a few times, then has the game restart.
/// Also fetches the wallet anew when something was taken from it behind the player's back, or its changes came in an unsure order.
/// </summary>
public class OosManager : SceneSingleton<OosManager>
{
    const int MaxRefreshes = 3;
    const int GivenUp = 100;
    const float WalletRetrySeconds = 5;

    int count;
    bool doubtsWallet;
    double nextWalletCheck;

    protected override void AfterAwake()
    {
        JRPC.Instance.ServerResponsePreFixer += HandleOosError;
        JRPC.Instance.ServerResponseExtra += HandleExtra;
    }

    protected override void Frame()
    {
        if (!doubtsWallet || Clock.RealTime < nextWalletCheck || !Game.CanPauseGameFlag) return;
        nextWalletCheck = Clock.RealTime + WalletRetrySeconds;
        JRPC.CallUnReliable<Rpc.UserRefresh>(Rpc.Methods.User.Refresh_MethodName).Subscribe(TakeWallet, _ => { });
    }

    protected override void BeforeDestroy()
    {
        if (!JRPC.Exists) return;
        JRPC.Instance.ServerResponsePreFixer -= HandleOosError;
        JRPC.Instance.ServerResponseExtra -= HandleExtra;
    }

    public void DoubtWallet() => doubtsWallet = true;

    void HandleExtra(Dictionary<string, JsonElement> extra)
    {
        if (extra.ContainsKey(nameof(ClientEventType.SyncWallet))) DoubtWallet();
    }

    void TakeWallet(Rpc.UserRefresh answer)
    {
        doubtsWallet = false; // first, for a balance that was overtaken on its way is doubted anew
        Player.Instance.Wallet.UpdateWalletChanges(answer.Wallet, isDelta: false);
    }

    void HandleOosError(GameErrorCodes code, string method, ErrorHandleArgument argument, Dictionary<string, string>? errorParams)
    {
        if (code is not (GameErrorCodes.NoEnoughEnergy or GameErrorCodes.NoEnoughCardBagCapacity)) return;
        if (count >= MaxRefreshes || !Player.Exists)
        {
            Game.DataOutOfSync();
            argument.HandledAndTerminate();
            return;
        }
        count++;
        JRPC.CallUnReliable<Rpc.UserRefresh>(Rpc.Methods.User.Refresh_MethodName, []).Subscribe(UserRefreshResult, _ => count = GivenUp);
        argument.HandledAndRetry();
    }

    static void UserRefreshResult(Rpc.UserRefresh answer)
    {
        if (Player.Exists) Player.Instance.PartialRefreshPlayerData(answer);
    }
}
