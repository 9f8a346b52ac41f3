using System.Threading.Tasks;

namespace Roadmirth.World;

/// Fills the woods of the plan. Near trees stand for themselves; a far stand is one mesh of simple cones.
static class Forest
{
    const int tileSize = 120;
    /// From there on a wood is cones, and from farther away fewer of them.
    const float near = 115, plain = 260;
    /// Of so few trees one sees each: on weak computers they would turn into balls right beside the road.
    const int few = 12;
    /// What grows in orchards is so low that one misses its leaves only from nearer: each tree gains them by itself, not a whole tile of them at once.
    const string Fruit = "olive";
    const float leafy = 130;
    /// So near to the sea wind bends them, all the same way.
    const float coast = 70, inland = -60;
    const float low = 7; // one hardly sees the stems of smaller trees
    /// One looks through below higher crowns: in open land they never sit on the ground.
    const float airy = .4f;
    const double fine = 7.2; // near a road one sees single trees: they grow close

    readonly record struct Tree(Vector3 Foot, float Tall, string Kind, int Shape, Vector3 Tint, float Heading, bool IsAlone, bool IsInOrchard);

    public static void Build(Pieces pieces, Layout region, GroundShape ground, GroundCover cover, Clearings clearings, PowerLines lines)
    {
        int tiles = (int)Math.Ceiling(2 * region.Reach / tileSize);
        var planted = new List<Tree>[tiles * tiles];
        var cones = new Mesh[tiles * tiles][];
        Parallel.For(0, planted.Length, Crew.OfRegion, k =>
        {
            planted[k] = Plant(region, ground, cover, clearings, lines, -region.Reach + k % tiles * tileSize, -region.Reach + k / tiles * tileSize);
            if (planted[k].Count > 0) cones[k] = [Cones(pieces, planted[k], 1), Cones(pieces, planted[k], 2), Cones(pieces, planted[k], 4), Cones(pieces, planted[k], 14)];
        });
        Prop[] orchard = [.. Trees.Get(Fruit).Shapes.Select(static shape => shape with { Until = [.. shape.Until.Select(static until => until > leafy && until < 1e9f ? leafy : until)] })];
        for (int k = 0; k < planted.Length; k++)
        {
            if (planted[k].Count == 0) continue;
            var tile = new Chunk(Engine.Ground.Solid, cones[k], [plain, 640, 1250, float.MaxValue], Shadow: true, From: near) { LeafyLevels = 2, PlainFrom = planted[k].Count > few ? near : plain };
            pieces.Chunks.Add(tile);
            foreach (var tree in planted[k])
            {
                var shapes = tree.IsInOrchard ? orchard : Trees.Get(tree.Kind).Shapes;
                pieces.Put(shapes[tree.Shape % shapes.Length], tree.Foot, tree.Heading, tree.Tall / 10, tree.Tint, tile: tile);
                if (ground.FromRoad(tree.Foot.X, tree.Foot.Z) < 60) pieces.Block(tree.Foot, new(.045f * tree.Tall, 4, .045f * tree.Tall), tree.Heading);
            }
        }
    }

