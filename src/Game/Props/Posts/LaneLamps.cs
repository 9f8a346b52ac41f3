namespace Roadmirth.Game.Props;

/// Red while a lane's bar is down, green while it is up.
public sealed class LaneLamps : Component
{
    bool? shown;

    public required CheckpostSystem bar { get => field.IfAlive!; init; }
    public required Group<ModelView> lamps { get; init; }
    /// Over the lane's way in, where the roof has some.
    public ModelView? roof { get => field.IfAlive; init; }
    public int metresAside { get; init; }

    protected override void OnUpdate()
    {
        if (bar is not { } system || system.IsOpen == shown) return;
        shown = system.IsOpen;
        foreach (var lamp in lamps) Show(lamp, "", system.IsOpen);
        if (roof is { } above) Show(above, $"_{metresAside}", system.IsOpen);
    }

    static void Show(ModelView lamp, string which, bool isOpen)
    {
        lamp.Show("RedLightOn" + which, !isOpen);
        lamp.Show("GreenLightOn" + which, isOpen);
    }
}
