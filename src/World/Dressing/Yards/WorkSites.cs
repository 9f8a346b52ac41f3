namespace Roadmirth.World;

/// Where machines work or animals graze: heaps, ramps, lamps, trees, and those who stand by. Machines come with the game, animals with the herds.
static class WorkSites
{
    const string grove = " grove", with = " with ";
    const float rampLong = 9, deckLong = 4.5f, rampWide = 4.6f, lampHigh = 6.7f;
    static readonly Vector3 earth = Hex(0x8F7A60), timber = Hex(0x6E5238), white = new(.92f, .96f, 1);
    static readonly Dictionary<string, Vector3> spilt = new() { ["sawdust"] = Hex(0xE9CFA0), ["spilt earth"] = Hex(0x7C6650), ["spilt gravel"] = Hex(0xA99A84) };
    /// Nobody is stopped by these.
    static readonly string[] low = ["slash", "furrows", "log", "stone"];

    public static void Build(Pieces pieces, Layout region, GroundShape ground, GroundCover cover)
    {
        foreach (var site in region.Record.SetPieces)
        {
            var mesh = pieces.Mesh();
            var traces = new WorkTraces(mesh, ground, cover);
            foreach (var (what, right, ahead, turn, size) in site.Things ?? [])
            {
                var pose = new Pose(site.X, site.Z, site.Y, site.Heading).Beside(right, ahead);
                var (at, heading) = (ground.Surface(pose.X, pose.Z), site.Heading + turn);
                if (what == SiteThing.Pit || Herds.IsAnimal(what)) continue;
                if (what == "ramp") Ramp(pieces, at, heading, (float)size);
                else if (what == "thicket") Thicket(pieces, ground, at, (float)size);
                else if (what == "ruts") traces.Ruts(pose with { Heading = heading }, size);
                else if (what == "rolled gravel") traces.Rolled(pose with { Heading = heading }, size, spilt["spilt gravel"]);
                else if (spilt.TryGetValue(what, out var colour)) traces.Spill(pose, size, colour);
                else if (what == "stall") Stalls.Open(pieces, Stalls.All[Math.Abs((int)at.Z) % Stalls.All.Length], at, heading);
                else if (what == "table") Streets.PutTable(pieces, (int)at.Z, at, heading);
                else if (what == "flowers") Flowers(pieces, ground, at, (float)size);
                else if (what.EndsWith(grove)) Grove(pieces, ground, at, what[..^grove.Length], (float)size);
                else Put(pieces, what, at, heading, (float)size);
            }
            if (!mesh.IsEmpty) pieces.Add(Engine.Ground.Repairs, mesh, 160);
        }
    }

    public static void Put(Pieces pieces, string what, Vector3 at, double heading, float size)
    {
        if (what.Split(' ') is ["worker" or "logger", .. var does])
        {
            Folk.PutWorker(pieces, (int)(at.X + at.Z), at, heading, does.FirstOrDefault());
            return;
        }
        if (what.Split(with) is [var trailer, var load])
        {
            Put(pieces, trailer, at, heading, size);
            var deck = Fleet.Get(trailer).Sockets.First(static one => one.Name == "load").At;
            pieces.Put(Statues.Get(load), at + Vector3.Transform(deck, Actor.Facing(heading)), heading, size);
            return;
        }
        var prop = !Works.Knows(what) && Plants.All.TryGetValue(what, out var plant) ? plant : Statues.Get(what);
        if (what is "cone" or "work barrier") pieces.PutLoose(prop, at, heading, size);
        else
        {
            pieces.Put(prop, at, heading, size);
            if (what == "light tower") Shine(pieces, at, heading);
            if (low.Contains(what)) return;
            // a heap is steep: two thirds of its foot stop a truck
            float share = what.EndsWith("heap") ? .66f : 1;
            Vector3 min = prop.Levels[0].Min, max = prop.Levels[0].Max, middle = (min + max) / 2;
            pieces.Block(at + Vector3.Transform(middle with { Y = 0 } * size, Actor.Facing(heading)), ((max - min) with { Y = max.Y }) * size * new Vector3(share, 1, share), heading);
        }
    }

    /// Four flood lights on their mast, and what they light.
    static void Shine(Pieces pieces, Vector3 at, double heading)
    {
        pieces.WorkLamps.Add(at + Vector3.UnitY * lampHigh);
        foreach (float x in (ReadOnlySpan<float>)[-.75f, -.25f, .25f, .75f])
            pieces.Halos.Add(new(at + Vector3.Transform(new(x, lampHigh + .08f, -.14f), Actor.Facing(heading)), .6f, .6f, white, 1.1f, true) { Lamp = LampGroup.Wall });
    }

