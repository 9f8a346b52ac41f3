using Roadmirth.Game.Drive;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;
using SDL;

namespace Roadmirth.Tests;

/// A new player's first delivery in the real window, with real keys and mouse: name, offer, trailer, a bump, the road, the bay, reward and level, the
/// menu. Pictures of each step are kept beside the tests.
[Collection("Window")]
public sealed class DeliveryPlaythroughTests : IDisposable
{
    const float pace = 19; // m/s
    const int fewCars = 10; // nobody shall stand in a jam for minutes

    readonly GameWindow play;

    public DeliveryPlaythroughTests()
    {
        var folder = new MemoryFolder();
        using (var earlier = new GameHost { Folder = folder })
        {
            FoundationObjects.AddTo(earlier);
            PlayerDataManager.Instance!.PlayerData.profile.currentXP = 100; // one delivery before the next level
            GameSettingsService.Save(GameSettingsService.GetDefault() with { graphicsQuality = 0, renderScale = .55f, shadowQuality = 1, postProcessing = 0 });
            SaveSystem.SaveToDisk();
        }
        play = new(folder, "delivery");
    }

    public void Dispose() => play.Dispose();

    GameHost Game => play.Game;
    static JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    static VehicleController Truck => VehicleManager.Instance!.ActiveVehicle!.vc!;
    static Thing Trailer => GameHost.Current.Find<TrailerSpawner>()!.CurrentTrailer!;
    static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    static Thing World => WorldFrame.root!;
    bool IsInMenu => Game.Scenes.Active.Name == GameScenes.Menu;

    [Fact]
    public void A_delivery_from_the_offer_to_the_reward()
    {
        play.Until(() => IsInMenu, "the menu");
        int money = Money;
        play.Run(2);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN); // his name
        play.Run(1.5);
        play.Click(GarageUIHandler.Instance!.Screen!.Jobs);
        play.Run(2.5);
        play.Picture("1 offer");
        play.Click(JobsMenu.Instance!.Panel!.jobStartButton);
        play.Until(() => Game.Find<GameSceneInitializer>() is { IsReady.Now: true }, "the road");
        TrafficSimulation.Instance!.SetDensity(fewCars);
        play.Run(1);
        play.Picture("2 lent truck");

        var hands = new KeyHands(() => Truck, (key, down) => play.Hold(Place(key), down), play.Frame);
        play.Tap(SDL_Scancode.SDL_SCANCODE_E);
        play.Run(2);
        play.Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        Pass(hands);
        Bump(hands);
        Couple(hands);
        play.Picture("3 coupled");
        var way = Drive(hands);
        play.Picture("4 arrived");
        play.Tap(SDL_Scancode.SDL_SCANCODE_F);
        var (job, trailer) = (Jobs.ActiveJobData!, Trailer.Get<VehicleController>()!);
        Park(hands, way);

