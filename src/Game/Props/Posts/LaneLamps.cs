namespace Roadmirth.Game.Props;

/// Red while a lane's bar is down, green while it is up.
public sealed class LaneLamps : Component
{
    bool? shown;

    public required CheckpostSystem bar { get => field.IfAlive!; init; }
    public required Group<ModelView> lamps { get; init; }

    protected override void OnUpdate()
    {
        if (bar is not { } system || system.IsOpen == shown) return;
        shown = system.IsOpen;
        foreach (var lamp in lamps)
        {
            lamp.Show("RedLightOn", !system.IsOpen);
            lamp.Show("GreenLightOn", system.IsOpen);
        }
    }
}
