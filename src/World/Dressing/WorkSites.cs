/*
 * Furnishes the work sites that a region's record lists. Build turns each listed thing from the
 * site's own frame into a place on the ground, then sends ramps and thickets to methods that shape
 * them and the rest to Put. Put sets a ready model and, depending on its kind, adds a block
 * against trucks, lamps, or neither. Everything ends up in the Pieces passed in; nothing is kept
 * here.
 */
namespace Roadmirth.World;

/// Where machines work: heaps, ramps, lamps, and those who stand by. The machines themselves come with the game.
static class WorkSites
{
    const float rampLong = 9, deckLong = 4.5f, rampWide = 4.6f, lampHigh = 6.7f;
    static readonly Vector3 earth = Hex(0x8F7A60), white = new(.92f, .96f, 1);
    /// Nobody is stopped by these.
    static readonly string[] low = ["slash", "furrows", "log"];

    public static void Build(Pieces pieces, Layout region, GroundShape ground)
    {
        foreach (var site in region.Record.SetPieces)
            foreach (var (what, right, ahead, turn, size) in site.Things ?? [])
            {
                // The offsets turn with the site's heading. Only X and Z of the result are used,
                // since the height is read from the ground at that spot.
                var pose = new Pose(site.X, site.Z, site.Y, site.Heading).Beside(right, ahead);
                var (at, heading) = (ground.Surface(pose.X, pose.Z), site.Heading + turn);
                if (what == SiteThing.Pit) continue;
                // What size means depends on the kind: the height of a ramp, the radius of a
                // thicket, a scale for the rest.
                if (what == "ramp") Ramp(pieces, at, heading, (float)size);
                else if (what == "thicket") Thicket(pieces, ground, at, (float)size);
                else Put(pieces, what, at, heading, (float)size);
            }
    }

    public static void Put(Pieces pieces, string what, Vector3 at, double heading, float size)
    {
        // Workers leave here first: they ignore size and get no block from this method. Their
        // number comes from the place, so neighbours can differ.
        if (what is "worker" or "logger")
        {
            Folk.PutWorker(pieces, (int)(at.X + at.Z), at, heading);
            return;
        }
        var prop = Statues.Get(what);
        if (what is "cone" or "work barrier") pieces.PutLoose(prop, at, heading, size);
        else
        {
            pieces.Put(prop, at, heading, size);
            if (what == "light tower") Shine(pieces, at, heading);
            if (low.Contains(what)) return;
            // a heap is steep: two thirds of its foot stop a truck
            float share = what.EndsWith("heap") ? .66f : 1;
            Vector3 min = prop.Levels[0].Min, max = prop.Levels[0].Max, middle = (min + max) / 2;
            // The block follows the model's own bounds, even off centre. With x from -1 to 3 and
            // size 2 it lies 2 m aside and is 8 wide, or 5.28 for a heap. Its height counts from
            // the foot, not from Min.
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
        // Turn first, then move; the other way round the ramp would swing about the world's
        // origin. It must be set before the faces are added.
        mesh.Pose = Matrix4x4.CreateFromQuaternion(Actor.Facing(heading)) * Matrix4x4.CreateTranslation(at);
        const float w = rampWide / 2, foot = 1.1f, down = -.4f;
        Vector3 P(float x, float y, float z) => new(x, y, z);
        // The slope starts at -.05, just under the ground, so wheels meet no step. With a height
        // of 1.75 it climbs 1.8 over 9 m, one in five.
        mesh.Face(Vector3.UnitY, earth, P(-w, -.05f, 0), P(w, -.05f, 0), P(w, high, rampLong), P(-w, high, rampLong));
        mesh.Face(Vector3.UnitY, earth * 1.05f, P(-w, high, rampLong), P(w, high, rampLong), P(w, high, rampLong + deckLong), P(-w, high, rampLong + deckLong));
        float end = rampLong + deckLong;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            // The flanks spread outwards and end .4 down, so that uneven ground leaves no gap.
            mesh.Face(new(s, .4f, 0), earth * .86f, P(s * w, -.05f, 0), P(s * w, high, rampLong), P(s * (w + foot), down, rampLong), P(s * (w + .2f), down, 0));
            mesh.Face(new(s, .4f, 0), earth * .82f, P(s * w, high, rampLong), P(s * w, high, end), P(s * (w + foot), down, end + .3f), P(s * (w + foot), down, rampLong));
        }
        mesh.Face(new(0, .2f, 1), earth * .78f, P(-w, high, end), P(w, high, end), P(w + foot, down, end + .3f), P(-w - foot, down, end + .3f));
        pieces.Add(Engine.Ground.Solid, mesh, 420, shadow: true, driven: Surfaces.DirtRoad);
    }

    /// Young trees so close that nobody looks through.
    static void Thicket(Pieces pieces, GroundShape ground, Vector3 middle, float wide)
    {
        int seed = (int)(middle.X * 10 + middle.Z);
        // The count grows with the area: a radius of 5 gives 22.5, so 23 plants, and 0 gives none.
        for (int i = 0; i < wide * wide * .9f; i++)
        {
            // The root spreads the plants evenly over the disc; without it they would crowd in the
            // middle.
            float around = Noise.Dice(seed, i, 1) * MathF.Tau, away = MathF.Sqrt(Noise.Dice(seed, i, 2)) * wide;
            var at = ground.Surface(middle.X + away * MathF.Cos(around), middle.Z + away * MathF.Sin(around));
            var shapes = Trees.Get("spruce").Shapes;
            // Every third plant is a bush to fill the space under the trees. A radian is about 57
            // degrees, so the angle serves as heading too.
            if (i % 3 == 0) pieces.Put(Plants.Bush, at, around * 57, 1.2f + .8f * Noise.Dice(seed, i, 3));
            else pieces.Put(shapes[i % shapes.Length], at, around * 57, .28f + .22f * Noise.Dice(seed, i, 3));
        }
    }
}
