namespace Roadmirth.TestDrive;

/// A drunken drive: hills, walls, blocks, trailers, traffic, and somebody who presses whatever comes to hand. Says what
/// went wrong, if anything did.
public static class Night
{
    static float Height(float x, float z) => 3 * MathF.Sin(x * .021f) + 4 * MathF.Sin(z * .017f) + .25f * MathF.Sin(x * .23f + z * .19f);

    static Quaternion Along(float x, float z, float yaw)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, turn) * 3, aside = Vector3.Transform(Vector3.UnitX, turn);
        var up = Vector3.Normalize(Vector3.Cross(Slope(ahead), Slope(aside)));
        var forward = Vector3.Normalize(Slope(ahead));
        return Quaternion.CreateFromRotationMatrix(Matrix4x4.CreateWorld(Vector3.Zero, -forward, up)) ;
        Vector3 Slope(Vector3 way) => new(2 * way.X, Height(x + way.X, z + way.Z) - Height(x - way.X, z - way.Z), 2 * way.Z);
    }

    public static string? Drive(ulong seed, double seconds = 120)
    {
        var chance = new Chance(seed);
        using var track = new Track(Height, 5, 160, "Terrain");
        var game = track.Game;
        string[] trucks = [.. Content.All<TruckData>().Keys], trailers = [.. Content.All<TrailerData>().Keys];
        Vector3 Place() { float x = chance.Between(-320, 320), z = chance.Between(-320, 320); return new(x, Height(x, z), z); }

        for (int i = 0; i < 60; i++)
        {
            var at = Place();
            var size = chance.Pick<Vector3>([new(8, 3, .4f), new(6, .15f, 6), new(12, .25f, 2), new(1, 2, 1), new(3, 1, 3)]);
            if (at.Length() > 40) game.Add(new Thing("Block", new Box(size.X, size.Y, size.Z)) { Position = at + new Vector3(0, size.Y / 2 - .05f, 0), Angles = new(0, chance.Between(0, 360), 0) });
        }
        for (int i = 0; i < 25; i++)
        {
            var at = Place();
            if (at.Length() < 40) continue;
            var barrel = new Thing("Barrel", new Body { Mass = 40 }, new Cylinder(.3f, .9f)) { Position = at + new Vector3(0, .6f, 0) };
            game.Add(barrel);
        }
        var start = Height(0, 0);
        var rig = new Rig(track, chance.Pick(trucks), chance.Index(5) == 0 ? null : chance.Pick(trailers), chance.Between(16, 42), new(0, start + .1f, 0), Along(0, 0, chance.Between(0, 6)));
        for (int i = 0; i < 12; i++) track.AddCar(Place() + new Vector3(0, .3f, 0)).Velocity = default;

        rig.Truck.Brakes.IsLatching = false;
        rig.Launch(chance.Between(0, 100));
        rig.Truck.Cruise!.IsActive = false;
        var log = new Queue<string>(); // the last half second, for when it is needed
        double next = 0, end = game.Clock.Now + seconds;
        while (game.Clock.Now < end)
        {
            if (game.Clock.Now >= next)
            {
                next = game.Clock.Now + chance.Between(.1f, 4);
                rig.Truck.Powertrain!.Transmission.Direction = chance.Index(9) == 0 ? -1 : 1;
                rig.Truck.Input.State = new()
                {
                    Steering = chance.Between(-1, 1) * chance.Between(0, 1.2f), Throttle = chance.Index(7) > 0 ? chance.Between(.5f, 1) : 0,
                    Brakes = chance.Index(12) == 0 ? 1 : 0, Handbrake = chance.Index(25) == 0 ? 1 : 0, Couple = chance.Index(40) == 0,
                };
                if (!rig.Truck.Powertrain.Engine.IsRunning) rig.Truck.Powertrain.Engine.Start();
            }
            track.Step(chance.Index(30) == 0 ? .2 : .02); // now and then the computer has the hiccups
            log.Enqueue(string.Join("\n", rig.All.Select(Describe)));
            if (log.Count > 25) log.Dequeue();
            if (Fault(rig, game) is { } fault) return $"seed {seed}, {game.Clock.Now:0.0} s: {fault}\n{string.Join("\n", log)}";
        }

        if (Environment.GetEnvironmentVariable("SAY") != null) Console.WriteLine($"{seed} damage {rig.Truck.Damage.Amount:0.00} up {Up(rig.Truck):0.00} pos {rig.Position:0} coupled {rig.Hitch.IsAttached} speed {rig.Kmh:0}");
        rig.Truck.Input.State = new() { Brakes = 1, Handbrake = 1 };
        track.Run(25);
        log.Clear();
        for (int i = 0; i < 25; i++)
        {
            track.Step();
            log.Enqueue(string.Join("\n", rig.All.Select(Describe)));
        }
        return rig.All.Any(vehicle => vehicle.Body.Velocity.Length() > .05f) ? $"seed {seed}: still moves\n{string.Join("\n", log)}" : null;
    }

    static string Describe(VehicleController vehicle)
    {
        var (at, body) = (vehicle.Body.CentreNow, vehicle.Body);
        return $"    {vehicle.Thing.Name,-16} {at:0.00}, {at.Y - Height(at.X, at.Z):0.00} above ground, upright {Up(vehicle):0.00}, {body.Velocity:0.00} m/s, turns {body.AngularVelocity:0.00}"
            + $"{(vehicle.Body.WasHit ? ", hit" : "")}, wheels {string.Join(' ', vehicle.Wheels.Select(wheel => $"{wheel.Load / 9810:0.0}"))}";
    }

    static float Up(VehicleController vehicle) => Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y;

    static string? Fault(Rig rig, GameHost game)
    {
        if (game.Log.Errors.Count > 0) return game.Log.Errors[0];
        foreach (var vehicle in rig.All)
        {
            var at = vehicle.Body.CentreNow;
            if (!float.IsFinite(at.X + at.Y + at.Z + vehicle.Speed + vehicle.Body.AngularVelocity.Length())) return $"{vehicle.Thing.Name} is nowhere";
            if (Math.Abs(at.X) > 370 || Math.Abs(at.Z) > 370) // towed back
            {
                rig.Place(new(0, Height(0, 0) + .1f, 0), Along(0, 0, 1));
                return null;
            }
            // a load that lies on the deck is weight without a shape: upside down, its middle may sink in
            if (at.Y < Height(at.X, at.Z) - (Up(vehicle) < 0 ? 1.2f : .3f)) return $"{vehicle.Thing.Name} is {Height(at.X, at.Z) - at.Y:0.0} m below the ground";
            if (vehicle.Speed > 70) return $"{vehicle.Thing.Name} flies at {vehicle.Speed:0} m/s";
            if (at.Y > Height(at.X, at.Z) + 12) return $"{vehicle.Thing.Name} is {at.Y - Height(at.X, at.Z):0} m up in the air";
        }
        return null;
    }
}
