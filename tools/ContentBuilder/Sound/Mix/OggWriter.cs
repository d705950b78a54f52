using OggVorbisEncoder;

namespace Pembra.Content;

/// <summary>Packs a tape as Ogg Vorbis.</summary>
static class OggWriter
{
    /// <summary>
    /// Quality from 0 to 1. The encoder swallows the first 1024 samples, so it gets as many more:
    /// the loop's own end, or silence. Then the file is as long as the tape to the sample, and loops close.
    /// </summary>
    public static byte[] Encode(Tape sound, float quality, bool loop)
    {
        const int step = 1024;
        var tape = loop ? sound.WithRunUp(step) : new Tape(sound.Length + step);
        if (!loop) tape.Add(sound, step);
        using var file = new MemoryStream();
        var info = VorbisInfo.InitVariableBitRate(2, Tape.Rate, quality);
        var stream = new OggStream(1);
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        Write(force: true);

        var state = ProcessingState.Create(info);
        float[][] part = [new float[step], new float[step]];
        for (int at = 0; at < tape.Length; at += step)
        {
            int count = Math.Min(step, tape.Length - at);
            Array.Copy(tape.Left, at, part[0], 0, count);
            Array.Copy(tape.Right, at, part[1], 0, count);
            state.WriteData(part, count);
            if (at + count == tape.Length) state.WriteEndOfStream();
            while (state.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                Write(force: false);
            }
        }
        Write(force: true);
        return file.ToArray();

        void Write(bool force)
        {
            while (stream.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }
}
