/*
 * Keeps the list of pets that wait at spawn points and carries each from paw on the map to living
 * pet and away again. Twice a second Scan hands free spots to Begin, which picks a spot and a pet
 * and adds a Meeting; each frame OnUpdate ends meetings that are over or lets Follow build and
 * remove the pet by distance. What chance has decided lies in CompanionPlay: WorldsDone stops a
 * second roll for a world, MetIn holds the one world whose pet was met, and the saved entry keeps
 * a pet waiting into later visits. Test spots pass by all three.
 */
using System.Globalization;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Companions;

/// Decides where a pet waits, brings it when the player comes near, and takes it away when he has left.
[Single(Second.RemovesItsObject)]
public sealed class CompanionWorldSpawner : Component
{
    /// A pet that waits somewhere. It is only built for who comes near; until then a paw on the map stands for it.
    sealed class Meeting(CompanionSpawnPoint spot, string world, CompanionDefinition who)
    {
        readonly Thing paw = spot.Thing.Add(new Thing("Paw", WorldPet.Paw(who.id, isUrgent: false)));

        /// <summary>
        /// IfAlive turns a destroyed object into null, so a spot or pet that went away by itself
        /// reads as absent here.
        /// </summary>
        public CompanionSpawnPoint? Spot { get => field.IfAlive; } = spot;
        public WorldPet? Pet { get => field.IfAlive; set; }
        public string World => world;
        public CompanionDefinition Who => who;

        /// <summary>
        /// Shown while no pet is built, or while an unpetted one is farther off than its
        /// mapIconRange. A petted pet has no paw at any distance.
        /// </summary>
        public void Mark(float away) => paw.IfAlive?.Active = Pet is not { } pet || !pet.Petted && away > pet.mapIconRange;

        public void End()
        {
            if (paw.IfAlive is { } mark)
            {
                // The map is told while the paw still has a position to name.
                Navigation.MapGps.Instance?.Forget(mark.WorldPosition);
                mark.Destroy();
            }
            Pet?.Thing.Destroy();
        }
    }

    const double looksEvery = .5;

    readonly List<Meeting> meetings = [];
    readonly Roster<CompanionSpawnPoint, double> testWait = new();
    double nextScan;

    public float spawnRange { get; init; } = 300;
    /// <summary>
    /// Kept larger than spawnRange: between 300 and 400 a pet stays as it is, built or not, so
    /// driving to and fro at the border doesn't build and destroy it over and over.
    /// </summary>
    public float despawnRange { get; init; } = 400;
    public float testRespawnDelay { get; init; } = 4;

    static CompanionPlay Play => CompanionPlay.Now;

    /// In the present scene.
    public static CompanionWorldSpawner? Ensure()
    {
        if (GameHost.Single<CompanionWorldSpawner>() is { } known) return known;
        return GameHost.Current.Add(new Thing("CompanionWorldSpawner (runtime)", new CompanionWorldSpawner())).Get<CompanionWorldSpawner>();
    }

    // ---- Where the player is ----

    public static VehicleHandler? Player => VehicleManager.Instance?.ActiveVehicle;
    public static Thing? Truck => Player?.vehicle;
    public static Thing? Walker => Player?.firstPersonController;
    public static bool OnFoot => Player is { IsOnFoot: true, firstPersonController.ActiveInScene: true };

    /// <summary>
    /// False with a zero position when there is neither walker nor truck to measure from.
    /// </summary>
    public static bool TryPlayerPosition(out Vector3 position)
    {
        var place = OnFoot ? Walker : Truck;
        position = place?.WorldPosition ?? default;
        return place != null;
    }

    /// <summary>
    /// Height is left out: from (0, 5, 0) to (3, 90, 4) is 5.
    /// </summary>
    internal static float Flat(Vector3 from, Vector3 to) => new Vector2(to.X - from.X, to.Z - from.Z).Length();

    /// Whom he has petted no longer waits for him: else he would meet it again on every drive.
    protected override void OnCreated() => WorldPet.OnPetted.Listen(this, petted =>
    {
        if (meetings.Find(meeting => meeting.Pet == petted.Pet) is { } meeting) CompanionPlay.Forget(meeting.World);
    });

