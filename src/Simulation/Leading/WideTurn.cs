namespace Roadmirth.Simulation;

/// How somebody who knows his trailer drives round a bend: as far out in front as the last wheels cut in behind.
public static class WideTurn
{
    const int rounds = 8, smooth = 5;

    /// Where a truck's front axle goes, for trailer wheels that stay about the line. Share: how much of the cut is made good in front.
    public static Vector3[] Around(Vector3[] line, VehicleController truck, float share)
    {
        if (truck.Hitch?.Trailer is not { } pin) return line;
        return Around(line, truck.Wheels[0].Axle.Z - truck.Hitch.At.Z, Length(pin), share);
    }

    /// From a trailer's kingpin to the middle of its wheels.
    internal static float Length(Kingpin pin) => pin.At.Z - pin.Vehicle.Wheels.Where(static wheel => !wheel.IsFoot).Average(static wheel => wheel.Axle.Z);

    static Vector3[] Around(Vector3[] line, float truckLong, float trailerLong, float share)
    {
        var aside = new float[line.Length];
        var front = (Vector3[])line.Clone();
        for (int round = 0; round < rounds; round++)
        {
            var cut = Cut(line, front, truckLong, trailerLong);
            for (int i = 0; i < line.Length; i++)
            {
                float sum = 0;
                for (int k = -smooth; k <= smooth; k++) sum += cut[Math.Clamp(i + k, 0, line.Length - 1)];
                aside[i] += (-share * sum / (2 * smooth + 1) - aside[i]) * .5f;
                front[i] = line[i] + Right(line, i) * aside[i];
            }
        }
        return front;
    }

    /// For each point of the line, how far to the right of it the last wheels pass.
    static float[] Cut(Vector3[] line, Vector3[] front, float truckLong, float trailerLong)
    {
        var cut = new float[line.Length];
        var hitch = front[0] - Ahead(line, 0) * truckLong;
        var wheels = hitch - Ahead(line, 0) * trailerLong;
        int near = 0;
        foreach (var at in front)
        {
            hitch = at + Vector3.Normalize(hitch - at) * truckLong;
            wheels = hitch + Vector3.Normalize(wheels - hitch) * trailerLong;
            while (near < line.Length - 1 && Vector3.DistanceSquared(line[near + 1], wheels) < Vector3.DistanceSquared(line[near], wheels)) near++;
            cut[near] = Vector3.Dot(wheels - line[near], Right(line, near));
        }
        return cut;
    }

    public static Vector3 Ahead(Vector3[] line, int i)
    {
        i = Math.Clamp(i, 0, line.Length - 1);
        return Vector3.Normalize((line[Math.Min(i + 2, line.Length - 1)] - line[Math.Max(i - 2, 0)]) with { Y = 0 });
    }

    static Vector3 Right(Vector3[] line, int i) => Ahead(line, i) is var ahead ? new(ahead.Z, 0, -ahead.X) : default;
}