        int penalty = (int)MathF.Round((job.maxTruckDamageDuringJob - job.startTruckDamage) * 2000) + (int)MathF.Round(trailer.Damage.Amount * 1500);
        Assert.InRange(penalty, 1, 1500);
        int pay = job.payout + 300 - penalty + PlayerLevelManager.Instance!.GetLevelUpRewardPreview(2).TotalMoneyReward;
        play.Until(() => !Jobs.HasActiveJob, "the reward");
        int quests = QuestManager.Instance!.activeQuests.Where(static quest => quest.isCompleted).Sum(static quest => quest.rewardAmount);
        Assert.True(quests > 0, "a first delivery is a quest, too");
        pay += quests;
        Assert.Equal((money + pay, 2), (Money, PlayerLevelManager.Instance.GetPlayerLevel()));
        play.Until(() => Game.Find<LevelUpPopup>() is { IsOpen: true }, "the next level");
        play.Run(1);
        play.Picture("7 level");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Run(2);
        play.Picture("8 reward");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Until(() => IsInMenu, "the menu again");
        play.Picture("9 home");
        Assert.Equal(money + pay, Money);
        Assert.Empty(Game.Log.Errors);
    }

    static SDL_Scancode Place(Scan key) => key switch
    {
        Scan.W => SDL_Scancode.SDL_SCANCODE_W, Scan.S => SDL_Scancode.SDL_SCANCODE_S, Scan.A => SDL_Scancode.SDL_SCANCODE_A, Scan.F => SDL_Scancode.SDL_SCANCODE_F, _ => SDL_Scancode.SDL_SCANCODE_D,
    };

    /// Past the trailer that waits by the yard's entrance, to where one can back under it.
    void Pass(KeyHands hands)
    {
        var (site, region) = RegionRecord.All.SelectMany(region => region.Sites.Select(site => (site, region.Placement.WorldPosition.At))).First(one => one.site.Id == Jobs.ActiveJobData!.originLocationID);
        var ahead = Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)site.JobBoard!.Heading));
        var line = Ways.Lanes(RoadNetwork.Whole, World.ToLocal(Truck.Thing.WorldPosition), Truck.Thing.Forward, region + site.JobBoard.At + ahead * 40, ahead).ConvertAll(World.ToWorld);
        if (!hands.Forward(line, 6)) Fail("Stuck in the yard");
        hands.Stop();
    }

    /// Into the planks that are piled up ahead on the left.
    static void Bump(KeyHands hands)
    {
        var (nose, way) = (Truck.Thing.ToWorld(new(0, 0, 5)), Vector3.Transform(Truck.Thing.Forward, Turns.Of(0, -12)));
        hands.Forward([.. Enumerable.Range(0, 70).Select(i => nose + way * i)], 5, () => Truck.Damage.Amount > 0);
        hands.Stop();
    }

    /// Backwards under the waiting trailer.
    void Couple(KeyHands hands)
    {
        var hitch = Truck.Hitch!;
        if (!hands.Back(Ways.Under(Trailer, Trailer.Get<VehicleController>()!.Kingpin!.At, Truck, World), () => hitch.IsAttached)) Fail($"Not coupled, {hands.Off:0.0} m off");
        hands.Stop();
    }

    /// Along the lanes until the trailer is past the bay, where the marks begin that lead in.
    List<Vector3> Drive(KeyHands hands)
    {
        var place = JobSpawnPointDatabase.Instance!.GetHandlerForArea(Jobs.ActiveJobData!.destinationLocationID)!;
        var spot = place.deliveryPoints.MinBy(one => Vector3.Distance(one.point.WorldPosition, place.currentDeliveryMarker!.WorldPosition))!;
        List<Vector3> way = [.. spot.wayIn!.Select(spot.point.ToWorld)];
        var ahead = Vector3.Normalize(way[0] - way[2]);
        var line = Ways.Lanes(RoadNetwork.Whole, World.ToLocal(Truck.Thing.WorldPosition), Truck.Thing.Forward, World.ToLocal(way[0]), ahead).ConvertAll(World.ToWorld);
        for (int i = 0; i < 12; i++) line.Add(line[^1] + ahead);
        if (!hands.Forward(line, pace)) Fail($"Stuck at {World.ToLocal(Truck.Thing.WorldPosition):0}");
        hands.Stop();
        return way;
    }

    void Park(KeyHands hands, List<Vector3> way)
    {
        var (bay, last) = (Game.Find<TrailerParkingZone>()!, way[^1] - way[^2]);
        for (int i = 0; i < 8; i++) way.Add(way[^1] + last);
        bool isSeen = false;
        bool isIn = hands.BackTrailer(way, () =>
        {
            if (!isSeen && bay.Stage.Now != ParkingStage.Idle) { play.Picture("5 backing in"); isSeen = true; }
            return bay.Stage.Now == ParkingStage.Aligned;
        });
        if (!isIn) Fail($"Not parked, {hands.Off:0.0} m off");
        play.Picture("6 in the bay");
        hands.Stop();
    }

    void Fail(string why)
    {
        play.Picture("trouble");
        Assert.Fail(why);
    }
}
