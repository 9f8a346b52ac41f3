namespace Roadmirth.World;

/// A place that traffic may only enter when it can leave it again: junction, one-lane stretch, level crossing.
public sealed class ConflictArea
{
    public required int Id { get; init; }
    /// The junction's or crossing's id, or the road's with " one lane".
    public required string Name { get; init; }
    /// The ways through, by slot.
    public required int[] Links { get; init; }
    /// 0 goes first, higher ranks give way.
    public required int[] Rank { get; init; }
    /// Signal group of each slot.
    public required int[] Group { get; init; }
    /// Where slot a runs through the lane of slot b; empty when From > To.
    public required (float From, float To)[,] Overlap { get; init; }
    public required Vector2 Centre { get; init; }
    public required float Radius { get; init; }
    public required Lights Lights { get; init; }

    public bool HasLights => Lights.Groups > 0;
    public bool Conflicts(int a, int b) => Overlap[a, b].From <= Overlap[a, b].To;
}

/// Times of signals in seconds. Where groups take turns, one has its green time, then all wait until nobody is inside.
public readonly record struct Lights(int Groups, float Green, float Yellow, float Clear, bool TakesTurns = false);
