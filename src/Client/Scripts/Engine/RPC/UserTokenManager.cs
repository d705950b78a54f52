/*
 * Logs in with the device's account through a public RPC call and hands the session token to a
 * callback. HandleTokenError and ServerResponseExtra are the two signals from the server that lead
 * to Renew, which runs IssueToken with JRPC.SetToken as the receiver and stores the token on the
 * device.
 */
using System.Text.Json;
using static Pembra.Rpc.Methods.Auth;

namespace Pembra;

/// <summary>Fetches a session token with the device's account, and a new one whenever the server asks for that.</summary>
public class UserTokenManager
{
    /// <summary>
    /// A missing account, a failed call and an answer with an empty token all end in errorHandler;
    /// without an account that happens before this method returns. With persist, the token is
    /// stored before tokenHandler sees it.
    /// </summary>
    public void IssueToken(Action<string> tokenHandler, Action<Exception> errorHandler, bool persist)
    {
        if (DeviceManager.Instance.Account is not { } account)
        {
            errorHandler(new InvalidOperationException("This device has no account to log in with"));
            return;
        }
        Dictionary<string, object?> parameters = new()
        {
            [IssueToken_Param_password] = account.Password,
            [IssueToken_Param_userId] = account.Uid,
        };
        JRPC.CallPublic<Rpc.IssueToken?>(IssueToken_MethodName, parameters).Subscribe(Take, errorHandler);

        void Take(Rpc.IssueToken? answer)
        {
            if (answer?.token is not { Length: > 0 } token)
            {
                errorHandler(new RpcException((int)GameErrorCodes.DataError, "the answer holds no token", IssueToken_MethodName));
                return;
            }
            if (persist) DeviceManager.Instance.setToken(token, answer.aid ?? "", answer.expires);
            tokenHandler(token);
        }
    }

    public void HandleTokenError(GameErrorCodes code, string method, ErrorHandleArgument argument, Dictionary<string, string>? errorParams)
    {
        if (code is not (GameErrorCodes.BadToken or GameErrorCodes.RotateToken)) return;
        Renew(); // the player's tap on the retry dialog gives it time to arrive
        argument.HandledAndRetry();
    }

    public void ServerResponseExtra(Dictionary<string, JsonElement> extra)
    {
        // The presence of the key is the signal; its value is not read.
        if (extra.ContainsKey(nameof(ClientEventType.RenewToken))) Renew();
    }

    void Renew() => IssueToken(JRPC.SetToken, _ => { }, persist: true);
}
