using System.Globalization;

namespace Roadmirth.TestDrive;

/// What a key does to a truck: the change of its way, in degrees and in metres aside, two seconds after it was pressed.
public static class Taps
{
    /// Kilometres an hour as the driver reads them, and metres a second.
    public static readonly int[] Speeds = [5, 10, 20, 30, 50, 80];
    public static float Real(int shown) => shown / 2.7f;

    public static void Print()
    {
        foreach (var (truck, trailer, tonnes) in Rigs)
        {
            Console.WriteLine($"{truck} {trailer} {tonnes:0} t{"",-10} km/h: degrees, metres aside for a tap of 0.1, 0.3, 0.5 s; degrees a second after 1.5 s; seconds until it runs straight again");
            foreach (int shown in Speeds)
            {
                var taps = new[] { .1f, .3f, .5f }.Select(seconds => Tap(truck, trailer, tonnes, Real(shown), seconds)).ToArray();
                var held = Tap(truck, trailer, tonnes, Real(shown), 1.5f);
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {shown,3}  {string.Join("   ", taps.Select(tap => $"{tap.Turned,5:0.00}° {tap.Aside,5:0.00} m"))}   {held.Fastest,5:0.0}°/s  {held.Straight:0.00} s"));
            }
        }
    }

    public static readonly (string, string?, float)[] Rigs =
        [("dumpling", null, 0), ("juniper", null, 0), ("tern", "log-carrier", 16), ("juniper", "box", 40), ("anvil", "lowbed", 50), ("heron", "box", 30)];

    public static (float Turned, float Aside, float Fastest, float Straight) Tap(string truck, string? trailer, float tonnes, float speed, float seconds)
    {
        const float step = .02f;
        using var track = new Track(cells: 40);
        var rig = new Rig(track, truck, trailer, tonnes, new(0, 0, -300));
        rig.Launch(speed * 3.6f);
        track.Run(1.5);
        float began = Heading(rig), from = rig.Position.X, fastest = 0, straight = 0;
        for (float t = 0; t < seconds + 2; t += step)
        {
            rig.Truck.Input.Steering = t < seconds - step / 2 ? 1 : 0;
            track.Step(step);
            float turns = MathF.Abs(rig.Truck.Body.AngularVelocity.Y) * 180 / MathF.PI;
            fastest = Math.Max(fastest, turns);
            if (t > seconds && turns > .5f) straight = t - seconds;
        }
        return (Heading(rig) - began, rig.Position.X - from, fastest, straight);
    }

    static float Heading(Rig rig) => Turns.Angles(rig.Truck.Body.Rotation).Y;
}
