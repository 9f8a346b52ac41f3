using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class StreetBedTests
{
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Flowers_beside_streets_leave_room_for_those_who_drive_park_walk_and_cross(string id)
    {
        const float truck = 1.3f, car = 1, walker = 1.3f, zebra = 1.7f, bloom = .5f; // half of what each needs, in metres
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        var (layout, mouths, pieces) = (region.Layout, Mouth.All(region.Layout), new Pieces(new(region.Layout.Reach), new([])));
        new StreetBeds(layout, mouths).Build(pieces);
        Pose[] parked = [.. region.Pitches.Where(static row => row.Kind == PitchKind.Parked).SelectMany(static row => row.Spots)];
        Footpath[] walks = [.. region.Footpaths.Where(static path => path.Street != 0)];
        var crossings = Crosswalks.All(layout, mouths).Select(one => layout.Roads[one.Road.Id].At(one.At)).ToArray();
        Assert.NotEmpty(parked);
        Assert.NotEmpty(walks);
        var plants = pieces.Props.Values.SelectMany(static placed => placed).Select(static one => one.Position).ToArray();
        Assert.NotEmpty(plants);
        foreach (var at in plants)
        {
            Assert.False(Lanes.Of(id).Nearest(at.Plan(), default, out _, height: at.Y, reach: truck + bloom), $"in a lane at {at}");
            Assert.False(Array.Exists(parked, one => Vector3.Distance(one.At, at) < 3 && Math.Abs(Vector3.Dot(at - one.At, Ahead(one.Heading))) < 2.2f + bloom / 2 && Math.Abs(Vector3.Dot(at - one.At, Ahead(one.Heading + 90))) < car), $"below a car at {at}");
            Assert.False(Array.Exists(walks, path => path.Points.Zip(path.Points[1..]).Any(part => From(at, part.First, part.Second) < walker)), $"in a walker's way at {at}");
            Assert.False(Array.Exists(crossings, one => Vector3.Distance(one.Position, at) < 8 && Math.Abs(Vector3.Dot(at - one.Position, one.Ahead)) < zebra + bloom), $"on a crossing at {at}");
        }

        static Vector3 Ahead(double heading) => Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)heading));
        static float From(Vector3 at, Vector3 a, Vector3 b) => Vector3.Distance(at, Vector3.Lerp(a, b, Math.Clamp(Vector3.Dot(at - a, b - a) / (b - a).LengthSquared(), 0, 1)));
    }
}
