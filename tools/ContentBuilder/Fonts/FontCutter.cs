using System.Text;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Pembra.Content;

/// <summary>Makes a TrueType file smaller. Glyphs keep their numbers, so the unwanted ones only lose their outlines.</summary>
sealed class FontCutter
{
    // The game lays out its letters one by one: it has no use for ligatures, kerning, upright writing or a signature.
    static readonly string[] Unread = ["BASE", "DSIG", "GDEF", "GPOS", "GSUB", "STAT", "vhea", "vmtx"];

    const int OffsetsAreLong = 50; // in the table "head"

    readonly SortedDictionary<string, byte[]> tables = new(StringComparer.Ordinal);
    readonly byte[][] outlines;

    public FontCutter(byte[] file)
    {
        for (int i = 0; i < ReadUInt16BigEndian(file.AsSpan(4)); i++)
        {
            var entry = file.AsSpan(12 + 16 * i);
            tables[Encoding.ASCII.GetString(entry[..4])] = file.AsSpan(ReadInt32BigEndian(entry[8..]), ReadInt32BigEndian(entry[12..])).ToArray();
        }
        outlines = [.. Enumerable.Range(0, ReadUInt16BigEndian(tables["maxp"].AsSpan(4))).Select(glyph => tables["glyf"][Start(glyph)..Start(glyph + 1)])];

        int Start(int glyph) => ReadInt16BigEndian(tables["head"].AsSpan(OffsetsAreLong)) == 1
            ? ReadInt32BigEndian(tables["loca"].AsSpan(4 * glyph))
            : 2 * ReadUInt16BigEndian(tables["loca"].AsSpan(2 * glyph));
    }

    /// <param name="letters">In the order of their characters.</param>
    public byte[] Keep(List<(int Character, ushort Glyph)> letters)
    {
        var kept = letters.Select(letter => letter.Glyph).Append<ushort>(0).SelectMany(WithParts).ToHashSet();
        List<byte> shapes = [];
        List<int> starts = [0];
        for (int glyph = 0; glyph < outlines.Length; glyph++)
        {
            if (kept.Contains((ushort)glyph)) shapes.AddRange(outlines[glyph]);
            starts.Add(shapes.Count);
        }
        WriteInt16BigEndian(tables["head"].AsSpan(OffsetsAreLong), 1);
        tables["glyf"] = [.. shapes];
        tables["loca"] = Bytes(starts);
        tables["cmap"] = CharacterMap(letters);
        foreach (string name in Unread) tables.Remove(name);
        return File();
    }

    static byte[] Bytes(params IEnumerable<int> numbers) =>
        [.. numbers.SelectMany(number => new[] { (byte)(number >> 24), (byte)(number >> 16), (byte)(number >> 8), (byte)number })];

    /// <summary>One map for all of Unicode, as runs of characters whose glyphs follow each other.</summary>
    static byte[] CharacterMap(List<(int Character, ushort Glyph)> letters)
    {
        List<(int First, int Last, int Glyph)> runs = [];
        foreach (var (character, glyph) in letters)
            if (runs is [.., var run] && character == run.Last + 1 && glyph == run.Glyph + character - run.First) runs[^1] = run with { Last = character };
            else runs.Add((character, character, glyph));
        const int oneMap = 1, ofFullUnicode = 3 << 16 | 10, inRuns = 12 << 16;
        return Bytes([oneMap, ofFullUnicode, 12, inRuns, 16 + 12 * runs.Count, 0, runs.Count, .. runs.SelectMany(run => new[] { run.First, run.Last, run.Glyph })]);
    }

    /// <summary>A glyph and those that it is put together from, such as a letter and its accent.</summary>
    List<ushort> WithParts(ushort glyph)
    {
        const int wideOffsets = 1, oneScale = 8, hasMore = 32, twoScales = 64, fourScales = 128;
        List<ushort> all = [glyph];
        byte[] outline = outlines[glyph];
        if (outline.Length == 0 || ReadInt16BigEndian(outline) >= 0) return all;
        for (int at = 10, flags = hasMore; (flags & hasMore) != 0;)
        {
            flags = ReadUInt16BigEndian(outline.AsSpan(at));
            all.AddRange(WithParts(ReadUInt16BigEndian(outline.AsSpan(at + 2))));
            at += (flags & wideOffsets) != 0 ? 8 : 6;
            at += (flags & (oneScale | twoScales | fourScales)) switch { oneScale => 2, twoScales => 4, fourScales => 8, _ => 0 };
        }
        return all;
    }

    byte[] File()
    {
        int depth = BitOperations.Log2((uint)tables.Count), span = 16 << depth; // for a binary search of the tables
        List<byte> head = [.. Bytes(1 << 16, tables.Count << 16 | span, depth << 16 | 16 * tables.Count - span)], body = [];
        foreach (var (name, table) in tables)
        {
            byte[] padded = [.. table, .. new byte[-table.Length & 3]];
            int sum = padded.Chunk(4).Aggregate(0, (sum, word) => sum + ReadInt32BigEndian(word));
            head.AddRange([.. Encoding.ASCII.GetBytes(name), .. Bytes(sum, 12 + 16 * tables.Count + body.Count, table.Length)]);
            body.AddRange(padded);
        }
        return [.. head, .. body];
    }
}
