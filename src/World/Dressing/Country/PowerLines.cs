namespace Roadmirth.World;

/// Wooden poles beside country roads, and the wires that hang between them.
sealed class PowerLines
{
    /// Beyond that far from a road there is none.
    public const float Reach = 16;
    const float apart = 44, away = 8.5f, branches = 4.5f;
    /// So near the sea wires lie in the ground: nothing hangs before the water.
    const float view = 200;
    /// A cliff's blocks stand so many metres before the ground that rises behind them.
    const float blocks = 7, cliff = 4;
    static readonly Vector3 wood = Hex(0x6E5038), wire = Hex(0x3A3839);
    /// How high a pole's arm begins. And up to how many metres weak computers draw more of it than lines: about as wide as a pixel, it would be thick and thin in turns.
    const float arm = 7.82f, lined = 70;
    /// How thick others draw it up to so many metres: more than half a pixel, or it would be gone.
    static readonly (float Thick, float Until)[] afar = [(.3f, 240), (.5f, 420)];
    static readonly Prop pole = MakePole();

    /// Where a pole stands, how it is turned, and which one its wires come from.
    sealed record Pole(Vector3 Foot, Vector3 Right, double Heading, Pole? Last);

    readonly List<Pole> poles = [];

    public PowerLines(Layout region, GroundShape ground, Clearings clearings)
    {
        Area[] seas = [.. region.Record.Terrain.Water.Where(static water => water.Kind == WaterKind.Sea).Select(static water => new Area(water.Area!))];
        int number = 0;
        foreach (var road in region.Record.Roads.Where(r => r.IsCountryRoad))
        {
            var curve = region.Roads[road.Id];
            int side = number++ % 2 == 0 ? -1 : 1;
            Pole? last = null;
            for (double s = 60; s < curve.Length - 60; s += apart)
            {
                var at = curve.At(s);
                double aside = region.WidthAt(road, s) / 2 + away;
                Vector3 foot = at.Beside(side * aside), behind = at.Beside(side * (aside + blocks));
                bool isFree = clearings.IsFree(foot.X, foot.Z, 3) && ground.FromPavement(foot.X, foot.Z) >= 3.5 && ground.FromWater(foot.X, foot.Z) >= 1 && ground.Height(behind.X, behind.Z) < ground.Height(foot.X, foot.Z) + cliff && seas.All(sea => sea.FromOutline(foot.X, foot.Z) > view)
                    && !region.Has(road, SectionKind.Tunnel, s, 40) && !region.Has(road, SectionKind.Bridge, s, 10);
                Pole? next = isFree ? new(foot with { Y = ground.Height(foot.X, foot.Z) }, at.Right, at.Heading, last) : null;
                if (next != null && last != null) poles.AddRange(last.Last == null ? [last, next] : [next]); // none stands without wires
                last = next;
            }
        }
    }

    /// Whether a tree's branches would reach into the wires.
    public bool IsNear(double x, double z)
    {
        var at = new Vector3((float)x, 0, (float)z);
        return poles.Exists(pole => PlaneMaths.DistanceToSegmentXZSquared(at, pole.Foot, (pole.Last ?? pole).Foot) < branches * branches);
    }

    public void Build(Pieces pieces)
    {
        foreach (var one in poles)
        {
            pieces.Put(pole, one.Foot, one.Heading);
            pieces.Block(one.Foot, new(.35f, 8, .35f), one.Heading);
            if (one.Last is not { } last) continue;
            foreach (float o in (ReadOnlySpan<float>)[-1, 0, 1])
            {
                var up = Vector3.UnitY * (o == 0 ? 8.8f : 8.2f);
                pieces.Wires.Add(new(last.Foot + last.Right * o + up, one.Foot + one.Right * o + up, .75f, wire));
            }
        }
    }

    static Prop MakePole()
    {
        var near = new MeshBuilder();
        near.Tube(new(0, -1, 0), new(0, 8.6f, 0), .16f, .11f, 6, wood);
        near.Box(new(0, arm + .075f, 0), new(2.3f, .15f, .13f), wood * .9f, true);
        foreach (float x in (ReadOnlySpan<float>)[-1, 0, 1]) near.Tube(new(x, x == 0 ? 8.5f : 7.95f, 0), new(x, x == 0 ? 8.8f : 8.2f, 0), .06f, .05f, 5, Hex(0xAFCBC4));
        var far = new MeshBuilder { LitAs = MeshBuilder.AsSeen };
        far.Tube(new(0, 0, 0), new(0, 8.6f, 0), .21f, .17f, 3, wood, false); // a thinner one's shadow would be a row of dots on weak computers
        far.Box(new(0, arm + .075f, 0), new(2.3f, .15f, .13f), wood * .9f);
        var whole = near.ToMesh();
        return new("pole", [whole, far.ToMesh(), .. afar.Select(static one => Afar(one.Thick)), whole, new([], [])], [90, 130, .. afar.Select(static one => one.Until), lined, afar[^1].Until], Shadow: true, Thin: true)
        {
            LushLevels = 2 + afar.Length, CastsUntil = 1, Beam = arm,
            Rails = [new(Vector3.Zero, Vector3.UnitY * 8.6f, 0, wood, .15f), new(new(-1.15f, arm + .075f, 0), new(1.15f, arm + .075f, 0), 0, wood * .9f, .1f)],
        };

        static Mesh Afar(float thick)
        {
            var mesh = new MeshBuilder { LitAs = MeshBuilder.AsSeen };
            mesh.Tube(new(0, 0, 0), new(0, 8.6f, 0), thick * .87f, thick * .73f, 3, wood, false);
            mesh.Box(new(0, arm + thick / 2, 0), new(2.3f, thick, thick * .87f), wood * .9f);
            return mesh.ToMesh();
        }
    }
}
