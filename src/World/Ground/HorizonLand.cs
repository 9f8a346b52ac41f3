namespace Roadmirth.World;

/// The land beyond the built ground: it goes on from its rim and rises to what the region's record says of each side.
sealed class HorizonLand
{
    static readonly double[] away = [0, 14, 40, 90, 160, 250, 360, 490, 640, 810, 1000, 1240, 1520, 1860, 2280, 2800, 3500, 4300, 5300];
    const int around = 216, sectors = 12; // points along each ring, the same number for every ring
    const int shape = 7; // of a peak: with a broad shoulder on its right
    const double far = 5300;
    /// Up to where the far country shows each of its trees: on strong computers everywhere.
    const float near = 1000;
    /// Nobody looks at this land from higher up, and mirrored eyes not from deeper.
    const float high = 300;

    readonly GroundShape ground;
    readonly Skyline[] sides;
    readonly Point[] peaks;
    readonly float sea;
    readonly double half;

    HorizonLand(Layout region, GroundShape ground)
    {
        var horizon = region.Record.Horizon;
        (this.ground, half, sea) = (ground, region.Reach, (float)horizon.SeaLevel);
        peaks = horizon.Peaks ?? [];
        sides = [horizon.North, horizon.East, horizon.South, horizon.West];
    }

    public static void Build(Pieces pieces, Layout region, GroundShape ground) => new HorizonLand(region, ground).Build(pieces, region.Record.Ground);

