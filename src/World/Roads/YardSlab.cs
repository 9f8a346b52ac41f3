namespace Roadmirth.World;

/// A yard's concrete or trodden earth, with a kerb and a grown bank all round.
static class YardSlab
{
    const float fine = 3.2f, coarse = 9.5f, poured = 6.4f, lip = .3f;
    public static readonly Vector3 Earth = Hex(0x917A5C);
    /// Each slab is of a tone between two. In dry land they hold red sand.
    static readonly (Vector3 Light, Vector3 Dark) grey = (Hex(0x8E8B85), Hex(0x6E6B68)), red = (Hex(0xB08A70), Hex(0x8C6854));
    static readonly Vector3 joint = Hex(0x4E4C4A), kerb = Hex(0xB9B3A7);

    /// What a yard looks like from afar, all in all.
    public static Vector3 Tone(Layout region, Place place)
    {
        if (region.LaneOf(place).IsDirt) return Earth;
        var (light, dark) = region.Record.Ground.IsDesert ? red : grey;
        return Vector3.Lerp(Mix(light, dark, .5), Earth, .1f);
    }

    /// Forecourts are paved by hand.
    public static void Build(Pieces pieces, Layout region, Mouth[] mouths, HashSet<Place> forecourts, GroundCover cover)
    {
        foreach (var place in region.Places.Where(place => !forecourts.Contains(place)))
        {
            bool dirt = region.LaneOf(place).IsDirt;
            var (level, surface, concrete) = (new YardLevel(place, mouths), dirt ? Surfaces.DirtRoad : Surfaces.Road, region.Record.Ground.IsDesert ? red : grey);
            pieces.Add(Engine.Ground.Yard, [Slab(pieces, place, level, dirt, concrete, fine), Slab(pieces, place, level, dirt, concrete, coarse)], [130, float.MaxValue],
                driven: surface);
            pieces.Add(Engine.Ground.Soil, [Bank(pieces, place, level, cover, fine), Bank(pieces, place, level, cover, coarse)], [130, float.MaxValue], driven: surface);
            if (!dirt) Joints(pieces, place, level, Tone(region, place));
        }
    }

    static int Slabs(Vector3 a, Vector3 b) => Math.Max(1, (int)(Vector3.Distance(a, b) / poured));

    /// Tar between the slabs.
    static void Joints(Pieces pieces, Place place, YardLevel level, Vector3 tone)
    {
        const float half = .05f;
        var lines = new ThinLines(pieces, level, tone, .006);
        Vector3 a = place.Yard[0].At, b = place.Yard[1].At, c = place.Yard[2].At, d = place.Yard[3].At;
        Between(a, b, d, c);
        Between(b, c, a, d);
        lines.Lay(Engine.Ground.Repairs, 30, 80); // farther away single ones would come and go

        void Between(Vector3 left, Vector3 right, Vector3 farLeft, Vector3 farRight)
        {
            var aside = Vector3.Normalize(right - left) * half;
            int many = Slabs(left, right), steps = Math.Max(1, Slabs(left, farLeft) / 2);
            for (int i = 1; i < many; i++)
                for (int k = 0; k < steps; k++)
                {
                    Vector3 from = Vector3.Lerp(left, right, i / (float)many), to = Vector3.Lerp(farLeft, farRight, i / (float)many);
                    lines.Add(joint, Vector3.Lerp(from, to, k / (float)steps), Vector3.Lerp(from, to, (k + 1f) / steps), aside);
                }
        }
    }

    /// Oil and rubber darken it where many stand; earth blows in over its rims.
    static Vector3 Used(Vector3 at, bool isRim, Vector3 concrete)
    {
        float dark = Smooth(.50, .68, Noise.At(at.X / 9, at.Z / 9, 61)), dust = (isRim ? .55f : .16f) * Noise.At(at.X / 14, at.Z / 14, 62) * 1.4f;
        return Vector3.Lerp(concrete * (1 - .30f * dark), Earth, dust);
    }

