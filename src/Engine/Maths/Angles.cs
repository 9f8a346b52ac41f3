namespace Roadmirth.Engine;

/// `45 * Deg`: angles are written in degrees wherever somebody reads them.
public static class Angles
{
    public const float Deg = MathF.PI / 180;
}
