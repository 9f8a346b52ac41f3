using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// Where an animal may stand, relative to the region: up is where its meadow slopes. Most look anywhere.
public readonly record struct Spot(Vector3 At, Vector3 Up, float? Heading = null)
{
    /// Upright, and the steeper its meadow, the more it looks along the slope, as grazing animals do.
    public Quaternion Stand(float heading)
    {
        const float steep = .2f, most = .8f;
        var (ahead, fall) = (Vector3.Transform(Vector3.UnitZ, Turns.Of(0, heading)), Up with { Y = 0 });
        float slope = fall.Length();
        return slope < .001f ? Turns.Of(0, heading) : Turns.Looking(ahead - fall * (Vector3.Dot(ahead, fall) / (slope * slope) * Math.Min(most, slope / steep)));
    }
}

/// Some animals of one kind.
public sealed record Herd(string Animal, Spot[] Spots)
{
    static readonly (string Motion, float Moment)[] poses = [("Eat", .3f), ("Eat", .64f), ("Idle", .1f), ("Eat", .05f), ("LookAround", .3f), ("Sit", .2f)];

    /// For who only looks at the region: they hold still.
    internal void PutStill(Pieces pieces)
    {
        foreach (var (at, _, heading) in Spots)
        {
            int number = Math.Abs((int)(at.X * 7 + at.Z * 3));
            var (motion, moment) = poses[number % poses.Length];
            pieces.Put(Figures.Still(Animal, motion, moment, Animal is "horse" or "goat" ? number % 6 : 0), at, heading ?? number * 37 % 360);
        }
    }
}

/// Animals: where the region's record has them, and small groups of the same kinds on open land beside the roads.
sealed class Herds(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    static readonly string[] animals = ["cow", "sheep", "horse", "goat", "hen"];

    /// Who has a spot of its own among the things of a set piece.
    public static bool IsAnimal(string what) => animals.Contains(what);

    static (string Animal, int Count) Kind(SetPiece piece) => piece.Kind switch { "cows" => ("cow", 8), "horses" => ("horse", 4), "sheep" => ("sheep", 12), "hens" => ("hen", 9), _ => ("", 0) };

    public void Build(Pieces pieces)
    {
        var own = region.Record.SetPieces.Where(piece => Kind(piece).Count > 0).ToArray();
        foreach (var piece in own)
        {
            if (piece.Things is { } things) { Gather(pieces, piece, things); continue; }
            var (animal, count) = Kind(piece);
            double radius = animal == "hen" ? 5 : piece.KeepClearRadius * .62;
            Graze(pieces, animal, count, piece.X, piece.Z, radius, (int)piece.X);
            if (animal is "cow" or "horse") Fence(pieces, piece.X, piece.Z, radius + 4);
        }
        string[] kinds = [.. own.Select(piece => Kind(piece).Animal).Where(animal => animal != "hen"), .. region.Record.Id == "WorldRegion4" ? ["goat", "goat"] : Array.Empty<string>()];
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard)) Along(pieces, region.Roads[road.Id], kinds);
        foreach (var town in region.Record.Towns) BehindHouses(pieces, town);
    }

    void Gather(Pieces pieces, SetPiece piece, SiteThing[] things)
    {
        foreach (var (what, right, ahead, turn, _) in things.Where(thing => IsAnimal(thing.What)))
        {
            var at = new Pose(piece.X, piece.Z, piece.Y, piece.Heading).Beside(right, ahead);
            pieces.Herds.Add(new(what, [Spot(at.X, at.Z) with { Heading = (float)(piece.Heading + turn) }]));
        }
    }

    Spot Spot(double x, double z) => new(ground.Surface(x, z), ground.Normal(x, z, 1));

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
        const int together = 2; // at least one of two comes
        var dice = new Random(seed);
        var spots = new List<Spot>();
        for (int i = 0; i < count; i++)
        {
            double angle = i * 2.4 + dice.NextDouble() * .5, away = radius * Math.Sqrt((i + .5) / count), px = x + Math.Sin(angle) * away, pz = z + Math.Cos(angle) * away;
            if (ground.FromPavement(px, pz) < 6 || ground.FromWater(px, pz) < 2 || ground.Normal(px, pz).Y < .95f || !clearings.IsFree(px, pz, 2)) continue;
            spots.Add(Spot(px, pz));
        }
        foreach (var few in spots.Chunk(together)) pieces.Herds.Add(new(animal, few));
    }

    /// Hens, behind one house of four.
    void BehindHouses(Pieces pieces, Town town)
    {
        for (int i = town.Id.Length % 4; i < town.Houses.Length; i += 4)
        {
            var house = town.Houses[i];
            var middle = ShopFronts.Middle(house) with { Y = 0 };
            var road = region.RoadBy(middle).At.Position;
            var away = Vector3.Normalize((middle - road) with { Y = 0 });
            float wall = house.Area.Max(p => Vector3.Dot(new Vector3((float)p.X, 0, (float)p.Z) - middle, away));
            var yard = middle + away * (wall + 3.5f);
            if (clearings.IsFree(yard.X, yard.Z, 1.5f)) Graze(pieces, "hen", 5, yard.X, yard.Z, 2.4, i * 31);
        }
    }

    bool IsPasture(double x, double z, double edge) => !Array.Exists(region.Record.SetPieces, piece => piece.Things != null && Kind(piece).Count > 0 && double.Hypot(piece.X - x, piece.Z - z) < piece.KeepClearRadius)
        && ground.FromPavement(x, z) > edge && ground.FromWater(x, z) > 3 && ground.Normal(x, z).Y > .95f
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
