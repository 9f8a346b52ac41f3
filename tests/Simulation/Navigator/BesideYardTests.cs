/*
 * Checks what Guidance tells a driver on the roads around each trailer that waits in a yard.
 * Trailers gives the goals, LanesNear the places from which to try them, and Go reports one such
 * place to a Guidance as a truck that looks along its lane. One test stands still and wants a
 * steady answer, the other drives on and wants a distance that isn't too short. Both gather their
 * faults as text and assert at the end, so that a failure names all the places at once.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// On the road beside a yard where a trailer waits.
public sealed class BesideYardTests
{
    const float near = 150, tick = .2f; // metres, seconds
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    static IEnumerable<(string Id, Vector3 At)> Trailers => RegionRecord.All.SelectMany(static region => region.Yards.SelectMany(static yard => yard.TrailerSpots!)
        .Select(spot => (spot.Id, region.Placement.WorldPosition.At + spot.Middle)));

    /// All lanes near a place, straight over junctions, in both directions.
    static IEnumerable<(int Link, float Along)> LanesNear(Vector3 goal, float every)
    {
        // Lanes more than 10 m above or below the goal are left out. Each link is tried from its
        // beginning, so a short one gives a place too, and a large step gives little more than the
        // beginnings.
        foreach (int link in Enumerable.Range(0, roads.Count).Where(static link => roads[link] is { Kind: LinkKind.Lane } or { Kind: LinkKind.Turn, Turn: TurnWay.Straight }))
            for (float along = 0; along < roads[link].Length; along += every)
                if (Vector2.Distance(roads.PointAt(link, along), goal.Plan()) < near && MathF.Abs(roads[link].HeightAt(along) - goal.Y) < near / 15) yield return (link, along);
    }

    static void Go(Guidance guidance, int link, float along) =>
        guidance.Update(roads.PointAt(link, along), Bearing.Forward(roads[link].HeadingAt(along)), roads[link].HeightAt(along), tick);

    /// The yard's own lane may run along the road on which he stands, and its entrance lie behind him.
    [Fact]
    public void Who_waits_there_is_led_as_he_really_has_to_drive()
    {
        const int ticks = 15;
        var (faults, behind) = (new List<string>(), 0);
        foreach (var (id, goal) in Trailers)
            foreach (var (link, along) in LanesNear(goal, 12))
            {
                var guidance = new Guidance(roads);
                Assert.True(guidance.Start(goal.Plan(), goal.Y));
                Go(guidance, link, along);
                var (metres, first) = (guidance.Metres, guidance.Next);
                // Counts how often the first answer sends him back, as the test would prove little
                // if that hardly happened.
                if (first.IsBehind) behind++;
                for (int i = 0; i < ticks; i++) Go(guidance, link, along);
                // After 15 more ticks, or 3 s on the spot, the first answer still has to hold: at
                // most 25 m of difference, and the same side for the next turn.
                if (MathF.Abs(guidance.Metres - metres) > 25 || guidance.Next.IsBehind != first.IsBehind) faults.Add($"{id} from {roads[link].Road} {link}, {along:0}: {metres:0} m, then {guidance.Metres:0}");
            }
        Assert.True(behind > 100);
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// No way is shorter than a bird's.
    [Fact]
    public void Who_drives_past_its_entrance_reads_so()
    {
        const float step = 2, lag = 30, mouth = 25; // metres
        var faults = new List<string>();
        foreach (var (id, goal) in Trailers)
        {
            Assert.True(roads.NearestFrom(goal.Plan(), goal.Y, out var end, near));
            foreach (var (link, _) in LanesNear(goal, 1000))
            {
                var guidance = new Guidance(roads);
                Assert.True(guidance.Start(goal.Plan(), goal.Y));
                float wrong = 0;
                // Follows the road in steps of 2 m until it ends or he is 300 m from the trailer.
                for (var at = new LanePlace(link, 0); roads.GoOn(ref at, step) && Vector2.Distance(roads.PointAt(at.Link, at.Along), goal.Plan()) is var away && away < 2 * near;)
                {
                    Go(guidance, at.Link, at.Along);
                    // Adds up the metres for which the distance told is shorter than the straight
                    // line to the lane's end place, less 25 m. One good reading starts it again at
                    // 0, so only an unbroken stretch of more than 30 m, or 16 steps, is a fault.
                    wrong = guidance.Metres < Vector2.Distance(roads.PointAt(at.Link, at.Along), roads.PointAt(end.Link, end.Along)) - mouth ? wrong + step : 0;
                    if (wrong > lag) { faults.Add($"{id}, {roads[at.Link].Road} {at.Along:0}: {guidance.Metres:0} m, {away:0} away"); break; }
                }
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }
}
