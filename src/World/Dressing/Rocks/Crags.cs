using System.Threading.Tasks;

namespace Roadmirth.World;

/// The faces of all rocks, before the smooth ground that carries them, and the rubble at their foot.
sealed class Crags
{
    const int whole = 3; // pieces in a tile
    const float worn = 40, near = 60, broken = 300, middle = 210, far = 600, nearRoad = 130;

    readonly Layout region;
    readonly GroundShape ground;
    readonly GroundCover cover;
    readonly Beds beds;
    readonly Sandstone sandstone;
    readonly DistantRock distant;
    readonly Hoodoos hoodoos;
    readonly MassiveRock massive;
    readonly LedgePlants plants;
    /// Cracks from one piece to the next.
    readonly int part;
    readonly List<TunnelMouth> tunnels;
    readonly Vector3[] smooth;
    static readonly Vector3 ochre = Hex(0xB08A60), weathered = Hex(0x86898C), damp = new(.55f, .60f, .60f);

    public Crags(Layout region, GroundShape ground, GroundCover cover)
    {
        (this.region, this.ground, this.cover) = (region, ground, cover);
        (beds, tunnels) = (new(region.Record.Ground) { Falls = At(static mark => mark.Id == "Waterfall") }, TunnelMouth.All(region));
        smooth = [.. beds.Falls, .. At(CliffDwelling.Is)];
        (sandstone, distant, hoodoos) = (new(beds), new(beds), new(beds, ground));
        part = beds.IsLevel ? 8 : 12;
        plants = new(beds.Tree, cover);
        massive = new(beds.Step, Stone, at => Mix(beds.Pale, cover.Colour(at, Vector3.UnitY), .85 + .15 * Smooth(.25, .35, Noise.At(at.X / 9, at.Z / 9, 91))));
    }

    Vector3[] At(Predicate<Landmark> isOne) => [.. region.Record.Landmarks.Where(mark => isOne(mark)).Select(static mark => new Vector3((float)mark.X, 0, (float)mark.Z))];

    /// Limestone rusts, and where water runs down all rock turns grey.
    Vector3 Stone(Vector3 at)
    {
        var stone = Vector3.Lerp(beds.Dark, beds.Pale, .1f + .8f * Noise.At(at.X / 23 + at.Y * .06f, at.Z / 23, 88));
        stone = Mix(stone, ochre, beds.Rust * Smooth(.45, .75, Noise.At(at.X / 37 + at.Y * .03f, at.Z / 37, 92)));
        stone = Mix(stone, weathered, (.2 + beds.Rust) * Smooth(.52, .78, Noise.At(at.X / 31, at.Z / 31, 93)));
        return stone * Vector3.Lerp(Vector3.One, damp, beds.Wet(at, 34) * (.55f + .45f * Smooth(.35, .65, Noise.At(at.X / 5, at.Z / 5, 94))));
    }

    public void Build(Pieces pieces)
    {
        var faces = Crew.Each(region.Record.Terrain.Features.Where(static f => f.Edge != null), Faces).SelectMany(static found => found).ToArray();
        var tiles = faces.SelectMany(face => Enumerable.Range(0, (face.Count + part * whole - 2) / (part * whole)).Select(k => (Face: face, From: k * part * whole))).ToArray();
        var built = new Pieces[tiles.Length];
        Parallel.For(0, tiles.Length, Crew.OfRegion, k => Tile(built[k] = pieces.Like(), tiles[k].Face, tiles[k].From));
        foreach (var tile in built) pieces.Add(tile);
    }

    void Tile(Pieces pieces, List<RockPost> face, int from)
    {
        int to = Math.Min(from + part * whole, face.Count - 1);
        bool isNear = false;
        for (int i = from; i <= to; i++) isNear |= ground.FromRoad(face[i].At.X, face[i].At.Z) < nearRoad;
        if (beds.IsLevel) Bedded(pieces, face, from, to, isNear);
        else Massive(pieces, face, from, to, isNear);
        if (!isNear) return;
        for (int i = from; i < to; i++) Rubble(pieces, face[i]);
        for (int i = from, next; i < to; i = next)
        {
            const float exact = 45; // metres from pavement: farther off, long straight walls will do
            next = ground.FromPavement(face[i].At.X, face[i].At.Z) < exact ? i + 1 : Math.Min(i + 4, to);
            Stop(pieces, face[i], face[next]);
        }
    }

