/*
 * Describes a failed call by code, message and method, and converts it to the response that
 * callbacks receive.
 */
namespace Pembra;

/// <summary>A call that failed, on the way or at the server.</summary>
public class RpcException : Exception
{
    public string ServiceMethod { get; }
    public int ErrCode { get; }
    public string ErrMsg { get; }
    public Dictionary<string, string>? ErrParams { get; }
    public string DebugTrace { get; init; } = "";
    public Exception? Cause => InnerException;
    public bool ServerError { get; }

    public RpcException(int code, Exception cause, string method) : base($"{method} failed with {code}", cause)
    {
        ErrCode = code;
        ErrMsg = cause.Message;
        ServiceMethod = method;
    }

    public RpcException(int code, string message, string method, Dictionary<string, string>? parameters = null)
        : base($"{method} failed with {code}: {message}")
    {
        ErrCode = code;
        ErrMsg = message;
        ServiceMethod = method;
        ErrParams = parameters;
        ServerError = true;
    }

    /// <summary>
    /// The method is passed in because a failed batch carries the batch's name while each request
    /// needs its own. ErrParams and DebugTrace aren't copied, so code that fills a message with
    /// parameters has to read them from the exception.
    /// </summary>
    public RawResponse ToResponse(string method) => new() { errCode = ErrCode, errMsg = ErrMsg, ServiceMethod = method };
}
