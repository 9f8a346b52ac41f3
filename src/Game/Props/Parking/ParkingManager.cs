/*
 * Decides when a trailer counts as parked: both ends of the bay must stay covered for two seconds.
 * Two ParkingTriggers write t1 and t2, and ParkingManager reads them each update, starts or
 * cancels the wait and paints the bay. When the wait runs out, OnTrailerParked is sent, and the
 * bay then stays as it is until it is enabled again.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// A bay that shows by its colour whether a trailer stands in it, from one end to the other.
public sealed class ParkingManager : Component
{
    const float holds = 2; // seconds
    static readonly Vector3 free = new Color(0xF3EAD8).AsVector(), taken = new Color(0x57C26B).AsVector();
    Routine hold;

    public required ModelView ParkingRenderer { get => field.IfAlive!; init; }
    public Vector3 defaultColor { get; init; } = free;
    public Vector3 parkedColor { get; init; } = taken;
    public bool t1 { get; set; }
    public bool t2 { get; set; }
    public bool isParkTriggered { get; private set; }
    public bool isParked { get; private set; }
    public Signal OnTrailerParked { get; } = new();

    protected override void OnEnabled()
    {
        CancelPark();
        t1 = t2 = isParked = false;
        Paint(defaultColor, 0);
    }

    protected override void OnUpdate()
    {
        if (isParked) return;
        bool isIn = t1 && t2;
        // One end left free for a single update is enough to start the two seconds over.
        if (!isIn) CancelPark();
        else if (!isParkTriggered) hold = Hold();
        Paint(isIn ? parkedColor : defaultColor, isIn ? .5f : 0);
    }

    /// <summary>
    /// The flag is set before the first wait, so the next update doesn't start a second hold.
    /// </summary>
    async Routine Hold()
    {
        isParkTriggered = true;
        await Seconds(holds);
        isParked = true;
        Game.Log.Info("trailer Parked");
        OnTrailerParked.Send();
    }

    public void CancelPark()
    {
        hold.Stop();
        isParkTriggered = false;
    }

    void Paint(Vector3 colour, float glow)
    {
        if (ParkingRenderer is { } view) view[Slot.Paint] = new(colour, .1f, Glow: glow);
    }
}

/// One end of a bay.
public sealed class ParkingTrigger : Component
{
    public required int tNum { get; init; }
    public required ParkingManager parkingManager { get => field.IfAlive!; init; }

    /// <summary>
    /// Told again while the trailer stays, so the flags that OnEnabled clears come back under a
    /// trailer that stands there already.
    /// </summary>
    protected override void OnStay(Collider other) { if (other.Tag == VehicleFactory.Trailer) Tell(true); }
    protected override void OnExit(Collider other) { if (other.Tag == VehicleFactory.Trailer) Tell(false); }

    void Tell(bool isIn)
    {
        if (parkingManager is not { } spot) return;
        if (tNum == 1) spot.t1 = isIn;
        if (tNum == 2) spot.t2 = isIn;
    }
}