    void Build(Pieces pieces, GroundLook look)
    {
        var points = new Vector3[away.Length, around];
        for (int r = 0; r < away.Length; r++) for (int k = 0; k < around; k++) points[r, k] = At(r, k);
        var paint = new HorizonPaint(look);
        var chain = new MountainChain(sides, half, paint);
        var country = look.IsDesert ? null : new FarCountry(points, paint);
        for (int sector = 0; sector < sectors; sector++)
        {
            MeshBuilder land = pieces.DarkMesh(), water = pieces.DarkMesh(), standing = pieces.DarkMesh(), plain = pieces.DarkMesh();
            for (int r = 0; r + 1 < away.Length; r++)
                for (int k = sector * around / sectors; k < (sector + 1) * around / sectors; k++)
                {
                    var (a, b, c, d) = (points[r, k], points[r, (k + 1) % around], points[r + 1, k], points[r + 1, (k + 1) % around]);
                    if (Math.Min(Math.Min(a.Y, b.Y), Math.Min(c.Y, d.Y)) < sea + 1)
                        water.Face(Vector3.UnitY, Vector3.Zero, a with { Y = sea }, b with { Y = sea }, d with { Y = sea }, c with { Y = sea });
                    if (Math.Max(Math.Max(a.Y, b.Y), Math.Max(c.Y, d.Y)) < sea - 3 || chain.Hides(a) && chain.Hides(b)) continue;
                    country?.Build(standing, plain, r, k);
                    bool turn = (r + k & 1) == 0;
                    Triangle((r, k), (r, k + 1), turn ? (r + 1, k + 1) : (r + 1, k));
                    Triangle(turn ? (r, k) : (r, k + 1), (r + 1, k + 1), (r + 1, k));
                }
            for (int k = sector * around / sectors; k < (sector + 1) * around / sectors; k++) Underpin(land, paint, points[0, k], points[0, (k + 1) % around]);
            foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[land, standing, plain]) mesh.DropBacks(new((float)-half, -high, (float)-half), new((float)half, high, (float)half));
            pieces.Add(Engine.Ground.Soil, land, float.MaxValue);
            pieces.Add(Engine.Ground.Water, water, float.MaxValue);
            pieces.Add(Engine.Ground.Solid, [standing, plain], [near, float.MaxValue]);

            void Triangle((int Ring, int Around) a, (int Ring, int Around) b, (int Ring, int Around) c)
            {
                var (p, q, r) = (Corner(a), Corner(b), Corner(c));
                land.Ground(p, q, r, paint.Colour((p.At + q.At + r.At) / 3, Vector3.Normalize(p.Normal + q.Normal + r.Normal)));
            }

            /// Hills are round.
            (Vector3 At, Vector3 Normal) Corner((int Ring, int Around) one)
            {
                Vector3 Point(int ring, int k) => points[Math.Clamp(ring, 0, away.Length - 1), (k + around) % around];
                var (ring, k) = one;
                return (Point(ring, k), Vector3.Normalize(Vector3.Cross(Point(ring + 1, k) - Point(ring - 1, k), Point(ring, k + 1) - Point(ring, k - 1))));
            }
        }
        // behind the hills, which hide their feet
        chain.Build(pieces);
        new Buttes(sides, half).Build(pieces);
        foreach (var peak in peaks) new Mountain(paint, peak.At.Plan(), (float)peak.Radius, (float)peak.Y, shape).Build(pieces, 1);
    }

    /// Where a cliff runs out over the rim, the land behind would hang in the air from its top to its foot.
    void Underpin(MeshBuilder land, HorizonPaint paint, Vector3 a, Vector3 b)
    {
        const int steps = 12;
        float low = float.MaxValue, gap = 0;
        for (int i = 0; i <= steps; i++)
        {
            var p = Vector3.Lerp(a, b, i / (float)steps);
            float y = ground.Height(p.X, p.Z);
            (low, gap) = (Math.Min(low, y), Math.Max(gap, p.Y - y));
        }
        if (gap < 3) return;
        Vector3 inwards = -Vector3.Normalize((a + b) with { Y = 0 });
        land.Face(inwards, paint.Colour((a + b) / 2, inwards), a, b, b with { Y = low }, a with { Y = low });
    }

    /// Square near the rim, a circle far away.
    Vector3 At(int ring, int k)
    {
        double t = k * 4.0 / around, along = (t % 1 * 2 - 1) * half;
        var (x, z) = (int)t switch { 0 => (along, half), 1 => (half, -along), 2 => (-along, -half), _ => (-half, along) };
        double angle = Math.Atan2(x, z), square = Math.Sqrt(x * x + z * z), out1 = away[ring], round = Math.Min(1, out1 / 1600);
        double radius = (square + out1) * (1 - round) + (half * 1.2 + out1) * round;
        if (ring > 5 && ring < away.Length - 1) // crests don't stand in rows
        {
            radius += (Noise.Dice(k, ring, 41) - .5) * .7 * (away[ring + 1] - away[ring]);
            angle += (Noise.Dice(k, ring, 42) - .5) * .7 * 2 * Math.PI / around;
        }
        var p = new Vector2((float)(Math.Sin(angle) * radius), (float)(Math.Cos(angle) * radius));
        float rim = ground.Height(x, z);
        if (ring == 0) return new((float)x, rim - .6f, (float)z);
        double y = Land(p, angle, out1);
        return new(p.X, (float)(rim + (y - rim) * Smooth(0, 520, out1)), p.Y);
    }

    /// Each side shades into the next at the corners.
    double Land(Vector2 p, double angle, double out1)
    {
        double quarter = (angle / (Math.PI / 2) + 4) % 4, turn = Smooth(.38, .62, quarter - Math.Floor(quarter));
        int side = (int)quarter;
        double y = Height(sides[side % 4], p, out1) * (1 - turn) + Height(sides[(side + 1) % 4], p, out1) * turn;
        foreach (var peak in peaks) y = Math.Max(y, Peak(peak, p));
        return out1 >= far ? y * .4 : y;
    }

    /// The foot of one that stands alone.
    static double Peak(Point peak, Vector2 p)
    {
        double near = 1 - Vector2.Distance(p, new((float)peak.X, (float)peak.Z)) / (peak.Radius * 1.6);
        return near > 0 ? 100 * Smooth(0, .6, near) : double.MinValue;
    }

    /// What lies so many metres out on a side of this kind.
    internal static double Height(Skyline kind, Vector2 p, double out1)
    {
        double x = p.X, z = p.Y;
        double foothills = 50 + 190 * Noise.Layers(x / 620 + 3, z / 620 + 8, 3, 6) * Smooth(60, 700, out1);
        double besideSunset = x > 0 ? 1 : Smooth(400, 1100, Math.Abs(z + 450)); // nothing hides the evening sun, hills frame it
        double Rolling(double wide, int seed) => Smooth(.30, .70, Noise.Layers(x / wide, z / wide, 2, seed));
        return kind switch
        {
            Skyline.Mountains => foothills,
            Skyline.Hills => 40 + 130 * Rolling(700, 6) * Smooth(60, 700, out1) + 330 * Rolling(1500, 12) * Smooth(700, 2800, out1),
            Skyline.Mesas => 45 + 26 * Noise.Layers(x / 300, z / 300, 3, 6),
            Skyline.Sea => -30 + 34 * Smooth(420, 0, out1),
            _ => 20 + (14 + 50 * besideSunset) * Rolling(600, 6) * Smooth(60, 600, out1) + 270 * besideSunset * Rolling(1300, 9) * Smooth(900, 2600, out1), // plains
        };
    }
}

