/*
 * Paints a company's picture for a vehicle and keeps it for the next caller. Get finds the model's
 * Wrap, which says where side, rear and roof lie in the bitmap, and Paint fills these parts from
 * the company's Scheme. On gives each part a Poster measured in the vehicle's own units, so one
 * Art serves all shapes. Within a part the art comes first, then the words, then Bodywork's ribs,
 * doors and dust over both.
 */
using SkiaSharp;

using static Roadmirth.Models.LiveryArt;

namespace Roadmirth.Models;

/// The companies on the road, and what they paint on their trailers: a picture that goes on over the side and the rear.
public static class Liveries
{
    /// Words: in the sky of the side; second ones smaller below. Ink: of both. Body: doors' frame, rails, and what isn't painted with the picture.
    sealed record Scheme(string Words, string More, uint Ink, uint Second, uint Body, uint Roof, Wall Wall, Action<Poster> Art);

    /// <summary>
    /// The keys are the names that callers pass to Get and Colour; an unknown one throws. Art that
    /// takes colours is wrapped in a lambda, so that companies can share one drawing.
    /// </summary>
    static readonly Dictionary<string, Scheme> all = new()
    {
        ["roadmirth"] = new("Roadmirth", "over the hills", 0xFBEFD8, 0xF9D3A4, 0x2C2F45, 0x837F8B, Wall.Smooth, Dusk),
        ["northfield-sawmill"] = new("Northfield", "Sawmill", 0xF7EFD9, 0xF3D68E, 0x233B30, 0x74806F, Wall.Curtain, Wood),
        ["northfield-market"] = new("Northfield", "Market", 0xFFF4DC, 0xF4C542, 0x2A4A33, 0x7F8B76, Wall.Ribbed, Orchard),
        ["saltmere-cold"] = new("Saltmere", "Cold Store", 0xF4F8F6, 0xBFEAEC, 0x17445A, 0x93A3AA, Wall.Smooth, Ice),
        ["goldacre"] = new("Goldacre", "Cereal Works", 0x6A2E1C, 0x8C4A22, 0x7A3820, 0x9C8C6C, Wall.Ribbed, Harvest),
        ["millfield"] = new("Millfield", "fresh every morning", 0xFBF3E0, 0xFBE3A8, 0x2F5A6E, 0x8A9890, Wall.Smooth, Meadows),
        ["kettlerock"] = new("Kettlerock", "Supply", 0xFFF1D6, 0xFBD596, 0x5B2A26, 0x9A7F70, Wall.Curtain, Canyon),
        ["gullhaven"] = new("Gullhaven", "by sea and road", 0xFFF6E4, 0xF9CE92, 0x1E3F58, 0x8796A0, Wall.Ribbed, Coast),
        ["kettlerock-fuel"] = new("Kettlerock", "Refinery", 0x7A2A22, 0xFBE6C4, 0xB8452F, 0xEDEFF0, Wall.Tank, on => Swell(on, 0xB8452F, 0xF0A23C)),
        ["saltmere-fuel"] = new("Saltmere", "Marine Fuels", 0x17445A, 0xF4F8F6, 0x1F6F8C, 0xEDEFF0, Wall.Tank, on => Swell(on, 0x1F6F8C, 0x7CC7CF)),
        ["millfield-fuel"] = new("Millfield", "Heating Oil", 0x2F4A34, 0xFBF3E0, 0x4C7F5E, 0xEDEFF0, Wall.Tank, on => Swell(on, 0x4C7F5E, 0xF2BE35)),
        ["redgate-stone"] = new("Redgate", "Stone and Gravel", 0xFFF1D6, 0xF9C77E, 0x8C3A2C, 0x8C3A2C, Wall.Tub, on => Chevrons(on, 0x9C4030, 0xF0C890)),
        ["goldacre-grain"] = new("Goldacre", "Grain", 0x4A2A18, 0x6A3E1E, 0xC98A2E, 0xC98A2E, Wall.Tub, on => Chevrons(on, 0xD9A03A, 0xF8E6BC)),
        ["kettlerock-dam"] = new("Kettlerock", "Dam Works", 0xF4F3EA, 0xF2BE35, 0x35505E, 0x35505E, Wall.Tub, on => Chevrons(on, 0x3F6170, 0xF2BE35)),
    };

    /// <summary>
    /// A model that isn't listed here gets null instead of a picture. A new one needs a Wrap and an
    /// entry.
    /// </summary>
    static readonly Dictionary<string, Wrap> wraps = new()
    {
        ["box"] = Boxes.Wrap, ["reefer"] = Boxes.Wrap, ["tanker"] = Tanker.Wrap, ["dump"] = Dump.Wrap, ["rigid"] = Rigid.Wrap, ["coach"] = Buses.Wrap, ["van"] = Vans.Wrap,
        ["flatbed"] = Flatbed.Wrap, ["drop deck"] = DropDeck.Wrap, ["log carrier"] = LogCarrier.Wrap, ["car carrier"] = CarCarrier.Wrap,
    };

    public static IReadOnlyCollection<string> Names => all.Keys;

