namespace Roadmirth.Models;

/// One instrument: where it sits on the panel in metres, how far its needle turns (degrees, 0 up, clockwise) and what it counts.
public sealed record Dial(string Name, float X, float Y, float Radius, float From, float To, float Least, float Most,
    float Step, float Label, string Unit, float? Red = null, bool IsRedBelow = false)
{
    /// Its joint in the cab.
    public string Needle { get; } = "needle " + Name;
    public bool IsLarge => Radius > .05f;
    /// With its bright rim, which is painted: so it is round from every distance.
    public float Whole => Radius * 1.125f;

    /// The wheel's rim and his hands hide the small ones above.
    public static readonly Dial[] All =
    [
        new("speed", .092f, .004f, .0720f, -128, 128, 0, 140, 10, 20, "km/h"),
        new("rpm", -.092f, .004f, .0720f, -128, 128, 0, 2500, 100, 500, "rpm × 100", 2100),
        new("fuel", .212f, -.043f, .0360f, -60, 60, 0, 1, .25f, 1, "FUEL", .13f, true),
        new("water", .212f, .046f, .0360f, -60, 60, 40, 120, 20, 80, "WATER °C", 104),
        new("air", -.212f, .046f, .0360f, -60, 60, 0, 12, 3, 12, "AIR bar", 5, true),
        new("oil", -.212f, -.043f, .0360f, -60, 60, 0, 6, 1.5f, 6, "OIL bar", 1, true),
    ];

    /// What the large one counts for whoever thinks in miles.
    public static readonly Dial Miles = All[0] with { Most = 90, Unit = "mph" };

    /// Degrees for a value; needles stop a little beyond the ends.
    public float Angle(float value) => From + (To - From) * Math.Clamp((value - Least) / (Most - Least), -.02f, 1.03f);

    /// For ModelView.Pose(Needle, …).
    public float Pose(float value) => Angle(value) * Deg;
}
