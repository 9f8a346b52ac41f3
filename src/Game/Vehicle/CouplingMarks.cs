using Roadmirth.Models;

namespace Roadmirth.Game.Vehicle;

/// What the driver aims with when he backs under a trailer: an arrow above its kingpin, a ring above his fifth wheel. High
/// enough to be seen over the cab.
static class CouplingMarks
{
    const float high = 4.7f, wide = .55f, thick = .07f;
    static readonly Lazy<Model> ring = new(Ring), arrow = new(() => Arrow(1)), great = new(() => Arrow(2.6f));

    /// Shown only while the two are near.
    public static Thing OnTruck(Vector3 at) => Mark("Saddle", ring.Value, at);
    public static Thing OnTrailer(Vector3 at) => Arrow(Mark("Kingpin", arrow.Value, at));

    /// Says from afar which trailer is meant.
    public static Thing OverTrailer(Vector3 at) => Arrow(Mark("This one", great.Value, at, reach: 400));

    static Thing Arrow(Thing mark)
    {
        mark.Add(new StepsAside());
        return mark;
    }

    static Thing Mark(string name, Model model, Vector3 at, float reach = 60)
    {
        var view = new ModelView(model) { CastsShadow = false, Reach = reach };
        view[Slot.Load].Glow = 1;
        return new(name, view) { Position = at with { Y = high } };
    }

    static Model Ring()
    {
        const int sides = 24;
        var mesh = new MeshBuilder();
        Vector3 At(int i) => new(wide * MathF.Cos(i * MathF.Tau / sides), 0, wide * MathF.Sin(i * MathF.Tau / sides));
        for (int i = 0; i < sides; i++) mesh.Tube(At(i), At(i + 1), thick, thick, 6, yellow);
        return Cast("coupling ring", mesh);
    }

    static Model Arrow(float size)
    {
        var mesh = new MeshBuilder();
        mesh.Tube(new(0, .05f, 0), new(0, .5f * size, 0), .02f, .3f * size, 8, yellow);
        mesh.Tube(new(0, .5f * size, 0), new(0, .95f * size, 0), .1f * size, .1f * size, 8, yellow);
        return Cast("coupling arrow", mesh);
    }

    static readonly Vector3 yellow = new(1, .55f, .04f);

    static Model Cast(string name, MeshBuilder mesh) => new()
    {
        Name = name, Joints = [new("body", Vector3.Zero, Vector3.UnitX)], Levels = [new(float.MaxValue, [new(0, Slot.Load, mesh.ToMesh())])],
        Min = new(-wide, -.1f, -wide), Max = new(wide, 2.5f, wide),
    };
}
