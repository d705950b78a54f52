namespace Pembra;

public enum SendState { Sent, Sending, Failed }

/// <summary>One message of a chat. How its sending stands is kept here, since its cell may show another message by then.</summary>
public abstract class ChatLine
{
    public const int MaxLength = 200;

    Action? resend;

    public SendState State { get; private set; }

    /// <summary>The height of its cell, once that has been measured.</summary>
    public float? CellHeight { get; set; }

    /// <summary>Every answer but success counts as failed. No window opens.</summary>
    /// <param name="answered">Runs after each attempt: it takes the id from a success, and may react to a refusal.</param>
    public void Send(string method, Dictionary<string, object?> parameters, Action<RawResponse> answered)
    {
        State = SendState.Sending;
        resend = () => Send(method, parameters, answered);
        JRPC.CallUnReliable<RawResponse>(method, parameters).Subscribe(Take, failure => Take(((RpcException)failure).ToResponse(method)));

        void Take(RawResponse answer)
        {
            State = answer.Success ? SendState.Sent : SendState.Failed;
            answered(answer);
        }
    }

    public void Resend()
    {
        if (State == SendState.Failed) resend?.Invoke();
    }
}
