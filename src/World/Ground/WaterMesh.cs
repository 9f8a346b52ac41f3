namespace Roadmirth.World;

/// Lakes and the sea are flat, rivers fall with their line. All reach under their banks; the ground draws the shore.
static class WaterMesh
{
    const double underBank = 7, finest = 15, widest = 480, surf = 30, shallow = 90, mirrors = 150;
    /// So little red that nobody takes it for surf; a share of it tells a lake's middle from the open sea.
    const float still = .22f, inland = .3f;

    /// A river's middle line. Where it leaves a lake it starts at the lake's level and falls to its own within 30 m.
    public static Curve River(Layout region, Water water)
    {
        var points = region.BeyondLine(water.Line!).ToList();
        foreach (var lake in region.Record.Terrain.Water.Where(w => w.Area != null && w.Kind == WaterKind.Lake))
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
            if (water.Area != null) Flat(pieces, new(region.Beyond(water.Area)), (float)water.Y, region.Reach, water.Kind == WaterKind.Sea);
            else Flowing(pieces, River(region, water), water.Width / 2 + 4, flats);
    }

    /// Lamps on the shores of lakes and seas, and fires that are seen from afar.
    public static IEnumerable<Puff> Mirrored(Layout region, List<Puff> halos)
    {
        const float fire = 5, near = 60, far = 900;
        var waters = region.Record.Terrain.Water.Where(water => water.Area != null).Select(water => new Area(region.Beyond(water.Area!))).ToArray();
        return halos.Where(halo => Array.Exists(waters, water => water.Within(halo.Position.X, halo.Position.Z, halo.Width < fire ? near : far)));
    }

    /// Squares, small at the rim. A lake's red says how near its bank is; the sea's green how near a beach is, a half where it begins, and its blue how shallow it is.
    static void Flat(Pieces pieces, Area area, float level, double reach, bool hasSurf)
    {
        for (double z = -reach; z < reach; z += widest)
            for (double x = -reach; x < reach; x += widest)
            {
                var mesh = new MeshBuilder();
                Square(mesh, x, z, widest);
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
                (Vector3, Vector3) Corner(double dx, double dz) => (P(dx, dz), hasSurf ? Sea(x + dx, z + dz, size) : Vector3.UnitX * (still * Bank(x + dx, z + dz)));
                mesh.Rows([[Corner(0, 0), Corner(size, 0)], [Corner(0, size), Corner(size, size)]]);
                return;
            }
            for (int k = 0; k < 4; k++) Square(mesh, x + k % 2 * half, z + k / 2 * half, half);
        }

        Vector3 Sea(double x, double z, double size)
        {
            double off = (area.Contains(x, z) ? 1 : -1) * area.FromOutline(x, z);
            float beach = size > finest ? 0 : (float)Math.Clamp(.5 - off / surf, 0, 1);
            return new(beach, beach, (float)Math.Clamp(1 - off / shallow, 0, 1));
        }

        float Bank(double x, double z) => float.Lerp(inland, 1, (float)Math.Clamp(1 - area.FromOutline(x, z) / mirrors, 0, 1));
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
