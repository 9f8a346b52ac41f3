namespace Roadmirth.World;

/// Small flags on lines across a town's street, over the tallest truck; at night between them hang lamps.
sealed class StreetFlags(Layout region, Mouth[] mouths)
{
    const float drop = .5f;
    static readonly Prop flag = new("street flag", [Flag()], [160], Shadow: false, Thin: true);
    static readonly uint[] colours = [0xD8473A, 0xF2D060, 0x3F8F8C, 0xF1ECE0];

    /// Corners of flat roofs that are high enough to hold a line.
    readonly Vector3[] roofs = [.. region.Record.Towns.SelectMany(static town => town.Houses).Where(house => region.Record.Ground.IsDesert && house.Height > 6.5)
        .SelectMany(static house => house.Area.Select(corner => corner.At with { Y = (float)(house.Y + house.Height) }))];

    static Mesh Flag()
    {
        var mesh = new MeshBuilder { Unevenness = 0, Share = 1 };
        foreach (int face in (ReadOnlySpan<int>)[-1, 1]) mesh.Face(Vector3.UnitZ * face, Vector3.One, new(-.22f, drop, 0), new(.22f, drop, 0), default);
        return mesh.ToMesh();
    }

    public void Hang(Pieces pieces, Road road, double from, double to)
    {
        const double ends = 40, next = 52; // metres
        for (double s = from + ends; s < to - ends; s += next)
            if (Streets.IsOpen(region, mouths, road, s, 1, 9) && Streets.IsOpen(region, mouths, road, s, -1, 9)) Line(pieces, road, region.Roads[road.Id].At(s));
    }

    void Line(Pieces pieces, Road road, Station at)
    {
        const float apart = 1.15f, sag = .7f;
        var poles = pieces.Mesh();
        Vector3 a = End(poles, road, at, -1), b = End(poles, road, at, 1);
        pieces.Add(Engine.Ground.Solid, poles, 220, shadow: false);
        pieces.Wires.Add(new(a, b, sag, Hex(0x4A4748)));
        int count = (int)(Vector3.Distance(a, b) / apart);
        for (int i = 0; i < count; i++)
        {
            float t = (i + .5f) / count;
            var p = Vector3.Lerp(a, b, t) - Vector3.UnitY * (4 * sag * t * (1 - t));
            pieces.Put(flag, p - Vector3.UnitY * drop, at.Heading, tint: Hex(colours[i % colours.Length])); // each by itself: those right before an eye give way
            if (i % 2 == 0) pieces.Halos.Add(new(p, .42f, .42f, new(1, .78f, .42f), .9f, true) { Lamp = LampGroup.Wall });
        }
    }

    /// At the next roof, for a pole stands in the view of the shops; where there is none, on a pole.
    Vector3 End(MeshBuilder poles, Road road, Station at, int side)
    {
        const float high = 7.2f, near = 14;
        var top = at.Beside(side * (road.Width / 2 + 3.6), high);
        var roof = roofs.DefaultIfEmpty(new(float.MaxValue)).MinBy(corner => PlaneMaths.XZDistance(corner, top));
        if (PlaneMaths.XZDistance(roof, top) < near) return roof;
        poles.Tube(top - Vector3.UnitY * (high + .5f), top + Vector3.UnitY * .2f, .06f, .05f, 5, region.Record.Ground.IsDesert ? Streets.Timber : Streets.Iron);
        return top;
    }
}
