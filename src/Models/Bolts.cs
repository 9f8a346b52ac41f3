namespace Roadmirth.Models;

/// Lightning, hanging from the clouds down to the ground, which lies some 120 metres below its origin.
public static class Bolts
{
    const float top = 170, ground = -135, step = 9, bole = .42f, twig = .066f;
    static readonly Vector3 blue = new(.80f, .88f, 1);

    public static IReadOnlyList<Model> All { get; } = [.. Enumerable.Range(1, 4).Select(Grow)];

    static Model Grow(int seed)
    {
        var (mesh, dice) = (new MeshBuilder { Share = 1 }, new Random(seed * 31));
        Branch(mesh, dice, new(0, top, 0), new(0, -1, 0), ground, bole, true);
        return new()
        {
            Name = $"bolt {seed}", Joints = [new("body", Vector3.Zero, Vector3.UnitY)], Levels = [new(3000, [new(0, Slot.Paint, mesh.ToMesh())])],
            Finishes = new Dictionary<Slot, Finish> { [Slot.Paint] = new(Vector3.One, 0) }, Min = new(-90, ground, -90), Max = new(90, top, 90),
        };
    }

    /// Crooked, thinner towards its end; only the main one reaches the ground.
    static void Branch(MeshBuilder mesh, Random dice, Vector3 at, Vector3 way, float until, float thick, bool isMain)
    {
        float Either() => dice.NextSingle() * 2 - 1;
        while (at.Y > until && thick > twig)
        {
            way = Vector3.Normalize(way * .55f + new Vector3(Either() * .75f, -.5f - dice.NextSingle() * .3f, Either() * .75f));
            var next = at + way * (step * (.5f + dice.NextSingle()));
            float thinner = isMain ? thick : thick * .9f;
            mesh.Tube(at, next, thick, thinner, 4, blue);
            if (isMain && at.Y < top * .8f && dice.NextSingle() < .30f)
                Branch(mesh, dice, next, Vector3.Normalize(way + new Vector3(Either() * 1.6f, .2f, Either() * 1.6f)), ground * .5f, thick * .55f, false);
            (at, thick) = (next, thinner);
        }
    }
}
