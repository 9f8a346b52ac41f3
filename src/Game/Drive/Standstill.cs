using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Why a truck stays where it is although its driver pushes.
sealed class Standstill(VehicleRecoveryManager recovery)
{
    /// Metres to a trailer that he may stand against.
    public const float Touches = 4;

    readonly List<Hit> found = [];
    (bool IsBack, double At)? shut;

    static Physics Physics => GameHost.Current.Physics;

    public Hint Why(VehicleController truck, bool isBack, bool isBlocked) =>
        HitsTrailer(truck) ? truck.Hitch!.Nearest is var (way, yaw) && Hitch.Reaches(way, yaw) ? Hint.Couple : Hint.Askew
        : !isBack && IsBehindCar(truck) ? Hint.Car
        : HasTriedBoth(isBack) ? Hint.None
        : isBack || isBlocked || IsHeld(truck) ? Hint.Blocked : Hint.NoGrip;

    static bool HitsTrailer(VehicleController truck) =>
        truck is { Powertrain.Transmission.Direction: < 0, Hitch: { IsAttached: false, Nearest: { } pin } } && pin.Way.Length() < Touches;

    /// His own bonnet may hide it. Who drives off is in nobody's way.
    bool IsBehindCar(VehicleController truck)
    {
        const float reach = 1.5f, high = 1.4f, drives = .5f; // metres; m/s
        var (min, max) = truck.Bounds;
        Physics.Overlaps(truck.Thing.ToWorld(new(0, high, max.Z + reach / 2)), new(max.X - min.X, high, reach), truck.Thing.WorldRotation, found, World.Layers.Traffic.Mask);
        return found.Exists(static hit => hit.Body is not { } other || other.Velocity.Length() < drives);
    }

    /// Then the tow service asks.
    bool HasTriedBoth(bool isBack)
    {
        const float justNow = 40; // seconds
        double now = GameHost.Current.Clock.Now;
        bool hasTried = shut is { } before && before.IsBack != isBack && now - before.At < justNow;
        if (hasTried) recovery.OfferHelp();
        else shut = (isBack, now);
        return hasTried;
    }

    /// Something stands against the truck or a trailer; else only the ground keeps them.
    bool IsHeld(VehicleController truck)
    {
        const float reach = .4f, low = .9f; // metres: beyond its sides; kerbs and banks are lower
        List<VehicleController> rig = [truck];
        for (var pin = truck.Hitch?.Trailer; pin != null; pin = pin.Vehicle.Hitch?.Trailer) rig.Add(pin.Vehicle);
        return rig.Exists(part =>
        {
            var (min, max) = part.Bounds;
            min.Y = Math.Max(min.Y, low);
            Physics.Overlaps(part.Thing.ToWorld((min + max) / 2), max - min + new Vector3(reach, 0, reach) * 2, part.Thing.WorldRotation, found, World.Layers.Seen);
            return found.Exists(hit => hit.Body is { } body ? !rig.Exists(own => own.Body == body) : hit.Tag == World.Tags.Wall || hit.Thing.Layer == World.Layers.BoundaryStopper);
        });
    }
}
