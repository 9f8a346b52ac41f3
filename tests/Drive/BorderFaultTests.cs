/*
 * Crossings between two regions are disturbed here: by the end of the game, a region that is
 * missing or late, a world that can't be shifted, cars in the way, or a pause. Most tests bring
 * the truck to a border post, wait until Streams reports a crossing, and often wait again until it
 * is over. They then check that one region is loaded, the screen is light, and the rig stands
 * whole on its wheels.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What may go wrong on the way from one region into the next.
public sealed class BorderFaultTests : WorldTest
{
    /// <summary>
    /// It holds just while a trailer is hitched; without one it throws.
    /// </summary>
    VehicleController Trailer => Truck.Hitch!.Trailer!.Vehicle;

    /// Whoever saves in the middle of it, and however the game ends then.
    [Fact]
    public void A_rig_that_is_killed_on_the_border_stands_on_a_road()
    {
        DriveWithTrailer();
        StopAt("R1_East");
        Game.Run(.1);
        var ends = new Dictionary<string, MemoryFolder>();
        // The condition does the work here: each time it is asked it saves and keeps the disk
        // under what it says. A later disk with the same key takes the place of the earlier one,
        // so the last of each state is left.
        RunUntil(() =>
        {
            SaveSystem.SaveToDisk();
            ends[WhatIsSaved()] = Disk.With(((MemoryFolder)Game.Folder).Files);
            return ends.Count > 1 && !Streams.IsCrossing;
        });
        Assert.Equal(2, ends.Count); // before it or behind it, nothing between
        foreach (var (where, disk) in ends)
        {
            Game.Dispose();
            Assert.Empty(Game.Log.Errors);
            Game = new() { Folder = disk };
            Drive();
            // The key begins with the region, so this shows that the game came up where that disk
            // had left it.
            Assert.StartsWith(Regions.currentRegionID!, where, StringComparison.Ordinal);
            Game.Run(.3);
            Assert.True(Truck.Hitch!.IsAttached, where);
            // All wheels of the truck must stand, but one of the trailer's will do.
            Assert.True(Truck.Wheels.All(wheel => wheel.IsGrounded) && Trailer.Wheels.Any(wheel => wheel.IsGrounded), where);
        }
    }

    /// Region, truck and trailer, to the metre.
    static string WhatIsSaved()
    {
        // Cutting off the fractions keeps a rig that sways a little from counting as a new state.
        // A third key would mean that region, truck and trailer were not saved together.
        var truck = GameSessionManager.Instance!.ActiveTruck!.Id;
        var stands = SaveSystem.GetRecord<VehicleStateData>(truck + TruckLocationSave.VehicleStateKeySuffix)!.position;
        var trailer = SaveSystem.GetRecord<FreeTrailers.Saved>("FREE_TRAILERS")!.trailers[0].position;
        return $"{SaveSystem.GetString(TruckLocationSave.RegionKeyPrefix + truck)} {(int)stands.X} {(int)trailer.X}";
    }

    [Fact]
    public void A_region_that_does_not_come_leaves_everything_as_it_was()
    {
        Drive();
        var stood = Truck.Body.Position;
        // An empty name is refused at once. An unknown one, as below, starts a crossing that is
        // given up later.
        Streams.StartWorldTransition("", "WorldRegion1", true);
        Assert.Contains("ID not found", TakeError(), StringComparison.Ordinal);
        Assert.False(Streams.IsCrossing);
        Streams.StartWorldTransition("Nowhere", "WorldRegion1", true);
        // The crossing before it is still running, so this one is turned away with a warning, even
        // though its region exists.
        Streams.StartWorldTransition("WorldRegion2", "WorldRegion1", true);
        Assert.Single(Game.Log.Warnings, text => text.Contains("already", StringComparison.Ordinal));
        Game.Run(3);
        Assert.Contains(Game.Log.Errors, text => text.Contains("Abort transition", StringComparison.Ordinal));
        Game.Log.Errors.Clear();
        Assert.Equal(["WorldRegion1"], Regions.loadedRegions);
        Assert.Equal(0, Vector3.Distance(stood, Truck.Body.Position), .1f);
        Assert.Equal(0, ScreenFadeController.Instance!.Alpha);

        // and the next time it does come, without a place to arrive at
        Streams.StartWorldTransition("WorldRegion2", "WorldRegion1", true, "Elsewhere");
        Assert.True(Streams.IsCrossing);
    }

    [Fact]
    public void A_world_that_cannot_be_moved_stays_under_the_truck()
    {
        DriveWithTrailer();
        var rebaser = Game.Find<WorldOriginRebaser>()!;
        (var truck, rebaser.player) = (rebaser.player, null);
        StopAt("R1_East");
        var stands = Truck.Thing.WorldPosition;
        // Two waits are needed: before the crossing begins it is also not crossing, and the second
        // alone would end at once.
        RunUntil(() => Streams.IsCrossing);
        RunUntil(() => !Streams.IsCrossing);
        Assert.Contains("There is no truck", TakeError(), StringComparison.Ordinal);
        // He still stands at the post, where a new attempt could start. Two seconds without one
        // show that a failure isn't repeated while he stays.
        Game.Run(2);
        Assert.Equal(["WorldRegion1"], Regions.loadedRegions);
        Assert.Equal((0, false), (ScreenFadeController.Instance!.Alpha, Streams.IsCrossing)); // it isn't tried again and again
        Assert.True(Truck.Hitch!.IsAttached && Truck.Wheels.All(wheel => wheel.IsGrounded));
        Assert.Equal(0, Vector3.Distance(stands, Truck.Thing.WorldPosition), .2f);

        // he drives on a little and stops again
        rebaser.player = truck;
        // Half a second at -4 m/s takes him about two metres back. Having moved and stopped again,
        // he is taken across, now that the rebaser has its truck.
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(-4);
        Game.Run(.5);
        Truck.Launch(0);
        RunUntil(() => Streams.IsCrossing);
        RunUntil(() => !Streams.IsCrossing);
        Assert.Equal(["WorldRegion2"], Regions.loadedRegions);
    }

    /// In his lane, and at the road's edge.
    [Theory, InlineData(0), InlineData(4.3f)]
    public void Who_drives_on_while_a_region_is_late_stands_before_the_end_of_the_land(float aside)
    {
        DriveWithTrailer();
        var post = Regions.instance!.Named("R1_East")!;
        // Work for the background is dropped, so the next region doesn't arrive as long as the
        // test runs.
        Game.Assets.Background = static _ => { };
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(post.WorldPosition - post.Forward * 20 + post.Right * aside, post.WorldRotation);
        Game.Run(.5);
        BeginAt(0);
        Truck.LaunchRig(6);
        Game.Input.Press(Scan.W);
        Game.Run(15);
        Assert.True(Streams.IsCrossing);
        // He holds the throttle for all 15 seconds, so it must be the game that stops him, and
        // without a scratch.
        Assert.InRange(Truck.Speed, 0, .1f);
        Assert.Equal((0, 0), (Truck.Damage.Amount, Trailer.Damage.Amount));
    }

    /// The last region's roads reach beyond its border, to where he arrives.
    [Fact]
    public void Who_drove_ahead_of_him_across_the_border_does_not_hit_his_load()
    {
        // Closer together, the rigs would stand in each other and be damaged by that.
        const float apart = 20; // metres: a rig is as long
        DriveWithTrailer();
        Regions.instance!.Add(new RegionLanes(Lanes.Of("WorldRegion1")));
        var traffic = TrafficSimulation.Instance!;
        traffic.Initialise();
        StopAt("R1_East");
        RunUntil(() => Streams.IsCrossing);
        var next = RegionRecord.Get("WorldRegion2")!;
        var point = next.SpawnPoints.First(static point => point.Id == "WorldRegion2_Front");
        var place = Regions.worldParent.ToWorld(next.Placement.WorldPosition.At + new Vector3((float)point.X, (float)point.Y, (float)point.Z));
        var ahead = Turns.Of(0, (float)point.Heading);
        var row = traffic.Flow!.Cars.Where(static car => car is { Active: true, HasTrailer: false }).Take(5).ToList();
        // The cars line up behind the place of arrival at 0, 20, 40, 60 and 80 metres, all facing
        // the way he will.
        for (int i = 0; i < row.Count; i++)
        {
            var from = traffic.ClosestWaypoint(place - Vector3.Transform(new(0, 0, i * apart), ahead), Vector3.Transform(Vector3.UnitZ, ahead))!.Value;
            // The car is put on its lane first, and its path is then replaced from the same point,
            // so that it drives on from there.
            row[i].PutOn(traffic.Flow.Graph.Links[from.Link], from.Along);
            Assert.True(traffic.ReplacePath(row[i].Index, from));
            row[i].Speed = 15;
        }
        // The cars were placed while the crossing ran, so they are in his way at the moment when
        // he arrives.
        RunUntil(() => !Streams.IsCrossing);
        Assert.Equal(["WorldRegion2"], Regions.loadedRegions);
        Assert.Equal((0, 0), (Truck.Damage.Amount, Trailer.Damage.Amount));
    }

    /// The window is minimised at any moment of it.
    [Fact]
    public void A_pause_on_the_border_keeps_nobody_in_the_dark()
    {
        Drive();
        // Seven moments, from frame 5 to frame 77, at 60 frames a second. The truck goes to and
        // fro, so each round begins in the region where the last one ended.
        for (int frame = 5; frame < 80; frame += 12)
        {
            string border = Regions.currentRegionID == "WorldRegion1" ? "R1_East" : "R2_West";
            StopAt(border);
            RunUntil(() => Streams.IsCrossing);
            Game.Run(frame / 60d);
            GameplayModalPauseManager.Instance.PushPause("test");
            // The crossing has to finish during the pause. If it waited for the game to go on, the
            // screen would stay dark behind the menu.
            RunUntil(() => !Streams.IsCrossing);
            Game.Run(1);
            Assert.Equal((0, false), (ScreenFadeController.Instance!.Alpha, Streams.IsCrossing));
            GameplayModalPauseManager.Instance.PopPause("test");
            Game.Run(1.5);
            Assert.True(Truck.Wheels.All(wheel => wheel.IsGrounded));
        }
    }

    [Fact]
    public void Who_pauses_before_the_bar_is_taken_across_once_he_is_back()
    {
        Drive();
        var post = Regions.instance!.Named("R1_East")!;
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (post.WorldPosition - post.Forward * 2, post.WorldRotation);
        BeginAt(6);
        Press(Scan.Escape);
        // He stands still at the border, which would start the crossing if the game weren't
        // paused.
        Truck.Launch(0);
        Game.Run(3);
        Assert.Equal((true, false, "WorldRegion1"), (GameplayModalPauseManager.Instance.IsPaused, Streams.IsCrossing, Regions.currentRegionID));
        Press(Scan.Escape);
        RunUntil(() => Streams.IsCrossing);
        Assert.True(Streams.IsCrossing);
    }
}
