namespace Roadmirth.World;

/// The asphalt itself: strips with worn wheel tracks, and mouths where roads meet.
static class RoadSurface
{
    public const double PartLength = 120;
    static readonly Vector3 asphalt = Hex(0x5C5C60), dust = Hex(0x7F766A), dirt = Hex(0x9C8464);
    /// Two wheel tracks a lane, as shares of half the width.
    static readonly double[] fineColumns = [-1, -.86, -.58, -.36, -.16, 0, .16, .36, .58, .86, 1], farColumns = [-1, 0, 1];

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths)
    {
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard))
            foreach (var stretch in Open(region, road, mouths))
                foreach (var part in Parts(stretch))
                    pieces.Add(Engine.Ground.Road, [Strip(pieces, region, road, part, fineColumns, 1), Strip(pieces, region, road, part, farColumns, 3)],
                        [120, float.MaxValue], driven: Driven(road));
        foreach (var mouth in mouths)
        {
            var mesh = pieces.Mesh();
            var rows = new List<(Vector3, Vector3)[]>();
            for (int i = 0; i <= 12; i++)
            {
                double t = mouth.MainHalf - .04 + (mouth.Radius + .04) * Math.Pow(i / 12.0, 1.4), half = mouth.HalfWidth(t);
                rows.Add([.. ((double[])[-1, -.6, -.2, .2, .6, 1]).Select(c =>
                    (mouth.Point(t, c * half), Shade(mouth.Side, mouth.SideAt + mouth.Way * t, c * half, half)))]);
            }
            mesh.Rows(rows);
            pieces.Add(Engine.Ground.Road, mesh, float.MaxValue, driven: Driven(mouth.Side));
        }
    }

    static Tag Driven(Road road) => road.IsDirt ? Surfaces.DirtRoad : Surfaces.Road;

    static MeshBuilder Strip(Pieces pieces, Layout region, Road road, double[] part, double[] columns, int every)
    {
        var (mesh, curve) = (pieces.Mesh(), region.Roads[road.Id]);
        var rows = new List<(Vector3, Vector3)[]>();
        for (int i = 0; i < part.Length; i++)
        {
            if (i % every != 0 && i != part.Length - 1) continue;
            var at = curve.At(part[i]);
            double half = region.WidthAt(road, part[i]) / 2;
            rows.Add([.. columns.Select(c => (at.Beside(c * half), Shade(road, part[i], c * half, half)))]);
        }
        mesh.Rows(rows);
        return mesh;
    }

    /// The stretches between mouths: a side road begins where the corners of its mouth end.
    public static IEnumerable<double[]> Open(Layout region, Road road, Mouth[] mouths)
    {
        var part = new List<double>();
        foreach (double s in Edges.Stations(region, road, mouths))
        {
            if (mouths.Any(m => m.Side == road && Math.Abs(s - m.SideAt) < m.End - .01))
            {
                if (part.Count > 1) yield return [.. part];
                part.Clear();
            }
            else part.Add(s);
        }
        if (part.Count > 1) yield return [.. part];
    }

    public static IEnumerable<double[]> Parts(double[] stations)
    {
        for (int first = 0; first + 1 < stations.Length;)
        {
            int last = first + 1;
            while (last + 1 < stations.Length && stations[last] - stations[first] < PartLength) last++;
            yield return stations[first..(last + 1)];
            first = last;
        }
    }

    static Vector3 Shade(Road road, double s, double offset, double half)
    {
        if (road.IsDirt) return dirt;
        int load = (int)Math.Floor(s / 74); // asphalt comes in loads; each has its own grey
        float old = road.Kind switch { "fast" => .97f, "street" => 1.04f, _ => 1.10f };
        var c = asphalt * old * (.94f + .11f * Noise.Dice(load, road.Id.Length, 5));
        double lane = Math.Abs(offset) / 3.75, track = Math.Min(Math.Abs(lane - .27), Math.Abs(lane - .73));
        c *= 1 - (.07f + .05f * Noise.At(s / 31, offset, 6)) * Smooth(.16, .02, track);
        return Mix(c, dust, Smooth(.9, 1.0, Math.Abs(offset) / half) * .75);
    }
}
