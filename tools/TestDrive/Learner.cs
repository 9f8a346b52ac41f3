using Roadmirth.Game.Drive;

namespace Roadmirth.TestDrive;

/// The hands of somebody who steers himself for the first time, and goes where his GPS leads. In yards he lets his truck do it, as long as it does;
/// who rests does so in every second bend, too.
public sealed class Learner(VehicleController truck, Chance chance) : Component
{
    const float bends = 4, straight = 1, looks = 1.2f, soon = .2f; // degrees by which his lane leads aside in so many seconds: he presses, and lets go; seconds
    const float there = 28, lost = 25, beforeNose = 14; // metres; degrees, metres: in a yard
    const float patience = 2, backs = 5, reads = 20; // seconds
    readonly LateHand fingers = new(chance);
    readonly Verge verge = new(truck);
    float strays, stands, turns, asked;
    int side, into, stuck, turned, bend, met;

    public int Key => fingers.Key;
    public bool Rests { private get; init; }
    /// He can't get on, and has read that he has to back up.
    public bool BacksUp { get; private set; }

    protected override void OnStart() => Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = DrivingHelp.Light;

    protected override void OnUpdate()
    {
        if (RoadNavigator.Instance is not { KnowsRoads: true } map || !map.FindPlayer(out var here, out float heading)) return;
        float step = Clock.Delta;
        heading += soon * truck.Body.AngularVelocity.Y;
        if (!map.IsInYard) verge.Advance(step);
        stands = truck.Speed < .3f && (BacksUp || truck.RollGuard.Waits is WaitFor.Edge or WaitFor.None) ? stands + step : 0;
        if (!BacksUp && stands > patience) (BacksUp, turns, stuck) = (true, backs, stuck + 1);
        else if (BacksUp && (turns -= step) < 0) (BacksUp, stands) = (false, 0);
        asked += step;
        if (Hints.MayTurnAround && asked > reads && map.IsOpenRoad(truck.Thing.WorldPosition) && VehicleRecoveryManager.Instance!.TurnAround()) (asked, turned) = (0, turned + 1);
        fingers.Want(BacksUp ? 0 : TurnsOff(map) ? side : map.IsInYard ? InYard(map, here, heading, step) : OnRoad(map, heading), step);
    }

    /// He holds the key for it until he looks down the new street.
    bool TurnsOff(RoadNavigator map)
    {
        if (map is { Asks: { } way, AsksIn: < there }) (side, into) = (way == TurnWay.Left ? -1 : 1, map.TurnsInto);
        if (map.TurnsInto != into && !map.IsTurning) side = 0;
        return side != 0;
    }

    int OnRoad(RoadNavigator map, float heading)
    {
        if (map.Bend != 0 && map.Bend != bend) met++;
        bend = map.Bend;
        if (Rests && bend != 0 && met % 2 == 0) return 0;
        if (map.Along(truck.Thing.WorldPosition, Math.Max(8, truck.Speed * looks)) is not { } lane) return 0;
        return Towards(Bearing.Turn(heading, Bearing.Of(lane.Plan())), bends);
    }

    int InYard(RoadNavigator map, Vector2 here, float heading, float step)
    {
        var ahead = map.Line.FirstOrDefault(at => Vector2.Distance(at, here) > beforeNose);
        float aside = ahead == default ? 0 : Bearing.Turn(heading, Bearing.Of(ahead - here));
        strays = MathF.Abs(aside) * 180 / MathF.PI > lost && truck.Steering.Angle * aside <= 0 ? strays + step : 0;
        return fingers.Key != 0 || strays > patience ? Towards(aside, lost) : 0;
    }

    int Towards(float radians, float least)
    {
        float aside = radians * 180 / MathF.PI;
        return MathF.Abs(aside) > least ? MathF.Sign(aside) : aside * fingers.Key > straight ? fingers.Key : 0;
    }

    public override string ToString() => $"off the road {verge.Times} times, {verge.Seconds:0} s; stuck {stuck} times, turned round {turned} times, learnt {RoadNavigator.Instance?.Practice.Bends}{string.Concat(verge.Places.Select(static at => $"\n    off at {at.X:0}, {at.Z:0}"))}";
}