    static List<Tree> Plant(Layout region, GroundShape ground, GroundCover cover, Clearings clearings, PowerLines lines, double x0, double z0)
    {
        var dice = new Random((int)x0 * 7919 + (int)z0);
        var trees = new List<Tree>();
        for (double z = z0; z < z0 + tileSize; z += fine)
            for (double x = x0; x < x0 + tileSize; x += fine)
            {
                double px = x + (dice.NextDouble() - .5) * fine * .95, pz = z + (dice.NextDouble() - .5) * fine * .95, chance = dice.NextDouble();
                float mood = dice.NextSingle(), size = dice.NextSingle(), turn = dice.NextSingle() * 360, light = dice.NextSingle();
                int shape = dice.Next(6);
                var wood = cover.WoodAt(px, pz);
                bool isOrchard = wood == null && region.IsSouthern && IsOrchard(region, ground, cover, x, z);
                if (isOrchard)
                {
                    if (Math.Round((x - x0) / fine) % 2 == 0) continue; // in rows, with room to plough
                    (px, pz) = (x + (px - x) * .12, z + (pz - z) * .12);
                }
                else if (wood == null && (chance > region.Record.Ground.SingleTrees * (region.IsSouthern && ground.FromWater(px, pz) < coast ? 3 : 1) * Company(px, pz) || cover.FieldAt(px, pz) != null)) continue;
                bool outside = Math.Max(Math.Abs(px), Math.Abs(pz)) > region.Half;
                float road = ground.FromPavement(px, pz);
                if (wood != null && chance > wood.Density switch { Density.Closed => road < 60 ? .94 : outside ? .42 : .60, Density.Row => .9, Density.Loose => .13, _ => .05 }) continue;
                if (road < (wood == null ? 14 : 7 + 3.5 * mood) || ground.FromWater(px, pz) < 2.5 || ground.Normal(px, pz).Y < .74f || ground.Height(px, pz) > 200 || ground.IsBehindWall(px, pz) || !clearings.IsFree(px, pz, 5) || road < PowerLines.Reach && lines.IsNear(px, pz)) continue;
                float tall = (float)(wood?.TreeHeight ?? (isOrchard ? 5.2 : 10)) * (.70f + .55f * size), shade = .88f + .24f * light;
                if (wood is { Density: Density.Closed }) tall *= Age(px, pz);
                string kind = isOrchard ? Fruit : Trees.In(wood?.Trees ?? region.Record.Ground.SingleTree, mood * Strangers(px, pz));
                if (!isOrchard && region.IsSouthern && wood is null or { Density: not (Density.Closed or Density.Row) } && ground.FromWater(px, pz) < coast) (kind, tall, turn) = ("bent pine", tall * .85f, inland + 40 * (turn / 360 - .5f));
                trees.Add(new(ground.On(px, pz, -.15), tall, kind, shape, new Vector3(shade * (1 + .26f * (mood - .5f)), shade, shade * (.96f - .12f * (light - .5f))) * Trees.Autumn(kind, size) * (wood == null ? Vector3.One : Stand(px, pz)), turn, wood is null or { Density: not Density.Closed } && !isOrchard, isOrchard));
            }
        return trees;
    }

    /// Never before the sea, which everybody came to see.
    static bool IsOrchard(Layout region, GroundShape ground, GroundCover cover, double x, double z) => Patchwork.IsOrchard(x, z) && ground.FromWater(x, z) > 90 && ground.FromPavement(x, z) > 16
        && Patchwork.Farmed(ground, cover, x, z, ground.Height(x, z), ground.Normal(x, z).Y) && Math.Max(Math.Abs(x), Math.Abs(z)) < region.Half;

    /// Trees of one age stand together: from afar a wood has hills and gaps, not one even rim.
    static float Age(double x, double z) => .66f + .72f * Smooth(.30, .70, Noise.At(x / 31, z / 31, 79));

    /// Some stands are blue and dark, others sunny: a hillside is no carpet.
    static Vector3 Stand(double x, double z) => Vector3.Lerp(new(.80f, .90f, 1.02f), new(1.15f, 1.08f, .92f), Smooth(.36, .64, Noise.Layers(x / 64, z / 64, 2, 81)));

    /// And so do those of another kind: low where they are.
    static float Strangers(double x, double z) => .3f + .9f * Smooth(.36, .46, Noise.At(x / 27, z / 27, 80));

    /// In the open, trees stand alone or in small groups.
    static float Company(double x, double z) => .12f + 18 * Smooth(.61, .74, Noise.At(x / 46, z / 46, 78));

    /// Of so many neighbours the tallest stands for all: on a ridge taller ones would come out of the sky as one drives near.
    static bool StandsForAll(List<Tree> trees, int i, int every)
    {
        for (int k = i - i % every, last = Math.Min(k + every, trees.Count); k < last; k++)
            if (!IsSingle(trees[k], every) && (trees[k].Tall > trees[i].Tall || trees[k].Tall == trees[i].Tall && k < i)) return false;
        return true;
    }

    /// One sees each for itself: between an orchard's rows, and of firs their tips in the sky.
    static bool IsSingle(in Tree tree, int every) => tree.IsAlone || every <= 2 && (tree.IsInOrchard || Trees.Get(tree.Kind).Cones.Length > 0);

    static Vector3 Colour(in Tree tree) => Hex(Trees.Get(tree.Kind).Far) * tree.Tint;

