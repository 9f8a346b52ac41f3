using Roadmirth.Game.Drive;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.TestDrive;

/// A rig on its rounds along a region's main loop, with all that the game puts there: trains run, crossings shut, checks and
/// tolls ask for something. Whatever cars or trains do wrong meanwhile is noted.
public sealed class Rounds : IDisposable
{
    const double frame = .04;
    const int start = 100, money = 50_000; // metres
    const float day = 10, fastest = 22; // m/s

    readonly GameHost game;
    readonly double minutes;

    public RoadWatch Watch { get; private set; } = null!;
    public LongStands Stands { get; private set; } = null!;
    public Doings Doings { get; private set; } = null!;
    public HeldUp HeldUp { get; private set; } = null!;
    /// Who steers there for the first time, if anybody does.
    public Learner? Learner { get => field.IfAlive; }

    public Rounds(string region, ulong seed, double minutes, string trailer = "box", string driver = "", string vehicle = GivenTruck.Usual)
    {
        this.minutes = minutes;
        var layout = Layout.Whole.First(one => one.Record.Id == region);
        game = Begin(region, seed, trailer, vehicle);
        var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        var (land, traffic) = (game.Find<RegionLanes>()!.Thing, TrafficSimulation.Instance!.Flow!);
        if (driver is "learning" or "resting") game.Add(new Thing("Learner", Learner = new(truck, new(seed)) { Rests = driver == "resting" }));
        double metres = minutes * 60 * fastest;
        game.Add(new Thing("Driver", driver switch
        {
            "held" => new HeldDriver(truck, land, traffic, new(seed), metres),
            "guided" or "steering" or "learning" or "resting" => new GuidedDriver(truck, land, [.. layout.Record.Sites, .. layout.Record.Stops], new(seed)) { Steers = driver == "steering", Hands = Learner },
            _ => new RoundsDriver(truck, land, traffic, new(seed), metres),
        }));
        game.Add(new Thing("Watch", Watch = new(truck), Stands = new(truck), Doings = new(truck), HeldUp = new(truck, traffic, land)));
    }

    /// Nobody drives it yet.
    public static GameHost Begin(string region, ulong seed, string? trailer, string truck = GivenTruck.Usual)
    {
        var game = new GameHost(seed);
        game.Log.Written = Console.Error.WriteLine;
        DriveShowcases.Begin(game, region, start, trailer, day, truck: truck);
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(frame);
        game.Find<RoadPilot>()?.Thing.Destroy();
        return game;
    }

    public void Drive()
    {
        for (int minute = 0; minute < minutes; minute++)
        {
            Care();
            game.Run(60, (int)(1 / frame));
        }
    }

    /// He is never tired, empty, broke or broken: this is about the others.
    void Care()
    {
        PlayerStatusManager.Instance!.SetFatigue(0);
        FuelManager.Instance!.SetDebugFuel(400);
        VehicleDamageManager.Instance!.AddDamage(0);
        if (!PlayerEconomyManager.Instance!.CanAfford(money)) PlayerEconomyManager.Instance.AddMoney(money, notify: false, playSound: false);
    }

    public void Dispose() => game.Dispose();
}
