namespace Stage;

public static class Unpacking
{
    /// <summary>All that a packed stream holds. A few packed bytes can unfold into gigabytes, hence the limit.</summary>
    /// <exception cref="InvalidDataException">It holds more.</exception>
    public static MemoryStream ReadUpTo(this Stream packed, int limit)
    {
        var plain = new MemoryStream();
        Span<byte> piece = stackalloc byte[8192];
        while (packed.Read(piece) is > 0 and var count)
        {
            if (plain.Length + count > limit) throw new InvalidDataException($"It unpacks to more than {limit} bytes");
            plain.Write(piece[..count]);
        }
        plain.Position = 0;
        return plain;
    }
}
