using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;
using SkiaSharp;

namespace Roadmirth.JobContent;

/// Photographs what the posters behind the jobs are put together from: a road to each town, and each trailer and truck that
/// may come along it.
sealed class Posters : IDisposable
{
    const int width = RigPictures.Width, height = RigPictures.Height, warmUp = 8;

    /// Metres on the region's main loop.
    static readonly (string Town, int Region, double At)[] roads =
    [
        ("Larkwood", 1, 5500), ("Northfield", 1, 560), ("Gullhaven", 2, 5300), ("Saltmere", 2, 3100), ("Millfield", 3, 700), ("Goldacre", 3, 3320), ("Redgate", 4, 800), ("Kettlerock", 4, 2600),
    ];

    readonly Window window = new("Roadmirth", width, height, isSeen: false);

    /// All, or towns, trailers' pictures and trucks by their names.
    public static void TakeAll(string[] only)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(RigPictures.Vehicle(""))!);
        using var posters = new Posters();
        posters.TakeRoads(name => only.Length == 0 || only.Contains(name));
        posters.TakeVehicles(name => only.Length == 0 || only.Contains(name));
    }

    // ---- Roads ----

    void TakeRoads(Func<string, bool> isWanted)
    {
        using var view = new View(window.Gl, isCard: true);
        using var shot = new Shot(window.Gl, width, height);
        foreach (var region in roads.Where(road => isWanted(road.Town)).GroupBy(static road => road.Region))
        {
            using var game = new GameHost();
            game.Log.Written = Console.Error.WriteLine;
            game.Assets.Background = work => Task.Run(work);
            game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)PicturePreset.High);
            var layout = Layout.Whole[region.Key - 1];
            DriveShowcases.Begin(game, layout.Record.Id, 100, null, RigPortraits.Hour);
            while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(1 / 60d);
            foreach (var canvas in game.Stage.Canvases.ToArray()) canvas.Enabled = false;
            var root = game.Find<RegionLanes>()!.Thing;
            foreach (var (town, _, metres) in region)
            {
                var (at, turn) = RoadPilot.Place(layout, metres);
                turn = root.WorldRotation * turn;
                var eye = new Thing("Eye", RigPortraits.Camera) { Position = root.ToWorld(at) + Vector3.Transform(RigPortraits.Eye, turn), Rotation = turn * RigPortraits.Turn };
                game.Add(eye);
                for (int i = 0; i < 60; i++) game.Frame(1 / 60d); // the land comes into sight
                for (int i = 0; i < warmUp; i++)
                {
                    game.Frame(1 / 240d);
                    foreach (var (_, car) in TrafficSimulation.Instance!.Cars) car.Thing.Active = false;
                    game.Stage.Air.ToSun = Vector3.Transform(RigPortraits.ToSun, turn);
                    view.Draw(game.Stage, width, height, shot.Target);
                }
                using var picture = shot.Read();
                Save(picture, RigPictures.Road(town), 80);
                eye.Destroy();
            }
        }
    }

    // ---- Vehicles ----

    void TakeVehicles(Func<string, bool> isWanted)
    {
        if (!RigPortraits.All.Keys.Any(isWanted)) return;
        using var bare = Take(static _ => { }, Behind.Ground);
        using var trailer = Take(static game => RigPortraits.PutTrailer(game), Behind.Ground);
        foreach (var (name, fill) in RigPortraits.All)
        {
            if (!isWanted(name)) continue;
            bool isTruck = RigPortraits.IsTruck(name);
            using var dark = Take(fill, Behind.Dark);
            using var light = Take(fill, Behind.Light);
            using var seen = Take(isTruck ? game => { fill(game); RigPortraits.PutTrailer(game); } : fill, Behind.Ground);
            using var cut = Cut(seen, isTruck ? trailer : bare, dark, light);
            Save(cut, RigPictures.Vehicle(name), 88);
        }
    }

    enum Behind { Dark, Light, Ground }

    SKBitmap Take(Action<GameHost> fill, Behind behind)
    {
        using var game = new GameHost();
        game.Log.Written = Console.Error.WriteLine;
        game.Add(SkyController.Standing(RigPortraits.Hour));
        game.Stage.Settings = PictureSettings.High with { Scale = 2, Effects = behind == Behind.Ground };
        fill(game);
        var eye = new Thing("Eye", RigPortraits.Camera) { Position = RigPortraits.Eye, Rotation = RigPortraits.Turn };
        game.Add(eye);
        var plate = new ModelView(Casting.Once("backdrop", static f => { f.Keep = true; f.With(Slot.Paint); f.Box(Vector3.Zero, new(300, 300, .1f)); })) { CastsShadow = false };
        plate[Slot.Paint] = behind == Behind.Ground ? new(new(.42f, .38f, .38f), 0) : new(new(behind == Behind.Light ? 1 : 0), 0, Glow: behind == Behind.Light ? 20 : 0);
        if (behind == Behind.Ground) game.Add(new Thing("Ground", plate) { Position = new(0, -.05f, 0), Rotation = Turns.Of(90, 0) });
        else eye.Add(new Thing("Backdrop", plate) { Position = new(0, 0, 150) });
        using var drawing = new View(window.Gl);
        using var shot = new Shot(window.Gl, width, height);
        game.Stage.Window = (width, height);
        for (int i = 0; i < warmUp / 2; i++)
        {
            game.Frame(1 / 60d);
            game.Stage.Air.ToSun = RigPortraits.ToSun;
            drawing.Draw(game.Stage, width, height, shot.Target);
        }
        return shot.Read();
    }

    /// Keeps what a vehicle changes before the same ground: itself, and its shadow as far as that darkens.
    static SKBitmap Cut(SKBitmap seen, SKBitmap empty, SKBitmap dark, SKBitmap light)
    {
        const float faint = .035f;
        var part = RigPictures.Rig;
        var cut = new SKBitmap(new SKImageInfo(part.Width, part.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        ReadOnlySpan<byte> now = seen.GetPixelSpan(), before = empty.GetPixelSpan(), low = dark.GetPixelSpan(), high = light.GetPixelSpan();
        for (int y = part.Top; y < part.Bottom; y++)
        {
            int edge = (y * width + 2) * 4 + 1;
            float whole = Math.Max(1, high[edge] - low[edge]); // haze hides the more of the backdrop the lower one looks
            for (int x = part.Left; x < part.Right; x++)
            {
                int at = (y * width + x) * 4;
                float solid = Math.Clamp(1 - (high[at + 1] - low[at + 1]) / whole, 0, 1), covered = solid < .5f ? 0 : solid;
                for (int i = 0; i < 3; i++) covered = Math.Max(covered, 1 - now[at + i] / Math.Max(1f, before[at + i]));
                if (covered < faint) continue;
                var (red, green, blue) = (Own(now[at], before[at], covered), Own(now[at + 1], before[at + 1], covered), Own(now[at + 2], before[at + 2], covered));
                cut.SetPixel(x - part.Left, y - part.Top, new(red, green, blue, (byte)(covered * 255)));
            }
        }
        return cut;

        static byte Own(byte seen, byte behind, float covered) => (byte)Math.Clamp((seen - behind * (1 - covered)) / covered, 0, 255);
    }

    static void Save(SKBitmap picture, string path, int quality)
    {
        using var file = File.Create(path);
        picture.Encode(SKEncodedImageFormat.Webp, quality).SaveTo(file);
        Console.WriteLine(Path.GetFileNameWithoutExtension(path));
    }

    public void Dispose() => window.Dispose();
}
