using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Tools;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Recorder;

/// A rig that follows a region's main loop by itself. Its time passes by pictures, however long each of them takes. What changes
/// from visit to visit follows from the visit's number.
sealed class Drive(string number, double metres, float hour, PicturePreset preset, bool isInCab, string trailer, int? cars, ulong visit)
{
    const int width = 1280, height = 720, warmUp = 40;
    /// Metres a second; seconds until the camera has found its place.
    const float pace = 14, settles = 3;
    readonly Window window = new("Roadmirth", width, height, isSeen: false);
    readonly GameHost game = new(visit);

    public void Record(string file, double seconds, int rate)
    {
        using var view = new View(window.Gl);
        using var shot = new Shot(window.Gl, width, height);
        Begin();
        for (int i = 0; i < warmUp; i++) Show(60);
        foreach (var canvas in game.Stage.Canvases.ToArray()) canvas.Enabled = false;
        using var film = Film.Write(file, width, height, rate);
        for (int i = 0; i < seconds * rate; i++)
        {
            Show(rate);
            using var picture = shot.Read();
            film.StandardInput.BaseStream.Write(picture.GetPixelSpan());
        }
        film.StandardInput.Close();
        film.WaitForExit();

        void Show(int rate)
        {
            game.Frame(1d / rate);
            view.Draw(game.Stage, width, height, shot.Target);
        }
    }

    void Begin()
    {
        game.Log.Written = Console.Error.WriteLine;
        game.Assets.Background = work => Task.Run(work);
        game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)preset);
        TimeManager.StartsAt = hour;
        SkyControllerDataTemplate.Wish = SkyControllerDataTemplate.Clear;
        DriveShowcases.Begin(game, Layout.Whole.First(one => one.Record.Id == $"WorldRegion{number}").Record.Id, metres, trailer == "none" ? null : trailer, hour);
        TimeManager.Instance!.SetEnableTime(false); // loading takes a different number of pictures each time
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(1 / 60d);
        TimeManager.Instance.SetEnableTime(true);
        if (cars is { } many) TrafficTestBootstrap.Crowd(TrafficSimulation.Instance!, many);
        var (truck, views) = (VehicleManager.Instance!.ActiveVehicle!.vc!, VehicleManager.Instance.ActiveVehicle.ve!);
        truck.Launch(pace);
        truck.Hitch?.Trailer?.Vehicle.Launch(pace);
        if (isInCab) views.ShowCabinCamera();
        else views.ResetDrivingCamera();
        game.Run(settles);
    }
}
