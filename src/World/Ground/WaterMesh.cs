namespace Roadmirth.World;

/// Lakes and the sea are flat, rivers fall with their line. All reach under their banks; the ground draws the shore.
static class WaterMesh
{
    const double underBank = 7, finest = 15, widest = 120, surf = 30, mirrors = 150;
    /// So little red that nobody takes it for surf.
    const float still = .22f;

    /// A river's middle line. Where it leaves a lake it starts at the lake's level and falls to its own within 30 m.
    public static Curve River(Layout region, Water water)
    {
        var points = region.BeyondLine(water.Line!).ToList();
        foreach (var lake in region.Record.Terrain.Water.Where(w => w.Area != null && w.Kind == "lake"))
        {
            if (new Area(lake.Area!).FromOutline(points[0].X, points[0].Z) > 30) continue;
            points.Insert(1, points[0] with { X = points[0].X * .6 + points[1].X * .4, Z = points[0].Z * .6 + points[1].Z * .4 });
            points[0] = points[0] with { Y = lake.Y };
        }
        return new([.. points], 30, 4);
    }

    public static void Build(Pieces pieces, Layout region)
    {
        Area[] flats = [.. region.Record.Terrain.Water.Where(static water => water.Area != null).Select(water => new Area(region.Beyond(water.Area!)))];
        foreach (var water in region.Record.Terrain.Water)
            if (water.Area != null) Flat(pieces, new(region.Beyond(water.Area)), (float)water.Y, region.Reach, water.Kind == "sea");
            else Flowing(pieces, River(region, water), water.Width / 2 + 4, flats);
    }

    /// Lamps on the shores of lakes and seas, and fires that are seen from afar.
    public static IEnumerable<Puff> Mirrored(Layout region, List<Puff> halos)
    {
        const float fire = 5, near = 60, far = 900;
        var waters = region.Record.Terrain.Water.Where(water => water.Area != null).Select(water => new Area(region.Beyond(water.Area!))).ToArray();
        return halos.Where(halo => Array.Exists(waters, water => water.Within(halo.Position.X, halo.Position.Z, halo.Width < fire ? near : far)));
    }

    /// Squares, small at the rim: haze is found at corners, so even a calm sea needs some. The sea's colour says how near a beach is, a half where it begins;
    /// a lake's red alone how near its bank is, which it mirrors.
    static void Flat(Pieces pieces, Area area, float level, double reach, bool hasSurf)
    {
        for (double z = -reach; z < reach; z += widest * 4)
            for (double x = -reach; x < reach; x += widest * 4)
            {
                var mesh = new MeshBuilder();
                for (int k = 0; k < 16; k++) Square(mesh, x + k % 4 * widest, z + k / 4 * widest, widest);
                pieces.Add(Engine.Ground.Water, mesh, float.MaxValue);
            }

        void Square(MeshBuilder mesh, double x, double z, double size)
        {
            double half = size / 2, away = area.FromOutline(x + half, z + half);
            bool inside = area.Contains(x + half, z + half);
            if (!inside && away > half * 1.42 + underBank) return;
            if (!inside && size <= finest && away > underBank + 3) return;
            if (inside && away > half * 1.42 || size <= finest)
            {
                Vector3 P(double dx, double dz) => new((float)Math.Min(x + dx, reach), level, (float)Math.Min(z + dz, reach));
                (Vector3, Vector3) Corner(double dx, double dz) => (P(dx, dz), !hasSurf ? Vector3.UnitX * (still * Bank(x + dx, z + dz)) : size > finest ? Vector3.Zero : new(Beach(x + dx, z + dz)));
                mesh.Rows([[Corner(0, 0), Corner(size, 0)], [Corner(0, size), Corner(size, size)]]);
                return;
            }
            for (int k = 0; k < 4; k++) Square(mesh, x + k % 2 * half, z + k / 2 * half, half);
        }

        float Bank(double x, double z) => (float)Math.Clamp(1 - area.FromOutline(x, z) / mirrors, 0, 1);
        float Beach(double x, double z) => (float)Math.Clamp(.5 + (area.Contains(x, z) ? -1 : 1) * area.FromOutline(x, z) / surf, 0, 1);
    }

    /// Below the lakes and seas that it crosses: two surfaces in one place would flicker.
    static void Flowing(Pieces pieces, Curve line, double half, Area[] flats)
    {
        const float below = .4f;
        Vector3 Sunk(Vector3 at) => Array.Exists(flats, flat => flat.Contains(at.X, at.Z)) ? at - Vector3.UnitY * below : at;
        for (double start = 0; start < line.Length; start += 240)
        {
            var mesh = new MeshBuilder();
            var rows = new List<(Vector3, Vector3)[]>();
            double end = Math.Min(start + 240, line.Length);
            for (double s = start; ; s = Math.Min(s + 10, end))
            {
                var at = line.At(s);
                rows.Add([(Sunk(at.Beside(-half)), Vector3.Zero), (Sunk(at.Beside(0)), Vector3.Zero), (Sunk(at.Beside(half)), Vector3.Zero)]);
                if (s >= end) break;
            }
            mesh.Rows(rows);
            pieces.Add(Engine.Ground.Water, mesh, float.MaxValue);
        }
    }
}
