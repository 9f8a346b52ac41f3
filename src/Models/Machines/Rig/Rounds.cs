namespace Roadmirth.Models;

/// First rounds of work for each machine: angles in degrees, seconds for the way there. Moves start and end softly.
public static class Rounds
{
    public record struct Dig(string Name, float Seconds, float Swing, float Boom, float Stick, float Bucket, bool Load = false);

    public static readonly Dig[] Excavator =
    [
        new("reach", 1.8f, 0, -6, 38, -45), new("bite", 1.2f, 0, -13, 26, -42), new("draw in", 1.6f, 0, -12, 6, -30),
        new("scoop", 1.3f, 0, -8, -8, 12, true), new("lift", 1.8f, 0, 24, -10, 24, true), new("swing", 2.3f, -65, 34, 2, 32, true),
        new("dump", 1.8f, -65, 24, 38, -52), new("back", 2.3f, 0, 8, 34, -40),
    ];

    public record struct Carry(string Name, float Seconds, float Arms, float Bucket, bool Load = false);

    public static readonly Carry[] Loader =
    [
        new("into the heap", 0, 0, 0), new("scoop", 2.2f, 4, 40, true), new("carry", 1.5f, 10, 36, true),
        new("lift at the truck", 3, 47, 0, true), new("dump", 2, 48, -92), new("back away", 1.5f, 48, -40), new("down", 3, 0, 0),
    ];

    public record struct Lift(string Name, float Seconds, float Swing, float Boom, float Stick);

    /// At the work spot, above it, above the pick spot, at the pick spot.
    public static readonly Lift[] Grapple =
        [new("work", 1.4f, 25, 0, 7), new("above work", 1.3f, 25, 18, 7), new("above pick", 3.4f, -70, 18, 7), new("pick", 1.4f, -70, 0, 7)];

    public static readonly Lift[] Processor =
        [new("work", 1.4f, 20, 5, 6), new("above work", 1.3f, 20, 20, 6), new("above pick", 3.4f, -70, 20, 6), new("pick", 1.4f, -70, 0, 6)];
}
