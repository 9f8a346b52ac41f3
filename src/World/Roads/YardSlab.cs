namespace Roadmirth.World;

/// A yard's concrete or trodden earth, with a low bank all round.
static class YardSlab
{
    static readonly Vector3 concrete = Hex(0x8A8781), concreteDark = Hex(0x7C7974), earth = Hex(0x917A5C);

    public static void Build(Pieces pieces, Layout region)
    {
        foreach (var place in region.Places)
        {
            bool dirt = region.Record.Roads.First(road => road.Place == place.Id).IsDirt;
            var slab = pieces.Mesh(.018f);
            Vector3 Corner(int i) => place.Yard[i & 3].At with { Y = (float)place.Y };
            int across = Math.Max(1, (int)(Vector3.Distance(Corner(0), Corner(1)) / 6.5)), deep = Math.Max(1, (int)(Vector3.Distance(Corner(1), Corner(2)) / 6.5));
            Vector3 At(int i, int j) => Vector3.Lerp(Vector3.Lerp(Corner(0), Corner(1), i / (float)across), Vector3.Lerp(Corner(3), Corner(2), i / (float)across), j / (float)deep);
            for (int j = 0; j < deep; j++)
                for (int i = 0; i < across; i++)
                    slab.Face(Vector3.UnitY, dirt ? earth * (.95f + .1f * Noise.Dice(i, j)) : Mix(concrete, concreteDark, Noise.Dice(i, j, 7)),
                        At(i, j), At(i + 1, j), At(i + 1, j + 1), At(i, j + 1));
            var middle = (Corner(0) + Corner(2)) / 2;
            for (int i = 0; i < 4; i++)
            {
                Vector3 a = Corner(i), b = Corner(i + 1), out1 = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X));
                if (Vector3.Dot(out1, a - middle) < 0) out1 = -out1;
                slab.Face(out1 + Vector3.UnitY, dirt ? earth : concreteDark, a, b, b + out1 * 2.6f - Vector3.UnitY * .9f, a + out1 * 2.6f - Vector3.UnitY * .9f);
            }
            pieces.Add(Engine.Ground.Yard, slab, float.MaxValue, driven: dirt ? Surface.DirtRoad : Surface.Road);
        }
    }
}
