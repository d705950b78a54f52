namespace Pembra;

public enum ErrorHandleState { UnHandled, Retry, Terminate }

/// <summary>Where the pre-fixers leave their verdict on a failed call; the last word counts.</summary>
public class ErrorHandleArgument
{
    ErrorHandleState state;

    public ErrorHandleState State => state;

    public void HandledAndRetry() => state = ErrorHandleState.Retry;
    public void HandledAndTerminate() => state = ErrorHandleState.Terminate;
}
