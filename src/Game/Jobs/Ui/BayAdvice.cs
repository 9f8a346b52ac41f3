using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// What somebody does now to get his trailer into its bay, and who steers. Nothing about that: there is something better to say.
readonly record struct BayAdvice(ParkingStage Stage, Words Does, Words Steers)
{
    const float past = 12, heldNear = 26; // metres beyond a bay from which a trailer can be backed in, and in any case be led
    const float rolls = .3f, reacts = 1, over = 5; // m/s, seconds, metres
    const float across = -.3f; // cosine

    /// As long as the truck leads him, how his trailer stands says nothing.
    public static BayAdvice Now => Zone is not { Stage.Now: not ParkingStage.Idle and var stage } zone || IsLedOn || IsLed && stage is ParkingStage.Inside or ParkingStage.Aligned ? OnWay(WayIn) : stage switch
    {
        ParkingStage.WrongWay => new(stage, J.Turn, J.BackIn),
        ParkingStage.Inside => new(stage, Says(zone.Fault), zone.Fault is ParkingFault.Left or ParkingFault.Right ? J.Again : ""),
        _ => new(stage, J.Hold, ""),
    };

    static BayAdvice OnWay(Words does) => new(ParkingStage.Idle, does, does == J.Turn ? J.BackIn : Steering);

    static TrailerParkingZone? Zone => TrailerParkingZone.Instance;
    static RoadNavigator? Map => RoadNavigator.Instance;

    /// He learns that he may steer, and how.
    static Words Steering => Map is { Backing.IsHis: true } ? ParksHimself ? J.Line : J.Own : IsLedOn || IsLed || CanBeLed || Map is { IsPastSpot: true } ? ParksHimself ? J.Line : J.Steers : "";

    static bool ParksHimself => Driver.Instance is { Help: DrivingHelp.Steady };

    /// To where he only has to back up. Who stopped before that would stand crooked in his bay.
    static bool IsLedOn => Map is { LeadsPast: true };

    /// The truck steers, and isn't there yet: how the trailer stands on its way in says nothing.
    static bool IsLed
    {
        get
        {
            const float there = .5f; // metres
            return Map is { IsBacking: true } && Zone is { } bay && (bay.currentTrailer is not { } trailer || bay.Thing.ToLocal(trailer.parkingPivot.WorldPosition).Z > there);
        }
    }

    /// Also who steers now reads that he needn't.
    static bool CanBeLed => Map is { CanBackIn: true };

    /// Until there is a line on the ground he only knows that he has to get past his bay.
    public static Words Onward => Map is { HaltsIn: > -over } ? J.ToHalt : J.PastIt;

    /// For somebody whose trailer isn't in it yet.
    static Words WayIn
    {
        get
        {
            if (IsLedOn) return Onward;
            if (IsLed && Map is { HasToDriveOn: true }) return J.Again;
            if (IsLed || CanBeLed || VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck || Zone is not { } bay) return J.BackIn;
            if (Map is { HaltsIn: { } left, IsPastSpot: false, Backing.HasBegun: false } && left > -over)
            {
                if (left > reacts * truck.SignedSpeed) return J.ToHalt;
                if (truck.SignedSpeed > rolls) return J.Stop;
            }
            else if (Vector3.Dot(bay.Thing.WorldPosition - truck.Thing.WorldPosition, truck.Thing.Forward) > -(IsHeldNear(truck) ? heldNear : past)) return J.PastIt;
            return truck is { Speed: < rolls, RollGuard.IsActive: true, Powertrain.Transmission.Gear: < 0 } ? J.Again // he is led no farther, and stands beside it
                : Vector3.Dot(bay.Thing.Forward, truck.Thing.Forward) < across ? J.Turn : J.BackIn; // nobody gets in from its closed end
        }
    }

    /// Who backs up so soon is held, and sent forward; or he wouldn't get in.
    static bool IsHeldNear(VehicleController truck) =>
        truck.Powertrain is { Transmission.Gear: >= 0 } && Map is { IsPastSpot: false, IsBlocked: false } && Driver.Instance is { Help: not DrivingHelp.None };

    /// To somebody whose trailer is nearly there.
    static Words Says(ParkingFault fault) => fault switch
    {
        ParkingFault.Askew => J.Straighten, ParkingFault.Left => J.TooLeft, ParkingFault.Right => J.TooRight, ParkingFault.Behind => J.TooDeep, _ => J.NotYet,
    };
}