    /// Its pieces keep their form up to where one hardly sees them change: their upper edges stand against the sky and throw shadows on the road.
    void Bedded(Pieces pieces, List<RockPost> face, int from, int to, bool isNear)
    {
        const float even = .4f, rough = 6; // metres
        MeshBuilder plain = pieces.Rock(.04f), farthest = pieces.Rock(.04f);
        sandstone.Carve(plain, face, from, to, rough, 22, isPlain: true);
        distant.Carve(farthest, face, from, to);
        hoodoos.Build(pieces, face, from, to);
        var tile = pieces.Add(Engine.Ground.Solid, [plain, farthest], [far, float.MaxValue], shadow: true, from: middle);
        tile?.CastsAsSeen = true;
        for (int i = from; i < to; i += part)
        {
            MeshBuilder mesh = pieces.Rock(.04f), plainer = pieces.Rock(.04f);
            int end = Math.Min(i + part, to);
            sandstone.Carve(mesh, face, i, end, even, 2.5f, isPlain: false, isNear ? (at, chance) => LedgePlants.Hold(pieces, at, chance) : null);
            sandstone.Carve(plainer, face, i, end, rough, 22, isPlain: true);
            pieces.Add(Engine.Ground.Solid, [mesh, plainer], [middle, float.MaxValue], shadow: true, tile: tile)?.CastsAsSeen = true;
        }
    }

    void Massive(Pieces pieces, List<RockPost> face, int from, int to, bool isNear)
    {
        MeshBuilder broad = pieces.Rock(.04f), plain = pieces.Rock(.04f);
        massive.Hew(broad, face, from, to, 1);
        massive.Hew(plain, face, from, to, 0);
        var tile = pieces.Add(Engine.Ground.Solid, [broad, plain], [broken, float.MaxValue], shadow: true, from: isNear ? near : 0);
        tile?.CastsAsSeen = true;
        if (!isNear) return;
        for (int i = from; i < to; i += part)
        {
            MeshBuilder mesh = pieces.Rock(.05f), plainer = pieces.Rock(.05f);
            int end = Math.Min(i + part, to);
            massive.Hew(mesh, face, i, end, 2, (at, looks, chance) => plants.Grow(pieces, at, looks, chance));
            massive.Hew(plainer, face, i, end, 1, (at, _, chance) => plants.GrowPlain(pieces, at, chance));
            if (pieces.Add(Engine.Ground.Solid, [mesh, plainer], [worn, float.MaxValue], shadow: true, tile: tile) is { } chunk) (chunk.CastsAsSeen, chunk.LushLevels) = (true, 1);
        }
    }

