namespace Roadmirth.TestDrive;

/// Takes a full log carrier through the sharpest bends of a region as a beginner does: two keys, held down, and the throttle
/// never left below 20 miles an hour. He may cut corners and leave the road, but not fall over.
public static class Hairpins
{
    const float pace = 8.94f, tight = 30, mostLean = 20; // m/s; metres of radius; degrees
    const int before = 60, after = 70, apart = 80;       // metres

    public static IEnumerable<string> Drive(Track track, Region region)
    {
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(region.Layout, withYards: false)))
            for (int i = before; i < way.Line.Length - after; i++)
            {
                if (Radius(way.Line, i) > tight) continue;
                if (Round(track, way.Line, i) is var lean && lean > mostLean) yield return $"{way.Name}, {i} m: leans {lean:0}°";
                i += apart;
            }
    }

    static float Radius(Vector3[] line, int i) =>
        12 / Math.Max(1e-3f, MathF.Acos(Math.Clamp(Vector3.Dot(WideTurn.Ahead(line, i - 6), WideTurn.Ahead(line, i + 6)), -1, 1)));

    static float Round(Track track, Vector3[] line, int bend)
    {
        int near = bend - before;
        var rig = new Rig(track, "juniper", "log-carrier", 40, line[near] + new Vector3(0, .2f, 0), Turns.Looking(WideTurn.Ahead(line, near)));
        foreach (var vehicle in rig.All) vehicle.Launch(pace);
        float lean = 0;
        for (int step = 0; step < 1500 && near < bend + after - 12; step++)
        {
            while (near < bend + after && Away(line[near + 1], rig) < Away(line[near], rig)) near++;
            var to = Vector3.Transform(line[near + 11] - rig.Position, Quaternion.Conjugate(rig.Truck.Body.Rotation));
            float aside = MathF.Atan2(to.X, to.Z);
            rig.Truck.Input.Steering = Math.Abs(aside) > .08f ? Math.Sign(aside) : 0;
            rig.Truck.Input.Throttle = rig.Truck.Speed < pace ? 1 : 0;
            track.Step();
            foreach (var vehicle in rig.All)
                lean = Math.Max(lean, Math.Abs(MathF.Asin(Math.Clamp(Vector3.Transform(Vector3.UnitX, vehicle.Body.Rotation).Y, -1, 1))));
        }
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return lean * 180 / MathF.PI;
    }

    static float Away(Vector3 point, Rig rig) => Vector2.DistanceSquared(new(point.X, point.Z), new(rig.Position.X, rig.Position.Z));
}
