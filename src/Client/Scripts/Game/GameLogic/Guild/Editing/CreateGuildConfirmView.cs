/*
 * Fills a question dialog with the name, manifesto, openness and language it is given, and fits
 * the dialog's height to the manifesto.
 */
namespace Pembra;

/// <param name="Language">Its name in its own words.</param>
public record CreateGuildConfirmModel(string Name, string Enounce, bool IsPublic, string Language);

/// <summary>The new guild once more, before the coins are spent.</summary>
public class CreateGuildConfirmView : QuestionDialog
{
    const float originEnounceHeight = 33.5f, LeastGrowth = 5, RoomOfEnounce = 62;

    public Text TitleTxt = null!, EnounceTxt = null!, LangTxt = null!;
    public LocText PublicTxt = null!;

    public void setData(CreateGuildConfirmModel model)
    {
        TitleTxt.text = model.Name;
        EnounceTxt.text = model.Enounce;
        LangTxt.text = model.Language;
        PublicTxt.SetLocale(model.IsPublic ? "yes_label" : "no_label");
        // A manifesto 60 high adds 26.5 to the dialog; one 36 high is only 2.5 over and adds
        // nothing. Both adjustments start from the present height, so a second call on the same
        // view would add up.
        float excess = EnounceTxt.PreferredHeight - originEnounceHeight;
        if (excess >= LeastGrowth) Node.Height += excess;
        if (model.Enounce == "") Node.Height -= RoomOfEnounce;
    }
}
