namespace Roadmirth.TestDrive;

/// Takes a trailer out of every spot of the job sites, backs it in again, uncouples, couples and leaves for the road.
public static class YardWork
{
    const int start = 20; // where the front axle stands on the way out, in metres from the trailer's tail
    const float mostOff = 1.2f, mostAskew = 6; // metres, degrees: still within the painted box
    static readonly float[] swings = [.5f, .25f, .75f, 0];

    public static IEnumerable<string> Drive(Track track, Region region, string trailer, Func<TrailerSpot, bool> takes)
    {
        var lanes = LaneGraphBuilder.Build(region.Layout, withYards: true);
        foreach (var site in region.Record.Sites)
            foreach (var spot in site.TrailerSpots ?? [])
            {
                if (!takes(spot)) continue;
                var faults = new List<string>();
                foreach (float swing in swings)
                {
                    using var work = new Trial(track, trailer, spot, Way(lanes, site, spot, trailer), swing);
                    if (work.Run() is not { } fault) { faults.Clear(); break; }
                    faults.Add(fault);
                }
                if (faults.Count > 0) yield return $"{spot.Id} ({spot.Difficulty}): {string.Join("; ", faults)}";
            }
    }

    /// From a spot onto the road, and from there into a bay: the middle of all easy ones.
    public static double Seconds(Track track, Region region, string trailer)
    {
        const float swing = .5f;
        var (lanes, times) = (LaneGraphBuilder.Build(region.Layout, withYards: true), new List<double>());
        foreach (var site in region.Record.Sites)
            foreach (var spot in site.TrailerSpots ?? [])
            {
                if (!string.Equals(spot.Difficulty, "easy", StringComparison.OrdinalIgnoreCase)) continue;
                double began = track.Game.Clock.Now;
                using var work = new Trial(track, trailer, spot, Way(lanes, site, spot, trailer), swing);
                if (work.Run() == null) times.Add(track.Game.Clock.Now - began);
            }
        return times.Count == 0 ? double.NaN : times.Order().ElementAt(times.Count / 2);
    }

    /// From the trailer's tail through its nose, round onto the yard's lane and out at its gate.
    static (Vector3[] Line, int OnLane) Way(LaneGraph lanes, Place site, TrailerSpot spot, string trailer)
    {
        var data = Content.Get<TrailerData>(trailer)!;
        var box = data.Chassis.Boxes.MaxBy(one => one.Size.Z)!;
        Vector3 middle = new((float)spot.X, (float)spot.Y, (float)spot.Z), ahead = new(MathF.Sin((float)spot.Heading * MathF.PI / 180), 0, MathF.Cos((float)spot.Heading * MathF.PI / 180));
        var truck = Content.Get<TruckData>("juniper")!;
        float axle = data.Kingpin.Z - box.At.Z + truck.Chassis.Axles.Max(one => one.Z) - truck.FifthWheel.Z;
        var turn = new Curve(spot.WayOut!, 80);
        var line = new List<Vector3>();
        for (float s = axle - start; Vector3.Dot(turn.At(0).Position - middle, ahead) > s; s++) line.Add(middle + ahead * s);
        for (double s = 0; s < turn.Length; s++) line.Add(turn.At(s).Position with { Y = middle.Y });
        int onLane = line.Count;
        var lane = lanes.Links.First(link => link.Kind == LinkKind.Yard && lanes.Links[link.Id].Road == $"{site.Id}_Lane");
        var exit = lanes.Links[lane.Next[0]];
        var road = lanes.Links[exit.Next[0]];
        int near = Enumerable.Range(0, lane.Points.Length).MinBy(i => Vector2.DistanceSquared(lane.Points[i], new(line[^1].X, line[^1].Z)));
        line.AddRange(TestDrive.Way.Join([lane]).Skip(near + 1));
        line.AddRange(TestDrive.Way.Join([exit, road]).Skip(1).Take(60));
        return ([.. line], onLane);
    }

