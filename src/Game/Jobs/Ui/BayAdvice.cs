using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// What somebody does now to get his trailer into its bay, and who steers. Nothing about that: there is something better to say.
readonly record struct BayAdvice(ParkingStage Stage, Words Does, Words Steers)
{
    /// As long as the truck leads him, how his trailer stands says nothing.
    public static BayAdvice Now => Zone is not { Stage.Now: not ParkingStage.Idle and var stage } zone || Map is { LeadsPast: true } && !IsTooDeep(zone) || IsLed && stage is ParkingStage.Inside or ParkingStage.Aligned ? OnWay(WayIn) : stage switch
    {
        ParkingStage.WrongWay => new(stage, J.Turn, J.BackIn),
        ParkingStage.Inside => new(stage, Says(zone.Fault), zone.Fault is ParkingFault.Left or ParkingFault.Right ? J.Again : ""),
        _ => new(stage, J.Hold, ""),
    };

    /// He has backed up too far, and only has to pull forward into it again.
    static bool IsTooDeep(TrailerParkingZone zone) => Map is { ByHand.HasBegun: true } && (zone.Stage.Now == ParkingStage.Aligned || zone.Fault == ParkingFault.Behind);

    static BayAdvice OnWay(Words does) => new(ParkingStage.Idle, does, does == J.Turn ? J.BackIn : Steering);

    static TrailerParkingZone? Zone => TrailerParkingZone.Instance;
    static RoadNavigator? Map => RoadNavigator.Instance;

    /// He learns that he may steer, and how. Also who steers now reads that he needn't.
    static Words Steering => Map is { ByHand.IsHis: true } ? ParksHimself ? J.Line : J.Own
        : IsLed || Map is { LeadsPast: true } or { CanBackIn: true } or { IsPastSpot: true } ? ParksHimself ? J.Line : J.Steers : "";

    static bool ParksHimself => Driver.Instance is { Help: DrivingHelp.Steady };

    static bool IsLed => Map?.LeadsIn(Left) == true;

    /// Metres, for his trailer.
    static float Left => Zone is { currentTrailer: { } trailer } bay ? bay.Thing.ToLocal(trailer.parkingPivot.WorldPosition).Z : float.MaxValue;

    /// Past his bay.
    public static Words Onward => Says(Map?.Onward ?? BayStep.DriveOn);

    /// For somebody whose trailer isn't in it yet.
    static Words WayIn => Map is { } map && Zone is { } bay && VehicleManager.Instance?.ActiveVehicle?.vc is { } truck ? Says(map.NextInBay(truck, bay.Thing, Left)) : J.BackIn;

    static Words Says(BayStep step) => step switch
    {
        BayStep.DriveOn => J.PastIt, BayStep.ToLine => J.ToHalt, BayStep.Halt => J.Stop, BayStep.Again => J.Again, BayStep.Turn => J.Turn, _ => J.BackIn,
    };

    /// To somebody whose trailer is nearly there.
    static Words Says(ParkingFault fault) => fault switch
    {
        ParkingFault.Askew => J.Straighten, ParkingFault.Left => J.TooLeft, ParkingFault.Right => J.TooRight, ParkingFault.Behind => J.TooDeep, _ => J.NotYet,
    };
}