    /// Who stands for all has the colour of all: a golden one among dark ones would come out of its neighbour's wide cone as a streak.
    static Vector3 Shared(List<Tree> trees, int i, int every)
    {
        var (sum, count) = (Vector3.Zero, 0);
        for (int k = i - i % every, last = Math.Min(k + every, trees.Count); k < last; k++)
            if (!IsSingle(trees[k], every)) (sum, count) = (sum + Colour(trees[k]), count + 1);
        return sum / count;
    }

    /// One of every n trees as a cone, wider the fewer there are. Whoever stands alone would be missed.
    static Mesh Cones(Pieces pieces, List<Tree> trees, int every)
    {
        var mesh = pieces.LitMesh(0); // no lamp reaches it, but its corners tell bark from leaves
        for (int i = 0; i < trees.Count; i++)
        {
            var tree = trees[i];
            bool isSingle = IsSingle(tree, every);
            if (!isSingle && !StandsForAll(trees, i, every)) continue;
            var kind = Trees.Get(tree.Kind);
            if (every == 1 && tree.IsAlone && kind.Crowns.Length + kind.Boughs.Length > 0)
            {
                TreeShapes.Alone(mesh, kind, tree.Shape, tree.Foot, tree.Tall / 10, tree.Heading, tree.Tint);
                continue;
            }
            int shape = tree.Shape % kind.Shapes.Length;
            if (every <= 2 && kind.Cones.Length > 0 || every == 1 && tree.IsInOrchard)
            {
                mesh.Plant(tree.IsAlone || tree.IsInOrchard ? kind.Shapes[shape].Levels[^1] : (every == 1 ? kind.Tiers : kind.Cones)[shape], tree.Foot, tree.Tall / 10, tree.Heading, tree.Tint);
                continue;
            }
            if ((every == 1 || every == 2 && tree.IsAlone) && kind.Crowns.Length > 0)
            {
                TreeShapes.Afar(mesh, kind.Crowns[shape], tree.Foot, tree.Tall / 10, tree.Heading, tree.Tint, faces: every == 1 ? 20 : 9);
                continue;
            }
            bool isAiry = kind.FarFoot > airy && (tree.IsAlone || every == 2), hasStem = every == 1 && tree.Tall >= low || isAiry;
            float foot = hasStem ? kind.FarFoot : kind.FarFoot * .2f; // without a stem it sits on the ground
            float radius = tree.Tall * kind.FarWide * (isSingle ? 1 : MathF.Sqrt(every)) * (kind.FarWide < .2f ? 1.14f : 1.08f);
            Vector3 up = Vector3.UnitY * tree.Tall, colour = isSingle ? Colour(tree) : Shared(trees, i, every);
            if (kind.FarWide < .12f) TreeShapes.Round(mesh, tree.Foot, tree.Tall * kind.FarFoot, tree.Tall, radius, colour * .72f, colour * 1.12f, tree.Heading, every > 1); // a spindle
            else if (kind.FarWide < .2f || tree.IsAlone && every > 5) // so far away a crown is a few pixels
            {
                mesh.Round = tree.Foot - up * .25f; // as bright as boughs, which look up
                var crown = tree.Foot + up * (kind.FarWide < .2f ? kind.FarFoot : 0);
                mesh.FarSpire(crown, tree.Foot + up, radius, colour * .62f, colour * 1.12f, tree.Heading);
                mesh.Round = null;
            }
            else TreeShapes.Round(mesh, tree.Foot, tree.Tall * foot, tree.Tall, radius, colour * (isAiry ? .8f : .58f), colour * (isAiry ? 1.2f : 1), tree.Heading, every > (tree.Tall < low ? 1 : 2));
            if (kind.FarFoot <= .05f || kind.FarWide <= .2f && !tree.IsAlone || !hasStem || tree.IsAlone && every > 5) continue; // from so far away its crown hides it
            float thick = every > 2 ? 1 : .2f; // so far away no shader makes it thicker, and its crown would float
            mesh.Trunk(tree.Foot, tree.Foot + up * (foot + .04f), thick, thick * .8f, 3, Hex(0x7D5C49));
        }
        return mesh.ToMesh();
    }
}
