using Roadmirth.World;

namespace Roadmirth.Tests;

public class RoomForTrucksTests : GameTest
{
    /// Metres: half a trailer with some play, the height of its bumper and what passes above its roof.
    const float half = 1.7f, low = .6f, tall = 4.5f, step = .5f;

    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void No_tree_hangs_into_a_lane(string id)
    {
        var lanes = new Dictionary<(int, int), float>();
        foreach (var lane in Lanes.Of(id).Links.Where(lane => lane.Kind != LinkKind.Scenery))
            for (int i = 0; i + 1 < lane.Points.Length; i++)
                for (float k = 0; k < 1; k += step / Math.Max(step, Vector2.Distance(lane.Points[i], lane.Points[i + 1])))
                    for (float x = -half; x <= half; x += step)
                        for (float z = -half; z <= half; z += step)
                            if (x * x + z * z <= half * half) lanes[Cell(Vector2.Lerp(lane.Points[i], lane.Points[i + 1], k) + new Vector2(x, z))] = lane.Heights[i];

        var scenery = new Region(RegionRecord.Get(id)!, RegionUse.Driven).NewScenery();
        var inTheWay = new SortedSet<string>();
        int trees = 0;
        foreach (var (prop, placed) in scenery.Groves.Values.Append(scenery.Props).SelectMany(props => props))
        {
            if (!Trees.Names.Any(kind => prop.Name.StartsWith(kind + " ", StringComparison.Ordinal))) continue;
            trees += placed.Count;
            foreach (var one in placed)
                if (Lanes.Of(id).Nearest(one.Position.Plan(), default, out _, height: one.Position.Y, reach: 12) && prop.Levels[0].Vertices.Any(vertex => IsInTheWay(one, vertex.Position * one.Scale)))
                    inTheWay.Add($"{prop.Name} at {one.Position:0}");
        }
        Assert.True(trees > 100, $"{trees} trees");
        Assert.True(inTheWay.Count == 0, string.Join("\n", inTheWay));

        bool IsInTheWay(Placed tree, Vector3 v)
        {
            var at = tree.Position + new Vector3(v.X * tree.Cos + v.Z * tree.Sin, v.Y, v.Z * tree.Cos - v.X * tree.Sin);
            return lanes.TryGetValue(Cell(at.Plan()), out float road) && at.Y - road is > low and < tall;
        }

        static (int, int) Cell(Vector2 at) => ((int)MathF.Floor(at.X / step), (int)MathF.Floor(at.Y / step));
    }
}
