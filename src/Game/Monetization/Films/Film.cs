/*
 * Describes each film as data: where and when it plays, what drives there, its shots, and
 * functions for whatever depends on the player's game. The factory methods for trucks, regions and
 * places fill All once; FilmReel then picks from it, leaving out films that are sold, broken or
 * were chosen last. Names, prices and ownership are read when Tells or IsSold is called, not when
 * the list is built, so they are current when a film is chosen or begins.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Monetization;

/// A short film about the game's own world. Its first shot stands for itself: who sees only six seconds sees that one.
public sealed record Film(string Id, int Region, float Hour, string Truck, string? Trailer, string? Load, params Shot[] Shots)
{
    /// What it is called, and what it says below.
    public Func<(Words Name, Words Says)> Tells { get; init; } = static () => default;
    /// Nobody is offered what he has.
    public Func<bool> IsSold { get; init; } = static () => false;
    /// The truck's way, where it isn't the region's main loop: straight through here.
    public Pose? Stand { get; init; }
    /// What else there is, in the region's space.
    public Func<Film, IEnumerable<Thing>> Adds { get; init; } = static _ => [];

    /// <summary>
    /// The Id is also a file name: "wash" leads to views/films/wash.view, so a new or renamed film
    /// needs its file to match.
    /// </summary>
    public string Land => Content.File($"views/films/{Id}.view");
    /// <summary>
    /// Regions count from 1, the list from 0: region 2 is Whole[1].
    /// </summary>
    public Layout Layout => Layout.Whole[Region - 1];
    /// <summary>
    /// LocalAds stops a film by its own 6 or 15 seconds, not by this sum, so whoever changes the
    /// shots has to keep the two in step.
    /// </summary>
    public float Seconds => Shots.Sum(static shot => shot.Seconds);
    /// Where its land begins to count, on the region's plan.
    public Vector3 Middle => Shots[0].EyeAt(this, 0).At with { Y = 0 };

    /// <summary>
    /// With a Stand, metres run straight on from it and the heading stays the same; negative ones
    /// lie behind it. Without one they are metres along the region's main loop, and the road gives
    /// the turn.
    /// </summary>
    public (Vector3 At, Quaternion Turn) Place(double metres) =>
        Stand is { } pose ? (pose.Beside(0, metres).At, Turns.Of(0, (float)pose.Heading)) : RoadPilot.Place(Layout, metres);

    // ---- Trucks at work ----

    static Film About(string truck, int region, float hour, string trailer, string? load, params Shot[] shots) => new(truck, region, hour, truck, trailer, load, shots)
    {
        IsSold = () => TruckGarageManager.Instance?.IsOwned(TruckCatalogue.All.First(one => one.vehicle == truck).truckId) == true,
        Tells = () => TruckCatalogue.All.First(one => one.vehicle == truck) is var sold ? (sold.ShownName, Words.Of("ad.film.truck").With(sold.maxTowWeightTons, MoneyFormatter.Format(sold.price))) : default,
    };

    // ---- Regions ----

    static Film Through(int region, float hour, string truck, string trailer, string? load, params Shot[] shots) => new($"region-{region}", region, hour, truck, trailer, load, shots)
    {
        Tells = () => (Layout.Whole[region - 1].Record.Name, Words.Of($"ad.film.WorldRegion{region}")),
    };

    // ---- Places ----

    static Place Stop(int region, string id) => Layout.Whole[region - 1].Record.Stops.First(stop => stop.Id == id);

    static Film Wash()
    {
        var bay = Stop(2, "R2_Wash").Services!.First(static service => service.Kind == "Wash");
        return new("wash", 2, 15, "juniper", null, null, new Shot(7, 2, 0, 9, 9, 2.6f, .4f) { Lens = (46, 40), Middle = (2.2f, -1) }, new Shot(8, 2, 0, 16, -6, 1.6f) { Lens = (34, 40), Middle = (2.4f, -1), Rise = 2 })
        {
            // The bay is the Stand, so the shots count their metres from the wash. The TruckWash
            // is made only to read its default price.
            Stand = bay, Adds = _ => [FilmWash.New(bay)], Tells = static () => (Words.Of("wash.offer"), Words.Of("ad.film.wash").With(MoneyFormatter.Format(new TruckWash { title = "", machine = "" }.washPrice))),
        };
    }

    static Film ForSale()
    {
        var garage = GarageCatalogue.All.First(static garage => garage.garageId == "R2_Garage");
        var hall = GarageHalls.Of(Stop(2, garage.garageId));
        // The heading is turned by 180 degrees, so the negative distance leads out to the side
        // that the hall's own heading points to. For a hall 20 deep it is -10 - 34 = -44, and 5 to
        // the side.
        var gate = new Pose(hall.At.X, hall.At.Z, hall.At.Y, hall.Heading + 180).Beside(5, -hall.Deep / 2 - 34);
        return new("garage", 2, 18.2f, "tern", null, null, new Shot(7, 0, 1.8f, -10, -15, 5, .6f) { Lens = (44, 40), Middle = (2.6f, 12) }, new Shot(8, -5, 1.9f, -11, 13, 1.8f) { Lens = (50, 42), LooksAt = 34, Middle = (3.6f, 0), Rise = 1.5f })
        {
            Stand = gate, Adds = _ => [WorldGarages.Shut(hall, garage)],
            Tells = () => (garage.displayName, Words.Of("ad.film.garage").With(MoneyFormatter.Format(garage.purchaseCost))),
        };
    }

    static Film Pets()
    {
        // Metres along region 1's main loop, as this film has no Stand. Both shots and the pet are
        // placed from this number, so they move together: the first shot's dog - 48 is 3697.
        const double dog = 3745;
        return new("pets", 1, 8.2f, "juniper", "box", null,
            new Shot(7, dog - 48, 4.5f, dog + 3.6, 5.4f, .9f) { Lens = (34, 30), LooksAt = dog - 1, Middle = (.75f, 0), Beside = 3.4f },
            new Shot(8, dog - 17, 1.9f, dog - 3.4, 6.4f, .8f) { Lens = (30, 26), LooksAt = dog, Middle = (.6f, 0), Beside = 3.6f, Rise = .3f })
        {
            // An initialiser can't name the film it is still making, so Adds is handed it when
            // called.
            Adds = static film => [FilmPet.New(film, dog, 3.9f)], Tells = static () => (Companions.CompanionText.Pets, Words.Of("ad.film.pets")),
        };
    }

    /// <summary>
    /// Built when the type is first used. A stop, service or garage that First can't find would
    /// throw there, and the whole type would fail to load, not just the one film.
    /// </summary>
    public static readonly IReadOnlyList<Film> All =
    [
        About("dumpling", 1, 8, "flatbed", "planks", Shot.Pass(3800, -8, 2.2f), Shot.Pass(3960, 8, 1.8f)),
        About("tern", 3, 17, "reefer", null, Shot.Pass(3320, -8, 2.4f), Shot.Pass(3440, 8, 1.8f)),
        About("juniper", 1, 16, "log carrier", "logs", Shot.Pass(2300, -8, 2), Shot.Pass(2440, 8, 2.6f)),
        About("heron", 4, 18.1f, "box", null, new Shot(7, 518, 12.5f, 620, -8, 2.4f) { Lens = (15, 36), Rise = 1.2f }, new Shot(8, 705, 10.5f, 800, 8, 1.6f) { Lens = (13, 38) }),
        About("anvil", 2, 18.2f, "lowbed", "turbine hub", Shot.Pass(2560, 8, 2.2f), Shot.Pass(2700, -8, 3)),
        Through(1, 7, "juniper", "tanker", null, Shot.Pass(150, -8, 3), Shot.Pass(560, 8, 2)),
        Through(2, 18, "tern", "box", null, Shot.Pass(520, 5, 3), Shot.Pass(640, -5, 2)),
        Through(3, 17.6f, "dumpling", "flatbed", "hay", Shot.Pass(1570, -8, 2.4f), Shot.Pass(330, 8, 2)),
        Through(4, 17.4f, "anvil", "lowbed", "digger", new Shot(7, 3250, 12, 3346, -8, 2.2f) { Lens = (16, 38) }, new Shot(8, 3396, 9, 3480, 9, 1.8f) { Lens = (15, 38) }),
        Wash(), ForSale(), Pets(),
    ];
}
