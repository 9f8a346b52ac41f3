using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// What a beginner learns on the road, each at its time.
public sealed partial class Hints
{
    /// Who doesn't know steers against it.
    void TellOfLane(VehicleController truck)
    {
        const float cruises = 8, rarely = 30, reads = 5; // m/s; seconds
        if (truck.Speed < cruises || Driver.Instance is not { KeepsLane: true } || FirstMissionManager.Instance is { IsSpeaking: true } || RoadNavigator.Instance is not { WayBack: null, IsInYard: false }) return;
        if (Tell(Hint.Lane, rarely, reads: reads)) SaveSystem.SetBool(laneKey, knowsLane = true);
    }

    /// Whom the truck leads doesn't expect that it is worth steering. He reads it before the bend, or not until a later one, until he has steered
    /// round one, or doesn't want to. Later he hears now and then that he did it well.
    void TellOfBends(VehicleController truck)
    {
        const float quick = 8, reads = 5, early = .5f, rarely = 90, seldom = 180; // m/s, seconds
        float round = knowsBends ? 45 : 15; // degrees
        int side = RoadNavigator.Instance is { IsSwing: false } road ? road.Bend : 0;
        if (side == 0) straight = Clock.Now;
        float turned = truck.Speed > quick ? Math.Abs(truck.Steering.Turning(truck.Speed)) * Clock.Delta : 0;
        if (RoadNavigator.Instance is { IsInBend: true, IsSwing: false }) steers += turned;
        else if (RoadNavigator.Instance is not { IsOnLane: true }) steers = 0; // he has cut it
        else if (side != 0) carried += turned;
        else
        {
            if (steers < 2 * carried) steers = 0; // the truck did it
            if (steers > round && Tell(Hint.Bent, knowsBends ? seldom : asksAgain)) SaveSystem.SetBool(bendKey, knowsBends = true);
            if (knowsBends) steers = 0;
            carried = 0;
        }
        if (knowsBends || !MayTellOfBends || Clock.Now - toldOfBends < rarely) return;
        if (side == 0 || Clock.Now - straight > early || truck.Speed < quick || FirstMissionManager.Instance is { IsSpeaking: true } || RoadNavigator.Instance is not { Asks: null }) return;
        if (!Tell(side < 0 ? Hint.BendLeft : Hint.BendRight, reads: reads)) return;
        (toldOfBends, calm) = (Clock.Now, rests);
        SaveSystem.SetInt(keys[(int)Hint.BendLeft], SaveSystem.GetInt(keys[(int)Hint.BendLeft]) + 1);
    }

    /// Twice in his life, whichever side. To whom they belong it has been said.
    static bool MayTellOfBends => Help is not (DrivingHelp.Light or DrivingHelp.Steady) && SaveSystem.GetInt(keys[(int)Hint.BendLeft]) < 2;

    /// The best view is one key away, and nobody would look for it. He hears of it where the road leaves him time to read.
    void OfferCab(VehicleController truck)
    {
        const float rarely = 300, reads = 7, reacts = 5; // seconds
        if (truck.HasCameraInside.Now && truck.Speed > rolls)
        {
            SaveSystem.SetBool(cabKey, knowsCab = true);
            Close(Hint.Cab);
        }
        if (!knowsCab && TeachNext(Hint.Cab, rarely, reads)) offered = Clock.Now + reads + reacts;
    }

    const float quiet = 5, rests = -30; // seconds; from one lesson to the next

    /// One lesson after the other, where the road leaves him time to read.
    bool TeachNext(Hint hint, float every = nags, float reads = 5)
    {
        if (calm <= quiet || !Teach(hint, every, reads)) return false;
        calm = rests;
        return true;
    }

    /// The road leaves him time to read.
    static bool IsCalm(VehicleController truck)
    {
        const float cruises = 6, ahead = 2; // m/s, degrees
        return truck.Speed > cruises && Math.Abs(truck.Steering.Angle) < ahead && truck.Input.Brakes < .1f && FirstMissionManager.Instance is not { IsSpeaking: true }
            && GameUiManager.Instance is not { IsAsking: true } && RoadNavigator.Instance is not ({ WayBack: not null } or { IsInYard: true }); // nor beside the road
    }

    /// A check or a place asks for the key that takes up an offer.
    static bool IsKeyTaken => GameUiManager.Instance is { DriverScreen.IsAnswerTaken: true };

    const float thinks = 30; // seconds: he has to read, and to look for the key

