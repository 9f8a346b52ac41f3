namespace Roadmirth.Engine;

/// Writes sound without loss, for other programs to measure and to code.
public static class WaveWriter
{
    public static void Write(string file, params float[][] ears)
    {
        const int head = 36, fractions = 3, bytes = 4;
        using var writer = new BinaryWriter(new BufferedStream(File.Create(file), 1 << 16));
        int size = ears[0].Length * ears.Length * bytes;
        writer.Write("RIFF"u8);
        writer.Write(head + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)fractions);
        writer.Write((short)ears.Length);
        writer.Write(Wave.Rate);
        writer.Write(Wave.Rate * ears.Length * bytes);
        writer.Write((short)(ears.Length * bytes));
        writer.Write((short)(8 * bytes));
        writer.Write("data"u8);
        writer.Write(size);
        for (int i = 0; i < ears[0].Length; i++) foreach (var ear in ears) writer.Write(ear[i]);
    }
}
