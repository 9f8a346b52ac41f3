namespace Roadmirth.World;

/// Wooden poles beside country roads, and the wires that hang between them.
static class PowerLines
{
    const float apart = 44;
    static readonly Vector3 wood = Hex(0x6E5038), wire = Hex(0x3A3839);
    static readonly Prop pole = MakePole();

    public static void Build(Pieces pieces, Layout region, GroundShape ground, Clearings clearings)
    {
        int number = 0;
        foreach (var road in region.Record.Roads.Where(r => r.Kind is "fast" or "winding"))
        {
            var curve = region.Roads[road.Id];
            int side = number++ % 2 == 0 ? -1 : 1;
            (Vector3 Top, Vector3 Right)? last = null;
            for (double s = 60; s < curve.Length - 60; s += apart)
            {
                var at = curve.At(s);
                var foot = at.Beside(side * (region.WidthAt(road, s) / 2 + 8.5));
                if (!clearings.IsFree(foot.X, foot.Z, 3) || ground.FromPavement(foot.X, foot.Z) < 3.5 || ground.FromWater(foot.X, foot.Z) < 1 || region.Has(road, "tunnel", s, 40)
                    || region.Has(road, "bridge", s, 10)) { last = null; continue; }
                foot.Y = ground.Height(foot.X, foot.Z);
                pieces.Put(pole, foot, at.Heading);
                pieces.Block(foot, new(.35f, 8, .35f), at.Heading);
                var top = foot + Vector3.UnitY * 8.2f;
                if (last is { } before)
                    foreach (float o in (ReadOnlySpan<float>)[-1, 0, 1])
                        pieces.Wires.Add(new(before.Top + before.Right * o + Vector3.UnitY * (o == 0 ? .6f : 0), top + at.Right * o + Vector3.UnitY * (o == 0 ? .6f : 0), .75f, wire));
                last = (top, at.Right);
            }
        }
    }

    static Prop MakePole()
    {
        var near = new MeshBuilder();
        near.Tube(new(0, -1, 0), new(0, 8.6f, 0), .16f, .11f, 6, wood);
        near.Box(new(0, 7.9f, 0), new(2.3f, .15f, .13f), wood * .9f, true);
        foreach (float x in (ReadOnlySpan<float>)[-1, 0, 1]) near.Tube(new(x, x == 0 ? 8.5f : 7.95f, 0), new(x, x == 0 ? 8.8f : 8.2f, 0), .06f, .05f, 5, Hex(0xAFCBC4));
        var far = new MeshBuilder();
        far.Tube(new(0, 0, 0), new(0, 8.6f, 0), .16f, .11f, 3, wood, false);
        far.Box(new(0, 7.9f, 0), new(2.3f, .15f, .13f), wood * .9f);
        return new("pole", [near.ToMesh(), far.ToMesh()], [90, 420], Shadow: true, Thin: true);
    }
}
