namespace Roadmirth.TestDrive;

/// The drives that are worth looking at, as pictures.
public static class Plots
{
    public static void Save(string folder)
    {
        Directory.CreateDirectory(folder);
        Sprint(Path.Combine(folder, "start and stop.png"));
        Swerve(Path.Combine(folder, "lane change by key.png"));
        Rough(Path.Combine(folder, "rough ground.png"));
    }

    static float Degrees(float radians) => radians * 180 / MathF.PI;
    static float Roll(VehicleController vehicle) => Degrees(MathF.Asin(-Vector3.Transform(Vector3.UnitX, vehicle.Body.Rotation).Y));
    static float Pitch(VehicleController vehicle) => Degrees(MathF.Asin(Vector3.Transform(Vector3.UnitZ, vehicle.Body.Rotation).Y));

    static void Sprint(string file)
    {
        using var track = new Track(cells: 100);
        var rig = new Rig(track, trailer: "box", tonnes: 40, at: new(0, 0, -1900));
        var plot = new Plot("40 t: full throttle from rest, at 46 s brakes 60 %");
        var speed = plot.Row("km/h", "speed");
        var engine = plot.Row("rpm", "engine");
        var gear = plot.Row("gear", "gear");
        var pull = plot.Row("m/s²", "acceleration");
        var pitch = plot.Row("degrees, nose up", "truck", "trailer");
        rig.Truck.Input.Throttle = 1;
        float before = 0;
        for (int i = 0; i < 2700; i++)
        {
            if (i == 2300) (rig.Truck.Input.Throttle, rig.Truck.Input.Brakes) = (0, .6f);
            track.Step();
            float time = i * .02f, now = rig.Truck.SignedSpeed;
            var drive = rig.Truck.Powertrain!;
            speed(time, [rig.Kmh]);
            engine(time, [drive.Engine.Rpm]);
            gear(time, [drive.Transmission.Gear]);
            pull(time, [(now - before) / .02f]);
            pitch(time, [Pitch(rig.Truck), Pitch(rig.Trailer!)]);
            before = now;
        }
        plot.Save(file);
    }

    static void Swerve(string file)
    {
        using var track = new Track(cells: 100);
        var rig = new Rig(track, trailer: "box", tonnes: 40, at: new(0, 0, -1900));
        rig.Launch(80);
        track.Run(1);
        var plot = new Plot("40 t at 80 km/h: right key for 0.6 s, left key for 0.6 s, then hands off");
        var wheel = plot.Row("degrees", "front wheels");
        var place = plot.Row("metres to the right", "truck", "trailer");
        var turn = plot.Row("degrees a second", "truck turns", "trailer turns");
        var roll = plot.Row("degrees, to the right", "truck leans", "trailer leans");
        for (int i = 0; i < 500; i++)
        {
            rig.Truck.Input.Steering = i is > 50 and <= 80 ? 1 : i is > 80 and <= 110 ? -1 : 0;
            track.Step();
            float time = i * .02f;
            wheel(time, [rig.Truck.Steering.Angle]);
            place(time, [rig.Position.X, rig.Trailer!.Body.CentreNow.X]);
            turn(time, [Degrees(rig.Truck.Body.AngularVelocity.Y), Degrees(rig.Trailer.Body.AngularVelocity.Y)]);
            roll(time, [Roll(rig.Truck), Roll(rig.Trailer)]);
        }
        plot.Save(file);
    }

    static void Rough(string file)
    {
        using var track = new Track((x, z) => .06f * MathF.Sin(x * 1.3f + z * .9f) + .1f * MathF.Sin(z * .35f) + .5f * MathF.Sin(z * .05f), 1, 300, "Terrain");
        var rig = new Rig(track, trailer: "box", tonnes: 40, at: new(0, .7f, -130));
        rig.Launch(30);
        var plot = new Plot("40 t over rough ground at 30 km/h");
        var shake = plot.Row("m/s² upwards", "truck");
        var roll = plot.Row("degrees", "truck leans", "trailer leans", "truck's nose up");
        var springs = plot.Row("cm pressed in", "front left", "front right", "rear left");
        float before = 0;
        for (int i = 0; i < 1000; i++)
        {
            track.Step();
            float time = i * .02f, now = rig.Truck.Body.Velocity.Y;
            shake(time, [(now - before) / .02f]);
            roll(time, [Roll(rig.Truck), Roll(rig.Trailer!), Pitch(rig.Truck)]);
            springs(time, [rig.Truck.Wheels[0].Spring.Travel * 100, rig.Truck.Wheels[1].Spring.Travel * 100, rig.Truck.Wheels[2].Spring.Travel * 100]);
            before = now;
        }
        plot.Save(file);
    }
}
