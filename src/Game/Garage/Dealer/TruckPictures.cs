using System.Collections.Concurrent;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// Trucks as they are photographed for the dealer's list.
public static class TruckPictures
{
    const float lens = 17, turned = 48, above = 9;
    static readonly ConcurrentDictionary<string, Picture?> known = [];

    public static Picture? Of(TruckData truck) =>
        known.GetOrAdd(truck.vehicle, static name => Content.File($"pictures/trucks/{name}.png") is var file && File.Exists(file) ? new Picture(file) : null);

    [Showcase("truck-picture")]
    public static Dictionary<string, Action<GameHost>> All => TruckCatalogue.All.ToDictionary(truck => truck.vehicle, truck => (Action<GameHost>)(game => Show(game, truck.vehicle)));

    static void Show(GameHost game, string vehicle)
    {
        var model = Fleet.Get(vehicle);
        game.Add(new Thing(vehicle, new ModelView(model) { IsCarried = true }));
        var middle = (model.Min + model.Max) / 2;
        var way = Vector3.Normalize(new(MathF.Cos(turned * MathF.PI / 180), MathF.Sin(above * MathF.PI / 180), MathF.Sin(turned * MathF.PI / 180)));
        float far = (model.Max - model.Min).Length() / 2 / MathF.Tan(lens * MathF.PI / 360) * 1.02f;
        game.Add(new Thing("Eye", new Camera { FieldOfView = lens, Far = 400 }) { Position = middle + way * far, Rotation = Turns.Looking(-way) });
    }
}
