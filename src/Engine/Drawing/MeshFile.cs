using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Roadmirth.Engine;

/// Meshes that wait on disk until somebody comes near: of a region's thousands a few hundred are drawn at a time. The file
/// is gone as soon as nobody needs it, also when the game is killed.
public sealed class MeshFile
{
    /// Never in main memory, as some systems keep their usual folder for such files.
    static readonly string folder = Directory.Exists("/var/tmp") ? "/var/tmp" : Path.GetTempPath();

    readonly SafeFileHandle file;
    long end;
    /// What was read last.
    Vertex[] vertices = [];
    uint[] indices = [];

    MeshFile()
    {
        string path = Path.Combine(folder, $"roadmirth-{Path.GetRandomFileName()}");
        file = File.OpenHandle(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None, FileOptions.DeleteOnClose);
        if (!OperatingSystem.IsWindows()) File.Delete(path); // whoever has it open keeps it
    }

    /// They must never change. Those that find no room stay in main memory.
    public static void Keep(IEnumerable<Mesh> meshes)
    {
        try
        {
            var file = new MeshFile();
            foreach (var mesh in meshes) mesh.Leave(file);
        }
        catch (Exception other) when (other is IOException or UnauthorizedAccessException) { }
    }

    /// Returns where it begins.
    internal long Write(Vertex[] vertices, uint[] indices)
    {
        long at = end;
        Write(MemoryMarshal.AsBytes(vertices.AsSpan()));
        Write(MemoryMarshal.AsBytes(indices.AsSpan()));
        return at;
    }

    void Write(ReadOnlySpan<byte> bytes)
    {
        RandomAccess.Write(file, bytes, end);
        end += bytes.Length;
    }

    /// Good until the next call.
    internal void Read(long at, int corners, int numbers, out ReadOnlySpan<Vertex> vertices, out ReadOnlySpan<uint> indices)
    {
        if (this.vertices.Length < corners) this.vertices = new Vertex[corners * 3 / 2];
        if (this.indices.Length < numbers) this.indices = new uint[numbers * 3 / 2];
        vertices = this.vertices.AsSpan(0, corners);
        indices = this.indices.AsSpan(0, numbers);
        at = Read(at, MemoryMarshal.AsBytes(this.vertices.AsSpan(0, corners)));
        Read(at, MemoryMarshal.AsBytes(this.indices.AsSpan(0, numbers)));
    }

    /// Returns where it ends.
    long Read(long at, Span<byte> bytes)
    {
        for (int read; bytes.Length > 0; bytes = bytes[read..], at += read)
            if ((read = RandomAccess.Read(file, bytes, at)) == 0) throw new EndOfStreamException();
        return at;
    }
}
