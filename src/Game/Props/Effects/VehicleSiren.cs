namespace Roadmirth.Game.Props;

/// The lights of an emergency vehicle: now the red one, now the blue one.
public sealed class VehicleSiren : Component
{
    float timer;
    bool redActive = true;

    public Thing? redLightMesh { get => field.IfAlive; init; }
    public Thing? blueLightMesh { get => field.IfAlive; init; }
    [Setting]
    public bool isActive { get; set; } = true;
    public float flashInterval { get; init; } = .2f;

    protected override void OnUpdate()
    {
        if (!isActive || (timer += Clock.Delta) < flashInterval) return;
        (timer, redActive) = (0, !redActive);
        redLightMesh?.Active = redActive;
        blueLightMesh?.Active = !redActive;
    }
}
