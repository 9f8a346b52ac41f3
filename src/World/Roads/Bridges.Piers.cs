namespace Roadmirth.World;

/// What a deck stands on: piers, and arches where they are tall.
static partial class Bridges
{
    /// Metres from which one sees single stones of an arch. Weak computers do with broad ones.
    const float seen = 320;

    static void Piers(Pieces pieces, Curve curve, Section section, Func<double, double> halfAt, GroundShape ground, bool isTimber, Func<Vector3, bool>? isInTheWay = null, Vector3? colour = null, Func<Vector3, bool>? hangs = null)
    {
        var (mesh, cut, coat) = (pieces.Mesh(.05f), pieces.Mesh(.02f), colour ?? stone);
        if (!isTimber) mesh.Fabric = Fabric.Masonry;
        double length = section.To - section.From;
        int spans = Math.Max(2, (int)Math.Round(length / (isTimber ? 13 : length > 200 ? 46 : 24)));
        double? last = null;
        for (int k = 0; k <= spans; k++)
        {
            var at = curve.At(section.From + length * Math.Clamp(k / (double)spans, .02, .98));
            if (isInTheWay?.Invoke(at.Position) == true) continue;
            double half = halfAt(at.S), foot = ground.Height(at.Position.X, at.Position.Z) - 1.5, top = at.Position.Y - .7;
            if (isTimber)
                foreach (double o in (ReadOnlySpan<double>)[-half, 0, half])
                    mesh.Tube(at.Beside(o * .9) with { Y = (float)foot } + at.Right * (float)(o * .28), at.Beside(o * .9, -.7), .24f, .2f, 6, timber);
            else
            {
                float thick = top - foot > 12 ? 1.1f : .6f;
                if (last is { } from && hangs?.Invoke(curve.At((from + at.S) / 2).Position) == false) Arch(mesh, cut, curve, from + thick, at.S - thick, halfAt, coat, ground);
                last = at.S;
                Shaft(mesh, at, coat, half, thick, foot, top);
                if (top - foot > 6) Footing(mesh, at, coat * .92f, half, thick, ground);
                if (top - foot > 2) pieces.Block(new(at.Position.X, (float)foot, at.Position.Z), new((float)half * 2, (float)(top - foot) - .5f, thick * 2), at.Heading);
            }
        }
        pieces.Add(Engine.Ground.Solid, mesh, 1800, shadow: true);
        if (!cut.IsEmpty && pieces.Add(Engine.Ground.Solid, [cut], [seen]) is { } chunk) chunk.LushLevels = 1;
    }

    /// Between two tall piers, high above whoever passes below.
    static void Arch(MeshBuilder mesh, MeshBuilder cut, Curve curve, double from, double to, Func<double, double> halfAt, Vector3 coat, GroundShape ground)
    {
        const int steps = 14, stones = 37;
        const double widest = 100, deck = .7, crown = 1.1, headroom = 7, least = 4;
        double Top(double s) => curve.Height(s) - deck;
        var middle = curve.At((from + to) / 2).Position;
        double ceiling = Math.Min(Top(from), Top(to)) - crown, rise = Math.Min((to - from) * .42, ceiling - ground.Height(middle.X, middle.Z) - headroom);
        if (rise < least || to - from > widest) return;
        for (int i = 0; i < steps; i++)
        {
            // equal turns round the arch: short steps where it is steep
            var (a, b) = (On(i, steps), On(i + 1, steps));
            mesh.Face(-Vector3.UnitY + a.At.Ahead * (i < steps / 2 ? 1 : -1), coat * .72f, P(a, -1, a.Y), P(b, -1, b.Y), P(b, 1, b.Y), P(a, 1, a.Y));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) mesh.Face(a.At.Right * side, coat * .94f, P(a, side, a.Y), P(b, side, b.Y), P(b, side, Top(b.At.S)), P(a, side, Top(a.At.S)));
        }
        mesh.Fabric = Fabric.None;
        Ring(mesh, steps, .90f, 1.24f, .12);
        mesh.Fabric = Fabric.Masonry;
        Ring(cut, stones, 1.08f, 1.28f, .18);

        // long and short stones by turns
        void Ring(MeshBuilder mesh, int count, float dark, float pale, double out1)
        {
            const double wide = 1.3;
            for (int i = 0; i < count; i++)
            {
                var (a, b) = (On(i, count), On(i + 1, count));
                bool isLong = i % 2 == 0;
                double high = count == steps ? wide : isLong ? wide * 1.5 : wide * 1.2, below = count == steps ? 0 : .15;
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                    mesh.Face(a.At.Right * side, coat * (isLong ? pale : dark), P(a, side, a.Y - below, out1), P(b, side, b.Y - below, out1), P(b, side, Math.Min(b.Y + high, Top(b.At.S)), out1), P(a, side, Math.Min(a.Y + high, Top(a.At.S)), out1));
            }
        }

        (Station At, double Y) On(int i, int steps)
        {
            var (sin, cos) = Math.SinCos(Math.PI * i / steps);
            return (curve.At((from + to) / 2 - cos * (to - from) / 2), ceiling - rise * (1 - sin));
        }
        Vector3 P((Station At, double Y) on, int side, double y, double beyond = 0) => on.At.Beside(side * (halfAt(on.At.S) * .9 + beyond)) with { Y = (float)y };
    }

    static void Shaft(MeshBuilder mesh, Station at, Vector3 coat, double half, double thick, double foot, double top)
    {
        Vector3 P(double x, double along, double y) => (at.Beside(x) + at.Ahead * (float)along) with { Y = (float)y };
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Face(at.Ahead * s, coat, P(-half, s * thick, foot), P(half, s * thick, foot), P(half * .9, s * thick, top), P(-half * .9, s * thick, top));
            mesh.Face(at.Right * s, coat * .8f, P(s * half, -thick, foot), P(s * half, thick, foot), P(s * half * .9, thick, top), P(s * half * .9, -thick, top));
        }
        mesh.Face(Vector3.UnitY, coat * 1.1f, P(-half * .9, -thick, top), P(half * .9, -thick, top), P(half * .9, thick, top), P(-half * .9, thick, top));
    }

    /// Two broad steps, which show above the ground or the water however coarse that is.
    static void Footing(MeshBuilder mesh, Station at, Vector3 coat, double half, double thick, GroundShape ground)
    {
        double x = at.Position.X, z = at.Position.Z, stands = ground.FromWater(x, z) < 0 ? Math.Max(ground.WaterLevel(x, z), ground.Height(x, z)) : ground.Height(x, z);
        Shaft(mesh, at, coat, half * 1.1 + 1.5, thick + 1.5, stands - 5, stands + .7);
        Shaft(mesh, at, coat, half * 1.1 + .7, thick + .7, stands, stands + 1.9);
    }

    /// Where the deck hangs from a pylon, nothing stands below it.
    static bool IsHung(Layout region, Vector3 at) => region.Record.Landmarks.Any(mark => mark.Id == "Pylon" && Vector2.Distance(new(at.X, at.Z), new((float)mark.X, (float)mark.Z)) < 112);

    /// No pier stands on a road below.
    static bool IsOnRoad(Layout region, Road bridge, Vector3 at) =>
        region.Record.Roads.Any(road => road != bridge && !road.IsYard && region.Roads[road.Id].Nearest(at.X, at.Z) is var near && near.Distance < road.Width / 2 + bridge.Width / 2 + 2 && at.Y - region.Roads[road.Id].Height(near.S) > 3);
}
