namespace Pembra;

/// <summary>
/// A chat's list with its input: the newest line is row 0, at the bottom. The list can scroll and grow for only one line at a time,
/// so new lines wait their turn here.
/// </summary>
public class ChatFeed : Component
{
    const float LongestInsertion = 1;
    const int LongestQueue = 3;

    public BaseList ChatList = null!;
    public InputField ChatMessageInput = null!;
    public Button PublishBtn = null!;

    readonly Queue<Insertion> waiting = [];
    Insertion? current;
    TouchHold? sending;
    TimedCall? unlocking;
    ChatCell? ruler;

    /// <summary>Turns what the player typed into a line that is in the model and on its way; the feed then shows it.</summary>
    public Func<string, ChatLine?>? Publish { get; set; }

    /// <summary>The lines in the list, and those that wait.</summary>
    public int Count => ChatList.getDataProvider().Count + waiting.Count + (current is { IsInList: false } ? 1 : 0);

    /// <summary>The list has been laid out; one in a tab that has never shown has not.</summary>
    public bool IsReady => ChatList.tableView?.m_Content != null;
    public bool IsAtBottom => ChatList.getDataProvider().Count == 0 || ChatList.CellAtIndex(0) != null;

    /// <summary>Lines come faster than they can grow in.</summary>
    public bool IsBehind => waiting.Count >= LongestQueue;

    protected override void Created()
    {
        ChatMessageInput.CharacterLimit = ChatLine.MaxLength;
        ChatList.CellSizeCallback = (row, size, _) => size with { Y = HeightOf((ChatLine)row) };
        PublishBtn.Click += Post;
        ChatMessageInput.Submitted += () =>
        {
            Post();
            ChatMessageInput.Activate();
        };
    }

    protected override void Frame()
    {
        if (current != null && Clock.RealTime > current.Deadline) Finish(current);
        if (current is null && ChatList.tableView != null && waiting.TryDequeue(out var next)) Begin(next);
    }

    protected override void Disabled() => Unlock();

    /// <summary>Shows these lines, newest first, in the place of all others, also of those that still wait.</summary>
    public void Show(IEnumerable<ChatLine> lines)
    {
        DropQueue();
        ChatList.SetListData(lines);
    }

    /// <summary>Scrolls to the end and lets the line grow in there.</summary>
    public void Append(ChatLine line) => waiting.Enqueue(new(line, isOwn: false));

    /// <summary>Adds lines, newest first, together with those that still wait. Whoever has scrolled up keeps their place.</summary>
    public void AppendAtOnce(IEnumerable<ChatLine> lines)
    {
        bool follows = IsAtBottom || sending != null;
        List<object> rows = [.. lines, .. waiting.Reverse().Select(insertion => insertion.Line)];
        if (current is { IsInList: false }) rows.Add(current.Line);
        DropQueue();
        if (follows)
        {
            ChatList.InsertItemDatasBefore(rows);
            ChatList.ScrollToEndWithEffect(null);
        }
        else ChatList.InsertBeforeAndStay(rows);
    }

    void DropQueue()
    {
        waiting.Clear();
        current = null;
        Unlock();
    }

    void Post()
    {
        string text = ChatMessageInput.text.Trim();
        if (text == "" || Publish?.Invoke(text) is not { } line) return;

        ChatMessageInput.text = "";
        waiting.Enqueue(new(line, isOwn: true));
        if (sending != null) return;
        sending = TouchHold.Lock(Node);
        PublishBtn.Interactable = false;
        unlocking = CallAfter(LongestInsertion, Unlock);
    }

    void Begin(Insertion insertion)
    {
        current = insertion;
        insertion.Deadline = Clock.RealTime + LongestInsertion;
        ChatList.ScrollToEndWithEffect(() => Insert(insertion));
    }

    void Insert(Insertion insertion)
    {
        if (current != insertion || insertion.IsInList) return;
        insertion.IsInList = true;
        ChatList.InsertToLast(0, insertion.Line, _ => Finish(insertion), avgLerp: true);
    }

    void Finish(Insertion insertion)
    {
        Insert(insertion); // in case the scroll never came to its end
        if (current != insertion) return;
        current = null;
        if (insertion.IsOwn) Unlock();
    }

    void Unlock()
    {
        if (sending is null) return;
        sending.Release();
        sending = null;
        unlocking?.Cancel();
        PublishBtn.Interactable = true;
    }

    float HeightOf(ChatLine line)
    {
        if (line.CellHeight is { } known) return known;

        ruler ??= SceneObjectHelper.CreateUI<ChatCell>(ChatList.ItemRenderPrefab, Node, default)!;
        ruler.Node.SetActive(false);
        return (line.CellHeight = ruler.Measure(line)).Value;
    }

    sealed class Insertion(ChatLine line, bool isOwn)
    {
        public ChatLine Line => line;
        public bool IsOwn => isOwn;
        public bool IsInList { get; set; }
        public double Deadline { get; set; }
    }
}
