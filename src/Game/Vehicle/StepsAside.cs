namespace Roadmirth.Game.Vehicle;

/// A sign that floats above a trailer shrinks away before it stands between the driver and his truck.
public sealed class StepsAside : Component
{
    const float gone = 1, whole = 6, close = 4; // metres beyond the truck; metres from the eye
    /// Metres from the eye from which on it grows. Farther away nobody could tell what floats there.
    public float Reach { get; init; } = float.MaxValue;

    protected override void OnLateUpdate()
    {
        if (Game.Stage.Eye is not { } eye || VehicleManager.Instance?.ActiveVehicle?.vehicle is not { } truck) return;
        const float grows = 25; // metres
        float away = Vector3.Distance(eye.Thing.WorldPosition, Thing.WorldPosition);
        Thing.Scale = new(Math.Min(Size(away, Vector3.Distance(eye.Thing.WorldPosition, truck.WorldPosition)), Math.Clamp((Reach - away) / grows, .001f, 1)));
    }

    /// By how far sign and truck are from the eye. Never quite 0, which has no way back.
    internal static float Size(float sign, float truck) => Math.Clamp((sign - Math.Max(truck, close) - gone) / (whole - gone), .001f, 1);
}
