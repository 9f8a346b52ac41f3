namespace Roadmirth.TestDrive;

/// Knows what a truck or its trailer touched last, to tell where a dent comes from.
public sealed class Touches(VehicleController part) : Component
{
    const double lately = .5; // seconds
    string what = "nothing";
    double at = double.MinValue;
    Touches? behind { get => field.IfAlive; set; }

    protected override void OnPhysics()
    {
        if (behind == null && part.Hitch?.Trailer?.Vehicle is { } trailer) trailer.Thing.Add(behind = new(trailer));
    }

    protected override void OnCollision(Collision hit) => Note(hit);
    protected override void OnContact(Collision hit) => Note(hit);

    void Note(Collision hit)
    {
        if (hit.Points is not [var (point, way), ..]) return;
        var (place, from) = (part.Thing.ToLocal(point), Vector3.Transform(way, Quaternion.Inverse(part.Body.Rotation)));
        (what, at) = ($"{hit.Other.Thing.Path} ({hit.Tag}) {place.X:0.0} m right, {place.Y:0.0} up, {place.Z:0.0} ahead, from {from.X:0.0} {from.Y:0.0} {from.Z:0.0}, at {hit.Velocity.Length():0.0} m/s", Clock.Now);
    }

    public override string ToString() => (Clock.Now - at < lately ? $"\n        the {(part.Powertrain == null ? "trailer" : "truck")} met {what}" : "") + behind;
}
