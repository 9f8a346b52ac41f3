using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Companions;

/// What a driver sees of pets on his screen: whom he can pet, what it brought, and whether the pet comes along.
[Single(Second.Replaces)]
public sealed class CompanionPetHud : Component
{
    const string getOutKey = "PetGetOut";
    const string followKey = "PetFollow";
    const string nearKey = "PetNear";
    const string reachedKey = "PetReached";
    const float near = 40, seen = 60, within = 160, ahead = 300, stands = 2, stays = 8, asksAgain = 20, asksWhoStands = 4, beside = 10, steps = 25, halts = 12; // metres; m/s; seconds; metres; seconds in which he has braked
    const float brakes = 2.5f, spare = 20, reads = 4, looks = .5f, setsOff = 5, before = .6f; // m/s²; metres that are left to decide; seconds; m/s; cosine

    readonly FlyingHearts hearts = new();
    internal PawSign sign { get; } = new();
    readonly PetQuestion question;
    readonly AlertScreen onMap = new("paw", CompanionText.Near, CompanionText.NearWhy) { Stays = stays };
    readonly AlertScreen getOut = new("paw", CompanionText.GetOut) { Stays = stays, Does = Controls.Cab };
    readonly AlertScreen reached = new("paw", CompanionText.Right, CompanionText.Halt) { Stays = stays };
    readonly AlertScreen follow = new("paw", CompanionText.Follow) { Stays = stays };
    Offer? offer;
    Routine telling;
    float sinceLooked;
    BondCard? card;
    bool wasOnFoot, mayPet;

    /// Whom his hand would pet, or has petted.
    public WorldPet? target { get => field.IfAlive; private set; }

    public CompanionPetHud() => question = new(Take);

    internal static void AddTo(DriveParts parts)
    {
        var hud = new CompanionPetHud();
        parts.Ui.Panels.Add(new(PetQuestion.Key, hud.question));
        parts.Ui.Alerts.AddRange([new(nearKey, hud.onMap), new(getOutKey, hud.getOut), new(reachedKey, hud.reached), new(followKey, hud.follow)]);
        parts.Scene.Add(new Thing("Pets", hud));
    }

    protected override void OnCreated() => WorldPet.OnPetted.Listen(this, Tell);

    protected override void OnStart()
    {
        GameUiManager.Instance?.Hud.Open(sign);
        GameUiManager.Instance?.Hud.Open(hearts);
    }

    protected override void OnUpdate()
    {
        hearts.Step(Clock.RealDelta);
        var walker = CompanionWorldSpawner.OnFoot ? CompanionWorldSpawner.Walker : null;
        var now = walker != null ? Nearest(walker.WorldPosition, static pet => pet.PetRange) : null;
        var beside = now ?? (walker != null ? Nearest(walker.WorldPosition, static pet => pet.PetRange, static pet => pet.HadEnough) : null);
        if (beside != target || mayPet != (now != null)) Aim(beside);
        if (walker != null && getOut.IsOpen) GameUiManager.Instance?.CloseAlert(getOutKey);
        if (walker != null && reached.IsOpen) GameUiManager.Instance?.CloseAlert(reachedKey);
        if (walker != null && !wasOnFoot && Nearest(walker.WorldPosition, static _ => near) is { } pet) LookAt(pet);
        var far = walker == null ? Ahead : now == null ? Nearest(walker.WorldPosition, static pet => pet.mapIconRange) : null;
        if (walker != null && far != null && !wasOnFoot && CompanionWorldSpawner.Flat(walker.WorldPosition, far.Thing.WorldPosition) < within) Say(followKey, follow, CompanionText.Follow, far, asksWhoStands); // he got out before he was there
        wasOnFoot = walker != null;
        sign.Follow(far, Game.Stage.Eye, walks: walker != null);
        if (WorldPet.Active.IsEmpty) return;
        if ((reached.IsOpen ? reached : onMap.IsOpen && CompanionManager.HasPetted ? onMap : null) is { } alert) CorrectSide(alert);
        InviteOut();
    }

    static WorldPet? Nearest(Vector3 from, Func<WorldPet, float> range, Func<WorldPet, bool>? which = null)
    {
        which ??= static pet => pet.CanPet;
        var (nearest, least) = ((WorldPet?)null, float.MaxValue);
        foreach (var pet in WorldPet.Active)
            if (which(pet) && CompanionWorldSpawner.Flat(from, pet.Thing.WorldPosition) is var away && away < least && away <= range(pet)) (nearest, least) = (pet, away);
        return nearest;
    }

    /// Where nobody gets out who only opens his own door.
    public static bool IsWaitedForOnTheRight(Thing truck) => Nearest(truck.WorldPosition, static _ => within) is { } pet && truck.ToLocal(pet.Thing.WorldPosition).X > 0;

