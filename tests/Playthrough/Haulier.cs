using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;
using SDL;

namespace Roadmirth.Tests;

/// What every delivery by keys needs: to couple, to drive along the lanes, to back into the bay. Whoever gets stuck leaves a picture.
sealed class Haulier(GameWindow play)
{
    const float pace = 19; // m/s

    public KeyHands Hands { get; } = new(static () => Truck, (key, down) => play.Hold(KeyOf(key), down), play.Frame);

    public static JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    public static VehicleController Truck => VehicleManager.Instance!.ActiveVehicle!.vc!;
    public static Thing Trailer => GameHost.Current.Find<TrailerSpawner>()!.CurrentTrailer!;
    static Thing World => WorldFrame.root!;

    static SDL_Scancode KeyOf(Scan key) => key switch
    {
        Scan.W => SDL_Scancode.SDL_SCANCODE_W, Scan.S => SDL_Scancode.SDL_SCANCODE_S, Scan.A => SDL_Scancode.SDL_SCANCODE_A, Scan.F => SDL_Scancode.SDL_SCANCODE_F, _ => SDL_Scancode.SDL_SCANCODE_D,
    };

    public void Fail(string why)
    {
        play.Picture("trouble");
        Assert.Fail(why);
    }

    /// On the ground of the whole world, with its region's place.
    public static (Place Site, Vector3 Region) Site(string id) => RegionRecord.All.SelectMany(region => region.Sites.Select(site => (site, region.Placement.WorldPosition.At))).First(one => one.site.Id == id);

    /// Along the lanes to a place on one of them, and no further than he is told.
    public void To(Vector3 place, Vector3 ahead, float fastest = pace, float further = 0)
    {
        var line = Lanes(place, ahead);
        for (int i = 0; i < further; i++) line.Add(line[^1] + World.ToWorld(ahead) - World.ToWorld(default));
        Follow(line, fastest);
    }

    public static List<Vector3> Lanes(Vector3 place, Vector3 ahead) =>
        Ways.Lanes(RoadNetwork.Whole, World.ToLocal(Truck.Thing.WorldPosition), Truck.Thing.Forward, place, ahead).ConvertAll(World.ToWorld);

    /// Past his bay the truck halts by itself.
    public void Follow(List<Vector3> line, float fastest = pace)
    {
        if (!Hands.Forward(line, fastest, static () => Truck.Speed < .3f && RoadNavigator.Instance is { IsPastSpot: true })) Fail($"Stuck at {World.ToLocal(Truck.Thing.WorldPosition):0}");
        Hands.Stop();
    }

    /// Backwards under the waiting trailer, and on until it hangs there.
    public void Couple()
    {
        var hitch = Truck.Hitch!;
        List<Vector3> way = [.. Ways.Under(Trailer, Trailer.Get<VehicleController>()!.Kingpin!.At, Truck, World)];
        for (int i = 0; i < 3; i++) way.Add(2 * way[^1] - way[^2]);
        if (!Hands.Back(way, () => hitch.IsAttached)) Fail($"Not coupled, {Hands.Off:0.0} m off");
        Hands.Stop();
    }

    /// Until the trailer is past the bay, where the marks begin that lead in.
    public void Arrive()
    {
        var place = JobSpawnPointDatabase.Instance!.GetHandlerForArea(Jobs.ActiveJobData!.destinationLocationID)!;
        var spot = place.deliveryPoints.MinBy(one => Vector3.Distance(one.point.WorldPosition, place.currentDeliveryMarker!.WorldPosition))!;
        var way = spot.wayIn!.Take(3).Select(spot.point.ToWorld).ToArray();
        To(World.ToLocal(way[0]), Vector3.Normalize(way[0] - way[2]), further: 12);
    }

    public void Park()
    {
        var bay = play.Game.Find<TrailerParkingZone>()!;
        bool isSeen = false;
        bool isIn = Hands.Park(() =>
        {
            if (!isSeen && bay.Stage.Now != ParkingStage.Idle) { play.Picture("backing in"); isSeen = true; }
            return bay.Stage.Now == ParkingStage.Aligned;
        });
        if (!isIn) Fail($"Not parked: {bay.Stage.Now}");
        play.Picture("in the bay");
        Hands.Stop();
    }
}
