using Roadmirth.World;

namespace Roadmirth.TestDrive;

/// A whole round on a region's own roads: wherever the rig is thrown about, the ground has a step.
public static class Country
{
    public static void Drive(string region, float limit)
    {
        var record = RegionRecord.All.First(one => one.Id.EndsWith(region, StringComparison.Ordinal));
        var built = new Region(record, RegionUse.Driven);
        using var track = new Track(cells: 0);
        track.Game.Add(built.NewThing());

        var line = new List<(Vector3 At, double Heading, string Road, double S)>();
        foreach (var leg in record.MainLoop.Legs)
        {
            var (road, curve, way) = (built.Layout.RoadRecords[leg.Road], built.Layout.Roads[leg.Road], Math.Sign(leg.To - leg.From));
            for (double s = leg.From; way * (leg.To - s) > 0; s += way * 2)
            {
                var at = curve.At(s);
                line.Add((at.Beside(built.Layout.Has(road, "oneLane", s) ? 0 : road.LaneWidth / 2 * way), at.Heading + (way < 0 ? 180 : 0), leg.Road, s));
            }
        }
        var start = line[5];
        var rig = new Rig(track, "juniper", "box", 38, start.At + new Vector3(0, .15f, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)(start.Heading * Math.PI / 180)));
        rig.Truck.Cruise!.IsActive = true;
        rig.Truck.Crashed.Listen(track.Game, hit =>
        {
            if (hit.Impulse > rig.Truck.Weight.Total) Console.WriteLine($"  hit {hit.Other.Thing.Path} {hit.Tag.Name} {hit.Other.GetType().Name}, at {hit.Points[0].Point:0.0}, facing {hit.Points[0].Normal:0.0}");
        });

        int near = 5;
        float before = 0, worstTurn = 0, off = 0;
        double began = track.Game.Clock.Now;
        while (near < line.Count - 20 && track.Game.Clock.Now < began + 1500)
        {
            var at = rig.Truck.Body.Position;
            while (near < line.Count - 20 && Vector3.DistanceSquared(line[near + 1].At, at) < Vector3.DistanceSquared(line[near].At, at)) near++;
            float speed = rig.Truck.Speed;
            int ahead = Math.Min(line.Count - 1, near + (int)(3 + speed * .45f));
            float allowed = limit / 3.6f;
            for (int i = near; i + 8 < line.Count && i < near + 150; i += 3) // slow enough for the bend, in time
            {
                double bend = Math.Abs(Math.IEEERemainder(line[i + 8].Heading - line[i].Heading, 360)) / 16 * Math.PI / 180;
                allowed = Math.Min(allowed, MathF.Sqrt(1.5f / (float)Math.Max(bend, 1e-4) + 1.2f * 2 * Math.Max(0, i - near - 4)));
            }
            rig.Truck.Cruise.Target = allowed;
            var to = Vector3.Transform(line[ahead].At - at, Quaternion.Conjugate(rig.Truck.Body.Rotation));
            float degrees = MathF.Atan(2 * rig.Truck.Wheels.Wheelbase * to.X / to.LengthSquared()) * 180 / MathF.PI;
            rig.Truck.Input.Steering = Math.Clamp(degrees / rig.Truck.Steering.Range(speed), -1, 1);

            track.Step();
            float rise = rig.Truck.Body.Velocity.Y, blow = Math.Abs(rise - before) / .02f / 9.81f;
            before = rise;
            var beside = Vector3.Transform(line[near].At - at, Quaternion.Conjugate(rig.Truck.Body.Rotation));
            if (blow > .6f || rig.Truck.Damage.Amount > 0 || rig.Trailer!.Damage.Amount > 0)
            {
                Console.WriteLine($"{line[near].Road} at {line[near].S:0} m, {rig.Kmh:0} km/h: {blow:0.0} g up and down, damage {rig.Truck.Damage.Amount:0.00} {rig.Trailer!.Damage.Amount:0.00}, {beside.X:0.0} m beside the line, on {rig.Truck.Ground.Surface.Name}, at {at:0}");
                rig.Truck.Damage.Repair();
                rig.Trailer.Damage.Repair();
                track.Run(.2);
            }
            (worstTurn, off) = (Math.Max(worstTurn, Math.Abs(rig.Hitch.Joint?.Yaw ?? 90)), Math.Max(off, Math.Abs(beside.X)));
        }
        Console.WriteLine($"{record.Name}: {near * 2 / 1000f:0.0} of {line.Count * 2 / 1000f:0.0} km in {(track.Game.Clock.Now - began) / 60:0.0} minutes, at most {off:0.0} m beside the line, {worstTurn:0}° folded, {rig.Truck.Tank!.Used:0.0} l");
    }
}
