namespace Roadmirth.World;

/// Where people cross a town street: a zebra between two bands of setts, from kerb to kerb.
static class Crosswalks
{
    const double apart = 64, room = 10, step = 4; // metres

    public static IEnumerable<(Road Road, double At)> All(Layout region, Mouth[] mouths)
    {
        foreach (var pavement in region.Record.Towns.SelectMany(town => town.Pavements))
            for (var (s, road) = (pavement.From + apart / 2, region.RoadRecords[pavement.Road]); s < pavement.To - 16; s += step)
            {
                if (!Streets.IsOpen(region, mouths, road, s, -1, room) || !Streets.IsOpen(region, mouths, road, s, 1, room)) continue;
                yield return (road, s);
                s += apart;
            }
    }

    public static void Build(Pieces pieces, Layout region, (Road Road, double At)[] all)
    {
        const double half = 1.7, gap = .25, band = .9;
        foreach (var (road, middle) in all)
        {
            double edge = region.WidthAt(road, middle) / 2;
            Strokes.Across(pieces, (mesh, deep) =>
            {
                Strokes.Zebra(mesh, At, edge - .6, -half, half, deep);
                var colour = Strokes.Faint(RoadSurface.Asphalt, Markings.Sett, 1 / deep);
                foreach (int way in (ReadOnlySpan<int>)[-1, 1])
                {
                    double near = way * (half + gap), far = way * (half + gap + band * deep);
                    mesh.Face(Vector3.UnitY, colour, At(near, -edge), At(near, edge), At(far, edge), At(far, -edge));
                }
            });

            Vector3 At(double along, double aside) => region.Roads[road.Id].At(middle + along).Beside(aside, Strokes.Lift);
        }
    }
}
