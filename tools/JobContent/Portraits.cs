using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Companions;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using SkiaSharp;

namespace Roadmirth.JobContent;

/// Takes each thing's picture before black and before white: what differs is what one can see through.
sealed class Portraits(int height)
{
    const int width = 480, finer = 3;
    const float faint = .4f; // shade on the ground, which has one of its own here
    /// A small thing on a card needs more light than a whole land, and calmer colours.
    static readonly float[] light = [1.09f, .11f, .02f, 0, 0, .055f, 1.145f, .02f, 0, 0, .055f, .11f, 1.055f, 0, 0, 0, 0, 0, 1, 0];

    /// All, or those that are named.
    public void TakeAll(string folder, Dictionary<string, Action<GameHost>> all, string[] only)
    {
        Directory.CreateDirectory(folder);
        using var window = new Window("Roadmirth", width * finer, height * finer, isSeen: false);
        foreach (var (name, fill) in all.Where(one => only.Length == 0 || only.Contains(one.Key)))
        {
            using var dark = Take(window, fill, 0);
            using var light = Take(window, fill, 1);
            using var cut = Cut(dark, light);
            using var file = File.Create(Path.Combine(folder, name + ".png"));
            using var small = Finish(cut);
            small.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
            Console.WriteLine(name);
        }
    }

    /// Each fills its picture, wall and all.
    public static void TakeFaces(string folder)
    {
        const int size = 192;
        Directory.CreateDirectory(folder);
        using var window = new Window("Roadmirth", size * finer, size * finer, isSeen: false);
        foreach (var (name, fill) in FacePortraits.All)
        {
            using var face = Take(window, fill, size * finer, size * finer);
            using var small = face.Resize(new SKSizeI(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            using var file = File.Create(Path.Combine(folder, name + ".png"));
            small.Encode(file, SKEncodedImageFormat.Png, 100);
            Console.WriteLine(name);
        }
    }

    /// Cards are wide, faces small and square.
    public static void TakePets(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var (name, fill) in PetPortraits.All)
        {
            var (wide, high) = name.EndsWith("face", StringComparison.Ordinal) ? (176, 176) : (496, 392);
            using var window = new Window("Roadmirth", wide * finer, high * finer, isSeen: false);
            using var pet = Take(window, fill, wide * finer, high * finer);
            using var small = pet.Resize(new SKSizeI(wide, high), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            using var file = File.Create(Path.Combine(folder, name.Replace(' ', '-') + ".webp"));
            small.Encode(file, SKEncodedImageFormat.Webp, 90);
            Console.WriteLine(name);
        }
    }

    SKBitmap Take(Window window, Action<GameHost> fill, float backdrop) => Take(window, game =>
    {
        game.Stage.Air.ToSun = Vector3.Normalize(new(.75f, .8f, -.35f));
        fill(game);
        var eye = game.Stage.Eye!.Thing;
        var view = new ModelView(Models.Casting.Once("backdrop", f => { f.Keep = true; f.With(Slot.Paint); f.Box(Vector3.Zero, new(200, 200, .1f)); })) { CastsShadow = false };
        view[Slot.Paint] = new(new(backdrop), 0, Glow: backdrop * 20);
        eye.Add(new Thing("Backdrop", view) { Position = new(0, 0, 150) });
    }, width * finer, height * finer);

    static SKBitmap Take(Window window, Action<GameHost> fill, int width, int height)
    {
        using var game = new GameHost();
        game.Log.Written = Console.Error.WriteLine;
        game.Add(SkyController.Standing(12));
        game.Stage.Settings = PictureSettings.High with { Effects = false };
        fill(game);
        using var drawing = new View(window.Gl);
        using var shot = new Shot(window.Gl, width, height);
        game.Stage.Window = (width, height);
        for (int i = 0; i < 5; i++)
        {
            game.Frame(1 / 60d);
            drawing.Draw(game.Stage, width, height, shot.Target);
        }
        return shot.Read();
    }

    static SKBitmap Cut(SKBitmap dark, SKBitmap light)
    {
        var cut = new SKBitmap(new SKImageInfo(dark.Width, dark.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (int y = 0; y < dark.Height; y++)
        {
            // haze hides the more of the backdrop the lower one looks
            float whole = Math.Max(1, light.GetPixel(2, y).Green - dark.GetPixel(2, y).Green);
            for (int x = 0; x < dark.Width; x++)
            {
                var (a, b) = (dark.GetPixel(x, y), light.GetPixel(x, y));
                float seen = Math.Clamp(1 - (b.Green - a.Green) / whole, 0, 1);
                byte Part(byte value) => (byte)Math.Clamp(value / Math.Max(seen, faint), 0, 255);
                cut.SetPixel(x, y, seen < faint ? SKColors.Transparent : new(Part(a.Red), Part(a.Green), Part(a.Blue), (byte)(seen * 255)));
            }
        }
        return cut;
    }

    /// As large as the card needs it, fitted to its edges, on a soft shadow.
    SKImage Finish(SKBitmap cut)
    {
        int left = cut.Width, right = 0, top = cut.Height, bottom = 0;
        for (int y = 0; y < cut.Height; y++)
            for (int x = 0; x < cut.Width; x++)
                if (cut.GetPixel(x, y).Alpha > 40) (left, right, top, bottom) = (Math.Min(left, x), Math.Max(right, x), Math.Min(top, y), Math.Max(bottom, y));
        float scale = Math.Min(width * .97f / (right - left), height * .92f / (bottom - top)), wide = (right - left) * scale, high = (bottom - top) * scale;
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        float x0 = (width - wide) / 2, y0 = (height - high) / 2;
        using (var spot = new SKPaint { Color = new(0, 0, 0, 120), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9) })
            canvas.DrawOval(new SKRect(x0 + wide * .04f, y0 + high * .82f, x0 + wide * .97f, y0 + high * 1.03f), spot);
        using var image = SKImage.FromBitmap(cut);
        using var lit = new SKPaint { ColorFilter = SKColorFilter.CreateColorMatrix(light) };
        canvas.DrawImage(image, new SKRect(left, top, right, bottom), new SKRect(x0, y0, x0 + wide, y0 + high), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), lit);
        return surface.Snapshot();
    }
}
