namespace Roadmirth.Simulation;

/// One ray for each wheel finds what it stands on.
sealed class WheelRays
{
    readonly VehicleController vehicle;
    readonly Func<Collider, bool> carries;

    public WheelRays(VehicleController vehicle) => (this.vehicle, carries) = (vehicle, Carries);

    public void Cast(in BodyMotion motion, float seconds)
    {
        const float above = .6f, below = .3f;
        foreach (var wheel in vehicle.Wheels)
        {
            Footing footing = default;
            float length = above + wheel.Radius + below;
            if (vehicle.Wheels.Stands(wheel) && vehicle.Game.Physics.Ray(motion.At(wheel.Hub) + motion.Up * above, -motion.Up, length, out var hit, counts: carries)
                && Vector3.Dot(hit.Normal, motion.Up) > .3f)
                footing = new() { Is = true, Point = hit.Point, Normal = hit.Normal, Tag = hit.Tag, Speed = hit.Body?.VelocityAt(hit.Point) ?? default };
            wheel.Stand(footing, seconds);
        }
    }

    /// Light things are run over, not climbed: standing on one, a wheel would shoot it away.
    bool Carries(Collider ground) => ground.Tag != World.Tags.Wall && (ground.Body is not { } other
        || other != vehicle.Body && (other.IsKinematic || other.Mass > 1000) && other != vehicle.Hitch?.Trailer?.Vehicle.Body && other != vehicle.Kingpin?.Hitch?.Vehicle.Body);
}
