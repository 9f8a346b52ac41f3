using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Album;

/// Drives a rig through a region and stops time at each scene of its main loop, to take it from several sides.
sealed class Photographer(string number, string folder, string sky, PicturePreset preset, string truck, string trailer, int width, int height)
{
    const int warmUp = 5;
    /// Metres before the scene's own place at which the rig is set down, far enough for others to come towards it, and how fast it rolls then.
    const float runUp = 400, pace = 15;
    /// Seconds that he may wait behind others or at lights, and how close to the place he has to come.
    const float patience = 75, near = 6;
    const int clears = 90; // frames: until the camera hangs where it does on the road
    const float roof = 12; // metres
    const int tries = 8; // for a picture with no lorry in a corner, which hides both the land and itself

    readonly Layout layout = Layout.Whole.First(one => one.Record.Id == $"WorldRegion{number}");
    readonly Window window = new("Roadmirth", width, height, isSeen: false);
    readonly GameHost game = new();
    Thing? Eye { get => field.IfAlive; set; }

    /// Of each scene at each hour and from each view, or only those named like `3-18.8-cab`.
    public void TakeAll(float[] hours, int[] scenes, string[] views, string[] only)
    {
        using var view = new View(window.Gl, isCard: true);
        using var shot = new Shot(window.Gl, width, height);
        game.Log.Written = Console.Error.WriteLine;
        game.Assets.Background = work => Task.Run(work);
        game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)preset);
        SkyControllerDataTemplate.Wish = Content.Get<SkyControllerDataTemplate>(sky);
        DriveShowcases.Begin(game, layout.Record.Id, 100, trailer, hours[0], truck: truck);
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) Step(1);
        game.Find<RoadPilot>()?.Thing.Destroy();

        for (int i = 0; i < layout.Record.MainLoop.Scenes.Length; i++)
        {
            if (scenes is not [0] && !scenes.Contains(i + 1)) continue;
            var scene = layout.Record.MainLoop.Scenes[i];
            double place = scene.From + (scene.To - scene.From) * scene.Picture;
            TimeManager.Instance!.SetDebugHour(hours[0] + 1); // eyes get used to the light on the way
            bool isThere = DriveTo(Math.Max(0, place - runUp), place);
            foreach (float hour in hours)
            {
                SetHour(hour);
                VehicleManager.Instance!.ActiveVehicle!.vc!.Lights.LowBeam = hour is < 6.5f or > 18 || game.Stage.Air.Murk > .3f;
                foreach (string each in views)
                {
                    if (only is not [""] && !only.Contains(FormattableString.Invariant($"{i + 1}-{hour}-{each}"))) continue;
                    Look(each);
                    for (int k = 1; k < tries && (!isThere || IsCrowded); k++)
                    {
                        isThere = DriveTo(Math.Max(0, place - runUp), place);
                        SetHour(hour);
                        Look(each);
                    }
                    for (int k = 0; k < 3; k++) game.Frame(1 / 240d); // unseen, so that levels of detail change at once
                    foreach (var model in game.Stage.Models) model.IsSeen = false; // nor were they: what covers the truck has made way long ago
                    for (int k = 0; k < warmUp; k++)
                    {
                        game.Frame(1 / 240d);
                        view.Draw(game.Stage, width, height, shot.Target);
                    }
                    shot.Save(Path.Combine(folder, $"r{number}-{i + 1:00}-{hour:00.##}-{each}.png"));
                }
            }
        }
    }

    void SetHour(float hour)
    {
        TimeManager.Instance!.SetDebugHour(hour + 1); // it shows the hour before
        game.Frame(1 / 240d);
        if (!game.Stage.Air.IsSunUp) game.Stage.Air.Lamps = 1; // they have burnt for long
    }

    /// Nobody takes a picture of a tunnel's mouth from below.
    bool IsUnderRoof => game.Stage.Eye is { } eye && game.Physics.Ray(eye.Thing.WorldPosition, Vector3.UnitY, roof, out _, Layers.Ground);

    bool IsCrowded
    {
        get
        {
            const float close = 17, lorry = 14; // metres
            var eye = game.Stage.Eye!.Thing.WorldPosition;
            foreach (var (_, car) in TrafficSimulation.Instance!.Cars)
            {
                float along = Math.Clamp(Vector3.Dot(car.Position - eye, car.Forward), 0, car.Type == VehicleType.Car ? 4 : lorry);
                if (car.Thing.Active && Vector3.Distance(car.Position - car.Forward * along, eye) < close) return true;
            }
            return false;
        }
    }

    void Step(int frames) { for (int i = 0; i < frames; i++) game.Frame(1 / 60d); }

    /// Unless others hold him up for too long.
    bool DriveTo(double metres, double place)
    {
        var region = game.Find<RegionLanes>()!.Thing;
        var (at, turn) = RoadPilot.Place(layout, metres);
        VehicleRecoveryManager.Instance!.ResetPositionToPose(region.ToWorld(at), turn);
        Step(5);
        var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        truck.LaunchRig(pace);
        var pilot = new Thing("Pilot", new RoadPilot { truck = truck, layout = layout, region = region, Pace = pace });
        game.Add(pilot);
        var there = RoadPilot.Place(layout, place).At;
        bool IsThere() => Vector3.Distance(truck.Body.Position, region.ToWorld(there)) < near;
        for (int i = 0; i < patience * 60 && !IsThere(); i++) Step(1);
        bool arrives = IsThere();
        for (bool isClear = !IsUnderRoof; !isClear; isClear = !IsUnderRoof) Step(clears);
        pilot.Destroy();
        return arrives;
    }

    /// Nobody drives through rain without wipers.
    void Wipe(VehicleHandler truck)
    {
        const int strokes = 80; // frames: up and down
        if (truck.vu is { WiperState: 0 }) truck.ToggleWiper();
        Step(strokes);
    }

    void Look(string view)
    {
        Eye?.Destroy();
        var (truck, views) = (VehicleManager.Instance!.ActiveVehicle!.vc!, VehicleManager.Instance.ActiveVehicle.ve!);
        if (view == "cab")
        {
            views.ShowCabinCamera();
            Step(20); // until his hands lie on the wheel
            if (game.Stage.Air.Rain > .01f) Wipe(VehicleManager.Instance.ActiveVehicle);
        }
        else
        {
            views.ResetDrivingCamera();
            Step(80); // until it hangs where it does on the road, and what covers the truck has made way
        }
        foreach (var canvas in game.Stage.Canvases.ToArray()) canvas.Enabled = view == "play";
        if (view != "eye") return;
        // before the truck, so that nothing of it is in the way
        Eye = new Thing("Eye", new Camera { FieldOfView = 44, Rank = 1000 })
        {
            Position = truck.Body.Position + Vector3.Transform(new(0, 2, 5), truck.Body.Rotation), Rotation = truck.Body.Rotation,
        };
        game.Add(Eye);
    }
}
