namespace Roadmirth.TestDrive;

/// Takes a rig to the pumps of every fuel station: in at the gate, to a halt in each of the lanes, and out again, without a wheel on
/// a kerb. Long trailers may cut a corner over grass, as they do on the way.
public static class Fuelling
{
    const float waits = 2, halt = 2.5f;
    static readonly float[] swings = [.5f, .75f, 1, .25f, 0];

    public static IEnumerable<string> Drive(Track track, Region region, string trailer)
    {
        var lanes = LaneGraphBuilder.Build(region.Layout, withYards: true);
        Way[] ways = [.. Way.Yards(lanes)];
        foreach (var stop in region.Record.Stops)
            foreach (var pump in stop.Services ?? [])
            {
                if (!pump.Kind.StartsWith("Fuel", StringComparison.Ordinal)) continue;
                foreach (var way in ways.Where(way => way.Name.StartsWith($"{stop.Id}_Lane ", StringComparison.Ordinal)))
                {
                    var faults = new List<string>();
                    foreach (float swing in swings)
                    {
                        if (Fill(track, region, trailer, Past(region.Layout, stop, pump, way.Line), pump.At, swing) is not { } fault) { faults.Clear(); break; }
                        faults.Add(fault);
                    }
                    if (faults.Count > 0) yield return $"{stop.Name}, {pump.Kind}, {way.Name}: {string.Join("; ", faults)}";
                }
            }
    }

    /// The yard's lane with its long side moved over the pump's mark.
    static Vector3[] Past(Layout layout, Place stop, Pose pump, Vector3[] line)
    {
        var lane = layout.Record.Roads.First(road => road.Place == stop.Id);
        Vector3 a = lane.Points[0].At, b = lane.Points[1].At, c = lane.Points[2].At, d = lane.Points[3].At, into = Vector3.Normalize((b - a) with { Y = 0 });
        var aside = into * Vector3.Dot((pump.At - b) with { Y = 0 }, into);
        Point Moved(int i, Vector3 by) => lane.Points[i] with { X = lane.Points[i].X + by.X, Z = lane.Points[i].Z + by.Z };
        var own = new Curve([lane.Points[0], Moved(1, aside), Moved(2, aside), lane.Points[3]], lane.CrestMetres);
        int from = Near(line, (a + b) / 2), to = Near(line, (c + d) / 2);
        double first = own.Nearest(line[from].X, line[from].Z).S, last = own.Nearest(line[to].X, line[to].Z).S;
        var past = new List<Vector3>(line[..from]);
        for (double s = first; s < last; s++) past.Add(own.At(s).Position);
        return [.. past, .. line[to..]];
    }

    static int Near(Vector3[] line, Vector3 at) => Enumerable.Range(0, line.Length).MinBy(i => Vector2.DistanceSquared(new(line[i].X, line[i].Z), new(at.X, at.Z)));

    static string? Fill(Track track, Region region, string trailer, Vector3[] line, Vector3 pump, float swing)
    {
        var rig = new Rig(track, "juniper", trailer, 36, line[20] + new Vector3(0, .2f, 0), Turns.Looking(line[21] - line[19]));
        var driver = new RoadDriver(rig, line, swing);
        driver.Begin(20);
        var riding = new Inspector(rig) { From = 20, MindsGrass = false };
        var feeler = new KerbFeeler(rig, region);
        var seat = new Thing("Inspector", riding, feeler);
        track.Game.Add(seat);
        float waited = 0, nearest = float.MaxValue;
        while (!driver.IsThere && riding.Fault == null && feeler.Fault == null)
        {
            float away = Vector2.Distance(new(rig.Position.X, rig.Position.Z), new(pump.X, pump.Z));
            nearest = Math.Min(nearest, away);
            if (waited < waits && away < halt + rig.Truck.Speed * rig.Truck.Speed / 5)
            {
                driver.Stop();
                if (rig.Truck.Speed < .1f) waited += 1 / 60f;
            }
            else driver.Step();
            track.Step();
        }
        seat.Destroy();
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return riding.Fault ?? feeler.Fault ?? (waited < waits ? $"never halts at the pump, {nearest:0.0} m away at best" : null);
    }

    /// Notes the first wheel that comes onto a kerb: they stand outside all that is paved, and around islands.
    sealed class KerbFeeler : Component
    {
        const float nearRim = -.3f, wide = .2f, aside = .6f, step = .08f;
        readonly Rig rig;
        readonly GroundShape ground;
        readonly Area[] islands;

        public KerbFeeler(Rig rig, Region region)
        {
            (this.rig, ground) = (rig, region.Ground);
            islands = [.. (Roadsides.Of(region.Record.Id) ?? []).Values.Where(thing => thing.Template == nameof(PavementGenerator))
                .Select(island => new Area([.. island.Parts!.Select(corner => new Point(island.At.X + corner.At.X, island.At.Z + corner.At.Z))]))];
        }

        public string? Fault { get; private set; }

        protected override void OnPhysics()
        {
            foreach (var vehicle in rig.All)
                foreach (var wheel in vehicle.Wheels)
                {
                    var at = vehicle.Thing.ToWorld(new(wheel.Side * wheel.Axle.HalfTrack, 0, wheel.Axle.Z));
                    if (wheel.Radius > .1f && wheel.IsGrounded && (ground.FromPavement(at.X, at.Z) > nearRim && IsRidge(at) || Array.Exists(islands, island => island.Within(at.X, at.Z, wide))))
                        Fault ??= $"{(wheel.Side < 0 ? "left" : "right")} wheel of {vehicle.Thing.Name} on a kerb at {at.X:0}, {at.Z:0}";
                }
        }

        /// Higher than what lies on both sides of it.
        bool IsRidge(Vector3 at)
        {
            float top = Height(at) - step;
            return top > Height(at + new Vector3(aside, 0, 0)) && top > Height(at - new Vector3(aside, 0, 0)) || top > Height(at + new Vector3(0, 0, aside)) && top > Height(at - new Vector3(0, 0, aside));
        }

        float Height(Vector3 at) => Game.Physics.Ray(at + Vector3.UnitY, -Vector3.UnitY, 4, out var hit, Layers.Ground) ? hit.Point.Y : at.Y;
    }
}
