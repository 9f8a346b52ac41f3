using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Roadmirth.World;

/// A scenery as a small file, for land that has to be there before its region can be built.
public static class SceneryFile
{
    const int edition = 1, steps = ushort.MaxValue;
    /// Of a vertex, what follows its position.
    static readonly int rest = Unsafe.SizeOf<Vertex>() - Unsafe.SizeOf<Vector3>();

    public static void Write(Scenery scenery, string file)
    {
        using var stream = new BrotliStream(File.Create(file), CompressionLevel.SmallestSize);
        using var data = new BinaryWriter(stream);
        data.Write(edition);
        WriteAll(data, scenery.Chunks, chunk =>
        {
            data.Write((byte)chunk.Ground);
            data.Write(chunk.Shadow);
            WriteAll(data, chunk.Until, data.Write);
            WriteAll(data, chunk.Levels, mesh => Write(data, mesh!));
        });
        WriteAll(data, scenery.Props, props =>
        {
            var (prop, placed) = props;
            data.Write(prop.Name);
            foreach (bool sort in (ReadOnlySpan<bool>)[prop.Shadow, prop.Small, prop.Thin]) data.Write(sort);
            WriteAll(data, prop.Until, data.Write);
            WriteAll(data, prop.Levels, mesh => Write(data, mesh));
            WriteRaw(data, CollectionsMarshal.AsSpan(placed));
        });
        foreach (var puffs in new[] { scenery.Mist, scenery.Smoke, scenery.Halos }) WriteRaw(data, CollectionsMarshal.AsSpan(puffs));
        WriteRaw(data, CollectionsMarshal.AsSpan(scenery.Wires));
        data.Write(scenery.MapWide);
        using var map = scenery.Map!.Image!.Encode(SKEncodedImageFormat.Webp, 85);
        WriteRaw(data, map.AsSpan());
    }

    /// Gives new ones of the same pieces, for objects of your own.
    public static Func<Scenery> Read(string file)
    {
        using var stream = new BrotliStream(File.OpenRead(file), CompressionMode.Decompress);
        using var data = new BinaryReader(stream);
        if (data.ReadInt32() != edition) throw new InvalidDataException($"{file} was written by another version");
        var scenery = new Scenery();
        var meshes = new Meshes(data);
        for (int left = data.ReadInt32(); left > 0; left--)
        {
            var (ground, shadow) = ((Ground)data.ReadByte(), data.ReadBoolean());
            var until = ReadAll(data, data.ReadSingle);
            scenery.Chunks.Add(new(ground, ReadAll(data, meshes.Next), until, shadow));
        }
        for (int left = data.ReadInt32(); left > 0; left--)
        {
            var name = data.ReadString();
            var (shadow, small, thin) = (data.ReadBoolean(), data.ReadBoolean(), data.ReadBoolean());
            var until = ReadAll(data, data.ReadSingle);
            scenery.Props[new(name, ReadAll(data, meshes.Next), until, shadow, small, thin)] = [.. ReadRaw<Placed>(data)];
        }
        foreach (var puffs in new[] { scenery.Mist, scenery.Smoke, scenery.Halos }) puffs.AddRange(ReadRaw<Puff>(data));
        scenery.Wires.AddRange(ReadRaw<Wire>(data));
        scenery.MapWide = data.ReadSingle();
        scenery.Map = new(SKBitmap.Decode(ReadRaw<byte>(data)), MeshFile.Open()); // unpacked here: the picture in which it is first seen would wait for that
        var grid = scenery.Grid;
        return () =>
        {
            var another = new Scenery { Map = scenery.Map, MapWide = scenery.MapWide, Grid = grid };
            another.Chunks.AddRange(scenery.Chunks);
            another.Mist.AddRange(scenery.Mist);
            another.Smoke.AddRange(scenery.Smoke);
            another.Halos.AddRange(scenery.Halos);
            another.Wires.AddRange(scenery.Wires);
            return another;
        };
    }

    /// Positions take two bytes an axis. Like stands beside like, which packs well.
    static void Write(BinaryWriter data, Mesh mesh)
    {
        var (vertices, indices) = mesh.Load();
        WriteRaw<Vector3>(data, [mesh.Min, mesh.Max]);
        data.Write(vertices.Length);
        var size = Vector3.Max(mesh.Max - mesh.Min, new(1e-6f));
        for (int axis = 0; axis < 3; axis++)
            foreach (ref readonly var corner in vertices.AsSpan()) data.Write((ushort)MathF.Round((corner.Position[axis] - mesh.Min[axis]) / size[axis] * steps));
        for (int part = 0; part < rest; part++)
            for (int i = 0; i < vertices.Length; i++) data.Write(Bytes(vertices, i)[part]);
        WriteAll(data, indices.Select((index, at) => (int)index - (at == 0 ? 0 : (int)indices[at - 1])), data.Write);
    }

    /// They wait on disk like a region's: films come and go, and would leave much garbage.
    sealed class Meshes(BinaryReader data)
    {
        readonly MeshFile? file = MeshFile.Open();
        Vertex[] corners = [];
        Vector3[] places = [];
        uint[] indices = [];

        public Mesh Next()
        {
            var bounds = ReadRaw<Vector3>(data);
            var (min, step) = (bounds[0], Vector3.Max(bounds[1] - bounds[0], new(1e-6f)) / steps);
            var at = Room(ref places, data.ReadInt32());
            var vertices = Room(ref corners, at.Length);
            for (int axis = 0; axis < 3; axis++)
                foreach (ref var place in at) place[axis] = min[axis] + data.ReadUInt16() * step[axis];
            for (int i = 0; i < at.Length; i++) vertices[i] = new(at[i], default, 0, default, 0);
            for (int part = 0; part < rest; part++)
                for (int i = 0; i < at.Length; i++) Bytes(vertices, i)[part] = data.ReadByte();
            var triangles = Room(ref indices, data.ReadInt32());
            int index = 0;
            foreach (ref uint corner in triangles) corner = (uint)(index += data.ReadInt32());
            return new(vertices, triangles, file);
        }

        static Span<T> Room<T>(ref T[] items, int count)
        {
            if (items.Length < count) items = new T[count * 3 / 2];
            return items.AsSpan(0, count);
        }
    }

    static Span<byte> Bytes(Span<Vertex> vertices, int at) => MemoryMarshal.AsBytes(vertices.Slice(at, 1))[^rest..];

    static void WriteAll<T>(BinaryWriter data, IEnumerable<T> all, Action<T> write)
    {
        var items = all.ToArray();
        data.Write(items.Length);
        foreach (var item in items) write(item);
    }

    static T[] ReadAll<T>(BinaryReader data, Func<T> read)
    {
        var items = new T[data.ReadInt32()];
        for (int i = 0; i < items.Length; i++) items[i] = read();
        return items;
    }

    static void WriteRaw<T>(BinaryWriter data, ReadOnlySpan<T> items) where T : unmanaged
    {
        data.Write(items.Length);
        data.Write(MemoryMarshal.AsBytes(items));
    }

    static T[] ReadRaw<T>(BinaryReader data) where T : unmanaged
    {
        var items = new T[data.ReadInt32()];
        data.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
        return items;
    }
}