    /// In the yard he read which one he could take next, and drove off.
    void TellOfLoads()
    {
        if (!knowsBends && toldOfBends < 0 && MayTellOfBends || !Jobs.NextLoad.MayChoose) return; // bends come first
        TeachNext(Hint.Load);
        knowsLoads = Knows(Hint.Load);
    }

    /// On his first drive there is enough to read.
    void TellOfHorn(VehicleController vehicle)
    {
        if (vehicle is { IsHorning: true, Speed: > rolls }) Learn(Hint.Horn);
        else if (!IsOnFirstDelivery) TeachNext(Hint.Horn);
        knowsHorn = Knows(Hint.Horn);
    }

    float holds; // seconds

    /// For miles he holds the throttle, and would hardly look among the settings for what does it for him. On his first drive there is enough to read.
    void TellOfCruise(VehicleController vehicle)
    {
        const float tires = 20; // seconds
        bool isQuick = vehicle.Speed * Dashboard.Shown > TruckCruiseControlController.minimumActivationSpeedKph;
        holds = isQuick && Game.Input[Controls.Accelerate].IsHeld ? holds + Clock.Delta : 0;
        if (cruise.IsOn) Learn(Hint.Steady);
        else if (holds > tires && !IsOnFirstDelivery) TeachNext(Hint.Steady);
        knowsCruise = Knows(Hint.Steady);
    }

    /// Who has missed his turn would be led round for many miles, since no road is wide enough for his trailer. He reads of it once for each.
    void TellOfTurning(VehicleController vehicle)
    {
        const float often = 1; // seconds
        if (RoadNavigator.Instance is not { } map) return;
        bool mustWait = IsKeyTaken;
        told = mustWait ? 0 : Math.Clamp(map.TurningSaves, 0, told);
        if (mustWait || map.TurningSaves < worth) Close(Hint.Round);
        if (mustWait) return;
        if (map.TurningSaves < told + worth || Clock.Now - looked < often || map is not { Asks: null, IsTurning: false, IsOnLane: true } || vehicle.Speed > rolls && !map.IsOpenRoad(vehicle.Thing.WorldPosition)) return;
        looked = Clock.Now;
        if (truck.recoveryManager.CanTurnAround && Tell(Hint.Round, every: 0, reads: thinks, priority: AlertPriority.High)) told = map.TurningSaves;
    }

    const float worth = 400; // metres

    /// Metres that turning round would have saved when he last read of it.
    float told;
    double looked;

    static AlertScreen OfferTurn() => new AlertScreen("turn-around", Words.Of("hint.round"), Words.Of("hint.round.why"), AlertPriority.Normal,
        new Button(Words.Of("hint.round.go"), TurnAround)) { Stays = thinks }.Poll(static () => (int)(RoadNavigator.Instance?.TurningSaves ?? 0) / 100 * 100,
            static (alert, metres) =>
            {
                const int endless = 1_000_000; // where his road ends no other way leads there
                alert.Message.Visible = metres < endless;
                alert.Message.Words = Words.Of("hint.round.why").With(WorldScale.Distance(metres));
            });

    public static void TurnAround()
    {
        if (VehicleRecoveryManager.Instance?.TurnAround() == true) Close(Hint.Round); // else he asks again where there is room
    }

    /// Also for who has let the offer pass.
    public static bool MayTurnAround => RoadNavigator.Instance?.TurningSaves >= worth && VehicleRecoveryManager.Instance is { CanTurnAround: true };

    /// He has just read of it: the key leads there, past all other views.
    public bool IsOfferingCab => Clock.Now < offered;

    readonly List<Hit> touchables = [];
    float stood;

    /// There is something to touch beside him, and nobody would guess that he can leave his cab. Who hasn't set out yet has other things to do.
    void OfferWalk(VehicleController vehicle)
    {
        const float rests = 3, far = 22; // seconds, metres
        stood = vehicle is { Speed: < .1f, Input.Throttle: < .1f, Powertrain.Engine.IsRunning: true } ? stood + Clock.Delta : 0;
        if (vehicle.Speed > rolls) Close(Hint.GetOut);
        if (stood < rests || !FirstMinutes.HasDriven || Knows(Hint.GetOut)) return;
        stood = 0;
        Game.Physics.Overlaps(vehicle.Thing.WorldPosition, far, touchables, World.Layers.Interactable.Mask);
        if (touchables.Count > 0) Teach(Hint.GetOut);
    }
}