    static MeshBuilder Slab(Pieces pieces, Place place, YardLevel level, bool dirt, (Vector3 Light, Vector3 Dark) concrete, float step)
    {
        var slab = pieces.Mesh(.018f);
        Vector3 Corner(int i) => place.Yard[i & 3].At;
        var (across, deep) = Cells(place, step);
        Vector3 At(int i, int j)
        {
            var flat = Vector3.Lerp(Vector3.Lerp(Corner(0), Corner(1), i / (float)across), Vector3.Lerp(Corner(3), Corner(2), i / (float)across), j / (float)deep);
            return level.On(flat.X, flat.Z);
        }
        // earth shades from corner to corner: in one tone each its cells would look like tiles
        (Vector3, Vector3) Trodden(int i, int j)
        {
            var at = At(i, j);
            return (at, Earth * (.88f + .24f * Noise.At(at.X / 11, at.Z / 11, 63)));
        }
        for (int j = 0; j < deep; j++)
            for (int i = 0; i < across; i++)
            {
                var tone = Mix(concrete.Light, concrete.Dark, Noise.Dice(i * Slabs(Corner(0), Corner(1)) / across, j * Slabs(Corner(1), Corner(2)) / deep, 7));
                if (dirt) slab.Wall(Vector3.UnitY, Trodden(i, j), Trodden(i + 1, j), Trodden(i + 1, j + 1), Trodden(i, j + 1));
                else
                {
                    // each slab has cracks of its own
                    double column = -5 + (10 - step) * Noise.Dice(i, j, 8), s = Math.Floor(110 * Noise.Dice(i, j, 9));
                    (Vector3, Vector3, Vector2) Rim(int u, int v) => (At(i + u, j + v), Used(At(i + u, j + v), i + u == 0 || i + u == across || j + v == 0 || j + v == deep, tone), RoadWear.Place(column + u * step, s + v * step, s));
                    slab.Road([[Rim(0, 0), Rim(1, 0)], [Rim(0, 1), Rim(1, 1)]], RoadWear.Concrete);
                }
            }
        if (dirt) return slab;
        foreach (var (p, q, outward) in Rim(place, level, across, deep)) slab.Face(Vector3.UnitY, kerb, p, q, q + outward * lip, p + outward * lip);
        return slab;
    }

    /// What has grown over its foot, painted like the land around it.
    static MeshBuilder Bank(Pieces pieces, Place place, YardLevel level, GroundCover cover, float step)
    {
        var bank = pieces.Mesh();
        bank.LitAs = Vector3.UnitY;
        var (across, deep) = Cells(place, step);
        foreach (var (p, q, outward) in Rim(place, level, across, deep))
        {
            var low = outward * 2.6f - Vector3.UnitY * .9f;
            bank.Face(outward + Vector3.UnitY, cover.Colour((p + q) / 2 + low, Vector3.UnitY), p + outward * lip, q + outward * lip, q + low, p + low);
        }
        return bank;
    }

    static (int Across, int Deep) Cells(Place place, float step) =>
        (Math.Max(1, (int)(Vector3.Distance(place.Yard[0].At, place.Yard[1].At) / step)), Math.Max(1, (int)(Vector3.Distance(place.Yard[1].At, place.Yard[2].At) / step)));

    static IEnumerable<(Vector3 From, Vector3 To, Vector3 Outward)> Rim(Place place, YardLevel level, int across, int deep)
    {
        var middle = (place.Yard[0].At + place.Yard[2].At) / 2;
        for (int side = 0; side < 4; side++)
        {
            Vector3 a = place.Yard[side].At, b = place.Yard[(side + 1) & 3].At, outward = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X));
            if (Vector3.Dot(outward, a - middle) < 0) outward = -outward;
            int steps = side % 2 == 0 ? across : deep;
            for (int k = 0; k < steps; k++)
            {
                Vector3 p = Vector3.Lerp(a, b, k / (float)steps), q = Vector3.Lerp(a, b, (k + 1f) / steps);
                yield return (level.On(p.X, p.Z), level.On(q.X, q.Z), outward);
            }
        }
    }
}
