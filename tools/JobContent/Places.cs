using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.World;
using SkiaSharp;

namespace Roadmirth.JobContent;

/// Photographs garages and properties where they stand, for their cards.
static class Places
{
    const int width = 760, height = 480, smaller = 2;

    public static void TakeAll(string folder)
    {
        Directory.CreateDirectory(folder);
        using var window = new Window("Roadmirth", width, height, isSeen: false);
        using var view = new View(window.Gl);
        using var shot = new Shot(window.Gl, width, height);
        foreach (var region in RegionRecord.All)
        {
            using var game = new GameHost();
            game.Log.Written = Console.Error.WriteLine;
            game.Assets.Background = work => Task.Run(work);
            DriveShowcases.Begin(game, region.Id, 100, null, 10);
            while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(1 / 60d);
            foreach (var garage in GarageCatalogue.All) GarageDatabase.Instance!.SetGarageOwnedDebug(garage.garageId, true); // prices change, and on one's own garage none belongs
            game.Run(1);
            foreach (var canvas in game.Stage.Canvases.ToArray()) canvas.Enabled = false;
            var places = region.Sites.Concat(region.Stops).ToDictionary(place => place.Id);
            foreach (var stop in region.Stops.Where(stop => stop.Kind == "OwnedGarage")) Take(stop.Id, GarageHalls.Of(stop));
            foreach (var property in region.Properties) Take(property.Id, GarageHalls.Of(places[property.At], property.Building(places[property.At])!.Id), Side(places[property.At]), 1.7f, .2f);

            // so that no hall hides what stands beside it
            float Side(Place place)
            {
                if (place.Kind != "OwnedGarage") return 40;
                var (hall, its) = (GarageHalls.Of(place), GarageHalls.Of(place, "Warehouse"));
                return Vector3.Dot(Vector3.Transform(Vector3.UnitX, Turns.Of(0, its.Heading)), hall.At - its.At) > 0 ? -24 : 24;
            }

            void Take(string id, (Vector3 At, float Heading, float Wide, float Deep) building, float turned = 32, float away = 1, float above = .34f)
            {
                const float lens = 34;
                var root = game.Find<WorldGarage>()!.Thing.Parent!;
                float far = (Math.Min(building.Wide, 46) * .85f + 17) * away;
                var way = Vector3.Transform(Vector3.Normalize(new(0, above, 1)), Turns.Of(0, building.Heading + turned));
                var middle = root.ToWorld(building.At + new Vector3(0, 3, 0));
                var eye = new Thing("Eye", new Camera { FieldOfView = lens, Rank = 200 }) { Position = middle + way * far, Rotation = Turns.Looking(-way) };
                game.Add(eye);
                for (int i = 0; i < 8; i++)
                {
                    game.Frame(1 / 240d);
                    view.Draw(game.Stage, width, height, shot.Target);
                }
                using var whole = shot.Read();
                using var small = whole.Resize(new SKImageInfo(width / smaller * 3 / 2, height / smaller * 3 / 2), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
                using var file = File.Create(Path.Combine(folder, id + ".webp"));
                small.Encode(SKEncodedImageFormat.Webp, 86).SaveTo(file);
                eye.Destroy();
                Console.WriteLine(id);
            }
        }
    }
}
