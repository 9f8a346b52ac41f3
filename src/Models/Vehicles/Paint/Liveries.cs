using SkiaSharp;

using static Roadmirth.Models.Scenes;

namespace Roadmirth.Models;

/// The companies on the road, and what they paint on their trailers: a picture that goes on over the side and the rear.
public static class Liveries
{
    /// Words: in the sky of the side; second ones smaller below. Ink: of both. Frame: rails and door frame.
    sealed record Scheme(string Words, string More, uint Ink, uint Second, uint Frame, uint Roof, Wall Wall, Action<Poster> Art);

    static readonly Dictionary<string, Scheme> all = new()
    {
        ["roadmirth"] = new("Roadmirth", "over the hills", 0xFBEFD8, 0xF6C48A, 0x2C2F45, 0x837F8B, Wall.Smooth, Dusk),
        ["northfield-sawmill"] = new("Northfield", "Sawmill", 0xF7EFD9, 0xE7C27A, 0x233B30, 0x74806F, Wall.Curtain, Wood),
        ["northfield-market"] = new("Northfield", "Market", 0xFFF4DC, 0xF4C542, 0x21492F, 0x7F8B76, Wall.Ribbed, Orchard),
        ["saltmere-cold"] = new("Saltmere", "Cold Store", 0xF4F8F6, 0x9FDDE3, 0x17445A, 0x93A3AA, Wall.Smooth, Ice),
        ["goldacre"] = new("Goldacre", "Cereal Works", 0x6A2E1C, 0x8C4A22, 0x7A3820, 0x9C8C6C, Wall.Ribbed, Harvest),
        ["millfield"] = new("Millfield", "fresh every morning", 0xFBF3E0, 0xF6D488, 0x2F5A6E, 0x8A9890, Wall.Smooth, Meadows),
        ["kettlerock"] = new("Kettlerock", "Supply", 0xFFF1D6, 0xF9C77E, 0x5B2A26, 0x9A7F70, Wall.Curtain, Canyon),
        ["gullhaven"] = new("Gullhaven", "by sea and road", 0xFFF6E4, 0xF2B35E, 0x1E3F58, 0x8796A0, Wall.Ribbed, Coast),
    };

    public static IReadOnlyCollection<string> Names => all.Keys;

    static readonly System.Collections.Concurrent.ConcurrentDictionary<(string, Wrap), Lazy<Ui.Picture>> painted = new();

    static readonly Dictionary<string, Wrap> wraps = new() { ["box"] = Boxes.Wrap, ["reefer"] = Boxes.Wrap };

    /// For a model that wears any.
    public static Ui.Picture Get(string name, string model) => Get(name, wraps[model]);

    /// Painted when somebody first asks for it, on whatever thread asks.
    public static Ui.Picture Get(string name, Wrap wrap) => painted.GetOrAdd((name, wrap), _ => new(() => Paint(all[name], wrap))).Value;

    static Ui.Picture Paint(Scheme scheme, Wrap wrap)
    {
        var bitmap = new SKBitmap(new SKImageInfo(wrap.Size.Width, wrap.Size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        On(canvas, wrap.Side, wrap.Length, wrap.High, on =>
        {
            scheme.Art(on);
            float size = on.Text(scheme.Words, on.Wide * .06f, on.High * .46f, on.High * .46f, on.Wide * .58f, scheme.Ink, isCentred: false);
            on.Text(scheme.More, on.Wide * .06f + size * .05f, on.High * .46f + size * .48f, size * .40f, on.Wide * .5f, scheme.Second, isCentred: false, weight: 700);
            Bodywork.Side(on, scheme.Wall, scheme.Frame);
        });
        On(canvas, wrap.Back, wrap.Wide, wrap.Top - wrap.Sill, on =>
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create(on.Wide, wrap.High));
            var doors = new Poster(canvas, on.Wide, wrap.High);
            scheme.Art(doors);
            float size = doors.Text(scheme.Words, doors.Wide / 2, doors.High * .285f, .46f, doors.Wide * .80f, scheme.Ink);
            doors.Text(scheme.More, doors.Wide / 2, doors.High * .285f + size * .66f, size * .54f, doors.Wide * .7f, scheme.Second, weight: 700);
            canvas.Restore();
            Bodywork.Back(on, wrap.High, scheme.Frame);
        });
        On(canvas, wrap.Roof, wrap.Length, wrap.Wide, on => Bodywork.Roof(on, scheme.Roof));
        canvas.Flush();
        return new(bitmap, Welding.File);
    }

    static void On(SKCanvas canvas, SKRect part, float wide, float high, Action<Poster> paint)
    {
        canvas.Save();
        canvas.ClipRect(part);
        canvas.Translate(part.Left, part.Top);
        canvas.Scale(part.Width / wide, part.Height / high);
        paint(new(canvas, wide, high));
        canvas.Restore();
    }
}
