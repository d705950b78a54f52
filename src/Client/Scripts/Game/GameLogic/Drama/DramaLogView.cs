namespace Pembra;

public record DramaLogItemModel(string Speaker, string Line);

public class DramaLogViewModel
{
    public List<DramaLogItemModel> Lines { get; } = [];

    /// <summary>How many of them are shown.</summary>
    public int EndLineNum { get; set; }
}

/// <summary>All that was said so far, scrolled to the latest line.</summary>
public class DramaLogView : Component
{
    public Text LogTxt = null!;
    public ScrollRect2 LogScroll = null!;
    public string SpeakerFormat = "{0}";    // with the tags that set a name apart

    public DramaLogViewModel Model { get; set; } = new();

    public void Render()
    {
        LogTxt.text = string.Join("\n\n", Model.Lines.Take(Model.EndLineNum).Select(entry =>
            entry.Speaker == "" ? entry.Line : $"{string.Format(SpeakerFormat, entry.Speaker)}\n{entry.Line}"));
        LogTxt.Node.Height = LogTxt.PreferredHeight;
        LogScroll.StopMovement();
        LogTxt.Node.AnchoredY = Math.Max(0, LogTxt.Node.Height - LogScroll.Node.Height);
    }
}
