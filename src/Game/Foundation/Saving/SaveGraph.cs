using System.Buffers.Binary;
using System.Formats.Nrbf;
using System.Runtime.Serialization;
using System.Text;

namespace Roadmirth.Game.Foundation;

/// The save as bytes: an object graph in the MS-NRBF format, with exactly one shape. The list's change counter, which
/// means nothing in a file, holds a checksum: a single changed letter is noticed. Files of others have small counters there.
static class SaveGraph
{
    /// Much more than any player's save, and little enough to be read in no time.
    public const int Longest = 8 << 20;

    const string library = "Roadmirth", entry = "SaveData", key = "<Key>k__BackingField", value = "<Value>k__BackingField";
    const string list = $"System.Collections.Generic.List`1[[{entry}, {library}]]";
    enum Record : byte { Header, ClassWithId, SystemClass = 4, Class = 5, String = 6, Array = 7, Reference = 9, End = 11, Library = 12 }
    enum Kind : byte { Primitive, String, SystemClass = 3, Class = 4 }
    const byte int32 = 8;
    const int libraryId = 2, firstEntry = 5;

    /// Everything before the number of entries. It is the same in all our files.
    static readonly byte[] head = Written(writer =>
    {
        writer.Put(Record.Header);
        foreach (int number in (ReadOnlySpan<int>)[1, -1, 1, 0]) writer.Write(number); // the root's id, no headers, version 1.0
        writer.Put(Record.Library); writer.Write(libraryId); writer.Write(library);

        writer.Put(Record.Class); writer.Write(1); writer.Write(nameof(DataState));
        writer.Write(1); writer.Write(nameof(DataState.items));
        writer.Put(Kind.SystemClass); writer.Write(list);
        writer.Write(libraryId);
        writer.Refer(3);

        writer.Put(Record.SystemClass); writer.Write(3); writer.Write(list);
        writer.Write(3); writer.Write("_items"); writer.Write("_size"); writer.Write("_version");
        writer.Put(Kind.Class); writer.Put(Kind.Primitive); writer.Put(Kind.Primitive);
        writer.Write(entry + "[]"); writer.Write(libraryId); writer.Write(int32); writer.Write(int32);
        writer.Refer(4);
    });

    static int ChecksumAt => head.Length + sizeof(int);

    public static byte[] Write(DataState state)
    {
        var bytes = Written(writer =>
        {
            var items = state.items;
            writer.Write(head);
            writer.Write(items.Count);
            writer.Write(0); // the checksum's place

            writer.Put(Record.Array); writer.Write(4);
            writer.Write((byte)0); writer.Write(1); writer.Write(items.Count); // a plain row
            writer.Put(Kind.Class); writer.Write(entry); writer.Write(libraryId);
            for (int i = 0; i < items.Count; i++) writer.Refer(firstEntry + i);

            int id = firstEntry + items.Count;
            for (int i = 0; i < items.Count; i++)
            {
                if (i == 0)
                {
                    writer.Put(Record.Class); writer.Write(firstEntry); writer.Write(entry);
                    writer.Write(2); writer.Write(key); writer.Write(value);
                    writer.Put(Kind.String); writer.Put(Kind.String); writer.Write(libraryId);
                }
                else { writer.Put(Record.ClassWithId); writer.Write(firstEntry + i); writer.Write(firstEntry); }
                writer.Put(Record.String); writer.Write(id++); writer.Write(items[i].Key);
                writer.Put(Record.String); writer.Write(id++); writer.Write(items[i].Value);
            }
            writer.Put(Record.End);
        });
        if (bytes.Length > Longest) throw new IOException($"The save has grown to {bytes.Length} bytes");
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(ChecksumAt), Checksum(bytes));
        return bytes;
    }

    static byte[] Written(Action<Writer> write)
    {
        var stream = new MemoryStream();
        using (var writer = new Writer(stream)) write(writer);
        return stream.ToArray();
    }

    sealed class Writer(Stream stream) : BinaryWriter(stream, Encoding.UTF8)
    {
        public void Put(Record record) => Write((byte)record);
        public void Put(Kind kind) => Write((byte)kind);
        public void Refer(int id) { Put(Record.Reference); Write(id); }
    }

    /// Never a small positive number, as a true change counter is.
    static int Checksum(ReadOnlySpan<byte> bytes)
    {
        uint sum = Add(Add(uint.MaxValue, bytes[..ChecksumAt]), bytes[(ChecksumAt + sizeof(int))..]);
        return (int)sum | int.MinValue;

        static uint Add(uint sum, ReadOnlySpan<byte> bytes)
        {
            for (; bytes.Length >= sizeof(ulong); bytes = bytes[sizeof(ulong)..]) sum = BitOperations.Crc32C(sum, BinaryPrimitives.ReadUInt64LittleEndian(bytes));
            foreach (byte one in bytes) sum = BitOperations.Crc32C(sum, one);
            return sum;
        }
    }

    /// False when anything in it was changed since it was written.
    public static bool IsWhole(ReadOnlySpan<byte> bytes) =>
        !bytes.StartsWith(head) || bytes.Length >= ChecksumAt + sizeof(int) && BinaryPrimitives.ReadInt32LittleEndian(bytes[ChecksumAt..]) == Checksum(bytes);

    /// Builds nothing but these entries out of bytes that anybody may have made. Throws for any other graph.
    public static DataState Read(byte[] bytes)
    {
        if (bytes.Length > Longest) throw new SerializationException("It is too long");
        if (NrbfDecoder.Decode(new MemoryStream(bytes)) is not ClassRecord root || root.TypeName.FullName != nameof(DataState))
            throw new SerializationException("It holds something else");
        var state = new DataState();
        if (root.GetClassRecord(nameof(DataState.items)) is not { } items) return state;
        int size = items.GetInt32("_size");
        if (items.GetInt32("_version") < 0 && !bytes.AsSpan().StartsWith(head)) throw new SerializationException("Its beginning was changed");
        if (items.GetArrayRecord("_items") is not SZArrayRecord<SerializationRecord> row || size < 0 || size > row.Length || row.Length > bytes.Length)
            throw new SerializationException("Its list is broken");
        foreach (var record in row.GetArray().AsSpan(0, size))
            if (record is ClassRecord item && item.TypeName.FullName == entry && item.GetString(key) is { } name)
                state.items.Add(new(name, item.GetString(value) ?? ""));
            else throw new SerializationException("An entry is broken");
        return state;
    }
}
