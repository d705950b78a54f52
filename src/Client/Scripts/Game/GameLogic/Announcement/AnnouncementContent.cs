using System.Globalization;
using System.Text.RegularExpressions;

namespace Pembra;

/// <summary>A block of an announcement's body, and the gap below it.</summary>
public abstract record AnnouncementBlock(int Space);

/// <param name="Align">0 left, 1 centred, anything else right.</param>
/// <param name="LinkTxt">The address that a tap opens.</param>
public record AnnouncementText(string Word, int Size, int Space, int Align, string? LinkTxt) : AnnouncementBlock(Space);

/// <param name="URL">Below the content server's folder for announcements.</param>
public record AnnouncementImage(string URL, int Width, int Height, int Space) : AnnouncementBlock(Space);

/// <summary>An announcement with its body taken apart. content/README.md shows the markup.</summary>
public partial class AnnouncementContent(Rpc.Announcement record)
{
    const string TextOpens = "<font", TextCloses = "</font>", PictureOpens = "<img";
    const int DefaultSize = 20, DefaultSpace = 10;

    public string DescId => record.Id ?? "";
    public string Title => record.Title ?? "";
    public string Content => record.Content ?? "";
    public string Reward => record.Reward ?? "";
    public ZonedDateTime? StartTime { get; } = Time(record.Start);
    public ZonedDateTime? EndTime { get; } = Time(record.End);
    public ZonedDateTime? ShowTime { get; } = Time(record.Show);
    public List<AnnouncementBlock> ContentItems { get; } = ParseContent(record.Content);

    /// <summary>The display date in the device's zone and manner; empty when there is none.</summary>
    public string Date => ShowTime is null ? "" : LocManager.DateAndTime(ShowTime);

    /// <summary>A block that is malformed is left out; the others are none the worse for it.</summary>
    public static List<AnnouncementBlock> ParseContent(string? body) =>
        [.. (body ?? "").Split(TextCloses).SelectMany(BlocksOf).OfType<AnnouncementBlock>()];

    static AnnouncementBlock?[] BlocksOf(string piece)
    {
        int text = piece.IndexOf(TextOpens, StringComparison.Ordinal);
        if (text == 0) return [ReadText(piece)];
        if (!piece.StartsWith(PictureOpens, StringComparison.Ordinal)) return [];
        return text < 0 ? [ReadPicture(piece)] : [ReadPicture(piece[..text]), ReadText(piece[text..])];
    }

    static AnnouncementText? ReadText(string block)
    {
        if (block.Split('>', 2) is not [var tag, var words]) return null;

        Dictionary<string, string> given = [];
        foreach (Match attribute in TextAttribute().Matches(tag)) given.TryAdd(attribute.Groups[1].Value, attribute.Groups[2].Value);
        int? Read(string name, int normal) => given.TryGetValue(name, out string? value) ? Number(value) : normal;

        if ((Read("size", DefaultSize), Read("space", DefaultSpace), Read("align", 0)) is not (> 0 and int size, int space, int align))
            return null;
        return new(words, size, space, align, given.GetValueOrDefault("linktext")?.Trim('"'));
    }

    static AnnouncementImage? ReadPicture(string block)
    {
        var found = Picture().Match(block).Groups;
        int? space = found["space"].Value == "" ? DefaultSpace : Number(found["space"].Value);
        if ((Number(found["width"].Value), Number(found["height"].Value), space) is not (int width, int height, int gap)) return null;
        return new(found["src"].Value, width, height, gap);
    }

    static int? Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : null;

    static ZonedDateTime? Time(string? text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time) ? new(time, ZonedDateTime.ServerZone) : null;

    // A value runs up to the one character that parts it from the next name.
    [GeneratedRegex("(size|space|align|linktext)=(.*?)(?=.(?:size|space|align|linktext)=|$)", RegexOptions.Singleline)]
    private static partial Regex TextAttribute();

    [GeneratedRegex("""src="(?<src>.*?)".width=(?<width>.*?).height=(?<height>.*?)(.space=(?<space>.*?))?>\z""", RegexOptions.Singleline)]
    private static partial Regex Picture();
}
