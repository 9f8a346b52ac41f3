using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Who holds the throttle behind somebody slow would only wait there. As soon as he gets past before anybody comes he reads the key for
/// it: held, it takes him past as soon as that is free, while a touch may come too late. Where somebody always comes he learns at least that he could.
public sealed class PassSign : Component
{
    const float often = .25f, patient = 1, resigned = 9, stays = 1.5f; // seconds
    const float drives = 4, faster = 1.5f, slow = .9f, loses = 10, near = 150, spreads = 30; // m/s, m/s, share of what is allowed, and km/h that he loses at least; metres, seconds
    const float room = 300, soon = 150, remembers = 1; // metres to a street on the left or his road's end where he begins to read, and where he stops; seconds

    readonly GuideLine line = new();
    readonly List<Vector3> halts = [];
    float since, follows;
    double queued = double.NegativeInfinity, free = double.NegativeInfinity, told = double.NegativeInfinity;

    protected override void OnUpdate()
    {
        if ((since += Clock.Delta) < often) return;
        var truck = VehicleManager.Instance?.ActiveVehicle is { IsOnFoot: false, vc: { Input.ReadsPlayer: true } his } ? his : null;
        bool isHeldUp = truck != null && Driver.Instance is { Help: not (DrivingHelp.None or DrivingHelp.Steady) } && IsHeldUp(truck);
        follows = Math.Max(0, follows + (isHeldUp ? since : -since)); // he follows now closer, now farther
        since = 0;
        if (RoadNavigator.Instance is not { } roads) return;
        if (follows > patient && isHeldUp && roads.CanPass(truck!)) free = Clock.Now;
        if (Clock.Now - free > stays || roads.IsPassing) line.Close();
        else if (!line.IsOpen)
        {
            line.Say(KeyHint.Ask(Words.Of("hint.pass"), Controls.SteerLeft));
            GameUiManager.Instance?.DriverScreen.Sign.Show(line, (int)Voice.News);
        }
        bool isTaught = Hints.IsShown(Hint.Overtake);
        if (isTaught && !roads.MayPass(soon)) Hints.Close(Hint.Overtake);
        if (isTaught || line.IsOpen) told = Clock.Now;
        roads.IsToldToPass = Clock.Now - told < remembers;
        if (follows < resigned || !isHeldUp || !roads.MayPass(room) || !roads.CanPass(truck!, inGap: true)) return;
        follows = 0;
        if (free == double.NegativeInfinity) Hints.Teach(Hint.Overtake);
    }

    /// Somebody drives before him, and not his own load slows him, nor a light or a queue that sets off.
    bool IsHeldUp(VehicleController truck)
    {
        if (truck is { RollGuard.Waits: WaitFor.Queue, Speed: < 1 }) queued = Clock.Now;
        if (!Game.Input[Controls.Accelerate].IsHeld && truck.Cruise is not { IsActive: true } || truck.Speed < drives || Clock.Now - queued < spreads || RoadNavigator.Instance is not { Bend: >= 0, Asks: null } roads) return false;
        int limit = roads.Signs().Limit;
        if (truck.Speed * Dashboard.Shown > Math.Min(slow * limit, limit - loses) || GapKeeping.Pace(truck, passes: false) > truck.Speed + faster) return false;
        Game.Of<Halts>().Find(truck.Body.Position, truck.Thing.Forward, near, halts, alsoOpen: true);
        return !halts.Exists(at => truck.Thing.ToLocal(at).Z > 0);
    }
}