    /// Of whom the driver has read: a name and a side don't say where to stop.
    WorldPet? Ahead => told is { CanPet: true } pet && CompanionWorldSpawner.Player is { IsOnFoot: false, vehicle: { } truck } && truck.ToLocal(pet.Thing.WorldPosition) is { Z: > -beside } at && at.Length() < ahead ? pet : null;

    static void LookAt(WorldPet pet) => CompanionWorldSpawner.Walker?.Get<Walker>()?.TurnTo(pet.HeadPosition);

    void Aim(WorldPet? pet)
    {
        offer?.Close();
        (target, offer, mayPet) = (pet, null, pet is { CanPet: true });
        if (pet == null || CompanionManager.Get(pet.PetId) is not { } who) return;
        LookAt(pet);
        offer = mayPet ? new("paw", CompanionManager.GetName(who.id), who.Breed, new Button(CompanionText.Pet, () => target?.Pet()).Go()) { IsInReach = true }
            : new("paw", CompanionManager.GetName(who.id), CompanionText.Again);
        GameUiManager.Instance?.DriverScreen.Here.Show(offer, mayPet ? 2 : 0); // before what else his eye falls on
    }

    /// Who has never petted anybody doesn't know yet what a paw on the map means, nor that he can get out. He reads it when he
    /// sees the pet, while there is still time to stop beside it. So does everybody whose GPS leads there. The key that opens
    /// his door is named once he stands there: else he gets out on the way, and walks.
    void InviteOut()
    {
        if (CompanionWorldSpawner.Player is not { IsOnFoot: false, vehicle: { } truck } driver || Nearest(truck.WorldPosition, static _ => ahead) is not { } pet) return;
        float speed = driver.GetVehicleSpeed(), stops = speed * speed / (2 * brakes);
        var way = pet.Thing.WorldPosition - truck.WorldPosition;
        bool startsNear = speed < setsOff && Vector3.Dot(Vector3.Normalize(way), truck.Forward) > before;
        if (startsNear) startedNear = pet;
        if (!FirstMinutes.HasDriven) return; // first he reads how to start
        float along = Vector3.Dot(way, truck.Forward);
        bool isStanding = speed <= stands, isPast = along < 0 && pet == told && !reached.IsOpen && way.Length() > steps;
        if (!isPast || isStanding && HasJustPassed) passed = Clock.Now;
        bool isThere = isStanding && way.Length() < (isPast && HasJustPassed ? within : along < 0 && !reached.IsOpen ? near : steps); // who has passed it doesn't turn round
        if (!isThere) isAsked = false;
        if (getOut.IsOpen && !isThere) GameUiManager.Instance?.CloseAlert(getOutKey);
        if (reached.IsOpen && !isStanding && along < 0) GameUiManager.Instance?.CloseAlert(reachedKey); // he has let it be
        if (getOut.IsOpen || reached.IsOpen && !isThere || Hints.WhyBack != Hint.None || RoadNavigator.Instance is { LeadsPast: true } or { IsBacking: true } || Drive.FirstMissionManager.Instance is { IsSpeaking: true }) return;
        if (pet != announced && (startsNear || pet != startedNear && driver.ComesTo(pet.Thing.WorldPosition))) Announce(driver, truck, pet);
        bool isGoal = MapGps.Instance is { IsSet: true, Target: { } goal } && CompanionWorldSpawner.Flat(goal.WorldPosition, pet.Thing.WorldPosition) < beside;
        if (CompanionManager.HasPetted && !isGoal && pet != announced) return;
        float reach = isThere ? within : isStanding ? near : Math.Max(seen, stops + spare + speed * reads);
        if (way.Length() > reach || !isStanding && along < (isGoal ? 0 : stops)) return;
        if (isGoal ? RoadNavigator.Instance?.Metres.Now > reach : IsHidden(truck, pet)) return; // who knows the way needn't see it yet
        if (isThere)
        {
            GameUiManager.Instance?.CloseAlert(reachedKey);
            isAsked |= Say(getOutKey, getOut, isPast ? CompanionText.Passed : CompanionText.GetOut, pet, isAsked ? asksAgain : 0, AlertPriority.High);
            return;
        }
        reached.Message.Words = isStanding ? UnitFormatter.FormatSteps(way.Length()) : CompanionText.Halt; // who drives on would read an old distance
        Say(reachedKey, reached, Side(driver, pet), pet, asksAgain, isGoal || CompanionManager.HasPetted ? AlertPriority.High : AlertPriority.Normal);
    }

    /// Where he stands now: who rolled on while he read is asked anew at his next halt.
    bool isAsked;

    double passed = double.NegativeInfinity;
    /// He has braked for it, and a long rig rolls on.
    bool HasJustPassed => Clock.Now - passed < halts;

