using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// Behind a border's bar the land ends. Whoever still has his foot down is slowed softly, his trailers with him: he rolls
/// through below the open bar at a walking pace instead of running into a wall that nobody sees.
public sealed class BorderBrake : Component
{
    const float reach = 110, softly = 4.5f, walks = 1.6f; // metres, m/s², m/s

    /// Metres ahead of this place, and across it.
    public required float bar { get; init; }
    public required float middle { get; init; }
    public required float half { get; init; }

    protected override void OnPhysics()
    {
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { Body.IsKinematic: false } truck) return;
        var at = Thing.ToLocal(truck.Thing.WorldPosition);
        float left = bar - at.Z - truck.Bounds.Max.Z, speed = Vector3.Dot(truck.Body.Velocity, Thing.Forward);
        if (left > reach || left < -bar || Math.Abs(at.X - middle) > half || Vector3.Dot(truck.Thing.Forward, Thing.Forward) < .5f) return;
        float allowed = walks + MathF.Sqrt(2 * softly * Math.Max(0, left));
        truck.RollGuard.Pace = allowed;
        if (speed <= allowed) return;
        for (var part = truck; part != null; part = part.Hitch?.Trailer?.Vehicle) part.Body.Velocity *= allowed / speed;
    }
}
