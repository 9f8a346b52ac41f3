namespace Roadmirth.TestDrive;

/// What was measured, and between which limits it should lie.
public readonly record struct Figure(string What, double Value, double Least, double Most, string Unit)
{
    public bool Holds => Value >= Least && Value <= Most;
}

/// The drives that say whether a truck behaves like one.
public static class Figures
{
    public static IEnumerable<Figure> All() => Behaviour().Concat(StepCost.Measure());

    /// The same on every machine.
    public static IEnumerable<Figure> Behaviour() =>
        new[] { Accelerate, Brake, Climb, Cruise, Park, Swerve, Keys, Hairpin, Back, Couple }.SelectMany(drive => drive());

    static IEnumerable<Figure> Accelerate()
    {
        foreach (var (tonnes, seconds, spread) in new[] { (15f, 19f, 3f), (40f, 41f, 6f) })
        {
            using var track = new Track();
            var rig = new Rig(track, trailer: "box", tonnes: tonnes);
            double start = track.Game.Clock.Now;
            rig.Truck.Input.Throttle = 1;
            while (rig.Kmh < 80 && track.Game.Clock.Now < start + 100) track.Step();
            yield return new($"0 to 80 km/h, {tonnes} t", track.Game.Clock.Now - start, seconds - spread, seconds + spread, "s");
        }
    }

    static IEnumerable<Figure> Brake()
    {
        foreach (var (tonnes, rains) in new[] { (15f, false), (40, false), (40, true) })
        {
            using var track = new Track();
            var rig = new Rig(track, trailer: "box", tonnes: tonnes);
            if (rains) rig.Truck.Ground.Preset = SurfacePreset.Wet;
            rig.Launch(80);
            track.Run(2);
            float from = rig.Position.Z, fold = 0;
            rig.Truck.Cruise!.IsActive = false;
            rig.Truck.Input.Brakes = 1;
            while (rig.Truck.Speed > .05f && track.Game.Clock.Now < 60)
            {
                track.Step();
                fold = Math.Max(fold, Math.Abs(rig.Hitch.Joint!.Yaw));
            }
            var (least, most) = rains ? (46, 55) : (38, 45);
            yield return new($"80 km/h to 0, {tonnes} t{(rains ? ", in the rain" : "")}", rig.Position.Z - from, least, most, "m");
            yield return new("  folds by", fold, 0, 1, "°");
        }
    }

    static IEnumerable<Figure> Climb()
    {
        using var track = new Track((_, z) => Math.Max(0, z - 100) * .06f, 40, 200);
        var rig = new Rig(track, trailer: "box", tonnes: 40);
        rig.Launch(60);
        rig.Truck.Cruise!.IsActive = false;
        rig.Truck.Input.Throttle = 1;
        track.Run(90);
        int shifts = 0;
        rig.Truck.Powertrain!.Transmission.GearChanged.Listen(track.Game, _ => shifts++);
        float least = 999, most = 0;
        for (int i = 0; i < 1500; i++)
        {
            track.Step();
            (least, most) = (Math.Min(least, rig.Kmh), Math.Max(most, rig.Kmh));
        }
        yield return new("6 % climb with 40 t", (least + most) / 2, 50, 58, "km/h");
        yield return new("  gears changed in 30 s", shifts, 0, 0, "");
    }

    static IEnumerable<Figure> Cruise()
    {
        using var track = new Track();
        var rig = new Rig(track, trailer: "box", tonnes: 40);
        rig.Launch(85, rig.Truck.Powertrain!.Transmission.Gears);
        track.Run(20);
        float fuel = rig.Truck.Tank!.Used, from = rig.Position.Z;
        track.Run(30);
        yield return new("85 km/h in top gear", rig.Truck.Powertrain.Engine.Rpm, 1100, 1300, "rpm");
        yield return new("  held by cruise control", rig.Kmh, 84.3, 85.7, "km/h");
        yield return new("  fuel", (rig.Truck.Tank.Used - fuel) / (rig.Position.Z - from) * 1e5, 22, 33, "l/100 km");
    }

