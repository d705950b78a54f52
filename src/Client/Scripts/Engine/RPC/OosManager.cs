namespace Pembra;

/// <summary>The server lacks energy or room that the client believed in: refreshes a few times, then has the game restart.</summary>
public class OosManager : SceneSingleton<OosManager>
{
    const int MaxRefreshes = 3;
    const int GivenUp = 100;

    int count;

    protected override void AfterAwake() => JRPC.Instance.ServerResponsePreFixer += HandleOosError;

    protected override void BeforeDestroy()
    {
        if (JRPC.Exists) JRPC.Instance.ServerResponsePreFixer -= HandleOosError;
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
