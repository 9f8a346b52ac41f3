namespace Roadmirth.World;

/// Rubber where everybody brakes and turns, oil where everybody waits. Their rims have the road's own colour, so that they have no edge.
sealed class TyreMarks(Pieces pieces, Layout region)
{
    /// Middle of the right-hand lane, and from there to its wheels.
    const double lane = 1.87, wheel = .9;
    /// Up to how far away they are seen at all, and where every third row of corners will do: metres.
    const float seen = 150, near = 50;
    const int coarse = 3;

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths)
    {
        var marks = new TyreMarks(pieces, region);
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard && !r.IsDirt))
            foreach (var stretch in RoadSurface.Open(region, road, mouths)) marks.BeforeBends(road, stretch[0], stretch[^1]);
        foreach (var mouth in mouths.Where(m => !m.Side.IsDirt))
        {
            marks.Turn(mouth);
            if (mouth.IsGate) continue;
            bool hasLights = mouth.Junction.Signals != null;
            marks.BeforeStop(mouth.Side, mouth.SideAt + mouth.Way * (mouth.End + (hasLights ? 7 : 0)), -mouth.Way);
            if (hasLights)
                foreach (int way in (ReadOnlySpan<int>)[-1, 1]) marks.BeforeStop(mouth.Main, mouth.MainAt - way * (mouth.Opening + 7), way);
        }
        foreach (var crossing in region.Record.Rails.Crossings)
            foreach (int way in (ReadOnlySpan<int>)[-1, 1]) marks.BeforeStop(region.RoadRecords[crossing.Road], crossing.At - way * (Crossing.Bars + 1.4), way);
    }

    /// Where a straight ends, and not again in the same bend.
    void BeforeBends(Road road, double from, double to)
    {
        const double near = 50, step = 5;
        var curve = region.Roads[road.Id];
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            double last = double.MinValue;
            for (double s = way > 0 ? from + near : to - near; s >= from + near && s <= to - near; s += way * step)
            {
                if (Math.Abs(Curve.TurnBetween(curve.At(s).Heading, curve.At(s + way * 20).Heading)) < 6) continue;
                bool isNext = Math.Abs(s - last) > 25;
                last = s;
                if (!isNext) continue;
                Add((mesh, every) => Brake(mesh, road, s, way, every));
            }
        }
    }

    void BeforeStop(Road road, double s, int way)
    {
        Add((mesh, every) =>
        {
            Brake(mesh, road, s - way * 2, way, every);
            Stain(mesh, road, s - way * 16, s, way * lane, .8, .86f, every);
        });
    }

    /// Lush: only strong computers draw it.
    void Add(Action<MeshBuilder, int> mark, bool isLush = false)
    {
        MeshBuilder fine = pieces.Mesh(), far = pieces.Mesh();
        mark(fine, 1);
        mark(far, coarse);
        if (pieces.Add(Engine.Ground.Repairs, [fine, far], [near, seen]) is { } chunk && isLush) chunk.LushLevels = 2;
    }

    /// Arcs round both corners, where the wheels of long trailers scrub.
    void Turn(Mouth mouth) => Add((mesh, every) =>
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            foreach (var (away, half, dark) in (ReadOnlySpan<(double, double, float)>)[(1.5, .26, .50f), (2.1, .16, .70f), (3.4, .28, .55f), (4.1, .17, .75f)])
            {
                EdgePoint[] arc = [.. mouth.Corner(side).Where(point => IsOut(point.Beyond(-away - half)))]; // the main road goes on under its own
                mesh.Road([.. Enumerable.Range(0, arc.Length).Where(i => i % every == 0 || i == arc.Length - 1).Select(i => (Point: arc[i], Dark: Here(i))).Select(one => ((Vector3, Vector3, Vector2)[])
                    [On(one.Point.Beyond(half - away), 1), On(one.Point.Beyond(half * .4 - away), one.Dark), On(one.Point.Beyond(-half * .4 - away), one.Dark), On(one.Point.Beyond(-half - away), 1)])], RoadWear.Asphalt);

                float Here(int i) => 1 - (1 - dark) * MathF.Sin(MathF.PI * i / (arc.Length - 1));
            }

        bool IsOut(Vector3 at) => mouth.Place(at.X, at.Z).T > mouth.MainHalf;

        (Vector3, Vector3, Vector2) On(Vector3 at, float shade)
        {
            var (t, offset) = mouth.Place(at.X, at.Z);
            double s = mouth.SideAt + mouth.Way * t;
            return (at with { Y = mouth.Point(t, offset, .009).Y }, RoadSurface.Shade(mouth.Side, s) * shade, RoadWear.Place(RoadWear.Column(offset, mouth.HalfWidth(t)), s, mouth.SideAt - 40));
        }
    }, mouth.IsGate);

    /// Some braked late, others early.
    void Brake(MeshBuilder mesh, Road road, double end, int way, int every)
    {
        for (int i = 0; i < 3; i++)
        {
            float Dice(int seed) => Noise.Dice(i, (int)end, seed);
            double stop = end - way * 14 * Dice(0), length = 7 + 14 * Dice(1), middle = way * lane + .7 * (Dice(2) - .5);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Stain(mesh, road, stop - way * length, stop, middle + side * wheel, .17, .84f + .04f * i, every, .015 + .003 * i);
        }
    }

    /// High: metres. Where marks cross, each lies on another, or they would flicker.
    void Stain(MeshBuilder mesh, Road road, double from, double to, double column, double half, float dark, int every, double high = .012)
    {
        // whole metres, which corners remember exactly: seams go on under it
        var rows = new List<(Vector3, Vector3, Vector2)[]>();
        int way = Math.Sign(to - from), steps = Math.Max(4, (int)Math.Abs(to - from));
        for (int i = 0; i <= steps; i++)
        {
            if (i % every > 0 && i < steps) continue;
            double t = i / (double)steps, s = Math.Round(from) + way * i, wide = region.WidthAt(road, s) / 2;
            float here = 1 - (1 - dark) * Smooth(0, .6, t) * Smooth(1, .85, t);
            var at = region.Roads[road.Id].At(s);
            rows.Add([.. ((double[])[-1, -.4, .4, 1]).Select(c => (Column: column + c * half, Shade: Math.Abs(c) < 1 ? here : 1)).Select(p =>
                (at.Beside(RoadWear.Offset(p.Column, wide), high), RoadSurface.Shade(road, s) * p.Shade, RoadWear.Place(p.Column, s, Math.Min(from, to))))]);
        }
        mesh.Road(rows, RoadWear.Asphalt);
    }
}
