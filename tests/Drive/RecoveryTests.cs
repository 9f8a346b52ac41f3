/*
 * Checks when a rig in trouble is offered help, what that costs, and where it stands afterwards.
 * Tests start on the road with Drive or DriveWithTrailer, build ground, water or walls with Add,
 * and bring the rig there with Put. RunUntil then tells how long the alert took, and most ranges
 * have a lower end because help that comes too early is wrong as well. F opens the recovery panel
 * and Enter accepts it; the tow and its fade are over some 2.5 s later.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A rig in trouble, and the way back onto its wheels.
public sealed class RecoveryTests : RecoveryTest
{
    /// All of it at once, as it would be after a crash.
    void Put(Vector3 at, Quaternion turn)
    {
        // The trailer is set so that its coupling point meets the truck's hitch: the difference of
        // the two points, turned like the rig, is added to the truck's place. Set apart, the joint
        // would pull the two together with force.
        var (truck, trailer) = (Truck.Thing, Truck.Hitch!.Trailer!);
        (truck.WorldPosition, truck.WorldRotation) = (at, turn);
        (trailer.Thing.WorldPosition, trailer.Thing.WorldRotation) = (at + Vector3.Transform(Truck.Hitch.At - trailer.At, turn), turn);
        // The poses were set on the things, and physics has to learn of them before the next step.
        Game.Physics.Sync();
    }

    void PressAccelerator() => Game.Input.Press(Scan.W);

    /// <summary>
    /// at is the middle of the box. Ground 2 m thick is therefore placed 1 m below the height where
    /// its surface shall be.
    /// </summary>
    Thing Add(Vector3 at, Vector3 size, Tag tag) => Game.Add(new Thing("Built", new Box(size.X, size.Y, size.Z)) { Position = at, Tag = tag });

    [Theory]
    [InlineData("side"), InlineData("roof"), InlineData("lake"), InlineData("void"), InlineData("trees")]
    public void A_rig_in_trouble_comes_back_onto_its_wheels_with_its_trailer(string trouble)
    {
        DriveWithTrailer();
        // 600 m from the workshop, so the rig can't be found there at the end unless it was towed.
        var place = Workshop.WorldPosition + new Vector3(0, 0, 600);
        if (trouble is not ("void" or "lake")) Add(place - Vector3.UnitY, new(200, 2, 200), Surfaces.Terrain);
        switch (trouble)
        {
            // Put a little above the ground and rolled by 88 degrees, so that it drops onto its
            // side and not into the floor.
            case "side": Put(place + new Vector3(0, 1.5f, 0), Turns.Of(0, 30, 88)); break;
            case "roof": Put(place + new Vector3(0, 4.5f, 0), Turns.Of(0, 30, 176)); break;
            case "void": Put(place, Quaternion.Identity); break;
            case "lake":
                Add(place - Vector3.UnitY, new(200, 2, 200), Surfaces.DeepWater);
                Put(place, Quaternion.Identity);
                break;
            case "trees":
                Put(place, Quaternion.Identity);
                // One before the truck and one behind the trailer. With W held it pushes against
                // the first, and the second leaves no way back.
                foreach (float z in (ReadOnlySpan<float>)[4.6f, -19]) Add(place + new Vector3(0, 2, z), new(3, 4, .6f), default);
                Truck.Powertrain!.Engine.Run();
                Truck.Brakes.Handbrake = 0;
                PressAccelerator();
                break;
        }
        // How long help waits, in seconds: longest for who is merely stuck, shorter for a rig that
        // lies, shortest where there is no ground or only water.
        double patience = trouble switch { "trees" => 8, "side" or "roof" => 4, _ => 3 };
        int money = Money;
        Assert.InRange(RunUntil(() => IsAlerted), patience - .5, patience + 3);
        Game.Input.Release(Scan.W);
        Press(Scan.F);
        Game.Run(1);
        // The game stands still while the panel is open.
        Assert.Equal(0, Game.Clock.Scale);
        int cost = Recovery.currentRecoveryCost;
        // Out of the void and out of water he is fetched for free; lying or stuck he pays.
        Assert.Equal(trouble is "void" or "lake", cost == 0);
        Press(Scan.Enter);
        Game.Run(2.5);
        Assert.Equal((money - cost, 0, false), (Money, ScreenFadeController.Instance!.Alpha, IsAlerted));
        AssertStands(Workshop);
        // The alert must not come back once the rig stands in the yard.
        Game.Run(4);
        Assert.False(IsAlerted);
    }

    [Fact]
    public void Who_pushes_on_under_water_still_reads_what_helps()
    {
        DriveWithTrailer();
        var place = Workshop.WorldPosition + new Vector3(0, 0, 600);
        Add(place - Vector3.UnitY, new(200, 2, 200), Surfaces.DeepWater);
        Truck.Powertrain!.Engine.Run();
        Put(place, Quaternion.Identity);
        RunUntil(() => IsAlerted);
        // The water has stopped the engine. W is held so that any other sign it calls up has its
        // chance to cover the one that helps.
        Press(Scan.W, 2);
        Assert.Equal((false, Recovery.Alert), (Truck.Powertrain.Engine.IsRunning, Ui.DriverScreen.Sign.Top));
        Assert.Equal("recovery.water", Recovery.Alert.Title.Words.Text);
    }

    /// Only its bonnet is in the deep, or it has rolled on through the middle.
    [Theory, InlineData(true), InlineData(false)]
    public void A_truck_that_stands_in_a_river_is_towed_for_free_within_seconds(bool isNose)
    {
        DriveWithTrailer();
        var place = Workshop.WorldPosition + new Vector3(0, 0, 600);
        // The shallow water carries the truck; the deep part lies .01 m higher, so that it is met
        // first where both are.
        Add(place - Vector3.UnitY, new(200, 2, 200), Surfaces.Water);
        // With isNose the deep begins 2 m before the truck's middle, which itself stays in the
        // shallow. Otherwise it is a strip from 25 to 35, behind which nothing of the truck
        // remains in it.
        Add(place + new Vector3(0, -.99f, isNose ? 52 : 30), new(200, 2, isNose ? 100 : 10), Surfaces.DeepWater);
        Truck.Powertrain!.Engine.Run();
        // He spends a second in the deep strip before he is set down in the shallow.
        if (!isNose) { Put(place + new Vector3(0, 0, 30), Quaternion.Identity); Game.Run(1); }
        Put(place, Quaternion.Identity);
        Assert.InRange(RunUntil(() => IsAlerted), 1.5, 5);
        Assert.Equal(("recovery.water", D.HelpFree), (Recovery.Alert.Title.Words.Text, Recovery.Alert.Message.Words));
    }

    [Fact]
    public void Nobody_shoots_across_a_river()
    {
        const float wide = 12, before = 14, mph = .447f; // metres, m/s
        DriveWithTrailer();
        var place = Workshop.WorldPosition + new Vector3(0, 0, 600);
        // The banks end 6 m to either side of place, at the height of the water between them, so
        // there is no edge to stop a rig that is fast.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Add(place + new Vector3(0, -1, side * (100 + wide) / 2), new(200, 2, 100), Surfaces.Terrain);
        Add(place - Vector3.UnitY, new(200, 2, wide), Surfaces.DeepWater);
        Put(place - new Vector3(0, 0, before), Quaternion.Identity);
        // About 11 m/s. Both parts get it, or the trailer would hold the truck back.
        foreach (var part in (Simulation.VehicleController[])[Truck, Truck.Hitch!.Trailer!.Vehicle]) part.Launch(25 * mph);
        Assert.InRange(RunUntil(() => IsAlerted), 2, 8);
        Assert.Equal("recovery.water", Recovery.Alert.Title.Words.Text);
        // He may have been halted before the water or in it, but not beyond the far bank at 6.
        Assert.InRange(Truck.Thing.WorldPosition.Z - place.Z, -wide, wide / 2);
    }

    [Fact]
    public void Who_gets_on_neither_forwards_nor_backwards_is_helped_at_once()
    {
        Drive();
        // The walls stand half a metre off the bumpers, counted to their middles, so he can push
        // but not get away.
        foreach (float z in (ReadOnlySpan<float>)[Truck.Bounds.Max.Z + .5f, Truck.Bounds.Min.Z - .5f]) Add(Truck.Thing.ToWorld(new(0, 2, z)), new(3, 4, .4f), Tags.Wall);
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        Press(Scan.W, 3);
        // Trying one direction isn't enough for a tow. Only when he has tried the other one too
        // does help come.
        Assert.False(IsAlerted);
        Game.Run(.5);
        Game.Input.Press(Scan.S);
        Assert.InRange(RunUntil(() => IsAlerted), 1, 4);
    }

    /// A parked trailer was in his way, and he backs away from it.
    [Theory, InlineData(3), InlineData(12)]
    public void Who_backs_away_from_what_kept_him_is_offered_no_tow(double pushes)
    {
        DriveWithTrailer();
        Add(Truck.Thing.ToWorld(new(0, 2, Truck.Bounds.Max.Z + .5f)), new(3, 4, .4f), Tags.Wall);
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        Press(Scan.W, pushes);
        Game.Input.Press(Scan.S);
        // The alert is expected not to come, so the wait needs an end of its own.
        double until = Game.Clock.RealNow + 12;
        RunUntil(() => IsAlerted || Game.Clock.RealNow > until);
        Assert.False(IsAlerted);
    }

    /// He has read often enough that a car is in front.
    [Fact]
    public void Who_is_kept_by_cars_for_half_a_minute_is_offered_the_tow()
    {
        Drive();
        // Shaped much like the wall elsewhere, but on the traffic's layer: a car may drive on, so
        // help waits for about half a minute.
        Add(Truck.Thing.ToWorld(new(0, 1, Truck.Bounds.Max.Z + .5f)), new(4, 2, .4f), Tags.Traffic).Layer = Layers.Traffic;
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        PressAccelerator();
        Assert.InRange(RunUntil(() => IsAlerted), 25, 40);
    }

    /// Where the land ends, he needs nobody: the other way is free.
    [Fact]
    public void Who_pushes_against_the_end_of_a_road_reads_that_and_pays_no_tow()
    {
        Drive();
        // The layer tells this wall from others. It brings up the hint, and even 17.5 s of pushing
        // bring no tow.
        Add(Truck.Thing.ToWorld(new(0, 2, Truck.Bounds.Max.Z + .5f)), new(8, 4, .4f), default).Layer = Layers.BoundaryStopper;
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        PressAccelerator();
        Game.Run(2.5);
        Assert.Equal("hint.blocked", (Ui.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
        Game.Run(15);
        Assert.False(IsAlerted);
    }

    /// Without a spinning wheel, and without a pedal: he has given up.
    [Fact]
    public void Who_is_stranded_beside_the_road_is_soon_set_back_onto_it()
    {
        Drive();
        Game.Run(1);
        // The meadow is 60 m higher and 300 m away with a floor of its own, so only a tow can
        // bring him back to the road.
        Vector3 road = Truck.Thing.WorldPosition, meadow = road + new Vector3(0, 60, 300);
        Add(meadow - Vector3.UnitY, new(60, 2, 60), Surfaces.Terrain);
        Recovery.ResetPositionToPose(meadow, Quaternion.Identity);
        Truck.Powertrain!.Engine.Run();
        Game.Run(20);
        Assert.False(IsAlerted); // he has pulled the handbrake, and enjoys the view
        Truck.Brakes.Handbrake = 0;
        Assert.InRange(RunUntil(() => IsAlerted), 8, 14);
        var offered = Recovery.Alert.Message.Words;
        (Truck.Thing.WorldPosition, Truck.Body.Velocity) = (Truck.Thing.WorldPosition + new Vector3(0, 0, 20), default); // slides on while he reads
        Game.Physics.Sync();
        Press(Scan.F, .5);
        Assert.InRange(Recovery.currentRecoveryCost, 200, 250);
        // He has slid 20 m since the offer was made. The price in the panel must still be the one
        // he read.
        Assert.Equal(D.HelpRoad.With(MoneyFormatter.Format(Recovery.currentRecoveryCost)), offered);
        Assert.Equal(D.RecoveryRoad, Recovery.Panel.recoveryDescription.Words);
        Press(Scan.Enter, 2.5);
        Assert.InRange(Vector3.Distance(road, Truck.Body.Position), 0, 25);
    }

    /// Somebody bumped into it before he ever coupled it. One that stands stays where it is.
    [Theory, InlineData(true), InlineData(false)]
    public void A_tow_sets_up_a_trailer_that_lies(bool lies)
    {
        Menu();
        JobRuntimeHandler.Instance!.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        // The truck may be driven before the loading screen has gone, so both are waited for.
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        var trailer = Game.Find<TrailerSpawner>()!.CurrentTrailer!;
        // The truck stands 14 m beside the trailer and isn't coupled to it.
        Recovery.ResetPositionToPose(trailer.WorldPosition + trailer.Right * 14, trailer.WorldRotation);
        if (lies) (trailer.WorldPosition, trailer.WorldRotation) = (trailer.WorldPosition + new Vector3(0, 1.5f, 0), trailer.WorldRotation * Turns.Of(0, 0, 88));
        Game.Physics.Sync();
        Game.Run(10);
        Assert.Equal(lies, IsAlerted);
        var at = trailer.WorldPosition;
        // Opened by the call and not by F, as a trailer that stands raises no alert.
        Recovery.ShowHideRecoveryToGaragePanel(isForced: false);
        // The panel promises to bring the trailer only when it lies.
        Assert.Equal(lies, Recovery.Panel.TrailerComes.Visible);
        Press(Scan.Enter, 3);
        if (lies) AssertStands();
        else Assert.Equal(0, Vector3.Distance(at, trailer.WorldPosition), .1f);
        Assert.False(IsAlerted);
    }

    [Fact]
    public void Who_rolls_must_stop_first()
    {
        Drive();
        Truck.Brakes.Handbrake = 0;
        // 2 m/s is too fast and 1.4 m/s is slow enough. A single short frame follows each launch,
        // so the truck has hardly slowed when it is asked.
        Truck.Launch(2);
        Game.Frame(.02);
        Recovery.ShowHideRecoveryToGaragePanel(isForced: false);
        Assert.Equal("Stop the truck to use Recover.", (Ui.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
        Assert.False(Ui.IsUIOpen(VehicleRecoveryManager.RecoveryPanelUIKey));
        Truck.Launch(1.4f);
        Game.Frame(.02);
        Recovery.ShowHideRecoveryToGaragePanel(isForced: false);
        Assert.True(Ui.IsUIOpen(VehicleRecoveryManager.RecoveryPanelUIKey));
    }

    /// The workshop's yard is a hole, or there is none: back to where he last stood on a road.
    [Theory]
    [InlineData(true), InlineData(false)]
    public void Back_to_the_road(bool hasWorkshop)
    {
        Drive();
        var road = Truck.Thing.WorldPosition;
        // The workshop is still found, but 300 m down, where its yard has no ground.
        if (hasWorkshop) Workshop.WorldPosition -= new Vector3(0, 300, 0);
        else Game.Find<ServiceGarage>()!.Thing.Destroy();
        // With the sunken workshop a first tow may end in the hole, so he falls and calls twice;
        // the second must bring him to the road. Without a workshop the first has to.
        for (int falls = hasWorkshop ? 2 : 1; falls > 0; falls--)
        {
            Truck.Thing.WorldPosition = road - new Vector3(0, 300, 0);
            RunUntil(() => IsAlerted);
            Press(Scan.F, .5);
            Press(Scan.Enter, 2.5);
        }
        // Near the noted place is enough, as it is the last road he stood on and not the exact
        // spot.
        Assert.InRange(Vector3.Distance(road, Truck.Body.Position), 0, 25);
    }
}
