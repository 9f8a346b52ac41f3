namespace Roadmirth.World;

/// Where country roads meet: a signpost with an arm for each way, and a bed of flowers that somebody waters.
static class Crossroads
{
    /// From the asphalt: whoever cuts the corner doesn't touch them.
    const double away = 3.6;
    const float room = 1.8f;
    /// Metres: the corners of wide crossings are rounder.
    const double grand = 19;
    static readonly Vector3 white = Hex(0xF4EFE4), green = Hex(0x2F6650), stone = Hex(0xC2B7A4);
    /// Of the bed: how far it reaches, and the colours of its posies.
    const float broad = 1.35f;
    static readonly (uint One, uint Other)[] looks = [(0xD8473A, 0xF2D060), (0xE87A9A, 0xF6E6D0), (0x8A6CC0, 0xC9A8E0), (0xF2B63C, 0xE0604A), (0xF4EEE0, 0xE87A9A)];
    static readonly Prop bed = new("flower bed", [Bed(isNear: true), Bed(isNear: false), FarBed()], [45, 110, 200], Shadow: true);

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths, GroundShape ground, Clearings clearings)
    {
        foreach (var mouth in mouths.Where(mouth => !mouth.IsGate && mouth.Radius > away && region.PavementAt(mouth.Main, mouth.MainAt) == null))
        {
            bool isPosted = false;
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                double back = Math.Sqrt(.5) * (mouth.Radius - away);
                var at = mouth.Point(mouth.End - back, side * (mouth.SideHalf + mouth.Radius - back));
                if (!clearings.IsFree(at.X, at.Z, room) || ground.FromPavement(at.X, at.Z) < away - .8 || ground.FromWater(at.X, at.Z) < 4 || ground.Normal(at.X, at.Z, 3).Y < .93f) continue;
                at = ground.On(at.X, at.Z, -.05);
                if (isPosted && mouth.Radius > grand && Emblem(pieces, region, mouth, side, ground, clearings)) continue;
                if (!region.Record.Ground.IsDesert) pieces.PutLoose(bed, at, side * 40, mass: 400);
                if (isPosted) continue;
                isPosted = true;
                pieces.PutLoose(Post(region, mouth), at, 0, 1.25f, mass: 90);
            }
        }
    }

    /// Across from the signpost wide crossings have room for what the next town is proud of.
    static bool Emblem(Pieces pieces, Layout region, Mouth mouth, int side, GroundShape ground, Clearings clearings)
    {
        const double behind = 5.5;
        double back = Math.Sqrt(.5) * (mouth.Radius - away - behind);
        var at = mouth.Point(mouth.End - back, side * (mouth.SideHalf + mouth.Radius - back));
        if (!clearings.IsFree(at.X, at.Z, Emblems.Room + 1) || ground.FromPavement(at.X, at.Z) < away + 2 || ground.Normal(at.X, at.Z, 3).Y < .95f) return false;
        var crossing = mouth.MainCurve.At(mouth.MainAt).Position - at;
        double heading = Math.Atan2(crossing.X, crossing.Z) * 180 / Math.PI;
        at = ground.On(at.X, at.Z);
        pieces.Put(Emblems.Of(region.Record), at, heading);
        pieces.Block(at, new(2 * Emblems.Room, 2, 2 * Emblems.Room), heading);
        return true;
    }

    static Prop Post(Layout region, Mouth mouth)
    {
        const float first = 2.75f, apart = .42f;
        var middle = mouth.MainCurve.At(mouth.MainAt);
        var side = mouth.SideCurve.At(mouth.SideAt + 20 * mouth.Way).Position - middle.Position;
        var town = region.Record.Towns.MinBy(town => Vector3.Distance(new((float)town.X, 0, (float)town.Z), middle.Position with { Y = 0 }))!;
        int way = Vector3.Dot(new Vector3((float)town.X, 0, (float)town.Z) - middle.Position, middle.Ahead) > 0 ? 1 : -1;
        (string Name, Vector3 Way)[] arms = [(mouth.Side.Name, side), (town.Name, middle.Ahead * way), (mouth.Main.Name, middle.Ahead * -way)];
        return new($"signpost {region.Record.Id} {mouth.Main.Id} {mouth.MainAt:0}", [Build(true, true), Build(true, false), Build(false, false)], [70, 70, 220], Shadow: true)
        {
            LushLevels = 1, Words = new(() => [.. from arm in arms.Index() from face in (int[])[-1, 1] select Name(arm.Item.Name, Vector3.Normalize(arm.Item.Way with { Y = 0 }), first - arm.Index * apart, face)]),
        };

        Mesh Build(bool isNear, bool isWritten)
        {
            var mesh = new MeshBuilder();
            mesh.Tube(new(0, -.4f, 0), new(0, 3.15f, 0), .08f, .07f, isNear ? 8 : 4, green);
            if (isNear) mesh.Puff(new(0, 3.25f, 0), new(.14f), white, white * .7f, 0, 1);
            for (int i = 0; i < arms.Length; i++) Arm(mesh, arms[i].Name, Vector3.Normalize(arms[i].Way with { Y = 0 }), first - i * apart, isNear, isWritten);
            return mesh.ToMesh();
        }
    }

    /// Of an arm: from where to where it is written on, and how thick it is.
    const float from = .05f, to = 1.75f, thick = .03f;

    /// What one reads on one face of an arm, and where.
    static Vector3 Middle(Vector3 way, float y, int face) => way * ((from + to) / 2 + .04f) + Vector3.UnitY * y + Aside(way) * (face * (thick + .01f));
    static Vector3 Aside(Vector3 way) => new(-way.Z, 0, way.X);
    static Plate Name(string name, Vector3 way, float y, int face) => Writing.Name(name, Middle(way, y, face), Aside(way) * face, Letters.Fit(name, tall, wide), green);
    /// Of its letters, and of their line.
    const float tall = .17f, wide = to - from - .12f;

    /// A board that ends in a point; both of its faces can be read.
    static void Arm(MeshBuilder mesh, string name, Vector3 way, float y, bool isNear, bool isWritten)
    {
        const float tip = .25f, half = .17f, rim = .035f;
        Vector3 aside = Aside(way), up = Vector3.UnitY;
        foreach (int face in (ReadOnlySpan<int>)[-1, 1])
        {
            Board(half, to + tip, thick, isNear ? green : Forge.Blurred(green, white));
            if (!isNear) continue;
            Board(half - rim, to + tip - rim * 1.6f, thick + .004f, white);
            if (isWritten) Letters.Write(mesh, name, Middle(way, y, face), aside * face, tall, green, wide, 0);

            void Board(float half, float end, float out1, Vector3 colour)
            {
                Vector3 P(float along, float high) => way * along + up * (y + high) + aside * (face * out1);
                mesh.Face(aside * face, colour, P(from, -half), P(to, -half), P(end, 0), P(to, half), P(from, half));
            }
        }
    }

    static Mesh Bed(bool isNear)
    {
        const int stones = 13;
        var mesh = new MeshBuilder { Unevenness = .05f };
        mesh.Puff(new(0, -.05f, 0), new(broad, .3f, broad), Hex(0x6E8A48), Hex(0x4A5A34), .05f, 1);
        for (int i = 0; i < stones; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / stones);
            var (at, size, colour) = (new Vector3(sin * broad, .08f, cos * broad), new Vector3(.3f, .2f, .26f), stone * (.9f + .2f * Noise.Dice(i, 3, 7)));
            if (isNear) mesh.Blob(at, size, colour, stone * .7f, .14f, i);
            else mesh.Puff(at, size, colour, stone * .7f, 0, i, faces: 9);
        }
        for (int i = 0; i < looks.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / looks.Length);
            Action<MeshBuilder, Vector3, float, uint, uint> grow = isNear ? Posies.Grow : Posies.GrowFar;
            grow(mesh, new Vector3(sin * .72f, .34f, cos * .72f), .44f, looks[i].One, looks[i].Other);
        }
        return mesh.ToMesh();
    }

    /// The same stones and flowers in three bands, or they would come out of the ground before one's eyes.
    static Mesh FarBed()
    {
        Vector3 leaves = Hex(0x7E9A4C);
        int around = 2 * looks.Length;
        var mesh = new MeshBuilder();
        mesh.Rows([Ring(broad + .28f, -.05f, k => Stone(k) * .85f), Ring(broad - .1f, .24f, Stone)]);
        mesh.Rows([Ring(broad - .1f, .16f, _ => leaves * .85f), Ring(.86f, .5f, Flowers, .1f), Ring(.3f, .54f, Flowers, .1f)]);
        return mesh.ToMesh();

        Vector3 Stone(int k) => stone * (k % 2 == 0 ? .98f : .86f);

        // every second one lies between two posies
        Vector3 Flowers(int k) => Vector3.Lerp(leaves, Vector3.Lerp(Hex(looks[k / 2].One), Hex(looks[k / 2].Other), .2f), k % 2 == 0 ? .9f : .3f);

        (Vector3, Vector3)[] Ring(float far, float high, Func<int, Vector3> colour, float waves = 0) => [.. Enumerable.Range(0, around + 1).Select(k =>
        {
            var (sin, cos) = MathF.SinCos(k * MathF.Tau / around);
            return (new Vector3(sin * far, high + (k % 2 == 0 ? waves : -waves), cos * far), colour(k % around));
        })];
    }
}
