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

    /// <summary>Whether it could have been typed: one line, and not a blank one.</summary>
    public static bool IsFit(string text) => !string.IsNullOrWhiteSpace(text) && text.Length <= MaxLength && !text.Any(char.IsControl);

    /// <summary>
    /// Every answer but success counts as failed. No window opens. Another attempt is the same call to the server, which may have taken
    /// the message although its answer was lost.
    /// </summary>
    /// <param name="answered">Runs after each attempt: it takes the id from a success, and may react to a refusal.</param>
    public void Send(string method, Dictionary<string, object?> parameters, Action<RawResponse> answered)
    {
        var call = JRPC.CallUnReliable<RawResponse>(method, parameters);
        resend = Attempt;
        Attempt();

        void Attempt()
        {
            State = SendState.Sending;
            call.Subscribe(Take, failure => Take(((RpcException)failure).ToResponse(method)));
        }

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
