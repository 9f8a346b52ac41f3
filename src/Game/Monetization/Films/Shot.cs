namespace Roadmirth.Game.Monetization;

/// One picture of a film, from cut to cut. The truck is at a place on its way and drives on; the eye stands beside that way,
/// or moves along it. All lengths are metres, and metres a second.
public sealed record Shot(float Seconds, double Truck, float Pace, double Eye, float Aside, float Up, float EyePace = 0)
{
    /// Degrees at its beginning and at its end.
    public (float From, float To) Lens { get; init; } = (34, 34);
    /// What it looks at, seen from the truck: up, and ahead.
    public (float Up, float Ahead) Middle { get; init; } = (2.2f, -3);
    /// Metres by which the eye rises.
    public float Rise { get; init; }
    /// Looks at this place on the way, so many metres beside it, and lets the truck pass.
    public double? LooksAt { get; init; }
    public float Beside { get; init; }

    /// The truck comes from afar, and the cut falls as it is there.
    public static Shot Pass(double eye, float aside, float up, float seconds = 7.5f, float pace = 12) => new(seconds, eye - 9 - pace * seconds, pace, eye, aside, up) { Lens = (15, 37) };

    public double TruckAt(float time) => Truck + Pace * time;

    public (Vector3 At, Quaternion Turn, float Lens) EyeAt(Film film, float time)
    {
        float share = Math.Clamp(time / Seconds, 0, 1);
        var eye = Aslant(film, Eye + EyePace * time, Aside) + Vector3.UnitY * (Up + Rise * share);
        var (_, way) = film.Place(LooksAt ?? TruckAt(time));
        var target = Aslant(film, LooksAt ?? TruckAt(time), Beside) + Vector3.Transform(new(0, 0, Middle.Ahead), way) + Vector3.UnitY * Middle.Up;
        return (eye, Turns.Looking(target - eye), float.Lerp(Lens.From, Lens.To, share));
    }

    /// Beside the way, on its level.
    static Vector3 Aslant(Film film, double metres, float aside)
    {
        var (at, turn) = film.Place(metres);
        return at + Vector3.Normalize(Vector3.Transform(Vector3.UnitX, turn) with { Y = 0 }) * aside;
    }
}
