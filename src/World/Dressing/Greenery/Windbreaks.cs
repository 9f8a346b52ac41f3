namespace Roadmirth.World;

/// Rows of trees and hedges that part large fields and keep off the wind: without them a plain has no depth. They stand so far
/// from all roads that nobody drives into them, and only strong computers draw them.
sealed class Windbreaks(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    const float near = 42, seen = 420;
    readonly float high = Trees.Planted(region.Record.Ground.SingleTree).High;
    readonly Prop[] slim = Far(Trees.Planted(region.Record.Ground.SingleTree).Slim), broad = Far(region.IsSouthern ? "olive" : "linden"), old = Far(region.IsSouthern ? "umbrella pine" : "oak");

    /// Rarely seen from close by, they need few leaves.
    static Prop[] Far(string kind) => [.. Trees.Get(kind).Shapes.Select(tree => tree with { IsLush = true, Until = [tree.Until[0], tree.Until[1], 90, tree.Until[^1]] })];

    public void Build(Pieces pieces)
    {
        foreach (var field in region.Record.Terrain.Fields.Where(field => field.Crop != "meadow")) Around(pieces, new(field.Area));
    }

    void Around(Pieces pieces, Area area)
    {
        for (int i = 0; i < area.Ring.Length; i++)
        {
            Vector3 a = area.Ring[i].At, b = area.Ring[(i + 1) % area.Ring.Length].At;
            float length = Vector3.Distance(a, b), kind = Noise.Dice((int)(a.X + b.X), (int)(a.Z + b.Z), 75);
            if (length < 50 || kind > .72f) continue;
            bool isRow = kind < .30f;
            for (float s = 4; s < length - 4; s += isRow ? 7.5f : 5.0f) Plant(pieces, Vector3.Lerp(a, b, (s + 3 * Noise.Dice((int)s, i, 78)) / length), isRow);
        }
    }

    /// A row has gaps where trees fell; in a hedge, some shrubs grew into trees.
    void Plant(Pieces pieces, Vector3 p, bool isRow)
    {
        float chance = Noise.Dice((int)(p.X * 3), (int)(p.Z * 3), 76), clump = Noise.At(p.X / 34, p.Z / 34, 77);
        if (clump < .40f || ground.FromRoad(p.X, p.Z) is < near or > seen || ground.FromPavement(p.X, p.Z) < 14 || ground.FromWater(p.X, p.Z) < 4 || cover.WoodAt(p.X, p.Z) != null || !clearings.IsFree(p.X, p.Z, 7)) return;
        bool isTree = chance > .90f;
        var shapes = isRow ? slim : isTree ? old : broad;
        float tall = isRow ? (.062f + .05f * chance) * high : isTree ? .95f + .3f * clump : .26f + .22f * chance;
        pieces.Put(shapes[(int)(chance * 97) % shapes.Length], ground.On(p.X, p.Z, isRow || isTree ? -.2 : -.9), chance * 2000, tall, new(.88f + .24f * clump));
    }
}
