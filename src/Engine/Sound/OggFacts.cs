using System.Buffers.Binary;
using System.Globalization;

namespace Roadmirth.Engine;

/// What an ogg file says of itself on its first and last pages. To open it for reading sets up its whole decoder, and to count
/// its samples walks through all of it: too much for the picture in which a sound is first heard.
static class OggFacts
{
    const int PageHead = 27, LargestPage = PageHead + 255 + 255 * 255;

    /// Nothing if it isn't laid out as usual: then the decoder must tell.
    public static SoundFileFacts? Of(string path)
    {
        using var file = File.OpenRead(path);
        Span<byte> start = new byte[(int)Math.Min(file.Length, 8192)], end = new byte[(int)Math.Min(file.Length, LargestPage)];
        file.ReadExactly(start);
        file.Position = file.Length - end.Length;
        file.ReadExactly(end);

        int head = start.IndexOf("\u0001vorbis"u8), last = end.LastIndexOf("OggS"u8);
        if (head < 0 || head + 16 > start.Length || last < 0 || last + PageHead > end.Length) return null;
        int channels = start[head + 11], rate = BinaryPrimitives.ReadInt32LittleEndian(start[(head + 12)..]);
        long samples = BinaryPrimitives.ReadInt64LittleEndian(end[(last + 6)..]);
        int overlap = Tag(start, "OVERLAP="u8);
        return samples > overlap && samples <= int.MaxValue ? new(channels, rate, (int)samples - overlap, overlap) : null;
    }

    /// The number behind a word among its remarks; 0 without.
    static int Tag(ReadOnlySpan<byte> start, ReadOnlySpan<byte> word)
    {
        int at = start.IndexOf(word);
        if (at < 0) return 0;
        var number = start[(at + word.Length)..];
        int digits = number.IndexOfAnyExceptInRange((byte)'0', (byte)'9');
        return digits > 0 && int.TryParse(number[..digits], CultureInfo.InvariantCulture, out int value) ? value : 0;
    }
}
