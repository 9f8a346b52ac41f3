using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// At junctions without lights the main road goes first. Its trucks stood there for half a minute, since only those gave way who
/// happened to decide after them.
public sealed class PriorityTests
{
    [Fact]
    public void Who_decides_first_lets_the_main_road_pass_all_the_same()
    {
        const int waiting = 0, coming = 1;
        const float moment = .4f;
        var graph = Lanes.Of("WorldRegion2");
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(2);
        traffic.Fill();
        var cars = traffic.Cars.Where(static car => car.Active).ToArray();
        int tried = 0, cutIn = 0;
        foreach (var area in graph.Areas.Where(static area => !area.HasLights))
            foreach (var (from, main) in from minor in area.Links from major in area.Links select (graph.Links[minor].Previous[0], graph.Links[major].Previous[0]))
            {
                var (side, road) = (Put(cars[waiting], from, 1), Put(cars[coming], main, 0));
                if (side == null || road == null || area.Rank[side.Slot] <= area.Rank[road.Slot] || !area.Conflicts(side.Slot, road.Slot)) continue;
                traffic.Rights.Shut(area.Id, 1ul << side.Slot);
                Step(moment);
                traffic.Rights.Shut(area.Id, 0);
                Step(TrafficFlow.ThinkSeconds);
                tried++;
                if (traffic.Rights.Holds(cars[waiting].Index, area.Id)) cutIn++;
            }
        Assert.True(tried > 10 && cutIn * 5 < tried, $"{cutIn} of {tried}"); // some junctions are so wide that he gets over


        void Step(float seconds) { for (; seconds > 0; seconds -= TrafficFlow.StepSeconds) traffic.Step(); }

        // The way that it will take through the junction; none where the lane is too short.
        Link? Put(TrafficVehicle car, int lane, float before)
        {
            var link = graph.Links[lane];
            float speed = before > 0 ? 0 : link.SpeedAt(link.Length - 60), far = before > 0 ? before : speed * speed / 4.6f + speed * (.8f + moment) + 12;
            if (link is not { ForTraffic: true, Kind: LinkKind.Lane } || link.Length < far + 20) return null;
            car.PutOn(link, link.Length - far - car.Kind.Nose);
            traffic.ReplacePath(car.Index, new(lane, car.Along));
            car.Speed = speed;
            return graph.Links[car.Route[0]] is { Area: >= 0 } way ? way : null;
        }
    }

    /// He drives straight over the junction, and goes up to full speed if he has just turned in.
    sealed class ComingRig(LaneGraph graph, Link lane, float before, float speed) : IPlayerRig
    {
        const float gains = .65f; // m/s²
        readonly float top = MathF.Max(14, speed); // m/s
        public float Left { get; private set; } = before;
        public int Bodies => 1;
        public int Coupled => 1;
        public float Speed { get; private set; } = speed;
        public float TurnRate => 0;
        public Vector2 View => Bearing.Forward(lane.Headings[^1]);
        public Footprint BodyAt(int index) => Before(graph, lane, Left + 4) is var (on, along) ? new(on.PointAt(along), on.HeadingAt(along), 4, 1.28f, on.HeightAt(along)) : default;
        public void Step() => Left -= (Speed = MathF.Min(top, Speed + gains * TrafficFlow.StepSeconds)) * TrafficFlow.StepSeconds;
    }

    /// So many metres before a lane's end, also beyond the junction behind it. None where the road begins later.
    static (Link On, float Along)? Before(LaneGraph graph, Link lane, float metres)
    {
        for (; metres > lane.Length; lane = graph.Links[lane.Previous.First(way => graph.Links[way].Turn == TurnWay.Straight)])
        {
            metres -= lane.Length;
            if (!lane.Previous.Any(way => graph.Links[way].Turn == TurnWay.Straight)) return null;
        }
        return (lane, lane.Length - metres);
    }

