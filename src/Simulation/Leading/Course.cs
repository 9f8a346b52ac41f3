using Roadmirth.World;

namespace Roadmirth.Simulation;

/// A line that somebody's front axle follows: on the plan, with a point for each metre.
sealed class Course(Vector2[] line, int near = 0)
{
    const float looksAhead = 3, perSpeed = .5f; // m, s
    const float sideways = 2, brakes = 1;       // m/s²
    const int piece = 4;                        // metres

    public Vector2[] Line => line;
    /// Where he is on it.
    public int Near { get; private set; } = near;

    /// Between his front wheels, on the plan.
    public Vector2 Front { get; private set; }

    /// He is still on it, and not yet so near its end.
    public bool Holds(Vector2 front, float beside, int end)
    {
        Front = front;
        while (Near < line.Length - 1 && Vector2.DistanceSquared(line[Near + 1], front) <= Vector2.DistanceSquared(line[Near], front)) Near++;
        return Near < line.Length - end && Vector2.Distance(line[Near], front) < beside;
    }

    public void Deconstruct(out Vector2[] line, out int near) => (line, near) = (Line, Near);

    /// Metres that a place is to the right of where he is on it.
    public float Right(Vector2 place) => Vector2.Dot(place - line[Near], Bearing.Right(Bearing.Of(line[Near + 1] - line[Near])));

    /// How far the front wheels have to point to the right, in radians.
    public float Turn(VehicleController truck, Vector2 front, float heading) =>
        Bearing.Turn(heading, Bearing.Of(line[Math.Min(line.Length - 1, Near + (int)(looksAhead + perSpeed * truck.Speed))] - front));

    /// Its next metres lead that near past a place.
    public bool Passes(Vector2 place, float beside, int metres)
    {
        for (int i = Near; i < Math.Min(line.Length, Near + metres); i++) if (Vector2.DistanceSquared(line[i], place) < beside * beside) return true;
        return false;
    }

    /// Metres a second that its next corners bear, up to so many.
    public float Pace(float most)
    {
        float pace = most;
        for (int i = Near; i + 2 * piece < line.Length && i - Near < most * most / (2 * brakes); i += piece)
        {
            float turn = MathF.Abs(Bearing.Turn(Bearing.Of(line[i + piece] - line[i]), Bearing.Of(line[i + 2 * piece] - line[i + piece])));
            pace = MathF.Min(pace, MathF.Sqrt(sideways * piece / MathF.Max(turn, .001f) + 2 * brakes * (i - Near)));
        }
        return pace;
    }
}
