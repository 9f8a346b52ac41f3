using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The driver's arms, once a picture: as he sees them himself, or as others see him through the windows.
[Order(30)]
public sealed class DriverHands : Component
{
    const float leverMoves = .34f, rests = 9; // seconds

    public required VehicleController vehicle { get; init; }
    public required VehicleEvent gearEvents { get; init; }
    public required VehicleEffects ve { get; init; }
    public required CabinView cab { get; init; }
    public required string truck { get; init; }
    /// As others see him.
    public required DriverFigure figure { get; init; }

    CabinArms arms = null!;
    SeenDriver seen = null!;
    bool wasInCab, wasSeenOutside;
    Vector3 seat;
    Vector2 lever;
    int gear;
    double lastReach;

    /// In the cab.
    public CabinArms Arms => arms;
    public bool InCab => ve.IsPlayerInside;
    /// For the gear lever.
    public bool IsReaching => InCab && arms.Gear.IsComing;

    protected override void OnCreated()
    {
        gearEvents.OnGearShift.Listen(this, OnGearChanged);
        seen = new(figure, truck);
        Sit();
        gear = vehicle.Powertrain?.Transmission.Gear ?? 0;
    }

    protected override void OnEnabled() => wasInCab = wasSeenOutside = false;

    /// The wheel lies elsewhere for who sits elsewhere.
    void Sit()
    {
        seat = cab.Seat;
        arms = new(Rim.Of(truck, seat), CabinArms.Steering, CabinArms.Shifting);
        wasInCab = false;
    }

    void OnGearChanged(int now)
    {
        gear = now;
        // who gathers speed shifts every other second: his hand would hardly be seen on the wheel
        if (InCab && wasInCab && cab.Hands.Enabled && (arms.Gear.Active || Clock.Now - lastReach > rests)) arms.Gear.Request();
    }

    protected override void OnLateUpdate()
    {
        if (InCab) FromInside(Clock.Delta);
        else FromOutside(Clock.Delta);
    }

    void FromInside(float seconds)
    {
        if (seat != cab.Seat) Sit();
        if (!wasInCab)
        {
            arms.Reset(vehicle.Steering.Wheel, seen.LeftWrist, seen.RightWrist, blendIn: wasSeenOutside);
            lever = GearLever.Lean(gear);
        }
        (wasInCab, wasSeenOutside) = (true, false);
        Shift(seconds);
        if (!cab.Hands.Enabled) return;
        arms.Advance(seconds, vehicle.Steering.Wheel);
        if (arms.Gear.Active) lastReach = Clock.Now;
        cab.Hold(arms.Body, arms.Left, arms.Right);
    }

    /// The lever moves under his hand alone. In a bend, when none comes, it stays where it is.
    void Shift(float seconds)
    {
        var gate = GearLever.Lean(gear);
        if (!cab.Hands.Enabled || arms.Gear.phase == CabinGearShiftReach.Phase.Hold) lever += (gate - lever) * Math.Min(1, seconds / leverMoves * 2.2f);
        int joint = cab.Room.Model.Joint("gear lever");
        cab.Room.Poses[joint] = GearLever.Pose(cab.Room.Model.Joints[joint].Pivot, lever);
        arms.Gear.target = GearLever.Hold(lever, seat);
    }

    void FromOutside(float seconds)
    {
        if (!wasSeenOutside) seen.Reset(vehicle.Steering.Wheel);
        (wasInCab, wasSeenOutside) = (false, true);
        seen.Advance(seconds, vehicle.Steering.Wheel, vehicle.Steering.Angle);
    }
}
