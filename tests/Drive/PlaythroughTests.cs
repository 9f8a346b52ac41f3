/*
 * Plays an evening and the next morning through a GameWindow, by keys alone once it is open.
 * LeaveTruckBeforeTrailer first saves a rig into folder; the first window loads it, couples,
 * drives, parks and leaves through the pause menu, and a second window loads what that left. The
 * memory folder is the only thing that goes from one window to the next, so both must be given the
 * same one. End closes a game and looks at its errors.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;
using SDL;

namespace Roadmirth.Tests;

/// An evening's drive and the next morning, in the real window, with the keys of a real keyboard: to the road, back under a
/// trailer, away with it, parked, home, and everything is as it was. A picture is kept of each step.
[Collection("Window")]
public sealed class PlaythroughTests : IDisposable
{
    const float pace = 16; // m/s
    /// <summary>
    /// The way driven goes from 60 to 1059 along the road, with one point for each metre.
    /// </summary>
    const int from = 60, metres = 1000;

    readonly DataFolder folder = new MemoryFolder();
    readonly Layout valley = Layout.Whole.First(layout => layout.Record.Id == "WorldRegion1");
    GameWindow play = null!;

    /// <summary>
    /// play is still null if the earlier evening fails before a window opens.
    /// </summary>
    public void Dispose() => play?.Dispose();

    static VehicleController Truck => Haulier.Truck;
    bool IsInMenu => play.Game.Scenes.Active.Name == GameScenes.Menu;

    [Fact]
    public void An_evening_on_the_road_and_the_next_morning()
    {
        LeaveTruckBeforeTrailer();
        play = new(folder, "road");
        play.Run(.2);
        play.Picture("1 splash");
        play.Until(() => IsInMenu, "the menu");
        play.Picture("2 menu");
        ToRoad();
        play.Picture("3 in the truck");

        play.Tap(SDL_Scancode.SDL_SCANCODE_E);
        play.Run(2);
        Assert.True(VehicleManager.Instance!.ActiveVehicle!.IsEngineRunning());
        play.Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        // The rig was left with a gap of 3 before the trailer, so he backs up until the hitch
        // takes hold.
        play.Hold(SDL_Scancode.SDL_SCANCODE_S, true);
        play.Until(static () => Truck.Hitch!.IsAttached, "the trailer");
        play.Hold(SDL_Scancode.SDL_SCANCODE_S, false);
        play.Run(2);
        play.Picture("4 coupled");

        TrafficSimulation.Instance!.SetDensity(10); // nobody shall stand in a jam for minutes
        var start = Truck.Body.Position;
        DriveOn();
        play.Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        play.Run(1);
        Assert.True(Truck.Hitch!.IsAttached);
        // Measured in a straight line, so bends in the thousand metres of road are allowed for. It
        // is also what fails if the drive got stuck, as DriveOn only keeps a picture of that.
        Assert.True(Vector3.Distance(start, Truck.Body.Position) > 700);
        // Noted now, because these objects belong to a game that is gone by the time of the
        // comparison.
        var (truck, trailer, fuel, hour) = (Truck.Body.Position, Truck.Hitch.Trailer!.Vehicle.Body.Position, Truck.Tank!.Amount, TimeManager.Instance!.CurrentTime.TimeOfDay.TotalHours);
        play.Picture("5 parked");

        play.Tap(SDL_Scancode.SDL_SCANCODE_ESCAPE);
        play.Run(1);
        play.Picture("6 paused");
        for (int i = 0; i < 2; i++) play.Tap(SDL_Scancode.SDL_SCANCODE_DOWN); // past settings
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Until(() => IsInMenu, "home");
        play.Picture("7 home");
        End();

        // The first window is closed before its field is overwritten, since Dispose closes only
        // the one that play holds at the end.
        play.Dispose();
        play = new(folder, "road");
        play.Until(() => IsInMenu, "the menu in the morning");
        ToRoad();
        play.Run(1);
        play.Picture("8 next morning");
        // Half a metre is left for the rig to settle on its wheels after loading.
        Assert.Equal(0, Vector3.Distance(truck, Truck.Body.Position), .5f);
        Assert.True(Truck.Hitch!.IsAttached);
        Assert.Equal(0, Vector3.Distance(trailer, Truck.Hitch.Trailer!.Vehicle.Body.Position), .5f);
        Assert.Equal(fuel, Truck.Tank!.Amount, .5f);
        // A tenth of an hour, 6 minutes on the game's clock.
        Assert.Equal(hour, TimeManager.Instance!.CurrentTime.TimeOfDay.TotalHours, .1);
        End();
    }

    void ToRoad()
    {
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Until(() => play.Game.Scenes.Active.Name == GameScenes.Game, "the road");
    }

    void DriveOn()
    {
        var region = play.Game.Find<RegionLanes>()!.Thing;
        var hands = new Haulier(play).Hands;
        if (!hands.Forward([.. Enumerable.Range(from, metres).Select(at => region.ToWorld(RoadPilot.Place(valley, at).At))], pace)) play.Picture("stuck");
        hands.Stop();
    }

    void End()
    {
        // The log is read after the game has closed, so that errors on its way out count too.
        play.Game.Dispose();
        Assert.Empty(play.Game.Log.Errors);
    }

    /// What an earlier evening left.
    void LeaveTruckBeforeTrailer()
    {
        // Closed at the end of this method, before the window opens on the same folder.
        using var earlier = new GameHost { Folder = folder };
        FoundationObjects.AddTo(earlier);
        GivenTruck.Save();
        earlier.Add(new Thing("Owners", new WorldDatabase(), new GameSessionManager(), new GarageDatabase()));
        DriveShowcases.LeaveRig(valley, from, "flatbed", gap: 3);
        GameSettingsService.Save(GameSettingsService.GetDefault() with { unitSystem = 0, speedUnit = 0, distanceUnit = 0, graphicsQuality = 0, renderScale = .55f, shadowQuality = 1, postProcessing = 0 });
        Assert.Empty(earlier.Log.Errors);
    }
}
