namespace Roadmirth.Engine.Desktop;

/// Buffers in which shaders look up values.
static class TexelBuffers
{
    /// The most that a size grows by.
    public const int Odd = 0x1800;

    /// How large to make one for so many bytes. Drivers without a graphics card take some sizes, by chance one in 256, for those
    /// of a picture without smaller copies, or with sides that are powers of two, and build every shader that reads it once
    /// more. With these two bits set it is never one of them.
    public static int Size(int bytes) => bytes | Odd;
}
