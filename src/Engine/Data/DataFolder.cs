namespace Roadmirth.Engine;

/// Where one running game keeps what must outlive it. Names have no folder part. Whatever fails throws an IOException or
/// an UnauthorizedAccessException.
public abstract class DataFolder
{
    protected const int longest = 64 << 20;

    /// For messages, and for other programs.
    public abstract string Path { get; }
    public abstract bool Has(string file);

    /// Null when there is no such file. A longer one than the limit throws: nobody reads gigabytes by accident.
    public abstract byte[]? Read(string file, int limit = longest);

    /// The whole file, new or in place of the old one. On the disk when this returns.
    public abstract void Write(string file, ReadOnlySpan<byte> bytes);

    /// In one step, over whatever has that name; a reader finds the old file or the new one, never none. The replaced file
    /// can live on under a name of its own. On the disk when this returns.
    public abstract void Move(string from, string to, string? replaced = null);

    public abstract void Delete(string file);

    /// Writes beside the old file and then swaps: after a power cut it is the old one or the new one, whole.
    public void Replace(string file, ReadOnlySpan<byte> bytes)
    {
        Write(file + ".tmp", bytes);
        Move(file + ".tmp", file);
    }
}

/// For games that leave nothing behind: tests, trials, showcases.
public sealed class MemoryFolder : DataFolder
{
    public Dictionary<string, byte[]> Files { get; } = [];

    public override string Path => "memory";
    public override bool Has(string file) => Files.ContainsKey(file);
    public override byte[]? Read(string file, int limit = longest) =>
        !Files.TryGetValue(file, out var bytes) ? null : bytes.Length <= limit ? bytes : throw new IOException($"{file} is too long");
    public override void Write(string file, ReadOnlySpan<byte> bytes) => Files[file] = bytes.ToArray();
    public override void Delete(string file) => Files.Remove(file);

    public override void Move(string from, string to, string? replaced)
    {
        if (!Files.Remove(from, out var bytes)) throw new FileNotFoundException($"There is no {from}");
        if (replaced != null && Files.TryGetValue(to, out var old)) Files[replaced] = old;
        Files[to] = bytes;
    }
}
