using System.Reactive.Linq;

namespace Pembra;

/// <summary>Asks the player before a failed call or download is tried again.</summary>
public class ErrorHandlers
{
    public const int MAX_RETRY = 50;

    public IObservable<T> HandleError<T>(IObservable<T> source, Exception failure, int count)
    {
        if (count >= MAX_RETRY)
        {
            Game.Reload();
            return Observable.Empty<T>();
        }
        var retry = new ConfirmableRetry<T>(source, failure);
        ShowLoadingManager.SuspendLoading();
        retry.display(count);
        return retry.ToObservable();
    }

    /// <summary>The text for something that failed: its own, unless a full disk is the likelier cause.</summary>
    public static string Explain(string messageKey) => Platform.IsDiskFull ? "disk_full_label" : messageKey;

    /// <summary>The look of every word from the network: above everything else, and left only by its buttons.</summary>
    public static GenericDialog OpenOnTop(string titleKey, string messageKey, Dictionary<string, string>? replacements,
        params string[] buttonKeys)
    {
        var dialog = GenericDialog.OpenLocalized(titleKey, messageKey, buttonKeys);
        if (replacements != null) dialog.SetLocReplacements(replacements.ToDictionary(entry => entry.Key, object? (entry) => entry.Value));
        dialog.ShowCloseButton = false;
        dialog.SwitchToTopLayer();
        return dialog;
    }
}
