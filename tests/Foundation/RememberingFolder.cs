/*
 * Passes everything on to a folder in memory and, after each write, move or delete, adds the files
 * as they then stand to Past, so a test can start a game from any moment in between.
 */
namespace Roadmirth.Tests;

/// A disk that keeps how it looked after each step.
sealed class RememberingFolder : DataFolder
{
    readonly MemoryFolder now = new();
    public List<MemoryFolder> Past { get; } = [];

    public override string Path => "remembering";
    public override bool Has(string file) => now.Has(file);
    public override byte[]? Read(string file, int limit = longest) => now.Read(file, limit);
    public override void Write(string file, ReadOnlySpan<byte> bytes) { now.Write(file, bytes); Keep(); }
    public override void Move(string from, string to, string? replaced = null) { now.Move(from, to, replaced); Keep(); }
    public override void Delete(string file) { now.Delete(file); Keep(); }

    void Keep() => Past.Add(Disk.With(now.Files));
}
