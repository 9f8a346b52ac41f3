using System.Diagnostics;
using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;
using SDL;
using static SDL.SDL3;

namespace Roadmirth.Tests;

/// An evening's drive and the next morning, in the real window, with the keys of a real keyboard: to the road, back under a
/// trailer, away with it, parked, home, and everything is as it was. A picture is kept of each step.
[Collection("Window")]
public sealed unsafe class PlaythroughTests : IDisposable
{
    const int width = 1280, height = 720;
    const float pace = 16; // m/s

    readonly string pictures = Path.Combine(AppContext.BaseDirectory, "playthrough");
    readonly DataFolder folder = new MemoryFolder();
    readonly Layout valley = Layout.Whole.First(layout => layout.Record.Id == "WorldRegion1");
    readonly Window window = new("Roadmirth", width, height, isSeen: false);
    readonly View view;
    readonly Shot shot;
    GameHost game = null!;
    Inbox inbox = null!;
    byte[] before = [];
    int frames;

    public PlaythroughTests() => (view, shot) = (new(window.Gl), new(window.Gl, width, height));

    public void Dispose()
    {
        game?.Dispose();
        shot.Dispose();
        view.Dispose();
        window.Dispose();
    }

    static VehicleHandler Handle => VehicleManager.Instance!.ActiveVehicle!;
    static VehicleController Truck => Handle.vc!;
    static bool IsLoading => LoadingManager.Instance is not { IsLoading: false, LoaderUI.IsShown: false };

    [Fact]
    public void An_evening_on_the_road_and_the_next_morning()
    {
        LeaveTruckBeforeTrailer();
        Begin();
        Picture("1 splash");
        Until(() => game.Scenes.Active.Name == GameScenes.Menu && !IsLoading);
        Picture("2 menu");
        Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        Until(() => game.Scenes.Active.Name == GameScenes.Game && !IsLoading);
        Picture("3 in the truck");

        Tap(SDL_Scancode.SDL_SCANCODE_E);
        Run(2);
        Assert.True(Handle.IsEngineRunning());
        Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        Hold(SDL_Scancode.SDL_SCANCODE_S, true);
        Until(() => Truck.Hitch!.IsAttached);
        Hold(SDL_Scancode.SDL_SCANCODE_S, false);
        Run(2);
        Picture("4 coupled");

        TrafficSimulation.Instance!.SetDensity(10); // nobody shall stand in a jam for minutes
        var start = Truck.Body.Position;
        DriveOn(1000);
        Picture("5 on the road");
        Hold(SDL_Scancode.SDL_SCANCODE_W, false);
        Hold(SDL_Scancode.SDL_SCANCODE_S, true);
        Until(() => Truck.Speed < .2f);
        Hold(SDL_Scancode.SDL_SCANCODE_S, false);
        Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        Run(1);
        Assert.True(Truck.Hitch!.IsAttached);
        Assert.True(Vector3.Distance(start, Truck.Body.Position) > 700);
        var (truck, trailer, fuel, hour) = (Truck.Body.Position, Truck.Hitch.Trailer!.Vehicle.Body.Position, Truck.Tank!.Amount, TimeManager.Instance!.CurrentTime.TimeOfDay.TotalHours);
        Picture("6 parked");

        Tap(SDL_Scancode.SDL_SCANCODE_ESCAPE);
        Run(1);
        Picture("7 paused");
        for (int i = 0; i < 2; i++) Tap(SDL_Scancode.SDL_SCANCODE_DOWN); // past settings
        Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        Until(() => game.Scenes.Active.Name == GameScenes.Menu && !IsLoading);
        Picture("8 home");
        End();

        Begin();
        Until(() => game.Scenes.Active.Name == GameScenes.Menu && !IsLoading);
        Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        Until(() => game.Scenes.Active.Name == GameScenes.Game && !IsLoading);
        Run(1);
        Picture("9 next morning");
        Assert.Equal(0, Vector3.Distance(truck, Truck.Body.Position), .5f);
        Assert.True(Truck.Hitch!.IsAttached);
        Assert.Equal(0, Vector3.Distance(trailer, Truck.Hitch.Trailer!.Vehicle.Body.Position), .5f);
        Assert.Equal(fuel, Truck.Tank!.Amount, .5f);
        Assert.Equal(hour, TimeManager.Instance!.CurrentTime.TimeOfDay.TotalHours, .1);
        End();
    }

