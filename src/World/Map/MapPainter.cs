using SkiaSharp;

namespace Roadmirth.World;

/// Paints a piece of the land: the ground, then everything that stands on it, from the north to the south. What stands is larger
/// than it is, so that one sees it. Plain maps are seen from straight above.
sealed class MapPainter
{
    const float beside = 420; // metres from which things still reach into the picture
    const float finest = 6; // metres that a river needs
    const float trees = 21, waves = 190, mountains = 310;

    readonly record struct Thing(Vector2 At, Action Draw);

    readonly MapLand land;
    readonly Vector2 corner, metres;
    readonly SKCanvas canvas;
    readonly MapShapes shapes;

    MapPainter(MapLand land, Vector2 corner, Vector2 metres, SKCanvas canvas, MapShapes shapes) =>
        (this.land, this.corner, this.metres, this.canvas, this.shapes) = (land, corner, metres, canvas, shapes);

    public static SKImage Paint(MapLand land, Vector2 corner, Vector2 metres, float metresPerPixel, bool isPlain = false)
    {
        var (width, height) = ((int)(metres.X / metresPerPixel), (int)(metres.Y / metresPerPixel));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var relief = new MapRelief(land, corner, metres, Math.Min(2 * metresPerPixel, finest));
        using (var ground = relief.Paint(corner, width, height, metresPerPixel)) surface.Canvas.DrawImage(ground, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
        surface.Canvas.Scale(1 / metresPerPixel); // from here on in metres, from the upper left corner
        using var shapes = new MapShapes(surface.Canvas);
        new MapPainter(land, corner, metres, surface.Canvas, shapes).PaintThings(isPlain);
        return surface.Snapshot();
    }

    SKPoint On(Vector2 at) => new(at.X - corner.X, corner.Y + metres.Y - at.Y);

    void PaintThings(bool isPlain)
    {
        foreach (var part in land.Parts) foreach (var (area, colour) in part.Roofs) shapes.Roof([.. area.Select(p => On(part.Middle + new Vector2((float)p.X, (float)p.Z)))], colour);
        foreach (var thing in isPlain ? Trees(isPlain) : Waves().Concat(Mountains().Concat(Trees(isPlain)).OrderByDescending(static thing => thing.At.Y)).Concat(Landmarks()))
        {
            canvas.Save();
            canvas.Translate(On(thing.At).X, On(thing.At).Y);
            thing.Draw();
            canvas.Restore();
        }
    }

    /// One place in each square of a grid over the whole picture.
    IEnumerable<(Vector2 At, int I, int J)> Scattered(float apart, int seed)
    {
        for (int j = (int)Math.Floor((corner.Y - beside) / apart); j * apart < corner.Y + metres.Y + beside; j++)
            for (int i = (int)Math.Floor((corner.X - beside) / apart); i * apart < corner.X + metres.X + beside; i++)
                yield return (new((i + Noise.Dice(i, j, seed) - .5f) * apart, (j + Noise.Dice(i, j, seed + 1) - .5f) * apart), i, j);
    }

    IEnumerable<Thing> Waves()
    {
        foreach (var (at, i, j) in Scattered(waves, 81))
            if (Noise.Dice(i, j, 83) < .5f && IsOpenWater(at, 70)) yield return new(at, () => shapes.Wave(16 + 14 * Noise.Dice(i, j, 84)));
    }

    bool IsOpenWater(Vector2 at, float around) => land.IsWater(at) && Around(at, around).All(land.IsWater);
    static Vector2[] Around(Vector2 at, float far) => [at + new Vector2(far, 0), at - new Vector2(far, 0), at + new Vector2(0, far), at - new Vector2(0, far)];

    IEnumerable<Thing> Trees(bool isPlain)
    {
        foreach (var (at, i, j) in Scattered(trees, 61))
        {
            if (land.Of(at, Noise.Dice(i, j, 65)).Tree(at, Noise.Dice(i, j, 63), Noise.Dice(i, j, 64)) is not { } tree) continue;
            yield return new(at, () => shapes.Tree(tree, 10 + 5 * Noise.Dice(i, j, 66), .62f + .36f * Noise.Layers(at.X / 190, at.Y / 190, 2, 67), isPlain));
        }
    }

    /// Where no road comes they stand in ranges: the farther away, the higher.
    IEnumerable<Thing> Mountains()
    {
        foreach (var (at, i, j) in Scattered(mountains, 91))
        {
            var part = land.Of(at);
            var side = part.Side(at);
            float Dice(int of) => Noise.Dice(i, j, of);
            float wild = part.Wild(at), range = Smooth(.44, .68, Noise.Layers(at.X / 1500, at.Y / 1100, 2, 92) + .12 * (Dice(94) - .5));
            if (wild <= .02f || range <= .05f || side is Skyline.Plains or Skyline.Sea || side != Skyline.Mountains && Dice(97) < .4f) continue;
            float wide = (170 + 420 * wild * (.3f + .7f * range)) * (.85f + .3f * Dice(93)), tall = wide * (.62f + .25f * Dice(96)), lean = .16f * (Dice(95) - .5f);
            if (land.IsWater(at) || Around(at, wide * .6f).Any(land.IsWater)) continue;
            var look = part.Region.Ground;
            yield return new(at, () =>
            {
                if (side == Skyline.Mesas) shapes.Mesa(wide, tall * (.45f + .5f * Dice(98)), lean, Hex(look.Rock));
                else if (side == Skyline.Hills) shapes.Hill(wide, tall * .55f, Hex(look.Lush) * new Vector3(.72f, .82f, .64f), (i + j & 1) == 0 ? "linden" : "spruce");
                else shapes.Mountain(wide, tall, lean, Hex(0x8D8B90), Hex(look.Deep) * new Vector3(.70f, .92f, .64f), wild > .3f);
            });
        }
    }

    IEnumerable<Thing> Landmarks() => land.Parts.SelectMany(static part => MapEmblem.In(part.Region).Select(one => (At: part.Middle + one.At, one.Emblem)))
        .OrderByDescending(static one => one.At.Y).Select(one => new Thing(one.At, () => shapes.Emblem(one.Emblem)));
}