    /// For what its owner paints in one colour.
    public static Vector3 Colour(string name) => Palette.Rgb(all[name].Body);

    /// <summary>
    /// Two threads may both make a Lazy for one key, but only one is stored and its Paint runs once
    /// while the others wait. A failure in Paint is kept as well and thrown again at each later
    /// request. Nothing is taken out, so pictures stay in memory. The key holds the wrap and not
    /// the model's name: models with equal wraps share a picture.
    /// </summary>
    static readonly System.Collections.Concurrent.ConcurrentDictionary<(string, Wrap), Lazy<Ui.Picture>> painted = new();

    /// None for a model that wears no picture.
    public static Ui.Picture? Get(string name, string model) => wraps.TryGetValue(model, out var wrap) ? Get(name, wrap) : null;

    /// Painted when somebody first asks for it, on whatever thread asks.
    public static Ui.Picture Get(string name, Wrap wrap) => painted.GetOrAdd((name, wrap), _ => new(() => Paint(all[name], wrap))).Value;

    static Ui.Picture Paint(Scheme scheme, Wrap wrap)
    {
        // Not disposed here, since the returned picture takes it; only the canvas ends with this
        // method.
        var bitmap = new SKBitmap(new SKImageInfo(wrap.Size.Width, wrap.Size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        // Scheme colours carry no alpha, so full alpha is added: 0x2C2F45 becomes 0xFF2C2F45. What
        // no part covers keeps this body colour.
        canvas.Clear(new SKColor(0xFF000000 | scheme.Body));
        canvas.Save();
        // Clear keeps to the clip, so only the corner square turns white. Restore lifts the clip
        // again before the parts are painted.
        canvas.ClipRect(SKRect.Create(Wrap.Apart, Wrap.Apart));
        canvas.Clear(SKColors.White);
        canvas.Restore();
        On(canvas, wrap.Side, wrap.Length, wrap.High, on =>
        {
            if (wrap.IsDeck) { Bodywork.Edge(on, scheme.Body); return; }
            scheme.Art(on);
            var place = wrap.Lettering ?? new(on.Wide * .06f, on.High * .46f, 0, on.High * .46f);
            // Text gives back a size, and the second line takes its place and height from that:
            // for 1.0 it is .48 lower and .40 high.
            float size = on.Text(scheme.Words, place.Along, place.Down, place.Size, on.Wide * .58f, scheme.Ink, isCentred: false);
            // A wrap with lettering of its own gets neither the second line nor a trailer's ribs
            // and rails.
            if (wrap.Lettering != null) { Bodywork.Dust(on, on.High, .7f, .35f); return; }
            on.Text(scheme.More, place.Along + size * .05f, place.Down + size * .48f, size * .40f, on.Wide * .5f, scheme.Wall == Wall.Tank ? scheme.Ink : scheme.Second, isCentred: false, weight: 700);
            Bodywork.Side(on, scheme.Wall, scheme.Body);
        });
        On(canvas, wrap.Back, wrap.Wide, wrap.Top - wrap.Sill, on =>
        {
            // The rear reaches from the top down to the sill, but the doors fill only its first
            // wrap.High units. The inner On keeps the scale and gives them a poster of their own,
            // so art and words are placed by the doors' height.
            if (wrap.IsDeck) Bodywork.Edge(on, scheme.Body);
            else On(canvas, SKRect.Create(on.Wide, wrap.High), on.Wide, wrap.High, doors =>
            {
                scheme.Art(doors);
                // Done before the words and the doors go on, so that it works on the art alone.
                doors.Brighten(58);     // who drives towards the sun sees the shaded end all day
                if (wrap.Lettering is { } place)
                {
                    doors.Text(scheme.Words, doors.Wide / 2, place.Behind, place.Size, doors.Wide * .72f, scheme.Ink);
                    Bodywork.Dust(doors, doors.High, .7f, .45f);
                    return;
                }
                float size = doors.Text(scheme.Words, doors.Wide / 2, doors.High * .285f, .46f, doors.Wide * .80f, scheme.Ink);
                doors.Text(scheme.More, doors.Wide / 2, doors.High * .285f + size * .66f, size * .56f, doors.Wide * .7f, scheme.Wall == Wall.Tank ? scheme.Ink : scheme.Second, weight: 800);
                Bodywork.Back(doors, scheme.Wall, scheme.Body);
            });
            // Decks come here too: their lower part is painted over the edge's colour.
            if (wrap.Lettering == null) Bodywork.Below(on, wrap.High);
        });
        On(canvas, wrap.Roof, wrap.Length, wrap.Wide, on => Bodywork.Roof(on, scheme.Wall, scheme.Roof));
        canvas.Flush();
        return new(bitmap, Welding.File);
    }

    /// <summary>
    /// Turns a part of the bitmap into a surface of wide by high units with its origin at the upper
    /// left: 1360 pixels for 13.6 units give 100 for each. Clip and shift come before the scale, as
    /// part is given in the outer units. Calls may nest, since Restore brings back what was set
    /// before.
    /// </summary>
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
