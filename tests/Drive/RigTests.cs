/*
 * Tests the truck together with what hangs on it or hears from it: trailers, map, weather,
 * handbrake, walking driver, smoke, saved state, fuel warning and indicator. The tests start the
 * real game and act through keys where a player could, and otherwise set positions or amounts
 * directly. Those that need a trailer get it from Waiting, which first lets the world fill up.
 * Game time has to run between a change and its check wherever the game reacts in its own updates.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Truck and trailer as the game knows them.
public sealed class RigTests : DriveTest
{
    /// The nearest trailer that waits without a job.
    Thing Waiting()
    {
        var all = new List<Trailer>();
        // The list is emptied at each look, so that it counts only the trailers there now. It has
        // to be nine exactly: if the world gets more or fewer free trailers, this number must
        // follow.
        RunUntil(() => { all.Clear(); Game.All(all); return all.Count == 9; });
        return all[0].Thing;
    }

    [Fact]
    public void A_coupled_trailer_comes_home_and_is_there_again_the_next_day()
    {
        Drive();
        var trailer = Waiting();
        Couple(trailer);
        Press(Scan.Escape);
        Game.Run(1);
        // Two steps down and Enter pick the entry that leads to the menu; a new entry above it
        // would shift this.
        Press(Scan.Down);
        Press(Scan.Down);
        Press(Scan.Enter);
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu);
        Assert.Equal(GameScenes.Menu, Game.Scenes.Active.Name);
        NextDay();
        Game.Run(1);
        Assert.True(Truck.Hitch!.IsAttached);

        Press(Scan.T);
        Assert.False(Truck.Hitch.IsAttached);
        // The same key lets go and couples again, with the truck still standing where it let go.
        Game.Run(2);
        Press(Scan.T);
        Assert.True(Truck.Hitch.IsAttached);
    }

    [Fact]
    public void The_map_follows_the_truck()
    {
        Drive();
        Game.Run(1);
        var map = Game.Find<NavigatorMap>()!.View;
        var (focus, picture) = (map.Focus, map.Canvas!.Picture);
        Truck.Thing.WorldPosition += new Vector3(150, 0, 0);
        Game.Run(.5);
        // A unit of the map's focus is a unit of the world: 150 to the side moves it by 150.
        Assert.Equal(150, Vector2.Distance(focus, map.Focus), 1f);
        Assert.NotEqual(picture, map.Canvas.Picture);
    }

    [Fact]
    public void Weather_that_comes_before_the_truck_waits_for_it()
    {
        Menu();
        Press(Scan.Enter);
        // Stops as soon as the manager exists and before the truck can be driven, for only then is
        // there something to defer.
        RunUntil(() => VehicleManager.Instance != null);
        Handle.SetRain(true);
        Handle.SetRainIntensity(3, 80);
        Assert.Single(Game.Log.Warnings, text => text.Contains("Deferring", StringComparison.Ordinal));
        RunUntil(() => IsDriving);
        Assert.True(Truck.IsRainedOn);
        Assert.Equal(SurfacePreset.Wet, Truck.Ground.Preset);
        Assert.Equal(1, Handle.ve!.RainIntensity);
        // An intensity of 3 came out as 1, and .005 already counts as dry, though SetRain(true)
        // was not taken back.
        Handle.SetRainIntensity(.005f, 80);
        Assert.Equal(SurfacePreset.Dry, Truck.Ground.Preset);
    }

    [Fact]
    public void A_held_brake_holds_and_says_so()
    {
        Drive();
        Press(Scan.E);
        Game.Run(2);
        var start = Truck.Body.Position;
        // The engine runs and the handbrake is still on from the start, so three seconds of
        // throttle may not move it; Space then lets the brake off.
        Press(Scan.W, 3);
        Assert.Equal(0, Vector3.Distance(start, Truck.Body.Position), .05f);
        Assert.True(Handle.HandbrakeAsked > 0);
        Press(Scan.Space);
        Press(Scan.W, 3);
        Assert.True(Vector3.Distance(start, Truck.Body.Position) > 3);
    }

    [Fact]
    public void The_driver_walks_around_and_comes_back_to_the_same_view()
    {
        Drive();
        // Lets the handbrake off first. Otherwise the check below could not tell that getting out
        // has put it on.
        Press(Scan.Space);
        Handle.ve!.ShowCabinCamera();
        Press(Scan.Enter);
        Assert.True(Handle.IsOnFoot && !Handle.ve.IsPlayerInside);
        Assert.False(Truck.HasCameraInside.Now); // or he would hear the world through the cab's walls
        Assert.True(Handle.IsHandbrakeApplied()); // or it would roll away without him
        // Resetting and choosing the camera while he is on foot must not put him back into the
        // cab.
        Handle.ve.ResetDrivingCamera();
        Handle.ve.ShowCabinCamera(); // as new settings may
        Assert.False(Handle.ve.playerCharacter.Active || Handle.ve.IsPlayerInside);
        var start = Game.Find<Walker>()!.Thing.WorldPosition;
        Press(Scan.W, 2);
        Assert.InRange(Vector3.Distance(start, Game.Find<Walker>()!.Thing.WorldPosition), 2, 8);
        Assert.Equal(0, Truck.Speed, .05f);
        Press(Scan.Enter);
        Assert.True(!Handle.IsOnFoot && Handle.ve.IsPlayerInside);
    }

    [Fact]
    public void Every_start_of_the_engine_smokes()
    {
        Drive();
        bool IsSmoking() => Handle.ve!.engineStartSmoke.Pipes.Any(pipe => pipe.Live.Length > 0);
        // The second round shows that the smoke comes again and not just once. The last key press
        // of a round stops the engine, so that the next one is a start.
        for (int i = 0; i < 2; i++)
        {
            Press(Scan.E, 2);
            Assert.True(Handle.IsEngineRunning() && IsSmoking());
            Game.Run(4);
            Assert.False(IsSmoking());
            Press(Scan.E, 1);
        }
    }

    /// How deep its feet are in the ground, and how far it is lifted out.
    [Theory, InlineData(.2f, .23f), InlineData(1.8f, 1.5f), InlineData(-.4f, 0)]
    public void A_trailer_is_put_down_on_its_feet(float deep, float lifted)
    {
        Drive();
        var trailer = Waiting();
        Game.Run(2);
        var foot = trailer.Get<Kingpin>()!.Stand!.All<Collider>()[0];
        Game.Physics.Ray(foot.Bounds.Min + new Vector3(0, 1, 0), -Vector3.UnitY, 9, out var ground, Layers.Ground);
        // Shifts the trailer until the foot's lowest point is that deep in the ground: with ground
        // at 10, foot at 10.3 and .2 deep it moves by -.5, to 9.8. The lift of .23 then leaves .03
        // of air. At 1.8 deep the lift ends at 1.5, and feet already in the air are left alone.
        trailer.WorldPosition += new Vector3(0, ground.Point.Y - foot.Bounds.Min.Y - deep, 0);
        // The physics must know the new place before the lift measures against the ground.
        Game.Physics.Sync();
        float before = trailer.WorldPosition.Y;
        TrailerGroundPlacement.LiftStandAboveGround(trailer);
        Assert.Equal(lifted, trailer.WorldPosition.Y - before, .01f);
    }

    [Fact]
    public void The_marks_of_the_coupling_stay_until_the_truck_is_gone()
    {
        Drive();
        var trailer = Waiting();
        // Otherwise the truck would couple when it is set close to the trailer.
        Truck.Hitch!.AttachOnEnter = false;
        var mark = trailer.Child("Coupling")!.Get<TrailerHitch>()!.Guide;
        // Sets the truck so that its hitch, not its middle, is this far ahead of the trailer's
        // origin.
        bool IsShown(float ahead)
        {
            (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (trailer.WorldPosition + trailer.Forward * (ahead - Truck.Hitch.At.Z), trailer.WorldRotation);
            Game.Run(.5);
            return mark.Active;
        }
        // The order matters: 8 is tried after 3, when the marks are already shown, and they go
        // only at 30.
        Assert.Equal([false, true, true, false], new[] { 30f, 3, 8, 30 }.Select(IsShown));
    }

    [Fact]
    public void A_rig_that_falls_out_of_the_world_is_saved_where_it_last_stood()
    {
        Drive();
        var trailer = Waiting();
        Couple(trailer);
        Game.Run(1);
        var (stood, behind) = (Truck.Body.Position, trailer.WorldPosition);
        Game.Find<WorldSpawner>()!.instance!.Active = false;
        // With the ground gone, a sleeping body would stay hanging in the air.
        Truck.Body.Wake();
        Game.Run(6);
        Assert.True(stood.Y - Truck.Body.Position.Y > 50 && VoidGuard.RigInVoid);
        // Changed during the fall, to show that only the place is taken from before it, while the
        // fuel is saved as it is now.
        Truck.Tank!.Amount = 77;
        var saved = Truck.Thing.Get<VehicleState>()!.GetCurrentState();
        Assert.Equal(0, Vector3.Distance(stood, saved.position), .3f);
        Assert.Equal(77, saved.fuel, .1f);
        SaveSystem.SaveToDisk();
        Assert.Single(SaveSystem.GetRecord<FreeTrailers.Saved>("FREE_TRAILERS")!.trailers, left => Vector3.Distance(behind, WorldFrame.root!.ToWorld(left.position)) < .5f);

        var all = new List<TrailerState>();
        Game.All(all);
        // A trailer that did not fall is still saved at its own present place, even while the rig
        // is in the void.
        var other = all.First(state => state.Thing != trailer);
        other.SetTrailerInstanceID("other");
        other.SaveState();
        Assert.Equal(0, Vector3.Distance(other.Thing.Get<Body>()!.Position, SaveSystem.GetRecord<TrailerStateData>(TrailerState.Prefix + "other")!.position), 1f);
    }

    /// Fuel in the tank and its size; whether it counts as low.
    [Theory, InlineData(25, 200, true), InlineData(21, 100, false), InlineData(20, 1000, true)]
    public void Low_fuel_is_told_once(float amount, float capacity, bool isLow)
    {
        Drive();
        var told = new List<bool>();
        Truck.Thing.Get<VehicleEvent>()!.OnFuelLowChanged.Listen(Game, told.Add);
        (Truck.Tank!.Capacity, Truck.Tank.Amount) = (capacity, capacity);
        // A second with a full tank, so that the drop afterwards is a change to be told.
        Game.Run(1);
        Truck.Tank.Amount = amount;
        Game.Run(1);
        // 25 of 200 is low and 21 of 100 is not, so litres alone do not decide. The single true
        // stands for a whole second of low fuel.
        Assert.Equal(isLow ? [true] : [], told);
    }

    [Fact]
    public void The_indicator_goes_off_after_the_bend()
    {
        Drive();
        Press(Scan.E);
        Game.Run(2);
        Press(Scan.Space);
        Press(Scan.W, 3);
        Press(Scan.Z);
        Assert.True(Truck.Lights.LeftSwitch);
        // W stays down to the end, so that the truck rolls on while the wheel comes back; the
        // indicator may go off only after A is released.
        Game.Input.Press(Scan.W);
        Press(Scan.A, 2.5);
        Assert.True(Truck.Lights.LeftSwitch);
        Game.Run(2);
        Assert.False(Truck.Lights.LeftSwitch);
    }
}
