using System.Collections.Concurrent;
using Roadmirth.Models;

namespace Roadmirth.Game.Monetization;

/// What lies in the store, as it is photographed for its cards.
public static class StorePictures
{
    const float lens = 17, turned = 14, above = 24;

    static readonly ConcurrentDictionary<string, Picture> known = [];

    public static string FileOf(string name) => Content.File($"pictures/store/{name}");
    public static Picture Of(string name) => known.GetOrAdd(name, static name => new(FileOf(name)));

    [Showcase("store-picture")]
    public static Dictionary<string, Action<GameHost>> All =>
        Cash.Heaps.Select((heap, i) => KeyValuePair.Create<string, Action<GameHost>>($"money-{i + 1}", game => Show(game, heap))).ToDictionary();

    /// The heap leans towards an eye that looks straight ahead, as all things are photographed.
    static void Show(GameHost game, Model heap)
    {
        var leans = Turns.Of(-above, turned);
        var middle = Vector3.Transform((heap.Min + heap.Max) / 2, leans);
        game.Add(new Thing("Money", new ModelView(heap) { IsCarried = true }) { Position = new Vector3(0, 2, 0) - middle, Rotation = leans });
        float far = (heap.Max - heap.Min).Length() / 2 / MathF.Tan(lens * MathF.PI / 360) * 1.05f;
        game.Add(new Thing("Eye", new Camera { FieldOfView = lens, Far = 400 }) { Position = new(0, 2, -far) });
    }
}
