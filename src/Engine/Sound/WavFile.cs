using System.Buffers.Binary;

namespace Roadmirth.Engine;

/// The simplest sound files: whole numbers of 8 to 32 bits, or fractions of 32.
sealed class WavFile : SoundFile
{
    const int whole = 1, fraction = 3, extended = 0xFFFE;
    readonly FileStream file;
    readonly int bytes;
    readonly bool isFraction;
    byte[] raw = [];
    long left;

    public WavFile(string path)
    {
        file = File.OpenRead(path);
        try
        {
            var head = new byte[12];
            file.ReadExactly(head);
            if (!head.AsSpan(0, 4).SequenceEqual("RIFF"u8) || !head.AsSpan(8, 4).SequenceEqual("WAVE"u8)) throw new InvalidDataException("it is no wave file");
            var format = new byte[40];
            int kind = 0, channels = 0, rate = 0, bits = 0;
            while (true)
            {
                file.ReadExactly(head.AsSpan(0, 8));
                long size = BinaryPrimitives.ReadUInt32LittleEndian(head.AsSpan(4));
                if (head.AsSpan(0, 4).SequenceEqual("data"u8)) { left = Math.Min(size, file.Length - file.Position); break; }
                long next = file.Position + size + size % 2;
                if (head.AsSpan(0, 4).SequenceEqual("fmt "u8))
                {
                    int count = file.ReadAtLeast(format.AsSpan(0, (int)Math.Clamp(size, 16, 40)), 16);
                    kind = BinaryPrimitives.ReadUInt16LittleEndian(format);
                    channels = BinaryPrimitives.ReadUInt16LittleEndian(format.AsSpan(2));
                    rate = BinaryPrimitives.ReadInt32LittleEndian(format.AsSpan(4));
                    bits = BinaryPrimitives.ReadUInt16LittleEndian(format.AsSpan(14));
                    if (kind == extended && count >= 26) kind = BinaryPrimitives.ReadUInt16LittleEndian(format.AsSpan(24));
                }
                file.Position = next;
            }
            (bytes, isFraction) = (bits / 8, kind == fraction);
            if (kind is not (whole or fraction) || bits is not (8 or 16 or 24 or 32) || isFraction && bits != 32 || channels == 0)
                throw new InvalidDataException($"numbers of {bits} bits and kind {kind} are unknown here");
            Facts = new(channels, rate, Counted(left / (bytes * channels)), 0);
        }
        catch { file.Dispose(); throw; }
    }

    public override int Read(float[] to)
    {
        int most = (int)Math.Min(to.Length / Facts.Channels * Facts.Channels * (long)bytes, left);
        if (raw.Length < most) raw = new byte[most];
        int count = file.ReadAtLeast(raw.AsSpan(0, most), most, throwOnEndOfStream: false) / bytes;
        left = count * bytes < most ? 0 : left - most;
        for (int i = 0; i < count; i++) to[i] = Sample(raw.AsSpan(i * bytes, bytes));
        return count;
    }

    float Sample(ReadOnlySpan<byte> at) => bytes switch
    {
        1 => (at[0] - 128) / 128f,
        2 => BinaryPrimitives.ReadInt16LittleEndian(at) / 32768f,
        3 => ((at[0] << 8 | at[1] << 16 | at[2] << 24) >> 8) / 8388608f,
        _ when isFraction => BinaryPrimitives.ReadSingleLittleEndian(at) is var number && float.IsFinite(number) ? Math.Clamp(number, -1, 1) : 0,
        _ => BinaryPrimitives.ReadInt32LittleEndian(at) / 2147483648f,
    };

    public override void Dispose() => file.Dispose();
}
