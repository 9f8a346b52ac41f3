namespace Roadmirth.World;

/// Concrete at the water's edge: a slab with a wall below it, bollards, rails for the cranes.
static class Quays
{
    const float slab = 13, lift = .07f;
    static readonly Vector3 concrete = Hex(0x96928A), dark = Hex(0x86827A), wall = Hex(0x77736C), steel = Hex(0x6A6E70), iron = Hex(0x33383C);
    static readonly Prop bollard = MakeBollard(), fender = MakeFender();

    public static void Build(Pieces pieces, Layout region)
    {
        foreach (var quay in region.Record.Terrain.Features.Where(f => f.Kind == "quay" && f.Area?.Length == 4))
        {
            float y = (float)quay.Y + lift;
            Vector3 Corner(int i) => quay.Area![i & 3].At with { Y = y };
            var (mesh, plain, marks, middle) = (pieces.Mesh(.02f), pieces.Mesh(), pieces.Mesh(), (Corner(0) + Corner(2)) / 2);
            plain.Face(Vector3.UnitY, Mix(concrete, dark, .5f), Corner(0), Corner(1), Corner(2), Corner(3));
            int across = Math.Max(1, (int)(Vector3.Distance(Corner(0), Corner(1)) / slab)), deep = Math.Max(1, (int)(Vector3.Distance(Corner(1), Corner(2)) / slab));
            Vector3 At(float i, float j) => Vector3.Lerp(Vector3.Lerp(Corner(0), Corner(1), i / across), Vector3.Lerp(Corner(3), Corner(2), i / across), j / deep);
            for (int j = 0; j < deep; j++)
                for (int i = 0; i < across; i++) mesh.Face(Vector3.UnitY, Mix(concrete, dark, Noise.Dice(i, j, 3)), At(i, j), At(i + 1, j), At(i + 1, j + 1), At(i, j + 1));
            for (int side = 0; side < 4; side++)
            {
                Vector3 a = Corner(side), b = Corner(side + 1), ahead = Vector3.Normalize(b - a), out1 = new(ahead.Z, 0, -ahead.X);
                if (Vector3.Dot(out1, a - middle) < 0) out1 = -out1;
                float length = Vector3.Distance(a, b);
                double heading = Math.Atan2(out1.X, out1.Z) * 180 / Math.PI;
                plain.Face(out1, wall, a, b, b - Vector3.UnitY * 8, a - Vector3.UnitY * 8);
                var water = WaterAt(region, (a + b) / 2 + out1 * 12);
                for (float s = 0; s < length - .1f; s += slab)
                {
                    Vector3 p = a + ahead * s, q = a + ahead * Math.Min(s + slab, length), down = new(0, -8, 0);
                    mesh.Face(out1, wall * (.95f + .1f * Noise.Dice((int)s, side, 4)), p, q, q + down, p + down);
                    if (water != null) pieces.Put(fender, p + out1 * .25f - Vector3.UnitY * 1.6f, heading);
                }
                if (water == null)
                {
                    mesh.Face(out1 + Vector3.UnitY, dark, a, b, b + out1 * 4 - Vector3.UnitY * .5f, a + out1 * 4 - Vector3.UnitY * .5f); // the land side runs out
                    continue;
                }
                Moorings.Along(pieces, region, a, ahead, length, out1, (float)water.Y);
                marks.Face(Vector3.UnitY, Strokes.Yellow, a - out1 * .9f, b - out1 * .9f, b - out1 * .65f, a - out1 * .65f);
                foreach (float rail in (ReadOnlySpan<float>)[3.5f, 20.5f]) marks.Face(Vector3.UnitY, steel, a - out1 * rail, b - out1 * rail, b - out1 * (rail + .16f), a - out1 * (rail + .16f));
                for (float s = 9; s < length; s += 19)
                {
                    pieces.Put(bollard, a + ahead * s - out1 * 1.5f, heading);
                    pieces.Block(a + ahead * s - out1 * 1.5f, new(.7f, .8f, .7f), 0);
                }
            }
            pieces.Add(Engine.Ground.Yard, [mesh, plain], [360, float.MaxValue], driven: Surfaces.Road);
            pieces.Add(Engine.Ground.Marks, marks, 500);
        }
    }

    static Water? WaterAt(Layout region, Vector3 at) => region.Record.Terrain.Water.FirstOrDefault(water => water.Area != null && new Area(water.Area).Contains(at.X, at.Z));

    static Prop MakeBollard()
    {
        var mesh = new MeshBuilder();
        mesh.Tube(new(0, 0, 0), new(0, .55f, 0), .26f, .2f, 8, iron);
        mesh.Tube(new(0, .55f, 0), new(0, .75f, 0), .36f, .32f, 8, Hex(0xE9B23A));
        return new("bollard", [mesh.ToMesh()], [150], Shadow: true);
    }

    static Prop MakeFender()
    {
        var mesh = new MeshBuilder();
        mesh.Box(Vector3.Zero, new(.5f, 2.6f, .5f), iron);
        return new("fender", [mesh.ToMesh()], [260], Shadow: false);
    }
}
