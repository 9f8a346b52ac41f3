/*
 * Sends a truck with a trailer past a row of standing cars in a bend, on the lane beside theirs,
 * and checks how well it keeps its distance. Place and Turn put truck and cars on a real road, and
 * shift carries them back to the test track. After each step the distance to the left of the cars'
 * lane is measured, and its extremes are judged at the end.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// On the other lane, past a row of others, with the key for it held.
public sealed class PassingTests : TrackTest
{
    /// <summary>
    /// The last two give the room he has around 3.5 m: his distance must stay between 3.3 and 3.9
    /// m.
    /// </summary>
    const float step = .02f, across = 3.5f, towards = .2f, away = .4f; // seconds, metres
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// In bends to the left he ran wide, as on his own lane, and into them. As soon as somebody came he drifted off to the other side, and his trailer touched a wall.
    [Theory, InlineData(-1, false), InlineData(1, false), InlineData(-1, true), InlineData(1, true)]
    public void In_a_bend_he_keeps_between_them_and_the_verge(int side, bool isMet)
    {
        const int runUp = 20, bend = 60;
        const float wide = 1 / 350f, sharp = 1 / 100f;
        // The first place where, after a run-up of 20 m, each of 60 metres bends to the wanted
        // side, between 1/350 and 1/100. Leaving out a lane's last 140 m keeps room for the car at
        // 110 m.
        var (link, from) = (from lane in Enumerable.Range(0, roads.Count) where roads[lane] is { Kind: LinkKind.Lane, Twin: >= 0 }
                            from at in Enumerable.Range(0, Math.Max(0, (int)roads[lane].Length - runUp - 2 * bend)) select (lane, at)).First(one => Enumerable.Range(one.at + runUp, bend).All(at => side * roads[one.lane].BendAt(at) is > wide and < sharp));
        // The height is that of the start for each place, so all stand on one level. The pattern
        // only gives the point a name and always matches.
        Vector3 Place(float along, float left) => roads.PointAt(link, along) - Bearing.Right(roads[link].HeadingAt(along)) * left is var at ? new(at.X, roads[link].HeightAt(from), at.Y) : default;
        Quaternion Turn(float along) => Turns.Of(0, roads[link].HeadingAt(along) * 180 / MathF.PI);

        var rig = new Rig(track, trailer: "box", tonnes: 20, turn: Turn(from));
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.ButTurns, IsToldToPass = true }, Place(from, across) - rig.Truck.Thing.WorldPosition);
        for (int at = from; at < from + runUp + bend; at += 9) Add(at, 0);
        // Stands in his own path, 30 m beyond the bend, so he has it ahead of him all the way
        // round.
        if (isMet) Add(from + runUp + bend + 30, across);
        rig.Launch(50);
        float least = across, most = across;
        for (float t = 0; t < 7; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, -1, step, null);
            track.Step(step);
            var here = (rig.Truck.Thing.WorldPosition + shift).Plan();
            int near = Enumerable.Range(from, runUp + bend).MinBy(at => Vector2.DistanceSquared(roads.PointAt(link, at), here));
            float left = Vector2.Dot(roads.PointAt(link, near) - here, Bearing.Right(roads[link].HeadingAt(near)));
            // Leaves before this reading is counted: the search stops at the bend's end, and
            // beyond it the nearest metre would be wrong.
            if (near > from + runUp + bend - 5) break;
            (least, most) = (MathF.Min(least, left), MathF.Max(most, left));
        }
        Assert.True(least > across - towards && most < across + away, $"{least} {most}");

        void Add(int at, float left) => track.Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = Place(at, left) - shift + Vector3.UnitY, Rotation = Turn(at) });
    }
}
