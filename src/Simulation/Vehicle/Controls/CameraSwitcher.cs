namespace Roadmirth.Simulation;

/// The cameras of a vehicle, one of them active at a time. Some are inside the cab: sounds and rain want to know.
public sealed class CameraSwitcher : Component
{
    public required VehicleController Vehicle { get; init; }
    /// The objects that carry the cameras, in the order in which they take turns.
    public Group<Thing> Cameras { get; } = new();
    /// The active one is marked as a CabCamera.
    public bool IsInside { get; private set; }
    /// Told at every switch.
    public Signal<bool> InsideChanged { get; } = new();

    public int Index { get; private set; } = -1;

    /// Nothing happens without such a camera.
    public void Show(int index)
    {
        int at = 0;
        Thing? chosen = null;
        foreach (var camera in Cameras) if (at++ == index) chosen = camera;
        if (chosen is null) return;
        foreach (var camera in Cameras) camera.Active = camera == chosen;
        Index = index;
        IsInside = chosen.Get<CabCamera>() is { IsInside: true };
        Vehicle.HasCameraInside.Now = IsInside;
        InsideChanged.Send(IsInside);
    }

    public void Next() => Show(Cameras.Count == 0 ? -1 : (Index + 1) % Cameras.Count);

    protected override void OnStart() { if (Index < 0) Show(0); }
}

/// Marks a camera that looks from inside the cab.
public sealed class CabCamera : Component
{
    public bool IsInside { get; set; } = true;
}
