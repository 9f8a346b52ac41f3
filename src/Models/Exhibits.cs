namespace Roadmirth.Models;

/// Everything that is built here, one at a time or side by side, for people and for pictures.
static class Exhibits
{
    [Showcase("truck")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Trucks => Each(Fleet.Tractors.Keys);
    [Showcase("trailer")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Trailers => Each(Fleet.Trailers.Keys);
    [Showcase("cargo")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Loads => Each(Fleet.Cargo.Keys);
    [Showcase("traffic")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Traffic => Each(Fleet.Traffic.Keys);
    [Showcase("machine")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Machines => Each(Works.Machines.Keys);
    [Showcase("railway")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Rails => Each(Works.Rails.Keys);
    [Showcase("stop")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Stops => Each(Works.Stops.Keys);
    [Showcase("furniture")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Furniture => Each(Works.Furniture.Keys);

    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Each(IEnumerable<string> names)
        => names.Select(name => KeyValuePair.Create<string, Action<GameHost>>(name, game => Row(game, [name])));

    [Showcase("fleet")]
    static void Everything(GameHost game)
    {
        Row(game, Fleet.Tractors.Keys);
        Row(game, Fleet.Traffic.Keys, -16);
        Row(game, Fleet.Trailers.Keys, -34);
    }

    static void Row(GameHost game, IEnumerable<string> names, float nose = 0)
    {
        var models = names.Select(name => Fleet.Knows(name) ? Fleet.Get(name) : Works.Get(name)).ToList();
        float x = -models.Sum(model => model.Max.X - model.Min.X + 1.6f) / 2;
        foreach (var model in models)
        {
            float half = (model.Max.X - model.Min.X) / 2 + .8f;
            game.Add(new Thing(model.Name, new ModelView(model)) { Position = new(x + half, 0, models.Count == 1 ? 0 : nose - model.Max.Z) });
            x += half * 2;
        }
    }
}
