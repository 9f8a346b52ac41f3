namespace Roadmirth.World;

/// A bed between lanes: grass inside a flat kerb, with low flowers along its middle. Wheels may roll over all of it.
/// A wide one is full of them, but only on strong computers. Plain: what weak ones show, if not the same.
sealed class LaneBed(Pieces pieces, Layout region, GroundCover cover, MeshBuilder mesh, MeshBuilder? plain = null, bool isWide = false)
{
    const double kerb = .24, soft = .55, step = 2.2, fine = .8, apart = 1.4, room = .12, narrowest = .1, drift = 7;
    const float size = .9f;
    /// Metres above the asphalt.
    const double rim = .03, turf = .06;

    /// A young one. Weak computers see it as they see others from afar.
    public static readonly Prop Cypress = Trees.Get("cypress").Shapes[0] with { LushLevels = 3, Until = [12, 54, 120, 320] };

    static readonly Prop[] dry = Lush(Plants.Agave, Plants.LowBroom, Plants.LowSage), green = Lush(Plants.LowBox, Plants.Oleander, Plants.Oleander);

    readonly Prop[] flowers = region.Record.Ground.IsDesert ? [Plants.Agave] : [Plants.LowLavender, Plants.LowLavender, Plants.LowBox];
    readonly Prop[] rows = Rows(region);

    static Prop[] Lush(params ReadOnlySpan<Prop> props) => [.. props.ToArray().Select(static prop => prop with { IsLush = true })];

    /// What strong computers show in beds, row by row.
    public static Prop[] Rows(Layout region) => region.Record.Ground.IsDesert ? dry : green;

    /// Whether somebody may have planted it between lanes.
    public static bool MayHold(Prop prop) => prop == Plants.Oleander || prop == Plants.LowLavender || prop == Plants.LowBox || prop == Plants.Agave || prop == Plants.YoungCactus || prop == Cypress;

    /// `at` gives a place by the way along the bed, aside and up; `middle` and `half` tell how far aside it lies there, and half its width.
    /// It ends early where it has none left.
    public void Lay(Func<double, double, double, Vector3> at, double from, double to, Func<double, double> middle, Func<double, double> half)
    {
        while (to > from && half(to) < narrowest) to -= .5;
        int steps = (int)Math.Ceiling((to - from) / (isWide ? fine : step));
        if (steps < 1) return;
        double Way(int i) => from + (to - from) * i / steps;
        Vector3 Outer(int i, int side) => at(Way(i), middle(Way(i)) + side * half(Way(i)), rim);
        Vector3 Inner(int i, int side, double wide = kerb) => at(Way(i), middle(Way(i)) + side * Math.Max(0, half(Way(i)) - wide), turf);
        for (int i = 0; i < steps; i++)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Roadside.Kerb(mesh, Outer(i, side), Outer(i + 1, side), Inner(i + 1, side), Inner(i, side));
        mesh.Road([.. Enumerable.Range(0, steps + 1).Select(i => ((Vector3, Vector3, Vector2)[])[Grass(Inner(i, -1)), Grass(Inner(i, 1))])], RoadWear.Verge);
        plain?.Road([.. Enumerable.Range(0, steps + 1).Select(i => ((Vector3, Vector3, Vector2)[])[Rim(i, -1), Grass(Inner(i, -1, soft)), Grass(Inner(i, 1, soft)), Rim(i, 1)])], RoadWear.Verge);
        if (isWide) Fill(at, from, to, middle, half);
        else for (int i = 0; from + apart * (i + .5) is var t && t < to; i++)
            if (half(t) > room + kerb) pieces.Put(flowers[(int)(t / drift) % flowers.Length], at(t, middle(t), turf), i * 77, size * (float)Math.Min(1, half(t)));

        // thinner than a pixel from some way off, a kerb would break into dashes: there the grass pales towards its edge
        (Vector3, Vector3, Vector2) Rim(int i, int side)
        {
            var place = Outer(i, side);
            return (place, Strokes.Faint(cover.Colour(place, Vector3.UnitY), Roadside.Stone, .7), default);
        }

        (Vector3, Vector3, Vector2) Grass(Vector3 place) => (place, cover.Colour(place, Vector3.UnitY), default);
    }

    /// Row by row from its middle, each of its own kind.
    void Fill(Func<double, double, double, Vector3> at, double from, double to, Func<double, double> middle, Func<double, double> half)
    {
        const double apart = 1.1, rim = .55;
        double centre = (from + to) / 2;
        for (double t = centre - Math.Floor((centre - from) / apart) * apart; t < to; t += apart)
            for (double aside = rim - half(t); aside <= half(t) - rim; aside += apart)
                pieces.Put(rows[(int)((half(t) - Math.Abs(aside)) / apart) % rows.Length], at(t, middle(t) + aside, turf), 77 * (t + aside), size);
    }
}
