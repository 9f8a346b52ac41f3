using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Roadmirth.Engine;

/// A folder on the disk. What it says is written survives a power cut: the file is flushed, and so is its name.
public sealed partial class DiskFolder(string path) : DataFolder, IDisposable
{
    FileStream? claim;

    public override string Path { get; } = System.IO.Path.GetFullPath(path);

    /// Where players' data belong on this system: ~/.local/share/Roadmirth, or below $XDG_DATA_HOME.
    public static string Usual(string game) => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), game);

    string At(string file) => System.IO.Path.Combine(Path, file);

    /// False while another game, which still lives, uses this folder. A folder that can't be written to has no other.
    public bool Claim()
    {
        const int busy = unchecked((int)0x80070020);
        try
        {
            Create();
            claim ??= new(At("running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException mistake) when (mistake.HResult is busy or 11 or 35) { return false; }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { }
        return true;
    }

    public override bool Has(string file) => File.Exists(At(file));

    public override byte[]? Read(string file, int limit = longest)
    {
        if (!Has(file)) return null;
        using var handle = File.OpenHandle(At(file));
        long length = RandomAccess.GetLength(handle);
        if (length > limit) throw new IOException($"{file} is too long");
        var bytes = new byte[length];
        for (int at = 0, read; at < bytes.Length; at += read)
            if ((read = RandomAccess.Read(handle, bytes.AsSpan(at), at)) == 0) throw new EndOfStreamException($"{file} became shorter");
        return bytes;
    }

    public override void Write(string file, ReadOnlySpan<byte> bytes)
    {
        Create();
        using var handle = File.OpenHandle(At(file), FileMode.Create, FileAccess.Write);
        RandomAccess.Write(handle, bytes, 0);
        RandomAccess.FlushToDisk(handle);
    }

    public override void Move(string from, string to, string? replaced)
    {
        if (replaced != null && Has(to)) File.Replace(At(from), At(to), At(replaced));
        else File.Move(At(from), At(to), overwrite: true);
        FlushNames(Path);
    }

    public override void Delete(string file) => File.Delete(At(file));

    void Create()
    {
        if (Directory.Exists(Path)) return;
        Directory.CreateDirectory(Path);
        if (System.IO.Path.GetDirectoryName(Path) is { } parent) FlushNames(parent);
    }

    /// Only Unix needs this, and only there it is possible.
    static void FlushNames(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        using var handle = new SafeFileHandle(Open(folder, 0), ownsHandle: true);
        if (!handle.IsInvalid) RandomAccess.FlushToDisk(handle);
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    public void Dispose() => claim?.Dispose();
}