    /// Once, whatever he is on his way to: a long rig needs time to stop, and can't turn round.
    void Announce(VehicleHandler driver, Thing truck, WorldPet pet)
    {
        if (CompanionManager.HasPetted) onMap.Message.Words = WorldScale.Distance(Vector3.Distance(truck.WorldPosition, pet.Thing.WorldPosition));
        if (Say(nearKey, onMap, CompanionManager.HasPetted ? Side(driver, pet) : CompanionText.Near, pet, 0)) announced = pet;
    }

    WorldPet? announced { get => field.IfAlive; set; }
    /// Who waited ahead when he set off: he hears of him then, or not at all.
    WorldPet? startedNear { get => field.IfAlive; set; }

    /// He may turn off while he reads.
    void CorrectSide(AlertScreen alert)
    {
        if ((sinceLooked += Clock.RealDelta) < looks || told is not { } pet || CompanionWorldSpawner.Player is not { } driver) return;
        sinceLooked = 0;
        alert.Title.Words = Side(driver, pet).With(CompanionManager.GetName(pet.PetId));
    }

    WorldPet? told { get => field.IfAlive; set; }

    /// Of the road where the pet waits: it may lie behind a bend. Who has turned off before has it elsewhere.
    static Words Side(VehicleHandler driver, WorldPet pet)
    {
        var (truck, place) = (driver.vehicle!, pet.Thing.WorldPosition);
        Vector3[] lane = [.. RoadNavigator.Instance?.LaneBeside(place, truck.Forward, 0, 2) ?? []];
        bool isRight = truck.ToLocal(place).X > 0, isRightOfRoad = lane.Length > 1 ? Vector3.Dot(Vector3.Cross(Vector3.UnitY, lane[1] - lane[0]), place - lane[0]) > 0 : isRight;
        return isRight != isRightOfRoad && !driver.ComesTo(place) ? CompanionText.Near : isRightOfRoad ? CompanionText.Right : CompanionText.Left;
    }

    bool Say(string key, AlertScreen alert, Words says, WorldPet pet, float again, AlertPriority priority = AlertPriority.Normal)
    {
        (told, alert.Title.Words) = (pet, says.With(CompanionManager.GetName(pet.PetId)));
        return GameUiManager.Instance?.ShowAlert(key, stays, again, priority) == true;
    }

    bool IsHidden(Thing truck, WorldPet pet)
    {
        var eyes = truck.WorldPosition + Vector3.UnitY * 2.6f;
        var way = pet.HeadPosition - eyes;
        return Game.Physics.Ray(eyes, Vector3.Normalize(way), way.Length() - 1, out _, World.Layers.Ground);
    }

    // ---- After a petting ----

    void Tell(PettedPet petted)
    {
        CompanionManager.HasPetted = true;
        telling.Stop();
        card?.Close();
        if (CompanionManager.Get(petted.Pet.PetId) is not { } pet || GameUiManager.Instance is not { } ui) return;
        GameUiManager.Instance.CloseAlert(getOutKey);
        MapGps.Instance?.Forget(petted.Pet.Thing.WorldPosition);
        ui.DriverScreen.Sign.Show(card = new(pet, petted.Before, petted.After), (int)Voice.Answer);
        LookAt(petted.Pet);
        telling = Follow(pet, petted.After >= CompanionManager.WholeBond && petted.Before < CompanionManager.WholeBond);
        Rise(petted.Pet);
    }

    async Routine Follow(CompanionDefinition pet, bool isNew)
    {
        await RealSeconds(BondCard.Stays);
        card?.Close();
        if (!isNew) return;
        question.Fill(pet);
        GameUiManager.Instance?.OpenModalUI(PetQuestion.Key, PetQuestion.Key);
    }

    void Take(string id)
    {
        CompanionManager.Equip(id);
        foreach (var pet in WorldPet.Active)
        {
            if (pet.PetId != id || pet.Finished) continue;
            for (int i = 0; i < 12; i++) Heart(Vector3.Lerp(pet.Thing.WorldPosition, pet.HeadPosition, .6f), 28, 110);
            pet.GoToTruck();
            return;
        }
    }

    async Routine Rise(WorldPet from)
    {
        for (int i = 0; i < 8 && from.IfAlive is { } pet; i++)
        {
            Heart(pet.HeadPosition + new Vector3(0, .15f, 0), 0, 35);
            await RealSeconds(.2f);
        }
    }

    void Heart(Vector3 place, float around, float spread)
    {
        if (Game.Stage.Eye?.ToWindow(place) is not { Z: > 0 } at) return;
        var (sin, cos) = MathF.SinCos(Game.Random.Between(0, MathF.Tau));
        hearts.Rise(new Vector2(at.X, at.Y) + new Vector2(cos, sin) * (around * Game.Random.Share()), spread);
    }
}
