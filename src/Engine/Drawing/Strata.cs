namespace Roadmirth.Engine;

/// How thick the beds of red rock are, from below: hard ones and soft ones by turns. Walls are built by them, and their faces painted.
public static class Strata
{
    /// Metres, after which they come again.
    public const int All = 32;
    public static readonly float[] Thick = [9.5f, 2, 4.5f, 1.5f, 12, 2.5f];
}
