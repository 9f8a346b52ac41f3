namespace Roadmirth.Engine;

/// Shares of one, as pictures store them.
public static class Shares
{
    public static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + .5f);
}
