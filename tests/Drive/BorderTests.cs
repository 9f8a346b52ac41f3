/*
 * Drives a truck, in one test with a trailer, to the borders between regions and checks what has
 * to survive the crossing: speed, route, notices, weather, held keys and a rig at rest. A crossing
 * is followed through Streams.IsCrossing, first until it turns true, then until it turns false;
 * the second wait alone would be over before the crossing began. The loaded region changes on the
 * way, so marks are looked up in Regions.instance again after arrival. One test leaves the borders
 * aside and drives at the edge of the land.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// From one region into the next, with a trailer on the hook.
public sealed class BorderTests : WorldTest
{
    /// <summary>
    /// Needs a coupled trailer, so only tests that begin with DriveWithTrailer may use it.
    /// </summary>
    VehicleController Trailer => Truck.Hitch!.Trailer!.Vehicle;
    /// <summary>
    /// The frame of the map: Root.ToWorld turns a region's placement into a world position, and
    /// subtracting Root's position leads back.
    /// </summary>
    Thing Root => WorldFrame.root!;

    /// Whoever doesn't brake is held back, and rolls on behind the border, unharmed and welcome.
    [Fact]
    public void Who_comes_too_fast_meets_no_wall()
    {
        Drive();
        var post = Regions.instance!.Named("R1_East")!;
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (post.WorldPosition - post.Forward * 34, post.WorldRotation);
        Game.Run(.1);
        BeginAt(30);
        Game.Input.Press(Scan.W);
        RunUntil(() => Streams.IsCrossing);
        Assert.True(Streams.IsCrossing);
        RunUntil(() => !Streams.IsCrossing);
        Game.Run(.1);
        // Neither the 30 he came with nor a standstill: he still rolls forward.
        Assert.InRange(Truck.SignedSpeed, 1, 3);
        var sign = GameUiManager.Instance!.DriverScreen.Sign;
        Assert.IsNotType<WelcomeSign>(sign.Top); // the cover still names the region
        Game.Run(.5);
        Assert.IsType<GuideLine>(sign.Top); // the key for his next turn comes first
        // Without a route there is no next turn to show, which leaves the top of the sign to the
        // welcome.
        RoadNavigator.Instance!.Stop();
        Game.Run(.1);
        Assert.IsType<WelcomeSign>(sign.Top);
        Assert.Equal(0, Truck.Damage.Amount, .001f);
    }

    /// The road between two posts, over which he is taken, doesn't count.
    [Theory, InlineData("R1_East"), InlineData("R2_West")]
    public void Behind_a_border_the_goal_is_as_far_as_before_it(string border)
    {
        const float close = 8; // metres
        Drive();
        // R2_West belongs to the second region, so he has to get there first; his goal then lies
        // back in the first.
        if (border == "R2_West") Cross("R1_East");
        var next = RegionRecord.Get(border == "R2_West" ? "WorldRegion1" : "WorldRegion2")!;
        StopAt(border);
        // Has to be measured before the crossing begins, as the second measurement is compared
        // with it.
        int before = Left();
        RunUntil(() => Streams.IsCrossing);
        RunUntil(() => !Streams.IsCrossing);
        Assert.Equal(before, Left(), close);

        int Left()
        {
            // Sets the goal anew for each measurement, to the middle of the next region's first
            // yard, and gives the navigator .3 seconds to find the way from where the truck now
            // stands.
            RoadNavigator.Instance!.SetTarget(Root.ToWorld(next.Placement.WorldPosition.At + next.Yards.First().Middle));
            Game.Run(.3);
            return RoadNavigator.Instance.Metres.Now;
        }
    }

    /// Under the cover nobody reads what a scratch costs.
    [Fact]
    public void What_happened_at_a_border_is_told_behind_it()
    {
        const float reads = 8; // seconds
        Drive();
        Game.Add(new WorldPriceManager { priceConfig = new(0, 0, 0, 250, 9500, 0, 0, 0, []) });
        StopAt("R1_East");
        RunUntil(() => Streams.IsCrossing);
        // Set while the crossing is under way, so the notice falls due when it can't be read yet.
        Truck.Damage.Amount = .04f;
        RunUntil(() => !Streams.IsCrossing);
        bool isTold = false;
        // Looks twice a second, up to 16 times, and stops at the first sight, since the notice may
        // come late and may be gone again at the end.
        for (float seconds = 0; seconds < reads && !isTold; seconds += .5f)
        {
            Game.Run(.5);
            // With an empty argument the phrase has no amount in it, and only its beginning is
            // compared: the test doesn't depend on the price.
            isTold = GameUiManager.Instance!.DriverScreen.Sign.Top is AlertScreen told && told.Title.Words.Text.StartsWith(Words.Of("hit.costs").With("").Text, StringComparison.Ordinal);
        }
        Assert.True(isTold);
    }

    /// He held the key for the corner right behind it, and drove straight past.
    [Theory, InlineData(DrivingHelp.ButTurns), InlineData(DrivingHelp.Light)]
    public void A_key_held_across_a_border_takes_him_round_the_next_corner(DrivingHelp help)
    {
        const float before = 30, seconds = 12; // metres
        Drive();
        Game.Find<Game.Drive.Driver>()!.Help = help;
        var next = RegionRecord.Get("WorldRegion2")!;
        var post = Regions.instance!.Named("R1_East")!;
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (post.WorldPosition - post.Forward * before, post.WorldRotation);
        // The goal is set on this side, so the route already leads across the border when he
        // presses the key.
        RoadNavigator.Instance!.SetTarget(Root.ToWorld(next.Placement.WorldPosition.At + next.Yards.First().Middle));
        Game.Run(.5);
        BeginAt(5);
        Game.Input.Press(Scan.W);
        // Pressed before the border and not released: the turn behind it has to come from this one
        // press.
        Game.Input.Press(Scan.A);
        RunUntil(() => Streams.IsCrossing);
        RunUntil(() => !Streams.IsCrossing);
        // If the next turn weren't a left one, the key held for it would prove nothing.
        Assert.Equal(TurnWay.Left, RoadNavigator.Instance.Next.Way);
        float straight = Bearing.Of(Truck.Thing.Forward.Plan());
        Game.Run(seconds);
        // Left is negative. In radians a quarter turn is -1.57, so he has taken the corner, and
        // neither gone straight on nor round in a circle.
        Assert.InRange(Bearing.Turn(straight, Bearing.Of(Truck.Thing.Forward.Plan())), -2, -1.2f);
    }

    /// Between the borders no road leads on: at full throttle over the meadow, he comes to a stop on his wheels.
    [Fact]
    public void Nobody_drives_off_the_land()
    {
        const float half = 1200, high = 40;
        Drive();
        var region = Regions.instance!;
        // The meadow reaches from 1010 to 1210 across, ten metres past the edge at 1200, and its
        // top lies at 40. So it isn't missing ground that ends his drive, which starts at 1080.
        region.Add(new Thing("Meadow", new Box(200, 2, 60)) { Position = new(half - 90, high - 1, 700), Tag = Surfaces.Road });
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (region.ToWorld(new(half - 120, high + .1f, 700)), Turns.Of(0, 90));
        Game.Run(.5);
        BeginAt(25);
        Game.Input.Press(Scan.W);
        Game.Run(20);
        var at = region.ToLocal(Truck.Thing.WorldPosition);
        Assert.InRange(at.X, half - 20, half);
        // Still at the height of the meadow: he has neither fallen off nor climbed anything.
        Assert.Equal(high, at.Y, .5f);
        Assert.InRange(Truck.Speed, 0, .3f);
        Assert.Equal(0, Truck.Damage.Amount, .001f);
    }

    /// Neither the road nor a lamp nor the rain takes notice of a border.
    [Fact]
    public void A_storm_at_night_goes_on_across_a_border_and_after_a_kill()
    {
        Drive();
        TimeManager.Instance!.SetDebugHour(24);
        WeatherManager.Instance!.ApplyScriptedWeather(WeatherType.Thunderstorm);
        // Rain and wetness need time to build up; they must be at their full values before the
        // watch below begins.
        Game.Run(40);
        var air = Game.Stage.Air;
        StopAt("R1_East");
        // Gathers readings instead of failing at the first. Equal ones are kept once, so the
        // message stays short even if a fault lasts for many steps.
        var faults = new HashSet<string>();
        bool hasCrossed = false;
        RunUntil(() =>
        {
            // Remembers that a crossing has begun. IsCrossing is false before as well as after it,
            // and without this the wait would end at its first step.
            hasCrossed |= Streams.IsCrossing;
            if (air is not { Rain: > .3f, Wet: 1, Sheen: > .99f, Lamps: 1 }) faults.Add($"rain {air.Rain:0.0}, wet {air.Wet:0.0}, sheen {air.Sheen:0.0}, lamps {air.Lamps:0.0}");
            return hasCrossed && !Streams.IsCrossing;
        });
        Game.Run(3);
        Assert.True(hasCrossed);
        Assert.Empty(faults);

        // killed there: the next drive begins in the same storm
        var folder = Disk.With(((MemoryFolder)Game.Folder).Files);
        // The files are taken out before the game is disposed of, and the new game reads them as
        // its own folder.
        Game.Dispose();
        Game = new() { Folder = folder };
        Drive();
        Assert.Equal(WeatherType.Thunderstorm, WeatherManager.Instance!.currentWeather);
        // The new game has its own stage; the air held so far belongs to the old one.
        air = Game.Stage.Air;
        Assert.True(air is { Rain: > .3f, Wet: 1, Sheen: > .99f, Puddles: 1, Lamps: 1 }, $"rain {air.Rain:0.0}, wet {air.Wet:0.0}, sheen {air.Sheen:0.0}, puddles {air.Puddles:0.0}, lamps {air.Lamps:0.0}");
    }

    /// <summary>
    /// The border to cross, the region behind it, and the point where the truck must then stand.
    /// The regions follow as 1, 2, 3, 4, 3, 2, 1: each entry starts where the one before ended, and
    /// the last leads back to the first, so the round can be repeated.
    /// </summary>
    static readonly (string Border, string Next, string Point)[] round =
    [
        ("R1_East", "WorldRegion2", "WorldRegion2_Front"), ("R2_East", "WorldRegion3", "WorldRegion3_Front"), ("R3_East", "WorldRegion4", "WorldRegion4_Front"),
        ("R4_West", "WorldRegion3", "WorldRegion3_Back"), ("R3_West", "WorldRegion2", "WorldRegion2_Back"), ("R2_West", "WorldRegion1", "WorldRegion1_Back"),
    ];

    [Fact]
    public void A_rig_crosses_every_border_in_both_directions()
    {
        DriveWithTrailer();
        var arrived = new List<string>();
        Streams.WorldTransitionCompleted.Listen(Game, arrived.Add);
        var things = new List<int>();
        var regions = new List<WeakReference>();
        for (int rounds = 0; rounds < 5; rounds++)
        {
            foreach (var (border, next, point) in round)
            {
                Cross(border);
                Assert.Equal(next, arrived[^1]);
                Assert.Equal([next], Regions.loadedRegions);
                AssertRests(Regions.instance!.Named(point)!);
                // Only a weak reference, or this list itself would keep the regions alive that are
                // counted at the end.
                regions.Add(new(Regions.instance));
            }
            Game.Run(3); // trailers that wait there come one after the other
            var all = new List<Thing>();
            foreach (var scene in Game.Scenes.Open) foreach (var root in scene.Roots) Count(root, all);
            // One count for each round. Rounds two and five end in the same region, so whatever a
            // crossing left behind would show as a difference between them.
            things.Add(all.Count(static thing => thing.Name != "Bolt" && !thing.Name.EndsWith("OneShot", StringComparison.Ordinal))); // birds and lightning come and go
        }
        // Five rounds of six borders: no arrival is missing, and none is reported twice.
        Assert.Equal(30, arrived.Count);
        // nothing is kept of what lies behind him
        Assert.Equal(things[1], things[4]);
        GC.Collect();
        // Of 30 references the region he is in must be alive; one more may linger.
        Assert.InRange(regions.Count(region => region.IsAlive), 1, 2);
    }

    static void Count(Thing thing, List<Thing> all)
    {
        all.Add(thing);
        foreach (var child in thing.Children) Count(child, all);
    }

    /// When the picture returns, nothing moves any more.
    void AssertRests(Thing target)
    {
        Assert.True(Truck.Hitch!.IsAttached, target.Name);
        Assert.InRange(Truck.Body.Velocity.Length(), 0, .08f);
        Assert.InRange(Trailer.Body.Velocity.Length(), 0, .08f);
        Assert.InRange(Truck.Hitch.Joint!.Error, 0, .03f);
        Assert.Equal(0, Truck.Damage.Amount);
        Assert.Equal(0, Vector3.Distance(target.WorldPosition, Truck.Body.Position), .5f);
        // A product of .999 allows about 2.5 degrees between the two directions.
        Assert.True(Vector3.Dot(target.Forward, Truck.Thing.Forward) > .999f);
        // the map shows him where he is
        Assert.True(RoadNavigator.Instance!.FindPlayer(out var place, out _));
        // The navigator gives a place on the map, so the target is first brought from the world
        // into Root's frame and flattened.
        Assert.Equal(0, Vector2.Distance(place, (target.WorldPosition - Root.WorldPosition).Plan()), .5f);
    }

    [Fact]
    public void Only_who_stops_at_the_post_crosses()
    {
        Drive();
        var post = Regions.instance!.Named("R1_East")!;
        const float innerLane = 7; // further left than the trucks' own
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(post.WorldPosition - post.Forward * 30 - post.Right * innerLane, post.WorldRotation);
        Game.Run(.5);
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(8);
        Game.Run(2.5);
        // At 8 metres a second he covers at most about 20 of the 30 metres in this time. The
        // checkpoint is there, but he still rolls, and nothing may begin.
        Assert.True(Game.Find<WorldLoaderCheckpoint>() != null && !Streams.IsCrossing);
        RunUntil(() => Streams.IsCrossing);
        Assert.InRange(Vector3.Dot(Truck.Body.Position - post.WorldPosition, post.Forward), -10, 6);
    }
}
