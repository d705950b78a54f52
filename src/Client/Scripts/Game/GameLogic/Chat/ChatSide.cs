namespace Pembra;

/// <summary>One of the two layouts of a chat's cell. The bubble is as large as its words.</summary>
public class ChatSide : Component
{
    const float WidestText = 372, NarrowestText = 24, LowestCell = 104;
    const float AboveAndBelow = 48; // the name line, and the gap to the next cell

    static readonly Vector2 Padding = new(36, 26);

    public PlayerAvatar CardItemCell = null!;
    public Text NameTxt = null!, TimeTxt = null!, MessageTxt = null!;
    public Image Bubble = null!;
    public Button ResendBtn = null!;

    public void Show(ChatWords words)
    {
        CardItemCell.Show(words.Avatar);
        NameTxt.text = words.Name;
        TimeTxt.Follow(() => LocManager.TimeAgo(words.Time));
        Fit(words);
    }

    /// <summary>Puts the words into the bubble, and gives the height of the cell around it.</summary>
    public float Fit(ChatWords words)
    {
        MessageTxt.Rich = words.IsRich;
        MessageTxt.text = words.Text;
        MessageTxt.Node.Width = Math.Clamp(MessageTxt.PreferredWidth + 1, NarrowestText, WidestText);
        MessageTxt.Node.Height = MessageTxt.PreferredHeight;
        Bubble.Node.SizeDelta = MessageTxt.Node.Size + Padding;
        return Math.Max(LowestCell, Bubble.Node.Height + AboveAndBelow);
    }

    public void ShowState(SendState state)
    {
        ResendBtn.Node.SetActive(state == SendState.Failed);
        MessageTxt.Alpha = state == SendState.Sent ? 1 : 0.5f;
    }
}
