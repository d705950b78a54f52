namespace Pembra;

/// <summary>What the story screen is opened with.</summary>
public class StoryScreenModel
{
    /// <summary>The chapter that has just opened; with <see cref="toSub"/>, the side story that was just finished.</summary>
    public string? DoChapterItemMovedInDescId;
    public bool fromBack;
    public bool toSub;
}
