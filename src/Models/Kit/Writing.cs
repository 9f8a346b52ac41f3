using System.Collections.Concurrent;
using Roadmirth.Ui;
using SkiaSharp;

namespace Roadmirth.Models;

/// Words as pictures, for weak computers: from afar these pale to an even tone, where strokes would be there and gone with each part of a pixel.
public static class Writing
{
    /// So many times as far away as letters are high one begins to see on a weak computer that something is written there.
    public const float Legible = 600;
    /// Strokes' width, and room around a line, as shares of its letters' height. And how many pixels that is.
    const float bold = .2f, rim = .1f, fine = 32;
    static readonly ConcurrentDictionary<(string Text, Vector3 Ink), Lazy<Line>> names = new();

    /// A picture of letters, and its corners on a wall.
    sealed record Line(Picture Picture, Vector2 Least, Vector2 Most)
    {
        public Plate On(Func<Vector2, Vector3> wall) => new(wall(new(Least.X, Most.Y)), wall(Most), wall(new(Most.X, Least.Y)), wall(Least), Picture);
    }

    /// A name on a wall. Towards: the reader.
    public static Plate Name(string text, Vector3 middle, Vector3 towards, float high, Vector3 ink)
    {
        text = text.ToUpperInvariant();
        var (right, up) = (Vector3.Normalize(Vector3.Cross(towards, Vector3.UnitY)) * high, Vector3.UnitY * high);
        return names.GetOrAdd((text, ink), static name => new(() => Draw(Forge.Strokes(name.Text, 1, bold), 1, name.Ink))).Value.On(p => middle + right * p.X + up * p.Y);
    }

    /// Those on a sign's sides, as it stands on the model: a picture for each ink.
    public static Plate[] On(Model sign)
    {
        var (corners, indices) = Array.Find(sign.Levels[1].Pieces, static piece => piece.Slot == Signs.Ink).Mesh.Load();
        var plates = new List<Plate>();
        foreach (int right in (ReadOnlySpan<int>)[1, -1])
        {
            var inks = new Dictionary<Vector3, (List<Vector2[]> Strokes, float Deep)>();
            for (int i = 0; i < indices.Length; i += 3)
            {
                var corner = corners[(int)indices[i]];
                if (corner.Normal.Z * right > 0) continue;       // whoever reads a side sees it look at him
                var (strokes, deep) = inks.GetValueOrDefault(corner.Colour, ([], 0));
                strokes.Add([Seen(indices[i]), Seen(indices[i + 1]), Seen(indices[i + 2])]);
                inks[corner.Colour] = (strokes, MathF.MaxMagnitude(deep, corner.Position.Z));
            }
            foreach (var (ink, (strokes, deep)) in inks) plates.Add(Draw(strokes, Signs.Tall, ink).On(p => new(p.X * right, p.Y, deep)));

            Vector2 Seen(uint index) => new(corners[(int)index].Position.X * right, corners[(int)index].Position.Y);
        }
        return [.. plates];
    }

    static Line Draw(List<Vector2[]> strokes, float high, Vector3 ink)
    {
        Vector2 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var stroke in strokes) foreach (var corner in stroke) (least, most) = (Vector2.Min(least, corner), Vector2.Max(most, corner));
        (least, most) = (least - new Vector2(rim * high), most + new Vector2(rim * high));
        float scale = fine / high;
        using var letters = new SKPathBuilder();
        foreach (var stroke in strokes) letters.AddPoly(Array.ConvertAll(stroke, corner => new SKPoint((corner.X - least.X) * scale, (most.Y - corner.Y) * scale)));
        var size = (most - least) * scale;
        var picture = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true, ColorF = new(ink.X, ink.Y, ink.Z) };
        using var path = letters.Detach();
        canvas.Clear();
        canvas.DrawPath(path, paint);
        return new(new(picture, Welding.File), least, most);
    }
}
