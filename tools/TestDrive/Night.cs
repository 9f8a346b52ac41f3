namespace Roadmirth.TestDrive;

/// A drunken drive: hills, walls, blocks, barrels, traffic, and somebody who presses whatever comes to hand. Says what went
/// wrong, if anything did, with the last half second before it.
public sealed class Night : IDisposable
{
    const int half = 400, remembers = 25; // metres; steps
    readonly ulong seed;
    readonly Chance chance;
    readonly Track track = new(Height, 5, half * 2 / 5, "Terrain");
    readonly Queue<string> log = new();
    readonly Rig rig;

    public static string? Drive(ulong seed, double seconds = 120)
    {
        using var night = new Night(seed);
        return night.Drive(seconds) ?? night.Rest();
    }

    Night(ulong seed)
    {
        (this.seed, chance) = (seed, new(seed));
        for (int i = 0; i < 60; i++) Block(Place());
        for (int i = 0; i < 25; i++)
            Put(new("Barrel", new Body { Mass = 40 }, new Cylinder(.3f, .9f)), Place() + new Vector3(0, .6f, 0));
        string[] trucks = [.. Content.All<TruckData>().Keys], trailers = [.. Content.All<TrailerData>().Keys];
        var trailer = chance.Index(5) == 0 ? null : chance.Pick(trailers);
        rig = new(track, chance.Pick(trucks), trailer, chance.Between(16, 42), Middle, Along(chance.Between(0, 6)));
        for (int i = 0; i < 12; i++) track.AddCar(Place() + new Vector3(0, .3f, 0)).Velocity = default;
        rig.Truck.Brakes.IsLatching = false;
        rig.Launch(chance.Between(0, 100));
        rig.Truck.Cruise!.IsActive = false;
    }

    public void Dispose() => track.Dispose();

    // ---- The country ----

    static float Height(float x, float z) => 3 * MathF.Sin(x * .021f) + 4 * MathF.Sin(z * .017f) + .25f * MathF.Sin(x * .23f + z * .19f);
    static Vector3 Middle => new(0, Height(0, 0) + .1f, 0);

    /// A heading in the middle, leaning with the ground.
    static Quaternion Along(float yaw)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw);
        Vector3 ahead = Slope(Vector3.Transform(Vector3.UnitZ, turn)), aside = Slope(Vector3.Transform(Vector3.UnitX, turn));
        return Quaternion.CreateFromRotationMatrix(Matrix4x4.CreateWorld(Vector3.Zero, -Vector3.Normalize(ahead), Vector3.Cross(ahead, aside)));
        static Vector3 Slope(Vector3 way) => way * 6 + new Vector3(0, Height(way.X * 3, way.Z * 3) - Height(-way.X * 3, -way.Z * 3), 0);
    }

    Vector3 Place()
    {
        float x = chance.Between(-320, 320), z = chance.Between(-320, 320);
        return new(x, Height(x, z), z);
    }

    void Block(Vector3 at)
    {
        var size = chance.Pick<Vector3>([new(8, 3, .4f), new(6, .15f, 6), new(12, .25f, 2), new(1, 2, 1), new(3, 1, 3)]);
        Put(new("Block", new Box(size.X, size.Y, size.Z)) { Angles = new(0, chance.Between(0, 360), 0) }, at + new Vector3(0, size.Y / 2 - .05f, 0));
    }

    /// Not where the truck begins.
    void Put(Thing thing, Vector3 at)
    {
        thing.Position = at;
        if (at.Length() > 40) track.Game.Add(thing);
    }

    // ---- The drive ----

    string? Drive(double seconds)
    {
        var clock = track.Game.Clock;
        double next = 0, end = clock.Now + seconds;
        while (clock.Now < end)
        {
            if (clock.Now >= next)
            {
                next = clock.Now + chance.Between(.1f, 4);
                Press();
            }
            Step(chance.Index(30) == 0 ? .2 : .02); // now and then the computer has the hiccups
            if (rig.All.Select(Fault).FirstOrDefault(fault => fault != null) is { } fault) return Report(fault);
        }
        return null;
    }

    void Press()
    {
        var drive = rig.Truck.Powertrain!;
        drive.Transmission.Direction = chance.Index(9) == 0 ? -1 : 1;
        if (!drive.Engine.IsRunning) drive.Engine.Start();
        rig.Truck.Input.State = new()
        {
            Steering = chance.Between(-1, 1) * chance.Between(0, 1.2f),
            Throttle = chance.Index(7) > 0 ? chance.Between(.5f, 1) : 0,
            Brakes = chance.Index(12) == 0 ? 1 : 0,
            Handbrake = chance.Index(25) == 0 ? 1 : 0,
            Couple = chance.Index(40) == 0,
        };
    }

    /// Brakes on: everything must come to rest, and stay there.
    string? Rest()
    {
        rig.Truck.Input.State = new() { Brakes = 1, Handbrake = 1 };
        track.Run(25);
        for (int i = 0; i < remembers; i++) Step(.02);
        return rig.All.Any(vehicle => vehicle.Body.Velocity.Length() > .05f) ? Report("it never comes to rest") : null;
    }

    void Step(double seconds)
    {
        track.Step(seconds);
        log.Enqueue(string.Join("\n", rig.All.Select(Describe)));
        if (log.Count > remembers) log.Dequeue();
    }

    string? Fault(VehicleController vehicle)
    {
        if (track.Game.Log.Errors.Count > 0) return track.Game.Log.Errors[0];
        var at = vehicle.Body.CentreNow;
        if (!float.IsFinite(at.LengthSquared() + vehicle.Speed + vehicle.Body.AngularVelocity.Length())) return "it is nowhere";
        if (Math.Abs(at.X) > half - 30 || Math.Abs(at.Z) > half - 30)
        {
            rig.Place(Middle, Along(1)); // towed back
            return null;
        }
        float above = at.Y - Height(at.X, at.Z);
        // a load on a deck is weight without a shape: upside down, its middle may sink in
        if (above < (Up(vehicle) < 0 ? -1.2f : -.3f)) return "it is below the ground";
        return vehicle.Speed > 70 || above > 12 ? "it flies" : null;
    }

    string Report(string fault) => $"seed {seed}, {track.Game.Clock.Now:0.0} s: {fault}\n{string.Join("\n", log)}";

    static float Up(VehicleController vehicle) => Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y;

    static string Describe(VehicleController vehicle)
    {
        var (body, at) = (vehicle.Body, vehicle.Body.CentreNow);
        return $"    {vehicle.Thing.Name,-16} {at:0.00}, {at.Y - Height(at.X, at.Z):0.00} above ground, upright {Up(vehicle):0.00}, "
            + $"{body.Velocity:0.00} m/s, turns {body.AngularVelocity:0.00}{(body.WasHit ? ", hit" : "")}, "
            + $"wheels {string.Join(' ', vehicle.Wheels.Select(wheel => $"{wheel.Load / 9810:0.0}"))}";
    }
}
