namespace Roadmirth.TestDrive;

/// A region with nobody on its roads, and a driver who only holds W or S and leaves the wheel to his truck.
sealed class EmptyRegion : IDisposable
{
    public const float Step = .02f; // seconds
    const float mostOff = 1.5f, mostAskew = 10, pivot = 6.2f; // metres, degrees: as a bay of medium difficulty has it; from a trailer's end
    const float neat = .8f, straight = 7, folded = 30; // the same for who looks at it, and his truck's degrees

    public Track Track { get; } = new(cells: 0);
    public Region Region { get; }
    public RoadNetwork Roads { get; }
    /// From its own frame to the plan.
    public Vector3 Shift { get; }

    public EmptyRegion(RegionRecord record)
    {
        (Region, Shift) = (new(record, RegionUse.Driven), record.Placement.WorldPosition.At);
        Track.Game.Add(Region.NewThing());
        Roads = new([Region.Layout]);
    }

    /// A trailer that waits on its feet.
    public Thing Park(string trailer, TrailerSpot spot)
    {
        var turn = Turns.Of(0, (float)spot.Heading);
        var waiting = VehicleFactory.BuildTrailer(Content.Get<TrailerData>(trailer)!, Layers.Trailer);
        (waiting.Position, waiting.Rotation) = (spot.Middle + Vector3.Transform(new(0, .1f, pivot), turn), turn);
        Track.Game.Add(waiting);
        return waiting;
    }

    /// Forwards or backwards for one step. `key` is what he steers; without a pedal he comes to rest.
    public void Hold(Rig rig, LeadingHand hand, int way, Func<int, bool>? route, float key = 0, float pedal = 1)
    {
        var truck = rig.Truck;
        truck.Powertrain!.Transmission.Direction = way;
        truck.Input.State = truck.Input.State with { Throttle = pedal * (way > 0 ? 1 : Math.Clamp((Pedals.Backs + truck.SignedSpeed) * 2.5f, 0, 1)), Brakes = 1 - pedal };
        truck.Input.Steering = hand.Lead(truck, truck.Thing.WorldPosition + Shift, key, Step, route);
        Track.Step(Step);
    }

    /// How a trailer stands in its bay, where that isn't good enough, or where it doesn't look good.
    public static string? Misses(Rig rig, TrailerSpot spot, bool isNeat = false)
    {
        var trailer = rig.Trailer!;
        var at = trailer.Thing.ToWorld(new(0, 0, trailer.Bounds.Min.Z + pivot));
        float off = Vector2.Distance(at.Plan(), spot.Middle.Plan()), askew = MathF.Abs(Bearing.Turn(Bearing.Of(trailer.Thing.Forward.Plan()), (float)spot.Heading * MathF.PI / 180)) * 180 / MathF.PI;
        float truck = MathF.Abs(rig.Hitch.Joint?.Yaw ?? 0);
        return off > (isNeat ? neat : mostOff) || askew > (isNeat ? straight : mostAskew) || isNeat && truck > folded ? string.Create(System.Globalization.CultureInfo.InvariantCulture, $"parks {off:0.0} m off and {askew:0} degrees askew, its truck {truck:0}") : null;
    }

    public void Dispose() => Track.Dispose();
}
