using Roadmirth.Models;

namespace Roadmirth.Game.Drive;

/// A yard, a hill with two slopes, kerbs, a dock and a row of posts: what a truck must manage, within a minute's drive.
static class ProvingGround
{
    const int cells = 150;
    const float cell = 4, half = cells * cell / 2, steep = .15f, gentle = .08f, high = 8;
    static readonly Vector3 grass = new(.40f, .44f, .24f), asphalt = new(.36f, .35f, .34f), line = new(.80f, .78f, .70f),
        concrete = new(.50f, .48f, .45f), red = new(.62f, .13f, .08f);

    /// The hill lies to the left: up the gentle side, level on top, down the steep one.
    public static float Height(float x, float z)
    {
        float along = z < 60 ? 0 : z < 160 ? (z - 60) * gentle : z < 215 ? high : Math.Max(0, high - (z - 215) * steep);
        float t = Math.Clamp((Math.Abs(x + 60) - 14) / 26, 0, 1);
        return along * (1 - Ease.Smooth(t)) + (IsPaved(x, z) ? 0 : .07f * MathF.Sin(x * .35f) * MathF.Sin(z * .31f));
    }

    static bool IsPaved(float x, float z) => Math.Abs(x) < 44 && Math.Abs(z) < 56 || Math.Abs(x + 60) < 10 || Math.Abs(x - 60) < 10
        || Math.Abs(z + 60) < 10 && Math.Abs(x) < 70 || Math.Abs(z - 286) < 10 && Math.Abs(x) < 70;

    public static Thing Build()
    {
        var ground = new Thing("Proving ground", Surface()) { Tag = new("Terrain") };
        var (paint, stone) = (new MeshBuilder(), new MeshBuilder { Unevenness = .04f });
        for (int bay = 0; bay < 5; bay++) // parking bays to back into
            foreach (float x in new[] { -22f + bay * 9, -17.5f + bay * 9 })
                Line(paint, new(x, 0, -50), new(x, 0, -34), .14f);
        for (float z = -290; z < 290; z += 12) Line(paint, new(60, 0, z), new(60, 0, z + 6), .15f);
        Wall(ground, stone, new(0, 2.2f, -53.5f), new(46, 4.4f, 3), concrete);
        Wall(ground, stone, new(0, .6f, -51.6f), new(46, 1.2f, .9f), red);
        foreach (var (at, size) in new (Vector3, Vector3)[]
        {
            (new(30, .02f, 20), new(12, .2f, 3)), (new(-25, .02f, 30), new(3, .2f, 14)), (new(12, .04f, 44), new(16, .24f, 4)),
        }) Wall(ground, stone, at, size, concrete);

        var scenery = new Scenery();
        scenery.Chunks.Add(new(Ground.Road, [Seen()], [float.MaxValue]));
        scenery.Chunks.Add(new(Ground.Marks, [paint.ToMesh()], [400]));
        scenery.Chunks.Add(new(Ground.Solid, [stone.ToMesh()], [float.MaxValue], Shadow: true));
        ground.Add(scenery);
        for (int post = 0; post < 9; post++) ground.Add(Post(new(60 + (post % 2 == 0 ? 1.6f : -1.6f), 0, -40 + post * 26)));
        return ground;
    }

    static void Wall(Thing ground, MeshBuilder stone, Vector3 at, Vector3 size, Vector3 colour)
    {
        stone.Box(at, size, colour);
        ground.Add(new Thing("Wall", new Box(size.X, size.Y, size.Z)) { Position = at, Tag = new("Road") });
    }

    static void Line(MeshBuilder paint, Vector3 from, Vector3 to, float wide)
    {
        var aside = new Vector3(wide / 2, 0, 0);
        Vector3 On(Vector3 p) => p with { Y = Height(p.X, p.Z) + .015f };
        paint.Face(Vector3.UnitY, line, On(from - aside), On(from + aside), On(to + aside), On(to - aside));
    }

    /// Falls over when it is touched.
    static Thing Post(Vector3 at)
    {
        var mesh = new MeshBuilder();
        mesh.Tube(new(0, -.45f, 0), new(0, .45f, 0), .16f, .05f, 8, new(.85f, .28f, .05f));
        mesh.Tube(new(0, .0f, 0), new(0, .18f, 0), .112f, .09f, 8, new(.9f, .9f, .88f), caps: false);
        var model = new Model
        {
            Name = "post", Joints = [new("body", Vector3.Zero, Vector3.UnitX)], Levels = [new(float.MaxValue, [new(0, Slot.Load, mesh.ToMesh())])],
            Min = new(-.2f, -.45f, -.2f), Max = new(.2f, .45f, .2f),
        };
        return new Thing("Post", new Body { Mass = 6 }, new Cylinder(.14f, .9f), new ModelView(model)) { Position = at + new Vector3(0, .46f, 0) };
    }

    // ---- The ground itself: the same corners to see and to drive on ----

    static Vector3 Corner(int column, int row)
    {
        float x = column * cell - half, z = row * cell - half;
        return new(x, Height(x, z), z);
    }

    static bool IsPaved(int column, int row) => IsPaved((column + .5f) * cell - half, (row + .5f) * cell - half);

    static Mesh Seen()
    {
        var mesh = new MeshBuilder { Unevenness = .03f };
        for (int row = 0; row < cells; row++)
            for (int column = 0; column < cells; column++)
            {
                var colour = IsPaved(column, row) ? asphalt : grass;
                var (a, b, c, d) = (Corner(column, row), Corner(column + 1, row), Corner(column, row + 1), Corner(column + 1, row + 1));
                mesh.Ground(a, c, b, colour);
                mesh.Ground(b, c, d, colour);
            }
        return mesh.ToMesh();
    }

    static Triangles Surface()
    {
        const int side = cells + 1;
        var corners = new Vector3[side * side];
        var triangles = new List<uint>();
        var surfaces = new List<Tag>();
        for (int row = 0; row < side; row++)
            for (int column = 0; column < side; column++)
            {
                corners[row * side + column] = Corner(column, row);
                if (row == cells || column == cells) continue;
                uint a = (uint)(row * side + column);
                triangles.AddRange([a, a + side, a + 1, a + 1, a + side, a + side + 1]);
                var surface = new Tag(IsPaved(column, row) ? "Road" : "Terrain");
                surfaces.AddRange([surface, surface]);
            }
        return new(corners, triangles.ToArray(), surfaces.ToArray());
    }
}