    static IEnumerable<Figure> Park()
    {
        foreach (var name in new[] { "alone", "40 t" })
        {
            const float grade = .15f;
            using var track = new Track((_, z) => z * grade);
            var slope = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan(grade));
            var rig = new Rig(track, "juniper", name == "alone" ? null : "box", name == "alone" ? 0 : 40, default, slope, parked: true);
            track.Run(5);
            var from = rig.Position;
            foreach (var vehicle in rig.All) vehicle.Body.StaysAwake = true;
            track.Run(60);
            yield return new($"parked on 15 % for a minute, {name}", Vector3.Distance(from, rig.Position) * 100, 0, 1, "cm");
        }
    }

    static IEnumerable<Figure> Swerve()
    {
        foreach (var (name, kmh, wave, wide) in new[]
            { ("slalom", 60f, 70f, 1.1f), ("slalom", 90, 130, 1.6f), ("lane change", 90, 0, 3.6f), ("straight on", 130, 0, 0) })
            foreach (float tonnes in new[] { 15f, 40f })
            {
                using var track = new Track(cells: 100);
                var rig = new Rig(track, trailer: "box", tonnes: tonnes, at: new(0, 0, -1900));
                rig.Launch(kmh);
                track.Run(1);
                float start = rig.Position.Z + 50, error = 0, up = 1, tail = 0;
                float Path(float z) => z < start ? 0 : wave > 0 ? wide * MathF.Sin(MathF.Tau * (z - start) / wave) : wide * Math.Clamp((z - start) / 60, 0, 1);
                for (int i = 0; i < 1200; i++)
                {
                    rig.Follow(Path, kmh / 3.6f * 1.2f);
                    track.Step();
                    error = Math.Max(error, rig.Hitch.Joint?.Error ?? 9);
                    foreach (var vehicle in rig.All) up = Math.Min(up, Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y);
                    tail = Math.Max(tail, Math.Abs(rig.Trailer!.Body.Position.X) - wide);
                }
                float yaw = rig.Trailer!.Body.AngularVelocity.Length() * 180 / MathF.PI;
                yield return new($"{name}, {kmh} km/h, {tonnes} t: leans", Math.Acos(Math.Min(1, up)) * 180 / Math.PI, 0, 12, "°");
                yield return new("  hitch off its place", error * 1000, 0, 5, "mm");
                yield return new("  trailer swings wider by", tail, -9, 1.2, "m");
                if (wave == 0) yield return new("  still turning at the end", yaw, 0, .3, "°/s");
            }
    }

    static IEnumerable<Figure> Keys()
    {
        foreach (int kmh in new[] { 10, 30 })
        {
            var drive = Beginner.Drive("juniper", "box", 40, kmh, Beginner.Road(kmh));
            yield return new($"two keys, winding road, {kmh} km/h: leaves its line by", drive.Worst, 0, 1.2, "m");
            yield return new("  presses a minute", drive.Presses, 0, 90, "");
        }
        foreach (int kmh in Taps.Speeds)
            yield return new($"a tap of 0.3 s at {kmh} km/h: turns by", Taps.Tap("juniper", "box", 40, Taps.Real(kmh), .3f).Turned, kmh > 10 ? 1.3 : .5, 4.2, "°");
        foreach (int kmh in new[] { 5, 15, 25 })
        {
            var (turn, half) = (Taps.Tap("juniper", "box", 40, Taps.Real(kmh), 1.2f), Taps.Tap("juniper", "box", 40, Taps.Real(kmh), .6f));
            yield return new($"a key held for 1.2 s at {kmh} km/h: is seen after", turn.Seen, 0, .25, "s");
            yield return new("  turns so much further than in half that time", turn.Turned / half.Turned, 2, 4.6, "times");
            yield return new("  let go, runs straight after", turn.Straight, 0, .5, "s");
        }
        yield return new("a key held for 1.5 s at 10 km/h: turns by", Taps.Tap("juniper", "box", 40, Taps.Real(10), 1.5f).Fastest, 22, 40, "°/s");
    }

    /// Somebody who knows no fear: full throttle, and the key held down all the way round.
    static IEnumerable<Figure> Hairpin()
    {
        foreach (var (trailer, tonnes) in new[] { ("log-carrier", 29f), ("log-carrier", 40f), ("box", 40f) })
            foreach (float mph in new[] { 20, 35 })
            {
                using var track = new Track();
                var rig = new Rig(track, trailer: trailer, tonnes: tonnes);
                foreach (var vehicle in rig.All) vehicle.Launch(mph * .447f);
                float lean = 0;
                (rig.Truck.Input.Throttle, rig.Truck.Input.Steering) = (1, -1);
                double start = track.Game.Clock.Now, turned = 0, wide = 0;
                while (track.Game.Clock.Now < start + 20 && turned < Math.PI)
                {
                    track.Step();
                    turned -= rig.Truck.Body.AngularVelocity.Y * .02;
                    wide = Math.Max(wide, Math.Abs(rig.Position.X));
                    foreach (var vehicle in rig.All) lean = Math.Max(lean, MathF.Acos(Math.Min(1, Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y)));
                }
                yield return new($"key held in a hairpin, {mph} mph, {trailer}, {tonnes} t: leans", lean * 180 / Math.PI, 0, 12, "°");
                yield return new("  comes round within", wide, 0, mph * 1.6, "m");
            }
    }

    /// Round a corner and into a gap, backwards.
    static IEnumerable<Figure> Back()
    {
        using var track = new Track();
        var rig = new Rig(track, trailer: "box", tonnes: 40);
        var line = new List<Vector3>();
        var (at, heading) = (new Vector3(0, 0, -14.7f), 0f);
        for (int i = 0; i < 140; i++)
        {
            line.Add(at);
            if (i is > 16 and < 80) heading += MathF.PI / 2 / 63;
            at -= new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading)) * .5f;
        }
        var driver = new BackDriver(rig, line);
        float worst = 0;
        for (int i = 0; i < 5000 && !driver.IsThere; i++)
        {
            driver.Step();
            track.Step();
            worst = Math.Max(worst, driver.Off);
        }
        yield return new("two keys, trailer back round a corner: off its line by", worst, 0, .8, "m");
    }

    static IEnumerable<Figure> Couple()
    {
        foreach (float tonnes in new[] { 7f, 32f })
        {
            using var track = new Track();
            var rig = new Rig(track, at: new(0, 0, 9));
            var trailer = rig.Put("box", new(.1f, 0, 0), tonnes);
            track.Run(2);
            rig.Truck.Powertrain!.Transmission.Direction = -1;
            float blow = 0;
            var before = (Truck: rig.Truck.Body.Velocity, Trailer: trailer.Body.Velocity);
            for (int i = 0; i < 1500 && track.Game.Clock.Now < 40; i++)
            {
                rig.Truck.Input.Throttle = !rig.Hitch.IsAttached && rig.Truck.SignedSpeed > -.7f ? .3f : 0;
                if (rig.Hitch.IsAttached) rig.Truck.Input.Brakes = .1f;
                track.Step();
                if (rig.Hitch.IsAttached)
                    blow = Math.Max(blow, Math.Max(Vector3.Distance(rig.Truck.Body.Velocity, before.Truck),
                        Vector3.Distance(trailer.Body.Velocity, before.Trailer)) / .02f / 9.81f);
                before = (rig.Truck.Body.Velocity, trailer.Body.Velocity);
            }
            yield return new($"coupling {tonnes} t at walking pace: blow", rig.Hitch.IsAttached ? blow : 99, 0, .3, "g");
            yield return new("  hitch off its place", (rig.Hitch.Joint?.Error ?? 9) * 1000, 0, 5, "mm");
        }
    }
}
