using System.Diagnostics;
using System.Threading;
using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Tools;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Launcher;

/// Measures the game as a new player meets it, from the start through the menu to a drive where most houses stand, in the
/// densest traffic that he can choose, and prints one `name: value` a line. Without a wish it uses the preset that the game chooses for this computer.
sealed partial class Benchmark : IDisposable
{
    const int warmUp = 60, frames = 200, width = 1280, height = 720;

    readonly Window window = new("Roadmirth", width, height, isSeen: false);
    readonly GameHost game = new();
    readonly View view;
    readonly Shot shot;
    readonly PeriodicTimer blocks = new(TimeSpan.FromMilliseconds(10));

    Benchmark(PicturePreset? preset, float hour)
    {
        (view, shot) = (new(window.Gl), new(window.Gl, width, height));
        game.Log.Written = Console.Error.WriteLine;
        game.Assets.Background = work => Task.Run(work);
        game.Sound.HasDevice = true; // else nobody reads what nobody hears
        _ = Listen();
        TimeManager.StartsAt = hour;
        if (preset is { } wish) game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)wish);
    }

    /// Takes the sound as a loudspeaker does: else none would ever end, and its memory never be free.
    async Task Listen()
    {
        for (var block = new float[Sound.Block * 2]; await blocks.WaitForNextTickAsync();) game.Sound.Mix(block);
    }

    public static int Run(Switches wishes)
    {
        int region = wishes.Text("at") is { } place ? RoadsideShowcases.RegionOf(place) ?? throw new SwitchException($"Nothing called '{place}' was placed at a roadside.") : (int)(wishes.Number("region", 1, 4) ?? 1);
        float hour = wishes.Number("hour", 0, 24) ?? 10;
        Task.Run(() => Content.Check(typeof(Benchmark).Assembly)); // as the game does
        using var run = new Benchmark(wishes.Has("preset") ? wishes.Picture.Preset : null, hour);
        SkyControllerDataTemplate.Wish = wishes.Sky;
        run.Start(wishes);
        for (int i = 0; i < wishes.Number("rounds", 1, 100); i++) run.Round(i, hour);
        run.Drive(Layout.Whole.First(one => one.Record.Id == $"WorldRegion{region}"), hour, wishes);
        return 0;
    }

    void Start(Switches wishes)
    {
        // since the process began, so that loading the program counts too
        double before = (DateTimeOffset.FromUnixTimeMilliseconds(TimeProvider.System.GetUtcNow().ToUnixTimeMilliseconds()) - Process.GetCurrentProcess().StartTime).TotalSeconds;
        GameScenes.Begin(game);
        GivenTruck.Save();
        if (wishes.Has("fitted")) FittedTruck.Save();
        if (wishes.Has("pets")) TakeAlong();
        Print("start_to_menu_s", before + Until(GameScenes.Menu));
        Measure("menu_");
        if (wishes.Number("films", 1, 100) is { } films) Watch("menu_", (int)films);
        if (wishes.Has("pets")) LookAtPets();
    }

    /// As the player goes: by the menu's one button to his rig, which he left in town.
    void Drive(Layout layout, float hour, Switches wishes)
    {
        var site = wishes.Text("site");
        var crossing = wishes.Has("train") ? layout.Record.Rails.Crossings.OrderByDescending(one => layout.PavementAt(layout.RoadRecords[one.Road], one.At) != null).First() : null;
        if (wishes.Text("at") is { } roadside) RoadsideShowcases.LeaveAt(layout, roadside);
        else if (site != null) WorksiteShowcases.LeaveTruck(site);
        else if (crossing != null) RoadShowcases.WaitAt(layout, crossing);
        else DriveShowcases.LeaveRig(layout, RoadPilot.Busiest(layout) - 60, "box");
        GameSettingsService.Save(GameSettingsService.Load() with { trafficIntensity = 1 });
        game.Input.Press(Scan.Enter);
        Print("menu_to_drive_s", Until(GameScenes.Game));
        if (crossing != null) AwaitTrain(crossing);
        else if (site == null && !wishes.Has("at")) DriveShowcases.Drive(game, layout, hour);
        if (wishes.Number("cars", 0, 200) is { } many) TrafficTestBootstrap.Crowd(TrafficSimulation.Instance!, (int)many);
        if (wishes.Has("foot")) Walk(layout);
        if (wishes.Has("fitted")) VehicleManager.Instance!.ActiveVehicle!.Beacon!.switchedOn = true;
        if (wishes.Has("smoke")) Strain();
        if (wishes.Has("bed")) Lie();
        if (wishes.Has("cab")) VehicleManager.Instance!.ActiveVehicle!.ve!.ShowCabinCamera();
        var steps = game.Add(new StepEnds { Begin = game.Add(new StepBegins()) }).Milliseconds;
        Measure("");
        steps.Sort();
        Print("physics_ms_median", steps[steps.Count / 2]);
        Print("cars", TrafficSimulation.Instance!.ActiveCount);
        Console.WriteLine($"preset: {game.Stage.Settings.Preset}");
        Print("memory_mb", Environment.WorkingSet >> 20);
        Print("sounds_mb", SoundStore.Bytes >> 20);
        MeasureComponents();
        if (wishes.Has("pets")) MeetPet();
        if (wishes.Has("map")) Map();
        if (wishes.Number("films", 1, 100) is { } films) Watch("", (int)films);
    }

    /// The first one on this computer. Says how long the longest picture took.
    void AwaitTrain(Crossing crossing)
    {
        for (int i = 0; i < warmUp; i++) Frame(null);
        double longest = 0;
        RoadShowcases.CallTrain(game, crossing, () => longest = Math.Max(longest, Frame(null)));
        Print("first_train_longest_ms", longest);
    }

    /// The biggest engine there is, and his foot on the floor.
    void Strain()
    {
        game.Find<RoadPilot>()?.IsReckless = true;
        VehicleManager.Instance!.ActiveVehicle!.vc!.Thing.Get<TruckExhaustSmoke>()!.ApplyEngine(int.MaxValue);
    }

    /// He gets out and stands where most of the town's people are.
    void Walk(Layout layout)
    {
        var truck = VehicleManager.Instance!.ActiveVehicle!;
        truck.vc!.Launch(0);
        truck.SpawnFppPlayer();
        var town = layout.Record.Towns.First(one => one.Pavements.Length > 0);
        var root = game.Find<Game.Props.PedestrianManager>()!.Thing;
        var (road, at) = town.Pavements.Select(one => (one.Road, layout.Roads[one.Road].Nearest(town.X, town.Z))).MinBy(near => near.Item2.Distance);
        var place = layout.Roads[road].At(at.S);
        var walker = game.Find<Walker>()!;
        walker.Thing.WorldPosition = root.ToWorld(place.Beside(layout.WidthAt(layout.RoadRecords[road], at.S) / 2 + 1.6, .2));
        walker.LookAt(walker.Eyes.Thing.WorldPosition + Vector3.Transform(place.Ahead * 10, root.WorldRotation));
        for (int i = 0; i < warmUp * 5; i++) game.Frame(1 / 60d);
    }

    /// He looks at his bed, and lies down in it. Says how long the longest picture took.
    void Lie()
    {
        var truck = VehicleManager.Instance!.ActiveVehicle!;
        game.Find<RoadPilot>()?.Destroy();
        truck.vc!.Launch(0);
        truck.vc.Powertrain!.Engine.Stop();
        truck.ve!.ShowCabinCamera();
        for (int i = 0; i < warmUp; i++) Frame(null);
        double longest = 0;
        game.Input.Press(Scan.B);
        for (int i = 0; i < 1200 && GameUiManager.Instance is { DriverScreen.Panel.Top: not RestPanel }; i++)
        {
            longest = Math.Max(longest, Frame(i == warmUp ? () => game.Input.Press(Scan.F) : i == warmUp + 2 ? () => game.Input.Release(Scan.B) : null));
        }
        Print("to_bed_longest_ms", longest);
        GameUiManager.Instance!.CloseUI(PlayerStatusManager.RestAreaPanelUIKey);
    }

    /// The pause with its map: at rest, and while somebody drags and zooms it over the whole country.
    void Map()
    {
        game.Input.Press(Scan.M);
        for (int i = 0; i < warmUp; i++) Frame(i == 1 ? () => game.Input.Release(Scan.M) : null);
        double still = Measure("pause_");
        game.Input.Press(Scan.F);
        double moving = Measure("map_", i =>
        {
            if (i == 1 - warmUp) game.Input.Release(Scan.F);
            var at = new Vector2(440 + 200 * MathF.Sin(i * .09f), 400 + 120 * MathF.Cos(i * .07f));
            game.Input.PointerMoved(at);
            if (i % 50 == 0) game.Input.PointerDown(at);
            if (i % 50 == 25) game.Input.PointerUp(at);
            if (i % 50 > 25) game.Input.Wheel(i / 50 % 2 == 0 ? 1 : -1);
        });
        Print("map_own_ms", moving - still);
    }

    /// In milliseconds.
    double Frame(Action? first)
    {
        long start = Stopwatch.GetTimestamp();
        first?.Invoke();
        game.Frame(1 / 60d);
        Draw();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    double Until(string scene)
    {
        long start = Stopwatch.GetTimestamp(), last = start;
        while (game.Scenes.Active.Name != scene || LoadingManager.Instance is not { LoaderUI.IsShown: false })
        {
            long now = Stopwatch.GetTimestamp();
            game.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            Draw();
        }
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    void Draw()
    {
        view.Draw(game.Stage, width, height, shot.Target, before: window.Gl.Finish); // as in the window, the driver works while the game goes on
    }

    public void Dispose()
    {
        blocks.Dispose();
        shot.Dispose();
        view.Dispose();
        game.Dispose();
        window.Dispose();
    }
}
