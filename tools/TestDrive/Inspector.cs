namespace Roadmirth.TestDrive;

/// Rides along and notes the first thing that should never happen to a careful driver: wheels beside the road, a scrape, a rig
/// that leans, is thrown about or gets stuck.
sealed class Inspector(Rig rig) : Component
{
    const float mostLean = 12, shaken = .8f, patience = 25; // degrees, g, seconds
    const float leastBeside = 1.2f; // metres, all wheels together

    float rise, beside, waited, driven;

    /// Metres after which he begins to look: until then the trailer falls into line.
    public float From { get; init; }

    /// He may cut a corner over grass.
    public bool MindsGrass { get; init; } = true;

    public string? Fault { get; private set; }

    protected override void OnCreated()
    {
        foreach (var vehicle in rig.All) vehicle.Crashed.Listen(this, hit => Note($"{hit.Own.Thing.Path} hits {hit.Other.Thing.Name} {hit.Tag.Name}"));
    }

    protected override void OnPhysics()
    {
        float seconds = Clock.PhysicsDelta;
        waited = rig.Truck.Speed < .3f ? waited + seconds : 0;
        if (waited > patience) Note("stuck");
        float now = rig.Truck.Body.Velocity.Y, blow = Math.Abs(now - rise) / seconds / 9.81f;
        rise = now;
        if ((driven += rig.Truck.Speed * seconds) < From) return;
        foreach (var vehicle in rig.All)
        {
            float lean = MathF.Asin(Vector3.Transform(Vector3.UnitX, vehicle.Body.Rotation).Y) * 180 / MathF.PI;
            if (Math.Abs(lean) > mostLean) Note($"{vehicle.Thing.Name} leans");
            foreach (var wheel in vehicle.Wheels)
                if (MindsGrass && wheel.Radius > .1f && wheel.IsGrounded && wheel.Ground != Surfaces.Road && wheel.Ground != Surfaces.DirtRoad && (beside += vehicle.Speed * seconds) > leastBeside)
                    Note($"{(wheel.Side < 0 ? "left" : "right")} wheels of {vehicle.Thing.Name} on {wheel.Ground.Name}");
        }
        if (blow > shaken) Note($"thrown up or down with {blow:0.0} g");
    }

    void Note(string what) { if (driven >= From || waited > patience) Fault ??= $"{what} at {rig.Position.X:0}, {rig.Position.Z:0}"; }
}
