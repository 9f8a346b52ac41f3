namespace Roadmirth.Tests;

/// A disk that fails, or a machine that loses its power after so many steps.
sealed class BreakingFolder : DataFolder
{
    readonly MemoryFolder inner = new();

    public Dictionary<string, byte[]> Files => inner.Files;
    public bool Fails { get; set; }
    /// Steps that still work; the one after them stops in the middle.
    public int Left { get; set; } = int.MaxValue;

    public override string Path => "breaking";
    public override bool Has(string file) => inner.Has(file);
    public override byte[]? Read(string file, int limit = longest) => inner.Read(file, limit);

    public override void Write(string file, ReadOnlySpan<byte> bytes)
    {
        if (Breaks()) { inner.Write(file, bytes[..(bytes.Length / 2)]); throw new IOException("No space left on device"); }
        inner.Write(file, bytes);
    }

    public override void Move(string from, string to, string? replaced = null)
    {
        if (Breaks()) throw new IOException("Input/output error");
        inner.Move(from, to, replaced);
    }

    public override void Delete(string file) => inner.Delete(file);

    bool Breaks() => Fails || Left-- <= 0;
}
