using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A truck of each kind on the proving ground, with trailers to couple: to feel how it drives.
static class TestArea
{
    [Showcase("test-area")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> All =>
        Content.All<TruckData>().Keys.Select(truck => KeyValuePair.Create<string, Action<GameHost>>(truck, game => Build(game, truck)));

    static void Build(GameHost game, string name)
    {
        game.Add(ProvingGround.Build());
        foreach (var (trailer, tonnes, x, z, turn) in new (string, float, float, float, float)[]
        {
            ("box", 20, 0, -36, 0), ("tanker", 32, 9, -36, 0), ("lowbed", 30, -18, 14, 90), ("flatbed", 12, -60, 186, 0),
        }) Add(game, trailer, tonnes, new(x, ProvingGround.Height(x, z), z), turn);

        var vehicle = AddTruck(game, name, new(0, 0, -10));
        game.Add(new Driver()).Vehicle = vehicle;
        game.Add(new Thing("Eye", new Camera { Rank = 200_000, FieldOfView = 46 }, new ChaseEye(vehicle)));
        game.Add(new CanvasView()).Canvas.Open(new Gauges(vehicle));
    }

    /// All of them coupled, on their own wheels: what doesn't fit together shows at once.
    [Showcase("rigs")]
    static void Park(GameHost game)
    {
        game.Add(ProvingGround.Build());
        string[] trailers = ["box", "tanker", "flatbed", "dump", "lowbed"];
        int place = 0;
        foreach (var (name, data) in Content.All<TruckData>()) AddRig(game, name, trailers[place % trailers.Length], new(-16 + place++ * 8, 0, 10 - data.Chassis.Axles[0].Z)).Lights.LowBeam = true;
        game.Add(new Thing("Eye", new Camera { FieldOfView = 40 }) { Position = new(-29, 5.5f, 22), Angles = new(11, 122, 0) });
    }

    /// Coupled, with its parking brake on.
    internal static VehicleController AddRig(GameHost game, string truck, string trailer, Vector3 at)
    {
        var vehicle = AddTruck(game, truck, at);
        Add(game, trailer, 20, at + Content.Get<TruckData>(truck)!.FifthWheel with { Y = 0 }, 0);
        return vehicle;
    }

    static VehicleController AddTruck(GameHost game, string name, Vector3 at)
    {
        var truck = VehicleFactory.BuildTruck(Content.Get<TruckData>(name)!);
        truck.Position = at;
        var vehicle = truck.Get<VehicleController>()!;
        vehicle.Brakes.Handbrake = 1;
        Show(truck, vehicle, name);
        game.Add(truck);
        return vehicle;
    }

    static void Add(GameHost game, string name, float tonnes, Vector3 at, float turn)
    {
        var trailer = VehicleFactory.BuildTrailer(Content.Get<TrailerData>(name)!);
        (trailer.Position, trailer.Angles) = (at, new(0, turn, 0));
        var vehicle = trailer.Get<VehicleController>()!;
        vehicle.Weight.Total = tonnes * 1000;
        Show(trailer, vehicle, name);
        game.Add(trailer);
    }

    static void Show(Thing thing, VehicleController vehicle, string model)
    {
        var view = thing.Add(new ModelView(Fleet.Get(model)));
        thing.Add(new VehicleView { Vehicle = vehicle, View = view });
    }
}

/// Speed, gear and what else one wants to know while trying out.
sealed class Gauges : Screen
{
    public Gauges(VehicleController truck)
    {
        Modal = false;
        Content = new Layer(
            new Text("", Font.Head.Figures).OnWorld().Show(() => Say(truck), text => text).Pin(start: 32, bottom: 52),
            new Text("W S drive · A D steer · Space parking brake · E engine · T couple · C camera · Z X F indicators · L lights", Font.Body)
                .OnWorld().Pin(start: 32, bottom: 24));
    }

    static string Say(VehicleController truck)
    {
        var (drive, gear) = (truck.Powertrain!, truck.Powertrain!.Transmission.Gear);
        var says = new List<string> { $"{truck.Speed * 3.6f:0} km/h", gear < 0 ? "R" : gear == 0 ? "N" : $"{gear}" };
        says.Add($"{MathF.Round(drive.Engine.Rpm / 10) * 10:0} rpm");
        if (truck.Brakes.Handbrake > .5f) says.Add("parking brake");
        if (truck.Hitch!.IsAttached) says.Add("trailer");
        if (!drive.Engine.IsRunning) says.Add("engine off");
        return string.Join("   ", says);
    }
}
