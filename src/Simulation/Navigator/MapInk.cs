namespace Roadmirth.Simulation;

/// What a map is drawn with. The veil lies over the painted ground, so that roads stand out. Onward is the way that comes
/// after the next target.
public sealed record MapInk(Color Water, Color Veil, Color Rim, Color Road, Color RouteRim, Color Route, Color Onward, Color Truck)
{
    public static readonly MapInk
        Dark = new(new(0x2A3A34), new(0x181A1E, .26f), new(0x14171A, .8f), new(0xCFC6B6), new(0x1D1B15), Look.Road, new(0xB8965A), Look.Cream),
        /// Readable in the sun, without blinding him.
        Bright = new(new(0x5FB4CE), new(0xFFEFC8, .20f), new(0x5A4A34, .85f), new(0xFFFDF4), new(0x7A3606), new(0xFFA516), new(0xE8C888), new(0xE8402C)),
        /// Land in moonlight; the route glows.
        Night = new(new(0x10384E), new(0x1E5A84, .50f), new(0x0A2232, .9f), new(0xD2E4E8), new(0x5C2C06), new(0xFFB13A), new(0xA8875A), new(0xFFF0D0));
}
