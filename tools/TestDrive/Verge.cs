namespace Roadmirth.TestDrive;

/// How often and how long a truck has a wheel beside the road.
sealed class Verge(VehicleController truck)
{
    const float touches = .4f; // seconds that count
    float grass;

    public int Times => Places.Count;
    /// Where he got off it, in the world.
    public List<Vector3> Places { get; } = [];
    public float Seconds { get; private set; }

    public void Forget() => grass = 0;

    public void Advance(float step)
    {
        bool wasOff = grass > touches;
        grass = truck.Wheels.Any(static wheel => wheel is { IsGrounded: true, Radius: > .1f } && wheel.Ground != Surfaces.Road && wheel.Ground != Surfaces.DirtRoad) ? grass + step : 0;
        if (grass <= touches) return;
        Seconds += step;
        if (!wasOff) Places.Add(truck.Thing.WorldPosition);
    }
}
