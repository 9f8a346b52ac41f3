using System.Collections.Concurrent;
using Roadmirth.Models;
using SkiaSharp;

namespace Roadmirth.Game.Garage;

/// Trucks as they are photographed for the dealer's list.
public static class TruckPictures
{
    const float lens = 17, turned = 48, above = 9;
    static readonly ConcurrentDictionary<string, Picture?> known = [];

    /// As it is sold.
    public static Picture? Of(TruckData truck) => Get(truck.vehicle, static name => Exists(name) ? new Picture(FileOf(name)) : null);

    /// As he has painted it.
    public static Picture? OfHis(TruckData truck) => CustomizationRecords.PaintOf(truck) is { } paint
        ? Get($"{truck.vehicle} {paint.ToText()}", _ => Exists(truck.vehicle + white) && Exists(truck.vehicle + black) ? Mix(FileOf(truck.vehicle + white), FileOf(truck.vehicle + black), paint.AsVector()) : null) ?? Of(truck) : Of(truck);

    static Picture? Get(string name, Func<string, Picture?> make) => known.GetOrAdd(name, make);
    static string FileOf(string name) => Content.File($"pictures/trucks/{name}.png");
    static bool Exists(string name) => File.Exists(FileOf(name));

    // ---- Painted ----

    /// It was photographed in both: every other paint lies between them.
    const string white = "-white", black = "-black";

    static Picture? Mix(string light, string dark, Vector3 paint)
    {
        using SKBitmap? bright = SKBitmap.Decode(light), dim = SKBitmap.Decode(dark);
        if (bright == null || dim == null || bright.Info.Size != dim.Info.Size) return null;
        using var mixed = new SKBitmap(bright.Info.WithAlphaType(SKAlphaType.Unpremul));
        for (int y = 0; y < mixed.Height; y++)
            for (int x = 0; x < mixed.Width; x++)
            {
                var (a, b) = (dim.GetPixel(x, y), bright.GetPixel(x, y));
                mixed.SetPixel(x, y, new(Between(a.Red, b.Red, paint.X), Between(a.Green, b.Green, paint.Y), Between(a.Blue, b.Blue, paint.Z), b.Alpha));
            }
        return new(SKImage.FromBitmap(mixed));
    }

    /// As light adds up, not as screens show it.
    static byte Between(byte dark, byte bright, float share)
    {
        const float screen = 2.2f;
        float from = MathF.Pow(dark / 255f, screen), to = MathF.Pow(bright / 255f, screen);
        return (byte)(MathF.Pow(float.Lerp(from, to, MathF.Pow(share, screen)), 1 / screen) * 255 + .5f);
    }

    // ---- Photographed ----

    [Showcase("truck-picture")]
    public static Dictionary<string, Action<GameHost>> All => TruckCatalogue.All.SelectMany(static truck => new (string Name, Vector3? Paint)[] { ("", null), (white, Vector3.One), (black, Vector3.Zero) }
        .Select(look => (Name: truck.vehicle + look.Name, truck.vehicle, look.Paint))).ToDictionary(static one => one.Name, static one => (Action<GameHost>)(game => Show(game, one.vehicle, one.Paint)));

    static void Show(GameHost game, string vehicle, Vector3? paint)
    {
        var model = Fleet.Get(vehicle);
        var view = new ModelView(model) { IsCarried = true };
        game.Add(new Thing(vehicle, view));
        if (paint is { } colour) view[Slot.Paint] = view[Slot.Paint] with { Colour = colour };
        var middle = (model.Min + model.Max) / 2;
        var way = Vector3.Normalize(new(MathF.Cos(turned * MathF.PI / 180), MathF.Sin(above * MathF.PI / 180), MathF.Sin(turned * MathF.PI / 180)));
        float far = (model.Max - model.Min).Length() / 2 / MathF.Tan(lens * MathF.PI / 360) * 1.02f;
        game.Add(new Thing("Eye", new Camera { FieldOfView = lens, Far = 400 }) { Position = middle + way * far, Rotation = Turns.Looking(-way) });
    }
}