/// Meadow, wood and rock on the land beyond, which lies below the snow: only mountains reach it.
sealed class HorizonPaint(GroundLook look)
{
    readonly Vector3 meadow = Mix(Hex(look.Lush), Hex(look.Dry), .35), wood = Hex(look.Deep) * .84f, rock = Hex(look.Rock) * new Vector3(.72f, .69f, .64f), pale = Hex(look.PaleRock) * new Vector3(.80f, .77f, .71f);
    public Vector3 Wood => wood;
    public Vector3 Rock => rock;
    public Vector3 Pale => pale;
    public bool HasSnow => look.SnowFrom > 0;

    static float Patch(float x, float z) => Noise.Layers(x / 260, z / 260, 3, 9);
    /// Seen from above, by the place on the plan.
    public static bool IsWooded(Vector2 place) => Patch(place.X, place.Y) > .46f;

    public Vector3 Colour(Vector3 p, Vector3 normal)
    {
        float patch = Patch(p.X, p.Z), streak = Noise.At(p.X / 60, p.Z / 60, 17);
        bool bare = look.IsDesert;
        var c = Mix(bare ? meadow : Sown(p), wood, Smooth(.40, .52, patch + .12 * Smooth(60, 160, p.Y)));
        float band = .5f + .5f * MathF.Sin(p.Y * .11f + patch * 3);
        var stone = Mix(rock, pale, bare ? band : .25 + .5 * streak);
        double steep = bare ? Smooth(.97, .86, normal.Y) : Smooth(.90, .78, normal.Y), timber = bare ? 0 : Smooth(390, 270, p.Y + 160 * patch);
        c = Mix(c, wood * .88f, steep * timber); // rock rises from woods
        c = Mix(c, stone, Math.Max(steep * (1 - timber), bare ? 0 : Smooth(330, 470, p.Y + 130 * patch)));
        return c * (1 + (Noise.Dice((int)p.X, (int)p.Z) - .5f) * .07f);
    }

    static readonly Vector3[] crops = [Hex(0xC8AE5C), Hex(0x7F9A4C), Hex(0x5F8048), Hex(0xA88F5A), Hex(0x92A852)];

    /// Fields, each in one colour.
    Vector3 Sown(Vector3 p)
    {
        double row = Math.Floor((p.X * .8 + p.Z * .6) / 190), plot = Math.Floor((p.Z * .8 - p.X * .6) / 130 + .4 * row);
        return Mix(meadow, crops[(int)(Noise.Dice((int)row, (int)plot, 44) * 4.99f)], .6 * Smooth(110, 60, p.Y));
    }
}
