using System.Globalization;

namespace Roadmirth.TestDrive;

/// What a key does to a truck: when one sees it, how far it turns, how long it goes on, and how fast it turns meanwhile.
public static class Taps
{
    /// Kilometres an hour as the driver reads them, and metres a second.
    public static readonly int[] Speeds = [5, 10, 20, 30, 50, 80];
    public static float Real(int shown) => shown / 2.7f;

    public static void Print()
    {
        foreach (var (truck, trailer, tonnes) in Rigs)
        {
            Console.WriteLine($"{truck} {trailer} {tonnes:0} t: km/h, seconds held | seen after, turned by, straight again after | degrees a second, every tenth of a second");
            foreach (int shown in new[] { 5, 15, 30, 60, 80 })
                foreach (float held in new[] { .1f, .3f, .6f, 1.2f })
                {
                    var tap = Tap(truck, trailer, tonnes, Real(shown), held);
                    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                        $"  {shown,3}  {held:0.0} s | {tap.Seen:0.00} s {tap.Turned,6:0.0}° {tap.Straight:0.00} s | {string.Join(" ", tap.Rates.Select(static rate => $"{rate,4:0.0}"))}"));
                }
        }
    }

    public static readonly (string, string?, float)[] Rigs =
        [("dumpling", null, 0), ("juniper", null, 0), ("tern", "log-carrier", 16), ("juniper", "box", 40), ("anvil", "lowbed", 50), ("heron", "box", 30)];

    public readonly record struct Answer(float Seen, float Turned, float Fastest, float Straight, float[] Rates);

    public static Answer Tap(string truck, string? trailer, float tonnes, float speed, float seconds)
    {
        const float step = .02f, visible = .2f, still = 1; // degrees; degrees a second
        using var track = new Track(cells: 40);
        var rig = new Rig(track, truck, trailer, tonnes, new(0, 0, -300));
        rig.Launch(speed * 3.6f);
        track.Run(1.5);
        float began = Heading(rig), fastest = 0, straight = 0, seen = 0;
        var rates = new List<float>();
        for (int i = 0; i * step < seconds + 2; i++)
        {
            float t = i * step;
            rig.Truck.Input.Steering = t < seconds - step / 2 ? 1 : 0;
            track.Step(step);
            float turns = rig.Truck.Body.AngularVelocity.Y * 180 / MathF.PI;
            fastest = Math.Max(fastest, turns);
            if (i % 5 == 4 && t < seconds + .6f) rates.Add(turns);
            if (t > seconds && Math.Abs(turns) > still) straight = t - seconds;
            if (seen == 0 && Heading(rig) - began > visible) seen = t + step;
        }
        return new(seen, Heading(rig) - began, fastest, straight, [.. rates]);
    }

    static float Heading(Rig rig) => Turns.Angles(rig.Truck.Body.Rotation).Y;
}
