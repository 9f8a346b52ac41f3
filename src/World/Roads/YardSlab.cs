namespace Roadmirth.World;

/// A yard's concrete or trodden earth, with a low bank all round.
static class YardSlab
{
    const float fine = 3.2f, coarse = 9.5f;
    static readonly Vector3 concrete = Hex(0x8A8781), concreteDark = Hex(0x7C7974), earth = Hex(0x917A5C);

    /// Forecourts are paved by hand.
    public static void Build(Pieces pieces, Layout region, Mouth[] mouths, HashSet<Place> forecourts)
    {
        foreach (var place in region.Places.Where(place => !forecourts.Contains(place)))
        {
            bool dirt = region.Record.Roads.First(road => road.Place == place.Id).IsDirt;
            var level = new YardLevel(place, mouths);
            pieces.Add(Engine.Ground.Yard, [Slab(pieces, place, level, dirt, fine), Slab(pieces, place, level, dirt, coarse)], [130, float.MaxValue],
                driven: dirt ? Surfaces.DirtRoad : Surfaces.Road);
        }
    }

    /// Oil and rubber darken it where many stand; earth blows in over its rims.
    static Vector3 Used(Vector3 at, bool isRim, float tone)
    {
        float dark = Smooth(.50, .68, Noise.At(at.X / 9, at.Z / 9, 61)), dust = (isRim ? .55f : .16f) * Noise.At(at.X / 14, at.Z / 14, 62) * 1.4f;
        return Vector3.Lerp(Mix(concrete, concreteDark, tone) * (1 - .30f * dark), earth, dust);
    }

    static MeshBuilder Slab(Pieces pieces, Place place, YardLevel level, bool dirt, float step)
    {
        var slab = pieces.Mesh(.018f);
        Vector3 Corner(int i) => place.Yard[i & 3].At;
        int across = Math.Max(1, (int)(Vector3.Distance(Corner(0), Corner(1)) / step)), deep = Math.Max(1, (int)(Vector3.Distance(Corner(1), Corner(2)) / step));
        Vector3 At(int i, int j)
        {
            var flat = Vector3.Lerp(Vector3.Lerp(Corner(0), Corner(1), i / (float)across), Vector3.Lerp(Corner(3), Corner(2), i / (float)across), j / (float)deep);
            return level.On(flat.X, flat.Z);
        }
        for (int j = 0; j < deep; j++)
            for (int i = 0; i < across; i++) // poured in slabs of about six metres
            {
                float tone = Noise.Dice((int)(i * step / 6), (int)(j * step / 6), 7);
                if (dirt) slab.Face(Vector3.UnitY, earth * (.95f + .1f * Noise.Dice(i, j)), At(i, j), At(i + 1, j), At(i + 1, j + 1), At(i, j + 1));
                else
                {
                    // each slab has cracks of its own
                    double column = -5 + (10 - step) * Noise.Dice(i, j, 8), s = Math.Floor(110 * Noise.Dice(i, j, 9));
                    (Vector3, Vector3, Vector2) Rim(int u, int v) => (At(i + u, j + v), Used(At(i + u, j + v), i + u == 0 || i + u == across || j + v == 0 || j + v == deep, tone), RoadWear.Place(column + u * step, s + v * step, s));
                    slab.Road([[Rim(0, 0), Rim(1, 0)], [Rim(0, 1), Rim(1, 1)]], RoadWear.Concrete);
                }
            }
        var middle = (Corner(0) + Corner(2)) / 2;
        for (int side = 0; side < 4; side++)
        {
            Vector3 a = Corner(side), b = Corner(side + 1), out1 = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X));
            if (Vector3.Dot(out1, a - middle) < 0) out1 = -out1;
            int steps = side % 2 == 0 ? across : deep;
            for (int k = 0; k < steps; k++)
            {
                Vector3 p = Vector3.Lerp(a, b, k / (float)steps), q = Vector3.Lerp(a, b, (k + 1f) / steps), bank = out1 * 2.6f - Vector3.UnitY * .9f;
                (p, q) = (level.On(p.X, p.Z), level.On(q.X, q.Z));
                slab.Face(out1 + Vector3.UnitY, dirt ? earth : concreteDark, p, q, q + bank, p + bank);
            }
        }
        return slab;
    }
}
