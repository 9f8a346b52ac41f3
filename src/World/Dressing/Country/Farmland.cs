namespace Roadmirth.World;

/// Hedges between plots, hay barns, pasture fences, bales, and crops that stand up to the verge.
sealed class Farmland(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    static readonly Vector3 fence = Hex(0x9A7A58);
    readonly Prop barn = region.IsSouthern ? hut : hayBarn;
    static readonly Prop hayBarn = MakeBarn("hay barn", Hex(0x74543E), Hex(0x7F7A74)), hut = MakeBarn("stone hut", Hex(0xD8CBB2), Hex(0xB4623F));
    readonly CropStands stands = new(ground, cover, clearings);

    public void Build(Pieces pieces)
    {
        foreach (var field in region.Record.Terrain.Fields)
        {
            if (field.Crop == "meadow") Pasture(pieces, new(field.Area));
            if (field.Crop is "meadow" or "hay") Bales(pieces, new(field.Area), 27, static _ => true);
            if (cover.HarvestOf(field) is { } harvest) Bales(pieces, new(field.Area), 16, at => harvest.Took(at.X, at.Y));
            if (CropRows.Of(field.Crop) is { } rows) Rows(pieces, field, rows);
            stands.Build(pieces, field);
            if (!region.Record.Ground.IsDesert && field.Crop != "meadow") Border(pieces, new(field.Area));
        }
        if (!region.Record.Ground.IsDesert) PlotBales(pieces);
        if (!region.Record.Ground.Farmed) return;
        Hedges(pieces);
        Barns(pieces);
    }

    /// Bushes and single trees on the rims between plots.
    void Hedges(Pieces pieces)
    {
        const double step = 4.2;
        var (broad, slim) = region.IsSouthern ? ("olive", "cypress") : ("birch", "spruce");
        double half = region.Half - 10;
        for (double z = -half; z < half; z += step)
            for (double x = -half; x < half; x += step)
            {
                var (_, rim, side) = Patchwork.At(x, z);
                float hedge = Noise.Dice(side, 1, 71), chance = Noise.Dice((int)(x * 3), (int)(z * 3), 72);
                if (rim > 2.1f || hedge > .42f || chance > .62f) continue;
                if (!Patchwork.Farmed(ground, cover, x, z, ground.Height(x, z), ground.Normal(x, z).Y) || ground.FromPavement(x, z) < 9 || !clearings.IsFree(x, z, 5)) continue;
                float shade = .85f + .3f * chance, turn = chance * 2000;
                var tint = new Vector3(shade);
                if (chance < .10f)
                {
                    var (tree, foot, size) = (Trees.Get(chance < .075f ? broad : slim).Shapes[0], ground.On(x, z, -.2), .8f + hedge);
                    if (ground.FromPavement(x, z) < 60) pieces.PutLoose(tree, foot, turn, size, trunk: .4f, tint: tint);
                    else pieces.Put(tree, foot, turn, size, tint);
                }
                else pieces.Put(Plants.Bush, ground.On(x, z, -.1), turn, 1.1f + .9f * hedge, tint);
            }
    }

    /// Nobody mows around a field: tall grass and bushes stand there, in clumps.
    void Border(Pieces pieces, Area area)
    {
        const float step = 2.2f, seen = 170;
        for (int i = 0; i < area.Ring.Length; i++)
        {
            Vector3 a = area.Ring[i].At, b = area.Ring[(i + 1) % area.Ring.Length].At;
            float length = Vector3.Distance(a, b);
            for (float s = 0; s < length; s += step)
            {
                var p = Vector3.Lerp(a, b, s / length);
                float chance = Noise.Dice((int)(p.X * 3), (int)(p.Z * 3), 73), clump = Noise.At(p.X / 17, p.Z / 17, 74);
                if (ground.FromRoad(p.X, p.Z) > seen || ground.FromPavement(p.X, p.Z) < 9 || ground.FromWater(p.X, p.Z) < 3 || !clearings.IsFree(p.X, p.Z, 3)) continue;
                bool isBush = clump > .52f && chance < .5f;
                pieces.Put(isBush ? Plants.Bush : Plants.Tussock, ground.On(p.X, p.Z, -.1), chance * 2000, isBush ? .8f + 1.1f * chance + clump * .5f : 1 + .5f * chance, new(.85f + .3f * chance));
            }
        }
    }

    /// Small hay barns, as one finds them on every second meadow.
    void Barns(Pieces pieces)
    {
        for (int j = -9; j < 10; j++)
            for (int i = -9; i < 10; i++)
            {
                double x = i * 125 + 70 * Noise.Dice(i, j, 81), z = j * 125 + 70 * Noise.Dice(i, j, 82);
                if (Noise.Dice(i, j, 83) > .62f || cover.WoodAt(x, z) is { Density: Density.Closed } || ground.FromPavement(x, z) < 13 || ground.FromWater(x, z) < 12
                    || ground.Normal(x, z, 5).Y < .95f || !clearings.IsFree(x, z, 9) || ground.Height(x, z) > 160) continue;
                var foot = ground.On(x, z);
                float turn = Noise.Dice(i, j, 84) * 360;
                pieces.Put(barn, foot, turn);
                pieces.Block(foot - Vector3.UnitY, new(5.6f, 5, 4.6f), turn);
            }
    }

    void Pasture(Pieces pieces, Area area)
    {
        const float wide = .13f;
        MeshBuilder whole = pieces.Mesh(.08f), posts = pieces.Mesh(.08f);
        for (int i = 0; i < area.Ring.Length; i++)
        {
            Vector3 a = area.Ring[i].At, b = area.Ring[(i + 1) % area.Ring.Length].At, out1 = new(b.Z - a.Z, 0, a.X - b.X);
            int count = Math.Max(1, (int)(Vector3.Distance(a, b) / 3.2f));
            Vector3 P(int k, float up)
            {
                var p = Vector3.Lerp(a, b, k / (float)count);
                return ground.On(p.X, p.Z, up);
            }
            for (int k = 0; k < count; k++)
            {
                var p = P(k, 0);
                if (ground.FromPavement(p.X, p.Z) < 3.5 || !clearings.IsFree(p.X, p.Z, 2)) continue;
                foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[whole, posts]) mesh.Tube(p - Vector3.UnitY * .3f, p + Vector3.UnitY * 1.25f, .085f, .07f, 4, fence);
                foreach (float y in (ReadOnlySpan<float>)[.45f, .95f])
                {
                    foreach (int side in (ReadOnlySpan<int>)[-1, 1]) whole.Face(out1 * side, fence * 1.08f, P(k, y), P(k + 1, y), P(k + 1, y + wide), P(k, y + wide));
                    pieces.Rails.Add(new(P(k, y + wide / 2), P(k + 1, y + wide / 2), 0, fence * 1.08f, wide / 2));
                }
            }
        }
        pieces.Add(Engine.Ground.Solid, [whole, posts], [260, 260], shadow: true)?.LushLevels = 1;
    }

    /// They lie where the baler dropped them, in rows.
    void Bales(Pieces pieces, Area area, double apart, Func<Vector2, bool> isMown)
    {
        var dice = new Random((int)area.MinX);
        double cx = (area.MinX + area.MaxX) / 2, cz = (area.MinZ + area.MaxZ) / 2;
        for (double row = -400; row < 400; row += apart)
            for (double along = -500; along < 500; along += apart * (.7 + .5 * dice.NextDouble()))
            {
                double x = cx + along * .83 - row * .55, z = cz - along * .55 - row * .83, chance = dice.NextDouble();
                if (!area.Contains(x, z) || !isMown(new((float)x, (float)z)) || chance < .35 || area.FromOutline(x, z) < 12 || ground.FromPavement(x, z) < 14) continue;
                pieces.Put(chance < .85 ? Plants.Bale : Plants.HayRack, ground.On(x, z), chance * 40 + 100, 1.05f);
            }
    }

    /// On the plots between the fields, too, where one sees them from a road.
    void PlotBales(Pieces pieces)
    {
        const double apart = 21;
        const float seen = 130;
        for (double row = -region.Half; row < region.Half; row += apart)
            for (double along = -region.Half; along < region.Half; along += apart)
            {
                float chance = Noise.Dice((int)row, (int)along, 85);
                double x = along + apart * .6 * chance, z = row + 3 * chance;
                if (chance > .6f || ground.FromRoad(x, z) > seen || ground.FromPavement(x, z) < 14 || !clearings.IsFree(x, z, 4) || !Patchwork.IsBaled(x, z, region.IsSouthern)
                    || !Patchwork.Farmed(ground, cover, x, z, ground.Height(x, z), ground.Normal(x, z).Y)) continue;
                pieces.Put(Plants.Bale, ground.On(x, z), chance * 60 + 100, 1.05f);
            }
    }

    void Rows(Pieces pieces, Field field, CropRows rows)
    {
        var area = new Area(field.Area);
        Vector2 along = Crops.Along(field), across = new(along.Y, -along.X), middle = new((float)(area.MinX + area.MaxX) / 2, (float)(area.MinZ + area.MaxZ) / 2);
        float reach = (float)Math.Max(area.MaxX - area.MinX, area.MaxZ - area.MinZ) * .75f;
        double heading = Math.Atan2(along.X, along.Y) * 180 / Math.PI;
        for (float o = -reach; o < reach; o += rows.Apart)
            for (float a = -reach - CropRows.Length * Noise.Dice((int)(o * 4), 3, 8); a < reach; a += CropRows.Length) // or the same plants would stand side by side
            {
                var p = middle + across * o + along * a;
                if (!area.Within(p.X, p.Y, CropRows.Length) || ground.FromRoad(p.X, p.Y) > rows.Reach) continue;
                if (Put(rows.Row, p, CropRows.Length)) continue;
                for (int k = 0; k < 4; k++) Put(rows.Piece, p + along * (CropRows.Short * (k - 1.5f)), CropRows.Short);
            }

        bool Put(Prop prop, Vector2 p, float length)
        {
            Vector2 ends = along * length / 2, one = p + ends, other = p - ends;
            float tilt = ground.Height(one.X, one.Y) - ground.Height(other.X, other.Y);
            if (!IsField(p) || !IsField(one) || !IsField(other) || Math.Abs(tilt) > length * .06f + .3f) return false;
            float shade = .975f + .05f * Noise.Dice((int)(p.X * 3), (int)(p.Y * 3), 8);
            pieces.Put(prop, ground.On(p.X, p.Y, -.05), heading, .97f + .10f * Noise.Dice((int)(p.Y * 3), (int)(p.X * 3), 7), Mix(Vector3.One, rows.Autumn, Smooth(.52, .70, Noise.At(p.X / 21, p.Y / 21, 9))) * shade);
            return true;
        }

        bool IsField(Vector2 p) => area.Contains(p.X, p.Y) && ground.FromPavement(p.X, p.Y) >= 5 && clearings.IsFree(p.X, p.Y, 2);
    }

    static Prop MakeBarn(string name, Vector3 dark, Vector3 roof)
    {
        var stone = Hex(0xA69C8E);
        MeshBuilder near = new() { Unevenness = .07f }, far = new();
        foreach (var b in (ReadOnlySpan<MeshBuilder>)[near, far])
        {
            b.Box(new(0, 1.5f, 0), new(5.4f, 3.0f, 4.4f), dark);
            b.Box(new(0, -.5f, 0), new(5.6f, 1.8f, 4.6f), stone);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Face(new(0, 1, s), roof, new(-3.3f, 4.75f, 0), new(3.3f, 4.75f, 0), new(3.3f, 2.75f, s * 2.9f), new(-3.3f, 2.75f, s * 2.9f));
                b.Face(new(s, 0, 0), dark * .95f, new(s * 2.7f, 3.0f, -2.2f), new(s * 2.7f, 3.0f, 2.2f), new(s * 2.7f, 4.6f, 0));
            }
        }
        for (float x = -2.5f; x < 2.6f; x += .45f) foreach (int s in (ReadOnlySpan<int>)[-1, 1]) near.Box(new(x, 1.7f, s * 2.22f), new(.36f, 2.6f, .06f), dark * 1.12f);
        near.Box(new(.6f, 1.3f, 2.27f), new(1.5f, 2.1f, .06f), dark * .6f);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) near.Face(-Vector3.UnitY, dark * .6f, new(-3.3f, 4.65f, 0), new(3.3f, 4.65f, 0), new(3.3f, 2.65f, s * 2.9f), new(-3.3f, 2.65f, s * 2.9f));
        return new(name, [near.ToMesh(), far.ToMesh()], [90, 1e9f], Shadow: true);
    }
}
