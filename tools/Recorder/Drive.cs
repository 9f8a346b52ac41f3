using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Props;
using Roadmirth.Game.Tools;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Recorder;

/// A rig that follows a region's main loop by itself. Its time passes by pictures, however long each of them takes. What changes
/// from visit to visit follows from the visit's number.
sealed class Drive(string number, int width, int height, double metres, float hour, PicturePreset preset, bool isInCab, string trailer, int? cars, int visit)
{
    const int warmUp = 40;
    /// Metres a second; seconds until the camera has found its place.
    const float pace = 14, settles = 3;
    readonly Window window = new("Roadmirth", width, height, isSeen: false);
    readonly GameHost game = new((ulong)visit);
    readonly Layout region = Layout.Whole.First(one => one.Record.Id == $"WorldRegion{number}");

    /// Past scenes: so long in all, from one to the next.
    public void Record(string file, double seconds, int rate, bool isPastScenes)
    {
        using var view = new View(window.Gl, isCard: preset != PicturePreset.Low); // whoever sees more has a graphics card
        using var shot = new Shot(window.Gl, width, height);
        Begin();
        for (int i = 0; i < warmUp; i++) Show(60);
        foreach (var canvas in game.Stage.Canvases.ToArray()) canvas.Enabled = false;
        using var film = Film.Write(file, width, height, rate);
        using var notes = new Notes(file, game, view, rate);
        var scenes = isPastScenes ? game.Find<WorldAreaHandler>()!.worldEventSpawners.SelectMany(static spawner => spawner.SelectedEvents).Select(static scene => scene.eventRoot).ToArray() : [null];
        foreach (var scene in scenes)
        {
            if (scene != null) GoBefore(scene);
            for (int i = 0; i < seconds / scenes.Length * rate; i++)
            {
                Show(rate);
                notes.Take();
                using var picture = shot.Read();
                film.StandardInput.BaseStream.Write(picture.GetPixelSpan());
            }
        }
        film.StandardInput.Close();
        film.WaitForExit();

        void Show(int rate)
        {
            Film.Advance(game, rate);
            view.Draw(game.Stage, width, height, shot.Target);
        }
    }

    void Begin()
    {
        game.Log.Written = Console.Error.WriteLine;
        game.Assets.Background = work => Task.Run(work);
        game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)preset);
        game.Preferences.SetInt(RegionScenes.VisitsKey(region.Record.Id), visit - 1);
        TimeManager.StartsAt = hour;
        SkyControllerDataTemplate.Wish = SkyControllerDataTemplate.Clear;
        DriveShowcases.Begin(game, region.Record.Id, metres, trailer == "none" ? null : trailer, hour);
        TimeManager.Instance!.SetEnableTime(false); // loading takes a different number of pictures each time
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(1 / 60d);
        TimeManager.Instance.SetEnableTime(true);
        if (cars is { } many) TrafficTestBootstrap.Crowd(TrafficSimulation.Instance!, many);
        Roll();
        if (isInCab) Truck.ve!.ShowCabinCamera();
        else Truck.ve!.ResetDrivingCamera();
        game.Run(settles);
    }

    static VehicleHandler Truck => VehicleManager.Instance!.ActiveVehicle!;

    static void Roll() => Truck.vc!.LaunchRig(pace);

    /// On its side of the road if that is long enough, so far away that one sees it come.
    void GoBefore(Thing scene)
    {
        const float before = 160, lane = 1.9f, post = 120; // metres
        game.Find<RoadPilot>()?.Thing.Destroy();
        var land = game.Find<RegionLanes>()!.Thing;
        var at = land.ToLocal(scene.WorldPosition);
        var (id, road) = region.Record.Roads.Where(static one => !one.IsYard).Select(one => (one.Id, region.Roads[one.Id])).MinBy(one => one.Item2.Nearest(at.X, at.Z).Distance);
        double there = road.Nearest(at.X, at.Z).S;
        int way = Vector3.Dot(at - road.At(there).Position, road.At(there).Right) > 0 ? 1 : -1;
        if (there - way * before is var start && (start < post || start > road.Length - post)) way = -way; // not through a border
        var from = road.At(Math.Clamp(there - way * before, 12, road.Length - 12));
        VehicleRecoveryManager.Instance!.ResetPositionToPose(land.ToWorld(from.Beside(way * lane)), Turns.Looking(from.Ahead * way));
        game.Add(new Thing("Pilot", new RoadPilot { truck = Truck.vc!, layout = region, region = land, Pace = pace, Way = [new(id, from.S, way > 0 ? road.Length : 0)] }));
        game.Run(.5);
        Roll();
        game.Run(settles);
    }
}
