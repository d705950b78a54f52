/*
 * Turns three toggles into a set of flags and back, so the board can store its filter as one
 * number.
 */
namespace Pembra;

[Flags]
public enum GuildChatFilter { None = 0, Chat = 1, Event = 2, System = 4, All = 7 }

/// <summary>Which kinds of messages the board shows.</summary>
public class GuildChatFilterDialog : QuestionDialog
{
    public Toggle ChatToggle = null!, EventToggle = null!, SystemToggle = null!;

    (Toggle Toggle, GuildChatFilter Kind)[] Choices =>
        [(ChatToggle, GuildChatFilter.Chat), (EventToggle, GuildChatFilter.Event), (SystemToggle, GuildChatFilter.System)];

    public void setFilter(GuildChatFilter mask)
    {
        foreach (var (toggle, kind) in Choices) toggle.IsOn = mask.HasFlag(kind);
    }

    /// <summary>
    /// Each kind has its own bit, so adding equals combining: Chat and System give 1 + 4 = 5, and
    /// no toggle gives None.
    /// </summary>
    public GuildChatFilter getFilter() => (GuildChatFilter)Choices.Where(choice => choice.Toggle.IsOn).Sum(choice => (int)choice.Kind);
}
