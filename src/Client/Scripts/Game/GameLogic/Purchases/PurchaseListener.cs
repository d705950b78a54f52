/*
 * Brings the outcome of one purchase back to whoever started it, with an adapter that turns each
 * call of the interface into a delegate.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Hears how one purchase goes. All but <see cref="OnTryPending"/> end it.</summary>
public interface PurchaseListener
{
    void OnCancelled();
    void OnError(string? errorCode, string? errorMsg);
    void OnSuccess(UserPropertiesChange change, string transactionId);
    void OnTryPending();
    void OnPrePlaceOrderError();
}

public class PurchaseListenerAdapter(
    Action<UserPropertiesChange, string> success, Action? cancel, Action<string?, string?> error, Action tryPending, Action prePlaceOrderError)
    : PurchaseListener
{
    public void OnCancelled()
    {
        // An exception from the cancel delegate ends here as a warning, so the caller goes on;
        // from the other four delegates it passes through to the caller.
        try
        {
            cancel?.Invoke();
        }
        catch (Exception failure)
        {
            Log.Warning($"A purchase was cancelled, and its listener failed: {failure.Message}");
        }
    }

    public void OnError(string? errorCode, string? errorMsg) => error(errorCode, errorMsg);
    public void OnSuccess(UserPropertiesChange change, string transactionId) => success(change, transactionId);
    public void OnTryPending() => tryPending();
    public void OnPrePlaceOrderError() => prePlaceOrderError();
}
