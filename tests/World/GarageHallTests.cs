/*
 * Drives trucks, alone and with a trailer, into the owned garage's hall of each region and out
 * again, and fails on a collision. Way lays out points along the lane, round a quarter circle and
 * through a gate in the hall's own frame; the tests turn and shift them into the world and give
 * them to a RoadDriver. In each round the driver steps before the track does, because he writes
 * the inputs that the track then moves the vehicles by. Crash listeners fill a list of hits, which
 * has to be empty at the end.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The halls where players keep their trucks, as they are driven into.
public sealed class GarageHallTests
{
    const float lane = 30, turns = 13, stops = -2.6f; // metres before the middle of the hall; radius; where the front wheels come to rest

    public static TheoryData<string> Regions => [.. RegionRecord.All.Select(static region => region.Id)];

    /// From the yard's lane through a gate with wheel keys alone, and straight back out.
    [Theory, MemberData(nameof(Regions))]
    public void Every_truck_drives_in_and_out_unscratched(string region)
    {
        var record = RegionRecord.Get(region)!;
        // First throws where a region has no such stop, so these tests need one in each region on
        // record.
        var hall = GarageHalls.Of(record.Stops.First(static stop => stop.Kind == "OwnedGarage"));
        var turn = Turns.Of(0, hall.Heading);
        float[] gates = [.. GarageHalls.Gates(hall.Wide)];
        Assert.Equal(4, gates.Length);
        using var track = new Track(cells: 0);
        track.Game.Add(new Region(record, RegionUse.Driven).NewThing());
        // Runs on over the trucks, so that they take the gates in turn: the fifth goes through
        // gates[0] again.
        int next = 0;
        foreach (string truck in Content.All<TruckData>().Keys)
        {
            var line = Way(gates[next++ % 4]).Select(at => hall.At + Vector3.Transform(at, turn)).ToArray();
            var rig = new Rig(track, truck, at: line[0] + new Vector3(0, .2f, 0), turn: Turns.Looking(line[1] - line[0]));
            var hits = new List<string>();
            // The place is turned back into the hall's frame, so that messages from halls with
            // different headings can be compared.
            rig.Truck.Crashed.Listen(track.Game, hit => hits.Add($"{hit.Other.Thing.Path} at {Vector3.Transform(rig.Truck.Body.Position - hall.At, Quaternion.Conjugate(turn)):0.0}"));
            var driver = new RoadDriver(rig, line, 0) { Limit = 9 / 3.6f };
            driver.Begin(4, rolls: false);
            for (int i = 0; i < 50 * 60 && !driver.IsThere; i++)
            {
                driver.Step();
                // Key reads the steering that the driver has just asked for and puts a full key
                // press, or none, in its place. It has to stand between the two steps: earlier the
                // driver would overwrite it, later the track would have moved by his finer
                // steering.
                rig.Truck.Input.Steering = Key(rig.Truck);
                track.Step();
            }
            driver.Stop();
            track.Run(2);
            Assert.True(driver.IsThere, $"{truck} doesn't get into the hall of {region}: {string.Join(", ", hits)}");
            // Kept from before he backs out. Below 0 his body has passed the middle of the hall.
            float deep = Deep();
            rig.Truck.Input.Steering = rig.Truck.Input.Brakes = 0;
            rig.Truck.Powertrain!.Transmission.Direction = -1;
            // Deep grows towards the lane, so he backs until he is 6 m outside the hall's front,
            // or gives up after 1500 steps.
            for (int i = 0; i < 50 * 30 && Deep() < hall.Deep / 2 + 6; i++)
            {
                // Throttle only while he backs more slowly than 2 m/s holds him near that speed
                // without brakes.
                rig.Truck.Input.Throttle = rig.Truck.SignedSpeed > -2 ? .5f : 0;
                track.Step();
            }
            Assert.True(deep < 0 && Deep() > hall.Deep / 2 + 5, $"{truck} in {region}: from {deep:0.0} to {Deep():0.0}");
            Assert.True(hits.Count == 0 && rig.Truck.Damage.Amount == 0, $"{truck} scratches the hall of {region}: {string.Join(", ", hits.Distinct())}");
            // The trucks share one track, so each has to go before the next one starts.
            rig.Truck.Thing.Destroy();

            float Deep() => Vector3.Transform(rig.Truck.Body.Position - hall.At, Quaternion.Conjugate(turn)).Z;
        }
    }

    /// He keeps to the way that he came.
    [Theory, MemberData(nameof(Regions))]
    public void Whoever_drives_in_with_a_trailer_backs_out_unscratched(string region)
    {
        const int behind = 20; // metres that his trailer needs on the lane
        var record = RegionRecord.Get(region)!;
        var hall = GarageHalls.Of(record.Stops.First(static stop => stop.Kind == "OwnedGarage"));
        var line = Way(GarageHalls.Gates(hall.Wide).First(), behind + 6).Select(at => hall.At + Vector3.Transform(at, Turns.Of(0, hall.Heading))).ToArray();
        using var track = new Track(cells: 0);
        track.Game.Add(new Region(record, RegionUse.Driven).NewThing());
        // Point 20 of this line lies 19 m beside the gate, which leaves the points before it on
        // the straight lane for the trailer.
        var rig = new Rig(track, trailer: "box", tonnes: 20, at: line[behind] + new Vector3(0, .2f, 0), turn: Turns.Looking(line[behind + 1] - line[behind]));
        var hits = new List<string>();
        foreach (var part in rig.All) part.Crashed.Listen(track.Game, hit => hits.Add($"{hit.Own.Thing.Path}: {hit.Other.Thing.Path}"));
        var driver = new RoadDriver(rig, line, .5f) { Limit = 9 / 3.6f };
        driver.Begin(behind, rolls: false);
        // Mean place of the trailer's rear wheels, in its own frame; this is the point whose way
        // he retraces.
        float axles = rig.Trailer!.Wheels.Where(static wheel => wheel.Axle.Z < -3).Average(static wheel => wheel.Axle.Z);
        var came = new List<Vector3>();
        for (int i = 0; i < 50 * 60 && !driver.IsThere; i++)
        {
            driver.Step();
            track.Step();
            var at = rig.Trailer.Thing.ToWorld(new(0, 0, axles));
            // New points go to the front, so the list begins where he stopped and ends where he
            // started, the order in which he backs out. Steps of less than .5 m add nothing, so a
            // standing trailer doesn't fill it.
            if (came.Count == 0 || Vector3.Distance(came[0], at) > .5f) came.Insert(0, at);
        }
        driver.Stop();
        track.Run(2);
        Assert.True(driver.IsThere, region);
        var back = new BackDriver(rig, came);
        rig.Truck.Input.Brakes = 0;
        for (int i = 0; i < 50 * 90 && !back.IsThere; i++)
        {
            back.Step();
            track.Step();
        }
        Assert.True(back.IsThere, region);
        Assert.Empty(hits);
    }

    /// Which of the two keys brings the wheels to where he wants them.
    static int Key(VehicleController truck)
    {
        const float enough = 4; // degrees
        // With 10 degrees wanted, an angle of 3 misses 7 and gives 1; 8 is near enough, but the
        // key stays down to hold the bend; 16 misses -6 and gives -1. With 2 wanted and the wheels
        // at 1, no key is pressed.
        float wanted = truck.Input.Steering * truck.Steering.Range(truck.Speed), missing = wanted - truck.Steering.Angle;
        return MathF.Abs(missing) > enough ? MathF.Sign(missing) : MathF.Abs(wanted) > enough ? MathF.Sign(wanted) : 0;
    }

    /// He comes from the side where there is room.
    static IEnumerable<Vector3> Way(float gate, float before = 9)
    {
        int from = gate > 0 ? -1 : 1;
        for (float away = turns + before; away > turns; away--) yield return new(gate + from * away, 0, lane);
        // Steps of 1 / turns along the angle put the points 1 m apart on the arc, like those on
        // the straights. It leaves the lane 13 m beside the gate and ends in line with it at z 17.
        for (float a = 0; a < MathF.PI / 2; a += 1 / turns) yield return new(gate + from * turns * (1 - MathF.Sin(a)), 0, lane - turns + turns * MathF.Cos(a));
        for (float z = lane - turns; z > stops - 3; z--) yield return new(gate, 0, z);
    }
}
