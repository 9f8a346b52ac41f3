namespace Roadmirth.Game.Cab;

/// A pair of doors that swing apart and together. Only the control that fits them is shown, once they have had time to move;
/// pressed again before, they turn back.
public sealed class DoorHandler(ModelView model, string doorL, string doorR) : Component
{
    const float closes = 1; // seconds

    readonly int left = model.Model.Joint(doorL), right = model.Model.Joint(doorR);
    float now, from, since = 99;
    double shownAt;

    /// Degrees.
    public float openWidth { get; init; } = 50;
    public float closeWidth { get; init; } = 50;
    /// Seconds.
    public float DoorOpenSpeed { get; init; } = 1;
    /// Or on their way there.
    public bool isOpened { get; private set; }
    /// The control may be seen.
    public bool IsReady => Clock.RealNow >= shownAt;
    public Signal<bool> Turned { get; } = new();

    protected override void OnCreated() => Turn(now = closeWidth);

    public void ToggleDoor()
    {
        if (left < 0 || right < 0) return;
        isOpened = !isOpened;
        (from, since, shownAt) = (now, 0, Clock.RealNow + DoorOpenSpeed);
        Turned.Send(isOpened);
    }

    protected override void OnUpdate()
    {
        float lasts = Math.Max(.01f, isOpened ? DoorOpenSpeed : closes);
        if (since > lasts) return;
        since += Clock.Delta;
        Turn(now = float.Lerp(from, isOpened ? openWidth : closeWidth, Ease.OutQuad(Math.Min(1, since / lasts))));
    }

    void Turn(float degrees)
    {
        if (left < 0 || right < 0) return;
        model.Poses[left] = model.Model.Joints[left].Pose(degrees * Deg);
        model.Poses[right] = model.Model.Joints[right].Pose(-degrees * Deg);
    }
}
