using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// Behind a border's bar the land ends. Whoever still has his foot down is slowed softly, his trailers with him: he rolls
/// through below the open bar at a walking pace instead of running into a wall that nobody sees. If the next region isn't
/// there yet, he stands before that wall.
public sealed class BorderBrake : Component
{
    const float reach = 110, softly = 4.5f, walks = 1.6f; // metres, m/s², m/s

    /// Metres ahead of this place, and across it.
    public required float bar { get; init; }
    public required float end { get; init; }
    public required float middle { get; init; }
    public required float half { get; init; }

    protected override void OnPhysics()
    {
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { Body.IsKinematic: false } truck) return;
        var at = Thing.ToLocal(truck.Thing.WorldPosition);
        float nose = at.Z + truck.Bounds.Max.Z, left = bar - nose, speed = Vector3.Dot(truck.Body.Velocity, Thing.Forward);
        if (left > reach || at.Z > end || Math.Abs(at.X - middle) > half + truck.Bounds.Max.X || Vector3.Dot(truck.Thing.Forward, Thing.Forward) < .5f) return;
        float allowed = Math.Min(walks + Within(left), Within(end - nose));
        truck.RollGuard.Pace = allowed;
        if (speed <= allowed) return;
        for (var part = truck; part != null; part = part.Hitch?.Trailer?.Vehicle) part.Body.Velocity *= allowed / speed;
    }

    /// The speed from which it comes to rest in so many metres.
    static float Within(float metres) => MathF.Sqrt(2 * softly * Math.Max(0, metres));
}