    // ---- Each frame ----

    protected override void OnUpdate()
    {
        if (Clock.Now >= nextScan)
        {
            nextScan = Clock.Now + looksEvery;
            Scan();
        }
        // Without a player no distance can be told, so the meetings stay as they are until there
        // is one.
        if (!TryPlayerPosition(out var player)) return;
        // Backwards, since End removes the entry at i and moves up those behind it.
        for (int i = meetings.Count - 1; i >= 0; i--)
        {
            var meeting = meetings[i];
            // Over when the built pet has finished, or when the player came to own it some other
            // way before it was built.
            bool isOver = meeting.Pet is { Finished: true } || meeting.Pet == null && CompanionManager.IsUnlocked(meeting.Who.id);
            if (isOver) CompanionPlay.Forget(meeting.World);
            else if (meeting.Spot is not { IsRunning: true }) Play.WorldsDone.Remove(meeting.World); // he waits there when the player comes back
            if (isOver || meeting.Spot is not { IsRunning: true } spot) End(i);
            else Follow(meeting, spot, Flat(player, spot.Thing.WorldPosition));
        }
        // One pet is met for each visit: once it is, those in other worlds that aren't built yet
        // go, and their saved entries too. Test spots stay.
        if (Play.MetIn is { } met)
            for (int i = meetings.Count - 1; i >= 0; i--)
                if (meetings[i] is { Pet: null, Spot.testSpot: false } other && other.World != met)
                {
                    CompanionPlay.Forget(other.World);
                    End(i);
                }
    }

    void Follow(Meeting meeting, CompanionSpawnPoint spot, float away)
    {
        if (meeting.Pet is { } pet)
        {
            // Only the pet goes; its meeting stays in the list, so coming within spawnRange builds
            // the same one again. A petted pet is left alone until it has finished.
            if (!pet.Petted && away > despawnRange) pet.Thing.Destroy();
        }
        else if (away < spawnRange && (spot.testSpot || Play.MetIn == null || Play.MetIn == meeting.World) && CompanionModel.IsReady(meeting.Who))
        {
            meeting.Pet = Spawn(meeting.Who, spot);
            // Meet sets the count of visits without a pet back to 0, so it is called for the first
            // building only, not when the same pet is built again.
            if (!spot.testSpot && Play.MetIn == null) Play.Meet(meeting.World, meeting.Who.id);
        }
        meeting.Mark(away);
    }

    void End(int index)
    {
        var meeting = meetings[index];
        meetings.RemoveAt(index);
        meeting.End();
        // The spot itself stays, and Scan gives it a new pet once this time has passed.
        if (meeting.Spot is { testSpot: true } spot) testWait[spot] = Clock.Now + testRespawnDelay;
    }

    WorldPet Spawn(CompanionDefinition who, CompanionSpawnPoint spot)
    {
        var pet = new WorldPet { petAgain = spot.testSpot, LampLight = spot.LampLight };
        // Only the spot's turn about the upright axis is taken over, so a pet on a tilted spot
        // still stands upright.
        var model = CompanionModel.New($"Pet {who.id} (outside)", who, isSeat: false);
        (model.Position, model.Rotation) = (WorldPet.Ground(spot.Thing.WorldPosition), Turns.Of(0, Turns.Angles(spot.Thing.WorldRotation).Y));
        (spot.Thing.Parent ?? spot.Thing).Add(model, keepWorldPlace: true); // moves with its region
        pet.Init(who.id);
        model.Add(pet);
        return pet;
    }

    // ---- Who waits where ----

    void Scan()
    {
        // Who is unlocked and who waits comes from the save. Leaving before WorldsDone is touched
        // keeps each world's one chance for a later scan.
        if (!SaveSystem.loaded) return;
        foreach (var spot in CompanionSpawnPoint.All)
        {
            if (!spot.IsRunning || meetings.Exists(meeting => meeting.Spot == spot)) continue;
            if (spot.testSpot)
            {
                // A spot with no entry yet may begin at once.
                if ((!testWait.TryGet(spot, out double wait) || wait <= Clock.Now)) Begin([spot], spot.WorldKey);
            }
            else if (Play.MetIn == null && Play.WorldsDone.Add(spot.WorldKey)) Begin([.. CompanionSpawnPoint.All.Where(other => !other.testSpot && other.IsRunning && other.WorldKey == spot.WorldKey)], spot.WorldKey);
        }
    }

