namespace Pembra;

/// <summary>What a chat's cell shows of a line.</summary>
/// <param name="IsRich">Only for the game's own notices: what a player wrote is never markup.</param>
public readonly record struct ChatWords(
    string Text, string Name, Rpc.MonsterBattleData? Avatar, ZonedDateTime Time, bool IsOwn, bool IsRich = false);

/// <summary>A speech bubble beside its speaker: others on the left, the player on the right. Its template is "UI/Parts/ChatCell".</summary>
public abstract class ChatCell : ItemRender
{
    public ChatSide ItemGo = null!, SelfItemGo = null!;

    ChatSide? side;
    SendState? shownState;

    public ChatLine? Line => data as ChatLine;

    protected override void Created()
    {
        foreach (var each in new[] { ItemGo, SelfItemGo })
        {
            each.ResendBtn.Click += () => Line?.Resend();
            each.CardItemCell.OnTouch(OnAvatarPressed);
        }
    }

    protected override void Frame() => ShowState();

    public override void setData(object? d)
    {
        base.setData(d);
        var words = WordsOf(Line!);
        side = words.IsOwn ? SelfItemGo : ItemGo;
        ItemGo.Node.SetActive(!words.IsOwn);
        SelfItemGo.Node.SetActive(words.IsOwn);
        side.Show(words);
        shownState = null;
        ShowState();
    }

    /// <summary>The height that a cell needs for this line.</summary>
    public float Measure(ChatLine line) => ItemGo.Fit(WordsOf(line));

    protected abstract ChatWords WordsOf(ChatLine line);

    protected abstract void OnAvatarPressed();

    void ShowState()
    {
        if (Line is not { State: var state } || state == shownState) return;
        shownState = state;
        side?.ShowState(state);
    }
}
