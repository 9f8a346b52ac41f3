using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// Animals: where the region's record has them, and small groups of the same kinds on open land beside the roads.
sealed class Herds(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    static readonly (string Motion, float Moment)[] poses = [("Eat", .3f), ("Eat", .64f), ("Idle", .1f), ("Eat", .05f), ("LookAround", .3f), ("Sit", .2f)];

    static (string Animal, int Count) Kind(SetPiece piece) => piece.Kind switch { "cows" => ("cow", 8), "horses" => ("horse", 4), "sheep" => ("sheep", 12), "hens" => ("hen", 9), _ => ("", 0) };

    public void Build(Pieces pieces)
    {
        var own = region.Record.SetPieces.Where(piece => Kind(piece).Count > 0).ToArray();
        foreach (var piece in own)
        {
            var (animal, count) = Kind(piece);
            double radius = animal == "hen" ? 5 : piece.KeepClearRadius * .62;
            Graze(pieces, animal, count, piece.X, piece.Z, radius, (int)piece.X);
            if (animal is "cow" or "horse") Fence(pieces, piece.X, piece.Z, radius + 4);
        }
        string[] kinds = [.. own.Select(piece => Kind(piece).Animal).Where(animal => animal != "hen")];
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard)) Along(pieces, region.Roads[road.Id], kinds);
    }

    void Along(Pieces pieces, Curve curve, string[] kinds)
    {
        var dice = new Random((int)curve.Length);
        for (double s = 60; s < curve.Length - 40; s += 95)
        {
            int kind = dice.Next(kinds.Length), count = dice.Next(2, 6);
            for (int tries = 0; tries < 4; tries++)
            {
                var middle = curve.At(s + dice.Next(60)).Beside((dice.Next(2) * 2 - 1) * (17 + 24 * dice.NextDouble()));
                if (!IsPasture(middle.X, middle.Z, 11)) continue;
                Graze(pieces, kinds[kind], count, middle.X, middle.Z, 5 + count * 2, (int)s);
                break;
            }
        }
    }

    void Graze(Pieces pieces, string animal, int count, double x, double z, double radius, int seed)
    {
        var dice = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            double angle = i * 2.4 + dice.NextDouble() * .5, away = radius * Math.Sqrt((i + .5) / count), px = x + Math.Sin(angle) * away, pz = z + Math.Cos(angle) * away;
            int pose = dice.Next(poses.Length), turn = dice.Next(360);
            if (ground.FromPavement(px, pz) < 6 || ground.FromWater(px, pz) < 2 || ground.Normal(px, pz).Y < .95f || !clearings.IsFree(px, pz, 2)) continue;
            var (motion, moment) = poses[pose];
            pieces.Put(Figures.Still(animal, motion, moment, animal == "horse" ? pose : 0), ground.Surface(px, pz), turn, .92f + .14f * dice.NextSingle());
        }
    }

    bool IsPasture(double x, double z, double edge) => ground.FromPavement(x, z) > edge && ground.FromWater(x, z) > 3 && ground.Normal(x, z).Y > .95f
        && clearings.IsFree(x, z, 3) && cover.FieldAt(x, z) is null or { Crop: "meadow" } && cover.WoodAt(x, z) == null;

    /// Posts and two rails that follow the ground.
    void Fence(Pieces pieces, double x, double z, double radius)
    {
        var wood = Hex(0x9A7350);
        var mesh = pieces.Mesh(.08f);
        int count = (int)(radius * Math.Tau / 3);
        Vector3 Foot(int i) => ground.Surface(x + Math.Sin(i * Math.Tau / count) * radius, z + Math.Cos(i * Math.Tau / count) * radius);
        for (int i = 0; i < count; i++)
        {
            Vector3 a = Foot(i), b = Foot(i + 1);
            if (ground.FromPavement(a.X, a.Z) < 3 || ground.FromPavement(b.X, b.Z) < 3) continue;
            mesh.Tube(a - Vector3.UnitY * .3f, a + Vector3.UnitY * 1.25f, .08f, .07f, 4, wood);
            foreach (float up in (ReadOnlySpan<float>)[.6f, 1.08f]) mesh.Tube(a + Vector3.UnitY * up, b + Vector3.UnitY * up, .05f, .05f, 4, wood * 1.1f, false);
        }
        pieces.Add(Engine.Ground.Solid, mesh, 240);
    }
}
