using Roadmirth.World;

namespace Roadmirth.TestDrive;

/// A whole round on a region's own roads: wherever the rig is thrown about, the ground has a step.
public static class Country
{
    const float shaken = .6f; // g

    public static void Drive(string number, float limit)
    {
        var record = RegionRecord.All.First(one => one.Id.EndsWith(number, StringComparison.Ordinal));
        var region = new Region(record, RegionUse.Driven);
        using var track = new Track(cells: 0);
        track.Game.Add(region.NewThing());
        var line = new LoopLine(region.Layout);
        var heading = Quaternion.CreateFromAxisAngle(Vector3.UnitY, line[5].Heading * MathF.PI / 180);
        var rig = new Rig(track, "juniper", "box", 38, line[5].At + new Vector3(0, .15f, 0), heading);
        var truck = rig.Truck;
        truck.Cruise!.IsActive = true;
        int near = 5;
        string Where() => $"{line[near].Road} at {line[near].S:0} m, {truck.Body.Position:0}, {rig.Kmh:0} km/h";
        foreach (var vehicle in rig.All)
            vehicle.Crashed.Listen(track.Game, hit =>
                Console.WriteLine($"{Where()}: {hit.Own.Thing.Path} hit {hit.Other.Thing.Path} {hit.Tag.Name}, {hit.Impulse / 1000:0} kN s"));

        float before = 0, off = 0;
        double began = track.Game.Clock.Now, moved = began;
        while (near < line.Count - 15 && track.Game.Clock.Now < moved + 20)
        {
            near = line.Near(truck.Body.Position, near);
            truck.Cruise.Target = line.Speed(near, limit / 3.6f);
            var to = Vector3.Transform(line[near + (int)(3 + truck.Speed * .45f)].At - truck.Body.Position, Quaternion.Conjugate(truck.Body.Rotation));
            float degrees = MathF.Atan(2 * truck.Wheels.Wheelbase * to.X / to.LengthSquared()) * 180 / MathF.PI;
            truck.Input.Steering = Math.Clamp(degrees / truck.Steering.Range(truck.Speed), -1, 1);
            track.Step();

            float rise = truck.Body.Velocity.Y, blow = Math.Abs(rise - before) / .02f / 9.81f;
            before = rise;
            if (blow > shaken) Console.WriteLine($"{Where()}: {blow:0.0} g up or down on {truck.Ground.Surface.Name}");
            if (truck.Speed > 1) moved = track.Game.Clock.Now;
            off = Math.Max(off, Math.Abs(Vector3.Transform(line[near].At - truck.Body.Position, Quaternion.Conjugate(truck.Body.Rotation)).X));
        }
        Console.WriteLine($"{record.Name}: {near / 500f:0.0} of {line.Count / 500f:0.0} km in {(track.Game.Clock.Now - began) / 60:0.0} minutes, "
            + $"at most {off:0.0} m beside the line, {truck.Tank!.Used:0.0} l");
    }
}
