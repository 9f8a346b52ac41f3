namespace Roadmirth.TestDrive;

/// Leaves every road now and then, as somebody does who looks at his map: a tap on a key, off the edge and down the bank. Then
/// he takes his foot off, brakes, and steers back. Nobody who drives like that may fall over.
public static class Banks
{
    const float pace = 15.6f, leaves = .35f, notices = 1.2f, mostLean = 60; // m/s; share of the wheel; seconds on the green; degrees
    const int before = 15, after = 150;                                      // metres

    public static IEnumerable<string> Drive(Track track, Region region, string trailer, int apart)
    {
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(region.Layout, withYards: false)))
            for (int i = before; i < way.Line.Length - after; i += apart)
                foreach (int side in (int[])[-1, 1])
                    if (Stray(track, region, trailer, way.Line, i, side) is { } fault) yield return $"{way.Name}, {i} m, to the {(side < 0 ? "left" : "right")}: {fault}";
    }

    static string? Stray(Track track, Region region, string trailer, Vector3[] line, int at, int side)
    {
        var rig = new Rig(track, "juniper", trailer, 36, line[at] + new Vector3(0, .2f, 0), Turns.Looking(WideTurn.Ahead(line, at)));
        foreach (var vehicle in rig.All) vehicle.Launch(pace);
        float lean = 0;
        int off = 0, near = at;
        bool isBack = false;
        string fell = "";
        for (int step = 0; step < 900 && !isBack; step++)
        {
            var truck = rig.Truck;
            while (near < line.Length - 12 && Away(line[near + 1], rig) < Away(line[near], rig)) near++;
            if (off * .02f < notices)
            {
                (truck.Input.Steering, truck.Input.Throttle) = (side * leaves, .3f);
                if (region.Ground.FromPavement(rig.Position.X, rig.Position.Z) > 1) off++;
            }
            else
            {
                var to = Vector3.Transform(line[Math.Min(line.Length - 1, near + 11)] - rig.Position, Quaternion.Conjugate(truck.Body.Rotation));
                float aside = MathF.Atan2(to.X, to.Z);
                (truck.Input.Steering, truck.Input.Throttle, truck.Input.Brakes) = (Math.Abs(aside) > .08f ? Math.Sign(aside) : 0, truck.Speed < 5 ? .6f : 0, truck.Speed > 8 ? .4f : 0);
                isBack = step > 300 && truck.Speed < .5f;
            }
            track.Step();
            foreach (var vehicle in rig.All)
            {
                float now = MathF.Asin(Math.Clamp(Math.Abs(Vector3.Transform(Vector3.UnitX, vehicle.Body.Rotation).Y), 0, 1)) * 180 / MathF.PI;
                if (now > lean) (lean, fell) = (now, $"{vehicle.Thing.Name} at {vehicle.Speed * 3.6f:0} km/h after {step * .02f:0.0} s, {region.Ground.FromPavement(rig.Position.X, rig.Position.Z):0} m beside the road");
            }
            if (lean > mostLean) break;
        }
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return lean > mostLean ? $"falls, {fell}" : null;
    }

    static float Away(Vector3 point, Rig rig) => Vector2.DistanceSquared(new(point.X, point.Z), new(rig.Position.X, rig.Position.Z));
}
