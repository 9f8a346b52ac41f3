using System.Diagnostics;

namespace Roadmirth.TestDrive;

/// What a physics step takes among many cars, and what it leaves behind.
static class StepCost
{
    public static IEnumerable<Figure> Measure()
    {
        static float Height(float x, float z) => .3f * MathF.Sin(x * .05f) + .4f * MathF.Sin(z * .04f);
        using var track = new Track(Height, 6, 390); // 304,200 triangles
        var rig = new Rig(track, trailer: "box", tonnes: 40, at: new(0, 1, -1000));
        for (int i = 0; i < 50; i++)
        {
            float x = 5 + i % 3 * 4, z = -1000 + i * 20;
            track.AddCar(new(x, Height(x, z), z));
        }
        rig.Launch(60);
        track.Run(5);
        var times = new List<double>();
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
        {
            long start = Stopwatch.GetTimestamp();
            track.Step();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        times.Sort();
        yield return new("a step with 50 cars on 304,200 triangles", times[500], 0, .5, "ms");
        yield return new("  garbage", garbage / 1000d, 0, 20, "bytes");
    }
}
