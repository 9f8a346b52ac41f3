namespace Roadmirth.World;

/// Dresses a smooth face along a road: a bank of turf, out of which blocks of rock or earth stand. Low banks show few of them, high
/// ones nothing else.
sealed class RockFace(Pieces pieces, GeneratedMesh mesh, Material material, Vector3[] corners, GroundCover? cover)
{
    const float worn = 34, near = 45, far = 400;
    const int part = 12;
    /// From afar its blocks are so many times as large.
    const int larger = 3;
    static readonly Prop fern = Plants.Fern with { IsLush = true }, bush = Plants.Bush with { IsLush = true };
    static readonly Vector3 moss = Blend.Hex(0x66803C), warm = new(1.08f, 1.03f, .95f);
    readonly Rock rock = material.Rock;

    public void Hew()
    {
        BrokenRock broken = new(rock.Step, Stone, Cap) { IsBare = IsBare }, distant = new(rock.Step * larger, Stone, Cap) { IsBare = IsBare };
        foreach (var (first, columns, rows) in mesh.Nets)
        {
            var sheet = new Sheet(corners, first, columns, rows);
            if (sheet.Length < .1f) continue;
            int cracks = Math.Max(1, (int)MathF.Round(sheet.Length / rock.Wide));
            Crack[] all = [.. Enumerable.Range(0, cracks + 1).Select(k => new Crack(sheet, rock, cracks, k))];
            for (int from = 0; from < cracks; from += part)
            {
                int to = Math.Min(cracks, from + part);
                if (cover is { IsDesert: true })
                {
                    Layers(all[from..(to + 1)]);
                    continue;
                }
                MeshBuilder fine = pieces.Rock(.04f), plain = pieces.Rock(.04f), afar = pieces.Rock(.04f), turf = pieces.Mesh();
                Crack[] few = [.. all[from..(to + 1)].Where((_, k) => k % larger == 0 || k == to - from)];
                broken.Hew(fine, all, from, to, 2, Grow);
                broken.Hew(plain, all, from, to, 1);
                distant.Hew(afar, few, 0, few.Length - 1, 0);
                if (pieces.Add(mesh.Lies, [fine, plain, afar], [worn, far, float.MaxValue], shadow: mesh.CastsShadow) is { } chunk) (chunk.CastsAsSeen, chunk.LushLevels) = (true, 1);
                turf.Rows([.. all[from..(to + 1)].Select(Bank)], Vector3.UnitY);
                pieces.Add(Engine.Ground.Soil, turf, float.MaxValue, shadow: mesh.CastsShadow);
            }
        }
    }

    /// In dry land the bank is of sand, with worn rocks in it.
    void Layers(Crack[] cracks)
    {
        MeshBuilder fine = pieces.Rock(.04f), plain = pieces.Rock(.04f), sand = pieces.Mesh();
        foreach (var (rocks, isFine) in (ReadOnlySpan<(MeshBuilder, bool)>)[(fine, true), (plain, false)]) LayeredBank.Rocks(rocks, cracks.AsSpan(1), at => Blend.Mix(Stone(at), Turf(at), .3), isFine);
        if (pieces.Add(mesh.Lies, [fine, plain], [near, far], shadow: mesh.CastsShadow) is { } chunk) (chunk.CastsAsSeen, chunk.LushLevels) = (true, 1);
        sand.Rows([.. cracks.Select(crack => LayeredBank.Sand(crack).Select(at => (at, Turf(at))).ToArray())], Vector3.UnitY);
        pieces.Add(Engine.Ground.Soil, sand, float.MaxValue, shadow: mesh.CastsShadow);
        foreach (var crack in cracks[1..].Where(crack => !IsBare(crack)))
            foreach (float up in (ReadOnlySpan<float>)[.25f, .5f, .75f])
                DryBank.Grow(pieces, cover!, crack.Point(crack.Foot + up * (crack.Edge - crack.Foot), .4f - .4f * up), Noise.Dice((int)(crack.Foot * 97), (int)(up * 4), 71));
    }

    /// From before the foot to the edge, steeper on the way up; behind rock it only fills the cracks.
    (Vector3, Vector3)[] Bank(Crack crack)
    {
        float high = crack.Edge - crack.Foot, swell = Math.Min(high, 1), sunk = IsBare(crack) ? .45f : 0;
        var turf = Turf(crack.Point(crack.Edge, 0));
        return [Row(-.1f, .75f), Row(.3f, .4f - sunk), Row(.75f, .1f - sunk), Row(1, -.1f - sunk)];

        (Vector3, Vector3) Row(float up, float before) => (crack.Point(crack.Foot + up * high, before * swell), turf);
    }

    Vector3 Turf(Vector3 at) => cover?.Colour(at, Vector3.UnitY) ?? Blend.Hex(material.Other);

