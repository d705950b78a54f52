namespace Stage;

/// <summary>
/// Writes the corners of triangles in few bits. Nearly each is the next new corner or one that was named a moment ago,
/// so only its place among those is kept; the rest are told by their step from the last such stray.
/// </summary>
static class TriangleCode
{
    const byte Recent = 16, New = Recent, Stray = Recent + 1;

    public static void Write(BinaryWriter writer, ushort[] corners)
    {
        Span<ushort> recent = stackalloc ushort[Recent];
        List<short> steps = [];
        int next = 0, stray = 0;
        foreach (ushort corner in corners)
        {
            int place = recent.IndexOf(corner);
            if (corner == next) place = New;
            else if (place < 0) place = Stray;
            writer.Write((byte)place);
            if (place == New) next++;
            if (place == Stray)
            {
                steps.Add((short)(corner - stray));
                stray = corner;
            }
            Remember(recent, place, corner);
        }
        steps.ForEach(writer.Write);
    }

    public static void Read(BinaryReader reader, ushort[] corners)
    {
        Span<ushort> recent = stackalloc ushort[Recent];
        byte[] places = reader.ReadBytes(corners.Length);
        ushort next = 0, stray = 0;
        for (int i = 0; i < corners.Length; i++)
        {
            corners[i] = places[i] switch
            {
                New => next++,
                Stray => stray += reader.ReadUInt16(),
                var place => recent[place],
            };
            Remember(recent, places[i], corners[i]);
        }
    }

    static void Remember(Span<ushort> recent, int place, ushort corner)
    {
        recent[..Math.Min(place, Recent - 1)].CopyTo(recent[1..]);
        recent[0] = corner;
    }
}
