using System.Threading.Tasks;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// The land around the mapped country, so that the map has no end.
public sealed class MapSurroundings(MapView map) : Drawn
{
    /// Starts to paint it in the background, unless it is stored.
    public static Task<Picture> Ground => MapGround.Country;

    protected override void Draw(Pen pen)
    {
        if (map.IsFilled || Ground is not { IsCompletedSuccessfully: true, Result: var whole }) return;
        var ground = map.IsTurning ? whole.Half : whole; // small maps show a corner of it, for which the whole one would take 16 MB of each drive
        float pixel = map.MetresBelow = MapGround.CountryMetresPerPixel * whole.Width / ground.Width;
        var middle = map.Under(new Vector2(Place.Width, Place.Height) / 2) / pixel;
        pen.Window(ground, new(0, 0, Place.Width, Place.Height), new(ground.Width / 2f + middle.X, ground.Height / 2f - middle.Y), map.Zoom * pixel, map.Turn);
    }
}