    /// Packed earth: a slope, and a place to stand and tip from. It begins here and rises ahead.
    static void Ramp(Pieces pieces, Vector3 at, double heading, float high)
    {
        var mesh = pieces.Mesh(.06f);
        mesh.Pose = Matrix4x4.CreateFromQuaternion(Actor.Facing(heading)) * Matrix4x4.CreateTranslation(at);
        const float w = rampWide / 2, foot = .25f, down = -.4f, apart = 2.2f, thick = .24f;
        Vector3 P(float x, float y, float z) => new(x, y, z);
        mesh.Face(Vector3.UnitY, earth, P(-w, -.05f, 0), P(w, -.05f, 0), P(w, high, rampLong), P(-w, high, rampLong));
        mesh.Face(Vector3.UnitY, earth * 1.05f, P(-w, high, rampLong), P(w, high, rampLong), P(w, high, rampLong + deckLong), P(-w, high, rampLong + deckLong));
        float end = rampLong + deckLong;
        mesh.Fabric = Fabric.Boards; // of earth alone it couldn't be told from the ground behind it, and who drives there seemed to sink in
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Face(new(s, .4f, 0), timber, P(s * w, -.05f, 0), P(s * w, high, rampLong), P(s * (w + foot), down, rampLong), P(s * (w + .2f), down, 0));
            mesh.Face(new(s, .4f, 0), timber * .95f, P(s * w, high, rampLong), P(s * w, high, end), P(s * (w + foot), down, end + .3f), P(s * (w + foot), down, rampLong));
        }
        mesh.Face(new(0, .2f, 1), timber * .9f, P(-w, high, end), P(w, high, end), P(w + foot, down, end + .3f), P(-w - foot, down, end + .3f));
        mesh.Fabric = Fabric.None;
        for (float z = end - .2f; z > apart; z -= apart)
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                float top = high * Math.Min(1, z / rampLong) + .16f;
                mesh.Box(P(s * (w + foot), (top + down) / 2, z), P(thick, top - down, thick), timber * .75f, true);
            }
        pieces.Add(Engine.Ground.Solid, mesh, 420, shadow: true, driven: Surfaces.DirtRoad);
    }

    /// Young trees so close that nobody looks through.
    static void Thicket(Pieces pieces, GroundShape ground, Vector3 middle, float wide)
    {
        var shapes = Trees.Get("spruce").Shapes;
        foreach (var (i, at, turn, dice) in Strewn(ground, middle, wide, .9f))
            if (i % 3 == 0) pieces.Put(Plants.Bush, at, turn, 1.2f + .8f * dice);
            else pieces.PutLoose(shapes[i % shapes.Length], at, turn, .28f + .22f * dice, trunk: .3f);
    }

    static void Flowers(Pieces pieces, GroundShape ground, Vector3 middle, float wide)
    {
        Prop[] kinds = [Plants.Daisies, Plants.Poppies, Plants.Buttercups, Plants.Daisies, Plants.Bells];
        foreach (var (i, at, turn, dice) in Strewn(ground, middle, wide, 1.1f)) pieces.Put(kinds[i % kinds.Length], at, turn, .8f + .5f * dice);
    }

    /// Some trees of one kind, with bushes at their feet.
    static void Grove(Pieces pieces, GroundShape ground, Vector3 middle, string kind, float wide)
    {
        var shapes = Trees.Get(kind).Shapes;
        foreach (var (i, at, turn, dice) in Strewn(ground, middle, wide, .16f))
        {
            if (i % 3 == 2) { pieces.Put(Plants.Bush, at, turn, .8f + .7f * dice); continue; }
            pieces.Put(shapes[i % shapes.Length], at, turn, .55f + .5f * dice, Trees.Autumn(kind, dice));
            pieces.Block(at, new(.5f, 4, .5f), 0);
        }
    }

    /// So many a square metre, in a circle.
    static IEnumerable<(int Number, Vector3 At, double Turn, float Dice)> Strewn(GroundShape ground, Vector3 middle, float wide, float many)
    {
        int seed = (int)(middle.X * 10 + middle.Z);
        for (int i = 0; i < wide * wide * many; i++)
        {
            float around = Noise.Dice(seed, i, 1) * MathF.Tau, away = MathF.Sqrt(Noise.Dice(seed, i, 2)) * wide;
            yield return (i, ground.Surface(middle.X + away * MathF.Cos(around), middle.Z + away * MathF.Sin(around)), around * 57, Noise.Dice(seed, i, 3));
        }
    }
}
