using Roadmirth.TestDrive;
foreach (var truck in new[] { "juniper", "heron", "tern", "dumpling", "anvil" })
foreach (float tonnes in new[] { 0, 15f, 40f })
foreach (float kmh in new[] { 30f, 60f, 90f, 120 })
{
    using var track = new Track();
    var rig = new Rig(track, truck, tonnes > 0 ? "box" : null, tonnes);
    rig.Launch(kmh); track.Run(1);
    rig.Truck.Input.Steering = 1;
    float t63 = 0; var list = new List<float>();
    for (int i = 0; i < 300; i++) { track.Step(); var b = rig.Truck.Body; list.Add(b.AngularVelocity.Y * b.Velocity.Length()); }
    float end = list[^1]; int k = list.FindIndex(a => a > .63f * end);
    Console.WriteLine($"{truck} {tonnes} t {kmh} km/h: {end:F2} m/s2 at {rig.Truck.Steering.Angle:F2} deg after {k * .02:F2} s, up {Vector3.Transform(Vector3.UnitY, rig.All.Last().Body.Rotation).Y:F2} neutral {MathF.Pow(rig.Truck.Speed,2)*MathF.Tan(rig.Truck.Steering.Angle/57.3f)/rig.Truck.Wheels.Wheelbase:F2} v {rig.Kmh:F0}");
}