    /// Stretches of an outline up to the end of the land, with a post at each crack.
    IEnumerable<List<RockPost>> Faces(Feature rock)
    {
        var ring = region.Beyond(rock.Area!);
        var area = new Area(ring);
        int n = ring.Length;
        var inward = new Vector3[n];
        for (int i = 0; i < n; i++)
        {
            Vector3 a = ring[i].At, b = ring[(i + 1) % n].At, side = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X)), at = (a + b) / 2 + side * .5f;
            inward[i] = area.Contains(at.X, at.Z) ? side : -side;
        }
        var found = new List<List<RockPost>>();
        var face = new List<RockPost>();
        float next = 0;
        for (int i = 0; i < n; i++)
        {
            Vector3 a = ring[i].At with { Y = 0 }, b = ring[(i + 1) % n].At with { Y = 0 };
            Vector3 from = Vector3.Normalize(inward[(i + n - 1) % n] + inward[i]), to = Vector3.Normalize(inward[i] + inward[(i + 1) % n]);
            float length = Vector3.Distance(a, b);
            for (; next < length; next += beds.Wide * (.55f + .9f * Noise.Dice(i, (int)next, 83)))
            {
                var p = Vector3.Lerp(a, b, next / length);
                if (Math.Max(Math.Abs(p.X), Math.Abs(p.Z)) < region.Reach - 12)
                    face.Add(Post(p, Vector3.Normalize(Vector3.Lerp(from, to, next / length)), rock.Edge!.Value));
                else End();
            }
            next -= length;
        }
        if (found.Count == 0 && face.Count > 0) face.Add(face[0]); // all around
        else if (face.Count > 0 && found.Count > 0 && found[0][0].At == ring[0].At with { Y = 0 })
        {
            face.AddRange(found[0]); // it goes on where the outline begins
            found.RemoveAt(0);
        }
        End();
        return found;

        void End()
        {
            if (beds.IsLevel) RockPost.CloseNotches(face);
            if (face.Count > 2) found.Add(face);
            face = [];
        }
    }

    /// Some plates stand out as pillars. Over a tunnel's portal the rock begins above it.
    RockPost Post(Vector3 at, Vector3 inward, double edge)
    {
        const float portal = 12.4f, pillar = .8f, wing = 5, spray = 12;
        float chance = Noise.Dice((int)(at.X * 3), (int)(at.Z * 3), 84), stands = !beds.IsLevel ? 1 : chance > .86f ? 1.5f : chance, sill = float.MinValue;
        float before = .5f + beds.Uneven * stands + Math.Clamp(ground.FromPavement(at.X, at.Z) - 9, 0, beds.Buttress) * Smooth(.50, .57, Noise.At(at.X / 21, at.Z / 21, 87));
        foreach (var mouth in tunnels)
        {
            float away = Vector3.Distance(mouth.At with { Y = 0 }, at) - mouth.Half;
            if (away < pillar) sill = mouth.At.Y + portal;
            before = Math.Min(before, beds.IsLevel ? .4f + Math.Max(away - pillar, 0) * .2f : -.4f + Math.Max(away - wing, 0) * 1.3f);
        }
        foreach (var place in smooth) before = Math.Min(before, Math.Max(PlaneMaths.XZDistance(place, at) - spray, 0) * .8f); // water runs down the ground, and houses lean on it
        return new(ground, at, inward, edge, beds.Wide, before, sill, beds.IsLevel);
    }

    /// The ground rises only behind the wall that one sees: without this a truck would drive into it.
    void Stop(Pieces pieces, RockPost post, RockPost next)
    {
        const float chest = 2, thick = 1; // metres
        if (post.IsOverhead || next.IsOverhead || post.Rim - post.Low < chest || next.Rim - next.Low < chest) return;
        Vector3 from = post.Point(post.Low + chest, post.Before - thick), along = next.Point(next.Low + chest, post.Before - thick) - from, middle = from + along / 2;
        var foot = ground.On(middle.X, middle.Z, -1);
        pieces.Block(foot, new(thick, Math.Max(chest, Math.Min(post.Rim, next.Rim) - foot.Y), (along with { Y = 0 }).Length()), Math.Atan2(along.X, along.Z) * 180 / Math.PI);
    }

    /// What has fallen lies at the foot, the largest blocks farthest out.
    void Rubble(Pieces pieces, RockPost post)
    {
        var dice = new Random((int)(post.At.X * 31 + post.At.Z * 17));
        var stone = beds.IsLevel ? cover.Stones : Stone(post.At) * MassiveRock.Honey / Plants.Stonework;
        int count = (int)(2 + 5 * dice.NextDouble() * Smooth(.25, .8, Noise.At(post.At.X / 33, post.At.Z / 33, 89)));
        var side = new Vector3(post.In.Z, 0, -post.In.X);
        for (int i = 0; i < count; i++)
        {
            float size = .4f + 2.7f * dice.NextSingle() * dice.NextSingle();
            var at = post.Point(post.Low, post.Before + .5f + 1.6f * size + 3 * dice.NextSingle() * dice.NextSingle()) + side * (dice.NextSingle() - .5f) * beds.Wide;
            if (ground.FromPavement(at.X, at.Z) < 8 + size || ground.FromWater(at.X, at.Z) < 1) continue;
            int turn = dice.Next(360);
            pieces.Put(dice.Next(3) == 0 ? beds.IsLevel ? RedStones.Slab : Plants.FallenSlab : beds.IsLevel ? RedStones.Boulder : Plants.Fallen, ground.On(at.X, at.Z, -.3 * size), turn, size, stone * (.86f + .24f * dice.NextSingle()));
            if (Outcrops.Stops(size, ground.FromPavement(at.X, at.Z))) Outcrops.Block(pieces, ground.On(at.X, at.Z), size, turn);
        }
    }
}
