namespace Roadmirth.Models;

/// A steering wheel as its driver knows it, seen from between his shoulders. The axis points at him. Places on it are told like
/// hours on a clock: degrees from the top, to the right.
public readonly record struct Rim(Vector3 Centre, Vector3 Axis, float Radius)
{
    /// That of a cab, with its seat moved by so much.
    public static Rim Of(string truck, Vector3 seat = default) => new(Cabin.Wheel - Cabin.Eye - Driver.FromEye - seat, Cabin.WheelAxis, Cabins.Style(truck).WheelRadius);

    public Vector3 Hub => Centre - Axis * .045f;

    /// Away from the hub, and along the rim to the right.
    public (Vector3 Outward, Vector3 Along) Ways(float clock)
    {
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, -Axis));
        var up = Vector3.Cross(-Axis, right);
        var (sin, cos) = MathF.SinCos(clock * Deg);
        return (right * sin + up * cos, right * cos - up * sin);
    }

    /// From the middle of the rim to a place beside it, by the shortest way.
    public Vector3 To(Vector3 place)
    {
        var way = place - Centre;
        float above = Vector3.Dot(way, Axis);
        var flat = way - Axis * above;
        return way - flat * (Radius / Math.Max(1e-4f, flat.Length()));
    }

    public float Off(Vector3 place) => To(place).Length();
}
