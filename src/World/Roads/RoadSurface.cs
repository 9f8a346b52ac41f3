namespace Roadmirth.World;

/// The asphalt itself: strips, and mouths where roads meet. Its corners know their place on RoadWear's picture.
static class RoadSurface
{
    public const double PartLength = 120;
    public static readonly Vector3 Asphalt = Hex(0x666361);
    static readonly Vector3 dirt = Hex(0x9C8464), deck = Hex(0x5A5C61), lamplit = new(1.0f, .86f, .62f);
    /// Metres on a road of usual width: its rims and lanes, and places between them for the light of lamps.
    static readonly double[] fineColumns = [-5, -3.7, -1.9, 0, 1.9, 3.7, 5], farColumns = [-5, -3.7, 0, 3.7, 5];
    /// Mouths bend across, too.
    static readonly double[] mouthColumns = [-5, -3.7, -2.75, -1.9, -1, 0, 1, 1.9, 2.75, 3.7, 5];

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths)
    {
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard))
            foreach (var stretch in Open(region, road, mouths))
                foreach (var part in Parts(stretch))
                    pieces.Add(Engine.Ground.Road, [Strip(pieces, region, road, mouths, part, fineColumns, 1), Strip(pieces, region, road, mouths, part, farColumns, 3)],
                        [120, float.MaxValue], driven: Driven(road));
        foreach (var mouth in mouths)
        {
            var mesh = pieces.Mesh();
            var rows = new List<(Vector3, Vector3, Vector2)[]>();
            Row(mouth.MainHalf - .7, -.08); // where the main road bends or widens, wheels would find a gap beside it
            for (int i = 0; i <= 12; i++) Row(mouth.MainHalf - .04 + (mouth.Radius + .04) * Math.Pow(i / 12.0, 1.4));
            mesh.Road(rows, mouth.Side.IsDirt ? 0 : RoadWear.Asphalt);
            pieces.Add(Engine.Ground.Road, mesh, float.MaxValue, driven: Driven(mouth.Side));

            void Row(double t, double lift = 0)
            {
                double half = mouth.HalfWidth(t), s = mouth.SideAt + mouth.Way * t;
                rows.Add([.. mouthColumns.Select(c => (mouth.Point(t, RoadWear.Offset(c, half), lift), Shade(mouth.Side, s), RoadWear.Place(c, s, mouth.SideAt - 40)))]);
            }
        }
    }

    static Tag Driven(Road road) => road.IsDirt ? Surfaces.DirtRoad : Surfaces.Road;

    static MeshBuilder Strip(Pieces pieces, Layout region, Road road, Mouth[] mouths, double[] part, double[] columns, int every)
    {
        var (mesh, curve) = (pieces.Mesh(), region.Roads[road.Id]);
        var rows = new List<(Vector3, Vector3, Vector2)[]>();
        for (int i = 0; i < part.Length; i++)
        {
            if (i % every != 0 && i != part.Length - 1) continue;
            var at = curve.At(part[i]);
            double half = region.WidthAt(road, part[i]) / 2;
            double s = part[i];
            bool isBuilt = region.Has(road, SectionKind.Bridge, s) || region.Has(road, SectionKind.Tunnel, s) || region.PavementAt(road, s) != null, isFirmLeft = isBuilt || Opens(-1), isFirmRight = isBuilt || Opens(1);
            bool Opens(int side) => Array.Exists(mouths, m => m.Opens(road, s, side, .1));
            // where no soil lies beside it, no rim crumbles: the lane's own asphalt goes on, mirrored
            double Worn(double c) => Math.Abs(c) > 3.7 && (c < 0 ? isFirmLeft : isFirmRight) ? Math.Sign(c) * (7.4 - Math.Abs(c)) : c;
            // dirt gathers along kerbs
            rows.Add([.. columns.Select(c => (at.Beside(RoadWear.Offset(c, half)), Shade(road, s) * (isBuilt && Math.Abs(c) > 4 ? .80f : 1) * (region.Has(road, SectionKind.Tunnel, s) ? lamplit : Vector3.One), RoadWear.Place(Worn(c), s, part[0])))]);
        }
        mesh.Road(rows, road.IsDirt ? 0 : RoadWear.Asphalt);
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

    public static Vector3 Shade(Road road, double s)
    {
        if (road.IsDirt) return road.IsYard ? YardSlab.Earth : dirt;
        if (Array.Exists(road.Sections, q => q.Kind == SectionKind.Bridge && s >= q.From && s <= q.To)) return deck;
        int load = (int)Math.Floor(s / 74); // asphalt comes in loads; each has its own grey
        float old = road.Kind switch { RoadKind.Fast => .88f, RoadKind.Street => .95f, _ => .99f };
        return Asphalt * old * (.94f + .11f * Noise.Dice(load, road.Id.Length, 5));
    }
}
