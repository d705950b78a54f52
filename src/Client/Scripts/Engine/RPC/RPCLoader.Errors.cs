namespace Pembra;

public partial class RPCLoader
{
    /// <summary>Whether a failure goes to the caller, is worth another attempt, or is the end of the call.</summary>
    public ErrorHandleState ShouldRetry(RpcException failure)
    {
        if (Orphaned) return ErrorHandleState.Terminate;
        var code = (GameErrorCodes)failure.ErrCode;
        if (code == GameErrorCodes.NoResponse) ServerUrlManager.Instance.OnNetworkError();
        if (code is GameErrorCodes.NoResponse or GameErrorCodes.HttpError or GameErrorCodes.DataError
            or GameErrorCodes.RequestThrottled or GameErrorCodes.ConcurrentDataUpdate)
            return ErrorHandleState.Retry;
        if (code == GameErrorCodes.InternalError && Platform.IsDiskFull) return ErrorHandleState.Retry; // our own server can't save

        var verdict = new ErrorHandleArgument();
        facade?.TryResponseErrorFix(code, failure.ServiceMethod, verdict, failure.ErrParams);
        if (verdict.State == ErrorHandleState.Terminate) ShowLoadingManager.SuspendLoading();
        if (verdict.State != ErrorHandleState.UnHandled || code != GameErrorCodes.InternalError || FallthroughRpcExceptionHandler)
            return verdict.State;

        ShowLoadingManager.SuspendLoading();
        Game.DataOutOfSync();
        return ErrorHandleState.Terminate;
    }

    void Fail(RPCRequestData request, RpcException failure)
    {
        RemoveLoadingKey();
        if (request.callback is null) return;

        // The caller comes first: it may say what becomes of the window.
        var response = failure.ToResponse(request.method);
        request.callback(false, response);

        bool hasHome = Game.CanPauseGameFlag && !FTUEManager.IsNewUser; // not before the end of start-up and tutorial
        string message = $"RPCError_{failure.ErrCode}";
        if (!response.isGameLogicError) response.ErrorWindowCloseCallback?.Invoke();
        else if (failure.ErrCode == (int)GameErrorCodes.PleaseReturnToMainPage && hasHome) SendHome();
        else if (response.HasErrorWindow) ShowErrorWindow(message, response, failure);
        else if (response.ErrorWindowCloseCallback is { } closed) closed();
        else UnhandleRPCErrorAction?.Invoke(response);
    }

    // No window closes here, so a battle that waits for its result or a revive would stay behind the home screen.
    static void SendHome()
    {
        if (BattleManager.Exists) (BattleManager.Instance.GetCurrentBattle() as WaveBattle)?.CloseBattle();
        Game.ShowHome();
    }

    static void ShowErrorWindow(string message, RawResponse response, RpcException failure)
    {
        string title = response.UseDefaultErrorTitle ? "error_label" : $"RPCErrorTitle_{failure.ErrCode}";
        var dialog = ErrorHandlers.OpenOnTop(title, message, failure.ErrParams, "confirm_label");
        dialog.SetButtonCallbacks(() =>
        {
            dialog.Close();
            response.ErrorWindowCloseCallback?.Invoke();
        });
    }
}