    bool IsBare(Crack crack) => crack.Point(crack.Foot, 0) is var at && Noise.At(at.X / 10, at.Z / 10, 64) > rock.Grown - .09f * (crack.Rim - crack.Foot);

    Vector3 Stone(Vector3 at) => (cover is { IsDesert: true } ? Vector3.One : warm) * Blend.Mix(Blend.Hex(material.Colour), Blend.Hex(material.Other), Noise.At(at.X / 9 + at.Y * .3f, at.Z / 9, 67));

    Vector3 Cap(Vector3 at) => Blend.Mix(Stone(at) * .62f, Vector3.Lerp(Turf(at), moss, .6f), .75 + .25 * Blend.Smooth(.3, .6, Noise.At(at.X / 4, at.Z / 4, 70)));

    void Grow(Vector3 at, float chance)
    {
        if (cover == null) return;
        float size = .6f + .6f * (chance * 10 % 1);
        if (cover.IsDesert)
        {
            if (chance < .4f) pieces.Put(chance < .1f ? Plants.Bush : Plants.DryGrass, at - Vector3.UnitY * .05f, chance * 3000, .5f + chance, chance < .1f ? Vector3.One : Vector3.Clamp(Turf(at) / Plants.Root, new(.5f), new(1.9f)));
        }
        else if (chance < .24f) pieces.Put(chance < .08f ? bush : fern, at - Vector3.UnitY * .05f, chance * 30000, size);
        else pieces.Put(chance < .48f ? LedgePlants.Blooms : LedgePlants.Tuft, at + Vector3.UnitY * .1f, chance * 36000, size, cover.Dye(at, Vector3.UnitY));
    }

    /// From the foot of the face to its rim.
    public sealed class Crack
    {
        readonly Sheet sheet;
        readonly float along;
        readonly Vector3 foot, way;

        public float Foot { get; }
        /// Where the face ends; blocks stand a little above it.
        public float Edge { get; }
        public float Rim { get; }
        /// How far blocks may stand out there.
        public float Room { get; }

        public Crack(Sheet sheet, Rock rock, int cracks, int k)
        {
            this.sheet = sheet;
            float shift = k == 0 || k == cracks ? 0 : .6f * (Noise.Dice(k, (int)sheet.At(k / (float)cracks, 0).X, 61) - .5f);
            along = (k + shift) / cracks;
            (foot, way) = (sheet.At(along, 0), sheet.Out(along));
            int number = (int)(foot.X * 3) * 31 + (int)(foot.Z * 3);
            (Foot, Edge) = (foot.Y - .3f, Math.Max(sheet.At(along, 1).Y, foot.Y));
            Rim = Edge + .35f * Math.Min(rock.Step, Edge - foot.Y) * Noise.Dice(number, 3, 65);
            Room = rock.Uneven * (.5f + .4f * Noise.At(foot.X / 9, foot.Z / 9, 64) + .4f * Noise.Dice(number, 5, 65));
        }

        /// A point of the face, some way before the hill behind it.
        public Vector3 Point(float y, float before)
        {
            float share = Math.Clamp((y - foot.Y) / Math.Max(.01f, Edge - foot.Y), 0, 1);
            return (sheet.At(along, share) + way * before) with { Y = y };
        }

        /// Where a ledge meets that hill; the uppermost dive into the turf.
        public Vector3 Back(float y) => y < Edge - .5f ? Point(y, -.6f) : Point(Math.Min(y, Edge) - .35f, -.8f);
    }

    /// The smooth face, by shares of its length and height.
    public sealed class Sheet(Vector3[] corners, int first, int columns, int rows)
    {
        public float Length { get; } = Enumerable.Range(0, columns - 1).Sum(i => PlaneMaths.XZDistance(corners[first + i * rows], corners[first + (i + 1) * rows]));

        public Vector3 At(float along, float up)
        {
            float u = Math.Clamp(along, 0, 1) * (columns - 1), v = Math.Clamp(up, 0, 1) * (rows - 1);
            int i = Math.Min((int)u, columns - 2), j = Math.Min((int)v, rows - 2), at = first + i * rows + j;
            return Vector3.Lerp(Vector3.Lerp(corners[at], corners[at + 1], v - j), Vector3.Lerp(corners[at + rows], corners[at + rows + 1], v - j), u - i);
        }

        /// Away from the rock.
        public Vector3 Out(float along)
        {
            var back = At(along, 1) - At(along, 0);
            Vector3 way = At(along + .01f, 0) - At(along - .01f, 0), aside = PlaneMaths.XZDirection(new(way.Z, 0, -way.X));
            return PlaneMaths.XZDot(aside, back) > 0 ? -aside : aside;
        }
    }
}
