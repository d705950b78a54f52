namespace Pembra;

/// <summary>The usual set-ups of the standard dialog. All close on any of their buttons.</summary>
public static class Notices
{
    /// <summary>It also has a close button.</summary>
    public static GenericDialog Closable(string titleKey, string messageKey, params string[] buttonKeys)
    {
        var dialog = Insistent(titleKey, messageKey, buttonKeys);
        dialog.ShowCloseButton = true;
        dialog.SetCloseBtnAutoClose();
        return dialog;
    }

    /// <summary>It is left only by one of its buttons.</summary>
    public static GenericDialog Insistent(string titleKey, string messageKey, params string[] buttonKeys) =>
        GenericDialog.OpenLocalized(titleKey, messageKey, buttonKeys).Insist();

    /// <summary>Asks about a player, whose name fills the {name} of the question.</summary>
    public static GenericDialog AskAbout(string player, string titleKey, string questionKey, Action confirmed) =>
        Closable(titleKey, questionKey, "cancel_label", "confirm_label")
            .SetLocReplacements(new() { ["name"] = player })
            .SetButtonCallbacks(null, confirmed);

    /// <summary>It closes unanswered when the asker's screen has gone: a yes would come too late, or go to somebody else.</summary>
    public static T AskedBy<T>(this T dialog, Component asker) where T : BaseDialog
    {
        dialog.Asker = asker.Node.GetInParents<UIScreen>();
        return dialog;
    }
}
