namespace Roadmirth.TestDrive;

/// A game in virtual time with nothing but ground, to drive on.
public sealed class Track : IDisposable
{
    public GameHost Game { get; } = new();

    /// Height in metres over x and z.
    public Track(Func<float, float, float>? height = null, float cell = 40, int cells = 60, string surface = "Asphalt")
    {
        height ??= (_, _) => 0;
        int side = cells + 1;
        var corners = new Vector3[side * side];
        var indices = new List<uint>();
        float start = -cells * cell / 2;
        for (int row = 0; row < side; row++)
            for (int column = 0; column < side; column++)
            {
                float x = start + column * cell, z = start + row * cell;
                corners[row * side + column] = new(x, height(x, z), z);
                if (row == cells || column == cells) continue;
                uint a = (uint)(row * side + column), b = a + 1, c = a + (uint)side, d = c + 1;
                indices.AddRange([a, c, b, b, c, d]);
            }
        Game.Log.Written = Console.Error.WriteLine;
        Game.Add(new Thing("Ground", new Triangles(corners, indices.ToArray())) { Tag = new(surface) });
    }

    /// A car in traffic, at 50 km/h.
    public GuidedBody AddCar(Vector3 at)
    {
        var car = VehicleFactory.BuildCar("Car", new(1.8f, 1.5f, 4.4f), 1400, .32f, new("Traffic"));
        car.Position = at;
        Game.Add(car);
        var guided = car.Get<GuidedBody>()!;
        guided.Velocity = new(0, 0, 14);
        return guided;
    }

    public void Step(double seconds = .02) => Game.Frame(seconds);
    public void Run(double seconds) => Game.Run(seconds, 50);
    public void Dispose() => Game.Dispose();
}
