using System.Threading;
using Microsoft.Win32.SafeHandles;

namespace Roadmirth.Engine;

/// Meshes that wait on disk until somebody comes near: of a region's thousands a few hundred are drawn at a time. Its
/// pictures wait there for another setting. The file is gone as soon as nobody needs it, also when the game is killed.
public sealed class MeshFile
{
    /// Never in main memory, where some systems keep their usual folder for such files.
    static readonly string folder = Directory.Exists("/var/tmp") ? "/var/tmp" : Path.GetTempPath();

    readonly SafeFileHandle file;
    long end;

    MeshFile(SafeFileHandle file) => this.file = file;

    /// Null when the disk takes none: then meshes stay in main memory.
    public static MeshFile? Open()
    {
        try
        {
            string path = Path.Combine(folder, $"roadmirth-{Path.GetRandomFileName()}");
            var file = File.OpenHandle(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None, FileOptions.DeleteOnClose);
            if (!OperatingSystem.IsWindows()) File.Delete(path); // whoever has it open keeps it
            return new(file);
        }
        catch (Exception other) when (other is IOException or UnauthorizedAccessException) { return null; }
    }

    /// Returns where it begins, or nothing when there is no room. Any thread may call it.
    internal long? Write(ReadOnlySpan<byte> first, ReadOnlySpan<byte> second = default)
    {
        long at = Interlocked.Add(ref end, first.Length + second.Length) - first.Length - second.Length;
        try
        {
            RandomAccess.Write(file, first, at);
            RandomAccess.Write(file, second, at + first.Length);
            return at;
        }
        catch (IOException) { return null; }
    }

    internal void Read(long at, Span<byte> bytes)
    {
        for (int read; bytes.Length > 0; bytes = bytes[read..], at += read)
            if ((read = RandomAccess.Read(file, bytes, at)) == 0) throw new EndOfStreamException();
    }
}