    /// Its turn takes longer than he has to brake. It stands at the line, or rolls there.
    [Theory, InlineData(95, 14, 4), InlineData(80, 8, 36), InlineData(95, 6, 44)]
    public void Nobody_with_a_trailer_turns_across_a_truck_that_comes(float away, float speed, float before)
    {
        const float near = 10, standing = 5; // metres
        int tried = 0;
        var cutIn = new List<string>();
        foreach (string region in (ReadOnlySpan<string>)["WorldRegion1", "WorldRegion2", "WorldRegion3"]) // at the end of the first one only he drives
        {
            var graph = Lanes.Of(region);
            foreach (var (area, turn, _, from, road) in LeftTurns(graph, away))
            {
                var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
                traffic.SetDensity(2);
                traffic.Fill();
                var car = traffic.Cars.First(static one => one is { Active: true, HasTrailer: true });
                foreach (var other in traffic.Cars.Where(other => other.Active && other != car)) traffic.Remove(other.Index);
                car.PutOn(from, from.Length - before - car.Kind.Nose);
                traffic.ReplacePath(car.Index, new(from.Id, car.Along));
                car.Speed = before < standing ? 0 : 11;
                if (car.Route[0] != turn.Id) continue;
                var rig = new ComingRig(graph, road, away, speed);
                traffic.Player = rig;
                for (; rig.Left > near; rig.Step()) traffic.Step();
                tried++;
                if (traffic.Rights.Holds(car.Index, area.Id)) cutIn.Add($"{turn.Road} {turn.Id}");
            }
        }
        Assert.True(tried > 5 && cutIn.Count == 0, $"{cutIn.Count} of {tried}: {string.Join(", ", cutIn)}");
    }

    /// It braked for where he would be, and came to rest right there.
    [Fact]
    public void Who_is_half_across_before_a_truck_that_comes_drives_on()
    {
        const float away = 24, fast = 20, drives = 3, takes = 12; // metres, m/s, m/s, seconds
        int tried = 0;
        var stood = new List<string>();
        var graph = Lanes.Of("WorldRegion2");
        foreach (var (area, turn, main, from, road) in LeftTurns(graph, away))
        {
            var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
            traffic.SetDensity(10);
            traffic.Fill();
            var car = traffic.Cars.First(static one => one is { Active: true, HasTrailer: false });
            traffic.SetDensity(1);
            foreach (var other in traffic.Cars.Where(other => other.Active && other != car)) traffic.Remove(other.Index);
            car.PutOn(from, from.Length - 4 - car.Kind.Nose);
            traffic.ReplacePath(car.Index, new(from.Id, car.Along));
            car.Speed = 0;
            if (car.Route[0] != turn.Id) continue;
            for (float waited = 0; waited < takes && !(car.Link == turn.Id && car.Along + car.Kind.Nose > area.Overlap[turn.Slot, main.Slot].From + 1); waited += TrafficFlow.StepSeconds) traffic.Step();
            if (car.Link != turn.Id || car.Speed < drives) continue;
            var rig = new ComingRig(graph, road, away, fast);
            traffic.Player = rig;
            tried++;
            for (; rig.Left > fast / 2; rig.Step())
            {
                traffic.Step();
                if (car.Speed < drives) { stood.Add($"{turn.Road} {turn.Id}"); break; }
            }
        }
        Assert.True(tried > 2 && stood.Count == 0, $"{stood.Count} of {tried}: {string.Join(", ", stood)}");
    }

    /// Where somebody turns left before those who come straight on, from so far away at least, and no light tells him when.
    static IEnumerable<(ConflictArea Area, Link Turn, Link Main, Link From, Link Road)> LeftTurns(LaneGraph graph, float away) =>
        from area in graph.Areas where !area.HasLights
        from turn in area.Links.Select(link => graph.Links[link]) where turn.Turn == TurnWay.Left
        from main in area.Links.Select(link => graph.Links[link])
        where main.Turn == TurnWay.Straight && area.Rank[turn.Slot] > area.Rank[main.Slot] && area.Conflicts(turn.Slot, main.Slot)
        let street = graph.Links[turn.Previous[0]] let road = graph.Links[main.Previous[0]]
        where street is { ForTraffic: true, Kind: LinkKind.Lane, Length: > 60 } && Before(graph, road, away + 20) != null
        select (area, turn, main, street, road);
}
