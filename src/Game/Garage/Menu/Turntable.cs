namespace Roadmirth.Game.Garage;

/// Turns a truck in the light, once around; then it stands as before.
sealed class Turntable : Component
{
    const float lasts = 8; // seconds
    Quaternion stood;
    float share;

    protected override void OnCreated() => stood = Thing.Rotation;

    protected override void OnUpdate()
    {
        share += Clock.RealDelta / lasts;
        if (share < 1) Thing.Rotation = Turns.Of(0, 360 * Ease.Smooth(share)) * stood;
        else Destroy();
    }

    /// Also when another truck is shown.
    protected override void OnDisabled()
    {
        Thing.Rotation = stood;
        Destroy();
    }
}
