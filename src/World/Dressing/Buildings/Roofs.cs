namespace Roadmirth.World;

/// Where no rain falls on the road: in tunnels, under the roofs of fuel stations and border posts.
static class Roofs
{
    const float step = 6, canopy = 5.5f, post = 5.2f;

    public static IEnumerable<Roof> All(Layout region)
    {
        foreach (var road in region.Record.Roads)
            foreach (var tunnel in road.Sections.Where(section => section.Kind == SectionKind.Tunnel))
                for (double s = tunnel.From; s < tunnel.To; s += step)
                {
                    var at = region.Roads[road.Id].At(s + step / 2);
                    yield return new(at.Position + Vector3.UnitY * 3, new((float)road.Width / 2 + 1.5f, 5, step * .6f), (float)at.Heading);
                }
        foreach (var place in region.Places)
            foreach (var building in place.Buildings.Where(building => building.Id == "Canopy")) yield return Canopy(place, building.Area);
        foreach (var border in region.Record.Borders.Where(border => border.Closed == null)) yield return Post(border.Road, border.StopBox.X, border.StopBox.Z, 9, 5);
        foreach (var control in region.Record.Controls.Where(control => control.Kind is ControlKind.Toll or ControlKind.Checkpost)) yield return Post(control.Road, control.X, control.Z, control.Kind == ControlKind.Toll ? 12 : 9, control.Kind == ControlKind.Toll ? 12 : 5);

        Roof Post(string road, double x, double z, float wide, float deep)
        {
            var at = region.Roads[road].At(region.Roads[road].Nearest(x, z).S);
            return new(at.Position + Vector3.UnitY * post / 2, new(wide, post / 2, deep), (float)at.Heading);
        }
    }

    /// Its corners go round.
    static Roof Canopy(Place place, Point[] area)
    {
        Vector3 At(int i) => area[i].At with { Y = (float)place.Y };
        var (along, across) = (At(1) - At(0), At(2) - At(1));
        return new((At(0) + At(2)) / 2 + Vector3.UnitY * canopy / 2, new(across.Length() / 2, canopy / 2, along.Length() / 2), MathF.Atan2(along.X, along.Z) * 180 / MathF.PI);
    }
}
