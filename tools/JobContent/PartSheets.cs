using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using SkiaSharp;

namespace Roadmirth.JobContent;

/// Photographs everything that can be fitted, on every truck.
static class PartSheets
{
    const int finer = 2;

    public static void TakeAll(params string[] trucks)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(ItemPhotos.FileOf(""))!);
        using var window = new Window("Roadmirth", ItemPhotos.Wide * finer, ItemPhotos.High * finer, isSeen: false);
        foreach (var truck in TruckCatalogue.All.Select(one => one.vehicle).Where(one => trucks.Length == 0 || trucks.Contains(one)))
        {
            Take(window, truck);
            Console.WriteLine(truck);
        }
    }

    static void Take(Window window, string truck)
    {
        var (parts, wide, high) = (ItemPhotos.On(truck), ItemPhotos.Wide * finer, ItemPhotos.High * finer);
        using var game = new GameHost();
        game.Log.Written = Console.Error.WriteLine;
        game.Add(SkyController.Standing(10));
        game.Stage.Settings = PictureSettings.High with { Effects = false };
        game.Stage.Air.ToSun = Vector3.Normalize(new(-.75f, .8f, .65f));
        var studio = new PartStudio(truck);
        game.Add(new Thing("Studio", studio));
        var wall = new ModelView(Models.Casting.Once("backdrop", f => { f.Keep = true; f.With(Slot.Paint); f.Box(Vector3.Zero, new(200, 200, .1f)); })) { CastsShadow = false };
        wall[Slot.Paint] = new(new(.22f, .225f, .25f), 0, Glow: .3f);
        game.Stage.Eye!.Thing.Add(new Thing("Backdrop", wall) { Position = new(0, 0, 60) });
        game.Stage.Window = (wide, high);
        using var drawing = new View(window.Gl);
        using var shot = new Shot(window.Gl, wide, high);
        using var sheet = SKSurface.Create(new SKImageInfo(ItemPhotos.Across * ItemPhotos.Wide, (parts.Count + ItemPhotos.Across - 1) / ItemPhotos.Across * ItemPhotos.High));
        for (int i = 0; i < parts.Count; i++)
        {
            studio.Show(parts[i].Category, parts[i].Index);
            for (int frame = 0; frame < 3; frame++)
            {
                game.Frame(1 / 60d);
                drawing.Draw(game.Stage, wide, high, shot.Target);
            }
            using var picture = shot.Read();
            using var image = SKImage.FromBitmap(picture);
            int x = i % ItemPhotos.Across * ItemPhotos.Wide, y = i / ItemPhotos.Across * ItemPhotos.High;
            sheet.Canvas.DrawImage(image, new SKRect(x, y, x + ItemPhotos.Wide, y + ItemPhotos.High), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        using var whole = sheet.Snapshot();
        using var file = File.Create(ItemPhotos.FileOf(truck));
        whole.Encode(SKEncodedImageFormat.Webp, 78).SaveTo(file);
    }
}
