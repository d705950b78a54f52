using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Pembra.Whisper;

/// <summary>Cuts a stream of bytes into frames, each led by its length in four bytes.</summary>
public class Length4FrameDecoder
{
    public const int MaxFrameLength = 1 << 20;

    readonly List<byte> buffer = [];
    int currentFrameLengh = -1;

    public int CurrentFrameLength => currentFrameLengh;

    /// <summary>True when this byte completes a frame. Throws on a length that no honest peer announces.</summary>
    public bool AddByte(byte next)
    {
        buffer.Add(next);
        if (currentFrameLengh > 0) return buffer.Count >= currentFrameLengh;
        if (buffer.Count < 4) return false;

        currentFrameLengh = BinaryPrimitives.ReadInt32BigEndian(CollectionsMarshal.AsSpan(buffer));
        buffer.Clear();
        if (currentFrameLengh > MaxFrameLength)
            throw new InvalidDataException($"A frame of {currentFrameLengh} bytes was announced; at most {MaxFrameLength} are allowed");
        return false;
    }

    public byte[] GetFrameData() => [.. buffer];

    public void Reset()
    {
        currentFrameLengh = -1;
        buffer.Clear();
    }
}