    sealed class Trial : IDisposable
    {
        readonly Track track;
        readonly Rig rig;
        readonly RoadDriver driver;
        readonly Inspector inspector;
        readonly Thing seat;
        readonly TrailerSpot spot;
        readonly int onLane;
        readonly float wheels, middle;

        public Trial(Track track, string trailer, TrailerSpot spot, (Vector3[] Line, int OnLane) way, float swing)
        {
            (this.track, this.spot, onLane) = (track, spot, way.OnLane);
            rig = new(track, "juniper", trailer, 30, way.Line[start] + new Vector3(0, .2f, 0), Turns.Looking(WideTurn.Ahead(way.Line, start)));
            driver = new(rig, way.Line, swing) { Limit = 6 };
            driver.Begin(start, rolls: false);
            track.Run(1.5);
            track.Game.Add(seat = new("Inspector", inspector = new(rig)));
            wheels = rig.Trailer!.Wheels.Where(wheel => wheel.Radius > .1f).Average(wheel => wheel.Axle.Z);
            middle = Content.Get<TrailerData>(trailer)!.Chassis.Boxes.MaxBy(one => one.Size.Z)!.At.Z;
        }

        public string? Run()
        {
            var trace = new List<Vector3>();
            While(() => driver.At < onLane + 6, () =>
            {
                driver.Step();
                var at = rig.Trailer!.Thing.ToWorld(new(0, 0, wheels));
                if (trace.Count == 0 || Vector3.Distance(trace[^1], at) > .5f) trace.Add(at);
            });
            Stop();
            trace.Reverse();
            var back = new BackDriver(rig, trace);
            While(() => !back.IsThere, back.Step);
            Stop();
            if (inspector.Fault != null) return inspector.Fault;
            if (Parked() is { } askew) return askew;
            return Recouple() ?? Leave();
        }

        string? Parked()
        {
            var trailer = rig.Trailer!.Thing;
            var at = trailer.ToWorld(new(0, 0, middle));
            double off = Vector2.Distance(new(at.X, at.Z), new((float)spot.X, (float)spot.Z)), askew = Math.Abs(Curve.TurnBetween(Math.Atan2(trailer.Forward.X, trailer.Forward.Z) * 180 / Math.PI, spot.Heading));
            return off > mostOff || askew > mostAskew ? $"parks {off:0.0} m off and {askew:0} degrees askew" : null;
        }

        string? Recouple()
        {
            rig.Hitch.AttachOnEnter = false;
            rig.Hitch.Detach();
            track.Run(2);
            rig.Truck.Powertrain!.Transmission.Direction = 1;
            Roll(+1, 3.5f);
            Stop();
            rig.Hitch.AttachOnEnter = true;
            Roll(-1, 5);
            Stop();
            track.Run(1);
            return rig.Hitch.IsAttached ? inspector.Fault : "doesn't couple again";
        }

        void Roll(int way, float metres)
        {
            var from = rig.Position;
            rig.Truck.Powertrain!.Transmission.Direction = way;
            While(() => Vector3.Distance(from, rig.Position) < metres && (way > 0 || !rig.Hitch.IsAttached), () =>
            {
                (rig.Truck.Input.Steering, rig.Truck.Input.Brakes) = (0, 0);
                rig.Truck.Input.Throttle = rig.Truck.Speed < .9f ? .3f : 0;
            });
        }

        string? Leave()
        {
            rig.Truck.Powertrain!.Transmission.Direction = 1;
            driver.Return();
            While(() => !driver.IsThere, driver.Step);
            return inspector.Fault;
        }

        void Stop()
        {
            for (int i = 0; i < 300 && rig.Truck.Speed > .05f; i++)
            {
                driver.Stop();
                track.Step();
            }
            rig.Truck.Input.Brakes = 0;
        }

        void While(Func<bool> goesOn, Action act)
        {
            for (int i = 0; i < 8000 && goesOn() && inspector.Fault == null; i++)
            {
                act();
                track.Step();
            }
        }

        public void Dispose()
        {
            seat.Destroy();
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }
}
