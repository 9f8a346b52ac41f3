using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Monetization;

/// A short film about the game's own world. Its first shot stands for itself: who sees only six seconds sees that one.
public sealed record Film(string Id, int Region, float Hour, string Truck, string? Trailer, string? Load, params Shot[] Shots)
{
    /// What it is called, and what it says below.
    public Func<(Words Name, Words Says)> Tells { get; init; } = static () => default;

    public string Land => Content.File($"views/films/{Id}.view");
    public Layout Layout => Layout.Whole[Region - 1];
    public float Seconds => Shots.Sum(static shot => shot.Seconds);
    /// Where its land begins to count, on the region's plan.
    public Vector3 Middle => Shots[0].EyeAt(Layout, 0).At with { Y = 0 };

    static Film About(string truck, int region, float hour, string trailer, string? load, params Shot[] shots) => new(truck, region, hour, truck, trailer, load, shots)
    {
        Tells = () => TruckCatalogue.All.First(one => one.vehicle == truck) is var sold ? (sold.ShownName, Words.Of("ad.film.truck").With(sold.maxTowWeightTons, MoneyFormatter.Format(sold.price))) : default,
    };

    static Film Through(int region, float hour, string truck, string trailer, string? load, params Shot[] shots) => new($"region-{region}", region, hour, truck, trailer, load, shots)
    {
        Tells = () => (Layout.Whole[region - 1].Record.Name, Words.Of($"ad.film.WorldRegion{region}")),
    };

    public static readonly IReadOnlyList<Film> All =
    [
        About("heron", 4, 18.1f, "box", null, new Shot(7, 518, 12.5f, 620, -8, 2.4f) { Lens = (15, 36), Rise = 1.2f }, new Shot(8, 705, 10.5f, 800, 8, 1.6f) { Lens = (13, 38) }),
        Through(4, 17.4f, "anvil", "lowbed", "digger", new Shot(7, 3250, 12, 3346, -8, 2.2f) { Lens = (16, 38) }, new Shot(8, 3396, 9, 3480, 9, 1.8f) { Lens = (15, 38) }),
    ];
}
