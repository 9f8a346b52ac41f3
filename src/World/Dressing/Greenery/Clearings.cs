/*
 * Keeps a grid of distances to the nearest obstacle, so that asking whether a spot is free costs
 * one lookup instead of a search. The constructor fills the grid with the largest distance, then
 * lets each kind of obstacle lower it through one of the Clear overloads. They only take minimums,
 * so their order does not matter and clearing the same ground twice does no harm. Nothing raises a
 * value again.
 */
namespace Roadmirth.World;

/// How far the nearest thing is that nothing may grow through: houses, yards, tunnels, bridges, landmarks.
sealed class Clearings
{
    /// <summary>
    /// Both the start value and the width of the border that each obstacle touches. No stored
    /// distance exceeds it, so IsFree can't tell margins of 12 or more apart.
    /// </summary>
    const float far = 12;
    readonly Lattice grid;
    readonly float[] away;

    public Clearings(Layout region, IGroundwork[] works)
    {
        grid = new(region.Reach, 3);
        away = new float[grid.Size];
        Array.Fill(away, far);
        foreach (var house in region.Record.Towns.SelectMany(town => town.Houses)) Clear(new(house.Area));
        foreach (var shop in ShopFronts.All(region).Keys) // people look at its windows
        {
            Vector3 middle = ShopFronts.Middle(shop), street = ShopFronts.Street(region, shop);
            // Nine overlapping circles, from t = 0 to .8, leave a free lane that stops short of
            // the street point.
            for (float t = 0; t < .85f; t += .1f) Clear(Vector3.Lerp(middle, street, t), 4);
        }
        foreach (var place in region.Places)
        {
            Clear(new(place.Yard));
            foreach (var building in place.Buildings) Clear(new(building.Area));
        }
        foreach (var work in works) Clear(work.Bounds, work.Away);
        foreach (var mark in region.Record.Landmarks) Clear(new Vector3((float)mark.X, 0, (float)mark.Z), Math.Max(mark.Clear, 7));
        foreach (var river in region.Record.Terrain.DryRivers ?? [])
            for (var (line, s) = (new Curve(river.Line, 0), 0d); s <= line.Length; s += 3) Clear(line.At(s).Position, river.Width / 2);
        foreach (var flat in region.Record.Terrain.Flats ?? []) Clear(flat.At, flat.Radius);
        foreach (var piece in region.Record.SetPieces) if (piece.IsWorked) Clear(piece.Ground);
        foreach (var spot in region.Record.PetSpots) Clear(new Vector3((float)spot.X, 0, (float)spot.Z), 2.6);
        // Circles of radius 3 at these four places join into a strip from 11 behind to 11 ahead.
        foreach (var spot in region.Record.SceneSpots)
            foreach (int ahead in (ReadOnlySpan<int>)[-8, -3, 3, 8]) Clear(new Pose(spot.X, spot.Z, spot.Y, spot.Heading).Beside(.5, ahead).At, 3);
        foreach (var toll in region.Record.Controls.Where(control => control.Kind == ControlKind.Toll))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Clear(new Pose(toll.X, toll.Z, toll.Y, toll.Heading).Beside(side * (Fixtures.TollHouse - 1), side * 9).At, 8);
        foreach (var road in region.Record.Roads) Clear(region.Roads[road.Id], road.Sections, road.Width / 2 + 1);
        foreach (var rail in region.Record.Rails.Splines) Clear(region.Rails[rail.Id], rail.Sections, 3);
    }

    public bool IsFree(double x, double z, double margin) => grid.Sample(away, x, z) > margin;

    void Clear(Area area) => Clear((area.MinX, area.MinZ, area.MaxX, area.MaxZ), (x, z) => area.Contains(x, z) ? 0 : area.FromOutline(x, z));

    /// <summary>
    /// Cells more than 12 outside the bounds are skipped, as they could not fall below the start
    /// value. The bounds must therefore enclose all places where distanceFrom gives 0.
    /// </summary>
    void Clear((double MinX, double MinZ, double MaxX, double MaxZ) bounds, Func<double, double, double> distanceFrom)
    {
        var (rows, columns) = (grid.Span(bounds.MinZ - far, bounds.MaxZ + far), grid.Span(bounds.MinX - far, bounds.MaxX + far));
        for (int j = rows.From; j <= rows.To; j++)
            for (int i = columns.From; i <= columns.To; i++)
            {
                double distance = distanceFrom(grid.At(i), grid.At(j));
                ref float here = ref away[j * grid.Count + i];
                here = Math.Min(here, (float)distance);
            }
    }

    /// <summary>
    /// Height is ignored. Inside the circle the distance is 0, outside it counts from the rim.
    /// </summary>
    public void Clear(Vector3 middle, double radius)
    {
        var (rows, columns) = (grid.Span(middle.Z - radius - far, middle.Z + radius + far), grid.Span(middle.X - radius - far, middle.X + radius + far));
        for (int j = rows.From; j <= rows.To; j++)
            for (int i = columns.From; i <= columns.To; i++)
            {
                double dx = grid.At(i) - middle.X, dz = grid.At(j) - middle.Z;
                ref float here = ref away[j * grid.Count + i];
                here = Math.Min(here, (float)Math.Max(0, Math.Sqrt(dx * dx + dz * dz) - radius));
            }
    }

    /// What is under a bridge, and what a tunnel's mouth needs.
    void Clear(Curve curve, Section[] sections, double half)
    {
        // Bridges are cleared over their whole length and 9 beyond, tunnels only within 9 of each
        // mouth, so plants may stand above the middle. For a tunnel from 100 to 200 the circles
        // sit at 91, 96, 101, 106, 196, 201 and 206.
        foreach (var section in sections.Where(section => section.Kind is SectionKind.Bridge or SectionKind.Tunnel))
            for (double s = section.From - 9; s <= section.To + 9; s += 5)
                if (section.Kind == SectionKind.Bridge || s < section.From + 9 || s > section.To - 9) Clear(curve.At(s).Position, half + (section.Kind == SectionKind.Tunnel ? 5 : 1));
    }
}
