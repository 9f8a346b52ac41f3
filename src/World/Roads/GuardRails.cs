namespace Roadmirth.World;

/// Guard rails where the ground falls away, and white posts everywhere else.
sealed class GuardRails
{
    const float least = 2.3f, far = 420, near = 90;
    static readonly Vector3 steel = Hex(0xB9BDBD), dark = Hex(0x8D8F8E);
    static readonly Prop post = MakePost();
    /// As if a lamp shone at them: in the night their reflectors would float over the grass.
    const float gleams = .4f;

    readonly Pieces pieces;
    readonly GroundShape ground;

    GuardRails(Pieces pieces, GroundShape ground) => (this.pieces, this.ground) = (pieces, ground);

    public static void Build(Pieces pieces, List<EdgeRun> runs, GroundShape ground)
    {
        var rails = new GuardRails(pieces, ground);
        foreach (var run in runs.Where(r => r.Kind == EdgeKind.Verge && r.Corner == null))
        {
            rails.Along(run.Points, MeetsBridge(run.From), MeetsBridge(run.To));

            bool MeetsBridge(double s) => run.Road.Sections.Any(q => q.Kind == SectionKind.Bridge && Math.Min(Math.Abs(q.From - s), Math.Abs(q.To - s)) < .1);
        }
    }

    /// A parapet takes over from the rail at its first pillar.
    void Along(EdgePoint[] points, bool fromBridge, bool toBridge)
    {
        var drops = Array.ConvertAll(points, p => p.Position.Y - Math.Min(Height(p, 9), Height(p, 14) + 1.2f) > least);
        var rail = (bool[])drops.Clone();
        for (int i = 0; i < rail.Length; i++) // no gap shorter than 24 m
            rail[i] = drops[i] || drops[Math.Max(0, i - 3)..i].Contains(true) && drops[i..Math.Min(drops.Length, i + 4)].Contains(true);
        int last = -99;
        for (int i = 0; i < rail.Length; i++)
        {
            int end = i;
            while (end + 1 < rail.Length && rail[end] && rail[end + 1]) end++;
            if (end - i >= 4) // no rail shorter than 16 m
            {
                Rail(pieces, points[i..(end + 1)], fromBridge && i == 0, toBridge && end == rail.Length - 1);
                last = i = end;
                continue;
            }
            double bend = Math.Abs(Curve.TurnBetween(Heading(points[Math.Max(0, i - 2)]), Heading(points[Math.Min(rail.Length - 1, i + 2)])));
            if (i - last < (bend > 6 ? 5 : 10)) continue;
            last = i;
            pieces.PutLoose(post, points[i].Beyond(.8, -.05), Heading(points[i]), lamp: gleams);
        }
    }

    float Height(EdgePoint p, double away)
    {
        var q = p.Beyond(away);
        return ground.Height(q.X, q.Z);
    }

    static double Heading(EdgePoint p) => Math.Atan2(p.Out.X, p.Out.Z) * 180 / Math.PI;

    /// Two folds of steel on posts; both ends dive into the ground, and lead away from the road whoever scrapes along.
    internal static void Rail(Pieces pieces, EdgePoint[] points, bool fromBridge = false, bool toBridge = false)
    {
        const double inner = .65, flare = .9;
        const double behind = .4; // metres: whoever climbs the bank holds his bumper higher than a rail, and would come to rest across it
        const float leans = 32;  // degrees towards him, or he would climb that, too
        if (fromBridge) points[0] = Before(points[0], points[1]);
        if (toBridge) points[^1] = Before(points[^1], points[^2]);
        for (int first = 0; first + 1 < points.Length; first += 24)
        {
            var (fine, coarse) = (pieces.Mesh(), pieces.Mesh());
            for (int i = first; i < Math.Min(first + 24, points.Length - 1); i++)
            {
                var (p, q) = (points[i], points[i + 1]);
                double a = Dive(i), b = Dive(i + 1);
                Fold(fine, p, q, a, b, .84, .72, .62, .68);
                Fold(fine, p, q, a, b, .72, .60, .68, .62);
                Fold(fine, p, q, a, b, .60, .48, .62, .68);
                Fold(coarse, p, q, a, b, .84, .48, .64, .64);
                if (a < .3) fine.Box(p.Beyond(.76, .30), new(.10f, .86f, .10f), dark);
                Vector3 from = p.Beyond(a > 0 ? flare : inner, -.3), to = q.Beyond(b > 0 ? flare : inner, -.3), way = to - from;
                float along = way.Length() + .05f, heading = (float)(Math.Atan2(way.X, way.Z) * 180 / Math.PI);
                pieces.Block((from + to) / 2, new(.16f, 1.5f, along), heading);
                pieces.Stoppers.Add(new((p.Beyond(behind, -.5) + q.Beyond(behind, -.5)) / 2, new(.3f, 3.4f, along), heading) { Lean = Vector3.Dot(Vector3.Cross(Vector3.UnitY, way), p.Out) > 0 ? -leans : leans });
            }
            pieces.Add(Engine.Ground.Solid, [fine, coarse], [near, far]); // its shadow would be a ragged band along the lane
        }
        double Dive(int i) => i == 0 && !fromBridge || i == points.Length - 1 && !toBridge ? .9 : 0;

        static EdgePoint Before(EdgePoint bridge, EdgePoint next) =>
            bridge with { Position = Vector3.Lerp(bridge.Position, next.Position, Math.Min(Bridges.Overlap / Vector3.Distance(bridge.Position, next.Position), .9f)) };
    }

    static void Fold(MeshBuilder mesh, EdgePoint p, EdgePoint q, double a, double b, double top, double bottom, double outTop, double outBottom)
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Face(p.Out * side, side < 0 ? steel : dark, p.Beyond(outTop, top - a), q.Beyond(outTop, top - b), q.Beyond(outBottom, bottom - b), p.Beyond(outBottom, bottom - a));
    }

    /// From afar, and for its shadow, it is a little wider: as thin as it is, it would come and go.
    static Prop MakePost()
    {
        Vector3 white = Hex(0xF1EEE6), red = Hex(0xD0432F);
        var (near, far) = (new MeshBuilder(), new MeshBuilder());
        near.Box(new(0, .45f, 0), new(.11f, 1.1f, .11f), white);
        near.Box(new(0, .82f, 0), new(.12f, .17f, .12f), red);
        near.Box(new(0, 1.01f, 0), new(.115f, .04f, .115f), Hex(0x3A3A3E));
        near.Shine = 1; // its reflector
        near.Box(new(0, .82f, 0), new(.125f, .08f, .125f), Hex(0xC08438));
        far.Box(new(0, .45f, 0), new(.15f, 1.1f, .15f), white);
        far.Box(new(0, .82f, 0), new(.155f, .24f, .155f), red);
        far.Shine = 1;
        far.Box(new(0, .82f, 0), new(.16f, .14f, .16f), Hex(0xFFB04A));
        return new("delineator", [near.ToMesh(), far.ToMesh()], [30, 110], Shadow: true, Thin: true);
    }
}
