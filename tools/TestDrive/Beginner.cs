using System.Globalization;

namespace Roadmirth.TestDrive;

/// Lets somebody with two keys keep a lane, take a corner and pass a gate with each rig at each speed, and prints how he does.
public static class Beginner
{
    /// Metres beside his line, at most and on average; presses a minute, and those that take back the one before; degrees of lean.
    public readonly record struct Result(float Worst, float Mean, float Presses, float Corrections, float Lean)
    {
        public override string ToString() => string.Create(CultureInfo.InvariantCulture,
            $"{Worst,4:0.0} m ({Mean:0.00}), {Presses,3:0} presses, {Corrections,3:0} back{(Lean > 8 ? $", leans {Lean:0}°" : "")}");
    }

    public static void Print()
    {
        foreach (var (truck, trailer, tonnes) in Taps.Rigs)
            foreach (int kmh in Taps.Speeds)
            {
                string did = $"{truck,-8} {trailer,-11} {tonnes,2:0} t {kmh,2} km/h | lane {Drive(truck, trailer, tonnes, kmh, Road(kmh))}";
                if (kmh <= 20) did += $" | corner {Drive(truck, trailer, tonnes, kmh, Corner(kmh))} | gate {Drive(truck, trailer, tonnes, kmh, Gate)}";
                Console.WriteLine(did);
            }
    }

    /// Bends as a road for this speed has them.
    public static Vector3[] Road(int kmh)
    {
        float speed = Taps.Real(kmh), bend = Math.Max(45, speed * speed / 1.1f);
        return Line((int)(speed * 45) + 40, s => s < 20 ? 0 : MathF.Sin((s - 20) / (bend * .8f)) / bend);
    }

    static Vector3[] Corner(int kmh)
    {
        float speed = Taps.Real(kmh), radius = Math.Max(13, speed * speed / 1.6f);
        return Line((int)(75 + radius * 1.6f), s => s > 35 && s < 35 + radius * MathF.PI / 2 ? 1 / radius : 0);
    }

    /// A few metres aside, and through.
    static readonly Vector3[] Gate = Line(75, s => s is > 20 and < 31 ? .03f : s is > 31 and < 42 ? -.03f : 0);

    /// A point each metre; how it bends, by metres gone.
    static Vector3[] Line(int metres, Func<float, float> bend)
    {
        var line = new Vector3[metres];
        float heading = 0;
        var at = new Vector3(0, 0, -1900);
        for (int i = 0; i < metres; i++, heading += bend(i)) line[i] = at += new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading));
        return line;
    }

    /// Along the roads of a region, as fast as bends allow.
    public static void Print(string region)
    {
        using var track = new Track(cells: 0);
        var built = new Region(RegionRecord.All.First(record => record.Id.EndsWith(region, StringComparison.Ordinal)), RegionUse.Driven);
        track.Game.Add(built.NewThing());
        var hand = new LeadingHand(new RoadNetwork([built.Layout]));
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(built.Layout, withYards: false)).Where(way => way.Line.Length > 2000))
            foreach (var (kmh, help) in new[] { (30, DrivingHelp.None), (80, DrivingHelp.None), (30, DrivingHelp.Steady), (80, DrivingHelp.Steady), (30, DrivingHelp.Light), (80, DrivingHelp.Light), (56, DrivingHelp.Full) })
            {
                var rig = new Rig(track, "juniper", "box", 25);
                var pedals = new RoadDriver(rig, way.Line, 0) { Limit = Taps.Real(kmh) };
                pedals.Begin(30); // its trailer, too, is on the road
                bool keeps = help == DrivingHelp.Full;
                hand.Help = help;
                if (keeps) (rig.Truck.Cruise!.IsActive, rig.Truck.Cruise.Target) = (true, Taps.Real(kmh)); // touches nothing at all
                Console.WriteLine($"{way.Name,-40} {way.Line.Length,5} m {kmh} km/h {help,-6} | lane {Drive(track, rig, way.Line, keeps ? null : pedals, help != DrivingHelp.None ? Lead : null, letsGo: keeps)}");

                void Lead() => rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + built.Layout.Record.Placement.WorldPosition.At, rig.Truck.Input.Steering, .02f, null);
                foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
            }
    }

    public static Result Drive(string truck, string? trailer, float tonnes, int kmh, Vector3[] line)
    {
        using var track = new Track(cells: 100);
        var rig = new Rig(track, truck, trailer, tonnes, line[0] - new Vector3(0, 0, 3));
        rig.Launch(Taps.Real(kmh) * 3.6f);
        return Drive(track, rig, line);
    }

    static Result Drive(Track track, Rig rig, Vector3[] line, RoadDriver? pedals = null, Action? lead = null, bool letsGo = false)
    {
        const float step = .02f;
        var driver = new KeyDriver(rig, line, new Chance(3)) { LetsGo = letsGo };
        float worst = 0, sum = 0, lean = 0;
        int steps = 0;
        for (; steps < 120 / step && !driver.IsThere; steps++)
        {
            pedals?.Step();
            driver.Step(step);
            lead?.Invoke();
            track.Step(step);
            worst = Math.Max(worst, Math.Abs(driver.Off));
            sum += Math.Abs(driver.Off);
            foreach (var part in rig.All) lean = Math.Max(lean, MathF.Acos(Math.Min(1, Vector3.Transform(Vector3.UnitY, part.Body.Rotation).Y)) * 180 / MathF.PI);
        }
        float minutes = steps * step / 60;
        return new(worst, sum / steps, driver.Presses / minutes, driver.Corrections / minutes, lean);
    }
}