    /// <summary>
    /// Gives one of the spots a pet, or none. For other than test spots the world is already in
    /// WorldsDone, so a miss or a lack of candidates holds for the rest of the visit.
    /// </summary>
    void Begin(CompanionSpawnPoint[] spots, string world)
    {
        // If the pet saved for this world is already in a meeting elsewhere, the entry is dropped
        // and the world may get another.
        if (meetings.Exists(meeting => meeting.Who.id == CompanionPlay.Waiting(world))) CompanionPlay.Forget(world);
        // A picked spot may allow none of the pets left, so others are tried: 3 spots give 6
        // tries. Picks can repeat, so a spot may still be missed.
        for (int attempt = 0; attempt < 2 * spots.Length; attempt++)
        {
            var spot = Game.Random.Pick(spots);
            CompanionDefinition[] candidates = [.. CompanionManager.All.Where(pet => pet.Available && !CompanionManager.IsUnlocked(pet.id) && !CompanionManager.IsLevelLocked(pet.id) && spot.Allows(pet.id) && (spot.testSpot || !meetings.Exists(meeting => meeting.Who == pet)))]; // nobody waits in two places
            if (candidates.Length == 0) continue;
            // A pet saved from an earlier visit comes before a random one and needs no roll; such
            // a world adds nothing to the count of visits without a pet.
            var waiting = spot.testSpot ? null : candidates.FirstOrDefault(pet => pet.id == CompanionPlay.Waiting(world));
            var who = waiting ?? Game.Random.Pick(candidates);
            if (!spot.testSpot && waiting == null && !Play.Roll(world, who.id)) return;
            // Saved before the player has come near, so that the pet still waits there on a later
            // visit.
            if (!spot.testSpot) CompanionPlay.Expect(world, who.id);
            // Asked for early, because Follow builds the pet only once its model is ready.
            CompanionModel.Prepare(Game, who);
            meetings.Add(new(spot, world, who));
            return;
        }
    }

    // ---- For testers ----

    public static CompanionSpawnPoint AddTestSpot(Vector3 position, float yaw)
    {
        var spot = new CompanionSpawnPoint { testSpot = true };
        GameHost.Current.Add(new Thing("CompanionSpawnPoint (test)", spot) { Position = position, Angles = new(0, yaw, 0) });
        return spot;
    }

    [Command("pets.spot", "Lets a pet wait in front of the truck"), OnPanel("Pets", "One ahead", When = nameof(HasTruck))]
    public static void AddTestSpotAhead()
    {
        const float ahead = 25, aside = 6;
        // Turned by 180 to look back at the truck: a truck at 30 degrees gives a pet at 210.
        if (Truck is { } truck) AddTestSpot(truck.WorldPosition + truck.Forward * ahead + Vector3.Transform(Vector3.UnitX, truck.WorldRotation) * aside, Turns.Angles(truck.WorldRotation).Y + 180);
    }

    static bool HasTruck => Truck != null;

    [Command("pets.where", "Says where pets wait, and why")]
    public static string Describe()
    {
        var text = string.Create(CultureInfo.InvariantCulture, $"[CompanionWorld] spots {CompanionSpawnPoint.All.Count}, worlds rolled this session: {string.Join(',', Play.WorldsDone)}, this session's pet: {Play.MetIn ?? "not met yet"}, chance {CompanionManager.SpawnChance:0.##}, plays without a pet {CompanionManager.PlaysWithoutPet}/{CompanionManager.SpawnPity}{(Play.IsForced ? " (GUARANTEED this session)" : "")}");
        // With no spawner in the scene the list is empty and only the first part is told.
        foreach (var meeting in GameHost.Single<CompanionWorldSpawner>()?.meetings ?? [])
            text += $" | meeting {meeting.Who.id} at {meeting.Spot?.Thing.Name ?? "?"}{(meeting.Pet is { } pet ? $" pet {pet.State}{(pet.Petted ? " (petted)" : "")}" : " (not spawned)")}";
        return text;
    }
}