    /// What an earlier evening left.
    void LeaveTruckBeforeTrailer()
    {
        using var earlier = new GameHost { Folder = folder };
        FoundationObjects.AddTo(earlier);
        GivenTruck.Save();
        earlier.Add(new Thing("Owners", new WorldDatabase(), new GameSessionManager(), new GarageDatabase()));
        DriveShowcases.LeaveRig(valley, 60, "flatbed", gap: 3);
        GameSettingsService.Save(GameSettingsService.GetDefault() with { unitSystem = 0, speedUnit = 0, distanceUnit = 0, graphicsQuality = 0, renderScale = .55f, shadowQuality = 1, postProcessing = 0 });
        Assert.Empty(earlier.Log.Errors);
    }

    void Begin()
    {
        game = new() { Folder = folder };
        game.Assets.Background = work => Task.Run(work);
        inbox = new(window, game);
        GameScenes.Begin(game);
        Run(.2f);
    }

    void End()
    {
        game.Dispose();
        Assert.Empty(game.Log.Errors);
    }

    // ---- Along the road with two keys for the wheel ----

    void DriveOn(float metres)
    {
        var (held, driven) = (0, 0f);
        for (int i = 0; driven < metres && i < 30 * 200; i++)
        {
            var body = Truck.Body;
            var region = game.Find<RegionLanes>()!.Thing.WorldPosition;
            float speed = Truck.Speed, ahead = Math.Max(8, speed * 1.1f);
            driven += speed / 30;
            var to = Vector3.Transform(RoadPilot.Ahead(valley, body.Position - region, ahead) + region - body.Position, Quaternion.Conjugate(body.Rotation));
            float off = to.X - body.AngularVelocity.Y * .5f * ahead * ahead / Math.Max(3, speed);
            Steer(ref held, off > .35f ? 1 : off < -.35f ? -1 : 0);
            bool isFree = !game.Physics.Ray(body.Position + body.Thing.Forward * 4.5f + Vector3.UnitY, body.Thing.Forward, 12 + speed * 2.2f, out _, Layers.Traffic.Mask);
            Hold(SDL_Scancode.SDL_SCANCODE_W, isFree && speed < pace);
            Hold(SDL_Scancode.SDL_SCANCODE_S, !isFree && speed > 1 || speed > pace + 2);
            Frame();
        }
        Steer(ref held, 0);
        if (driven < metres) Picture("stuck");
        Assert.True(driven >= metres, $"Only {driven:0} m");
    }

    void Steer(ref int held, int key)
    {
        if (key == held) return;
        held = key;
        Hold(SDL_Scancode.SDL_SCANCODE_A, key < 0);
        Hold(SDL_Scancode.SDL_SCANCODE_D, key > 0);
    }

    // ---- Keyboard, time and pictures ----

    readonly HashSet<SDL_Scancode> pressed = [];

    void Hold(SDL_Scancode place, bool down)
    {
        if (down ? !pressed.Add(place) : !pressed.Remove(place)) return;
        var e = new SDL_Event { key = new() { type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = place, down = down } };
        SDL_PushEvent(&e);
    }

    void Tap(SDL_Scancode place)
    {
        Hold(place, true);
        Run(.1f);
        Hold(place, false);
        Run(.1f);
    }

    /// Every twentieth frame is drawn: the game must run as fast as it can, and the window must live.
    void Frame(bool isDrawn = false)
    {
        inbox.Read();
        game.Stage.Window = (width, height);
        game.Frame(1 / 30d);
        if (!isDrawn && frames++ % 20 != 0) return;
        view.Draw(game.Stage, width, height, shot.Target);
        window.Gl.Finish();
    }

    void Run(float seconds)
    {
        for (int i = 0; i < seconds * 30; i++) Frame();
    }

    void Until(Func<bool> holds)
    {
        long start = Stopwatch.GetTimestamp();
        while (!holds())
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 90, "It takes too long");
            Frame(isDrawn: IsLoading);
        }
    }

    /// Neither blank nor the same as before.
    void Picture(string name)
    {
        Frame(isDrawn: true);
        shot.Save(Path.Combine(pictures, $"{name}.png"));
        using var picture = shot.Read();
        var pixels = picture.GetPixelSpan().ToArray();
        Assert.True(pixels.Distinct().Count() > 20, $"{name} is blank");
        Assert.False(pixels.AsSpan().SequenceEqual(before), $"{name} is frozen");
        before = pixels;
    }
}
