namespace Roadmirth.World;

/// A bed between lanes: grass inside a flat kerb, with low flowers along its middle. Wheels may roll over all of it.
sealed class LaneBed(Pieces pieces, Layout region, GroundCover cover, MeshBuilder mesh)
{
    const double kerb = .24, step = 2.2, apart = 1.4, room = .12, narrowest = .1;
    const float size = .9f;
    /// Metres above the asphalt.
    const double rim = .03, turf = .06;

    /// A young one. Weak computers see it as they see others from afar.
    public static readonly Prop Cypress = Trees.Get("cypress").Shapes[0] with { LushLevels = 2, Until = [54, 120, 320] };

    readonly Prop[] flowers = region.Record.Ground.IsDesert ? [Plants.Agave] : [Plants.Oleander, Plants.Oleander, Plants.Jessamine];

    /// Whether somebody may have planted it between lanes.
    public static bool MayHold(Prop prop) => prop == Plants.Oleander || prop == Plants.Jessamine || prop == Plants.Agave || prop == Plants.YoungCactus || prop == Cypress;

    /// `at` gives a place by the way along the bed, aside and up; `middle` and `half` tell how far aside it lies there, and half its width.
    /// It ends early where it has none left.
    public void Lay(Func<double, double, double, Vector3> at, double from, double to, Func<double, double> middle, Func<double, double> half)
    {
        while (to > from && half(to) < narrowest) to -= .5;
        int steps = (int)Math.Ceiling((to - from) / step);
        if (steps < 1) return;
        double Way(int i) => from + (to - from) * i / steps;
        Vector3 Outer(int i, int side) => at(Way(i), middle(Way(i)) + side * half(Way(i)), rim);
        Vector3 Inner(int i, int side) => at(Way(i), middle(Way(i)) + side * Math.Max(0, half(Way(i)) - kerb), turf);
        for (int i = 0; i < steps; i++)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Roadside.Kerb(mesh, Outer(i, side), Outer(i + 1, side), Inner(i + 1, side), Inner(i, side));
        mesh.Road([.. Enumerable.Range(0, steps + 1).Select(i => ((Vector3, Vector3, Vector2)[])[Grass(Inner(i, -1)), Grass(Inner(i, 1))])], RoadWear.Verge);
        for (int i = 0; from + apart * (i + .5) is var t && t < to; i++)
            if (half(t) > room + kerb) pieces.Put(flowers[i % flowers.Length], at(t, middle(t), turf), i * 77, size * (float)Math.Min(1, half(t)));

        (Vector3, Vector3, Vector2) Grass(Vector3 place) => (place, cover.Colour(place, Vector3.UnitY), default);
    }
}
