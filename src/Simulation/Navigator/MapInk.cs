namespace Roadmirth.Simulation;

/// What a map is drawn with. The veil lies over the painted ground, so that roads stand out. Onward is the way that comes
/// after the next target.
public sealed record MapInk(Color Water, Color Veil, Color Rim, Color Road, Color RouteRim, Color Route, Color Onward, Color Truck)
{
    public static readonly MapInk
        Dark = new(new(0x2A3A34), new(0x181A1E, .26f), new(0x14171A, .8f), new(0xCFC6B6), new(0x1D1B15), Look.Road, new(0xB8965A), Look.Cream),
        /// Readable in the sun, without blinding him.
        Bright = new(new(0x5FA6C4), new(0x7C9C66, .62f), new(0x3F5436), new(0xFFFFFF), new(0x5C3B0A), new(0xFFAE1C), new(0xD9B877), new(0xE8402C));
}
