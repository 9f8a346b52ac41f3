using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// Much memory for a moment of work: `using var places = new Scratch&lt;Vector3>(count);`. It goes back at once, where arrays
/// would wait for the collector. What nobody touches costs nothing.
public readonly unsafe ref struct Scratch<T>(int count) where T : unmanaged
{
    readonly T* first = (T*)NativeMemory.AllocZeroed((nuint)count, (nuint)sizeof(T));

    public Span<T> All => new(first, count);

    public void Dispose() => NativeMemory.Free(first);
}
