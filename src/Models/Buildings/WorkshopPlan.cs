using System.Threading.Tasks;

namespace Roadmirth.Models;

/// Where everything stands in the workshop. Take them on any thread: it is then built, and needs only to be put there.
public sealed class WorkshopPlan
{
    readonly record struct Spot(string Name, float X, float Z, float Heading, float Y = 0);

    const float left = -Workshop.Width / 2 + .36f, right = -left, back = -Workshop.Depth / 2 + .36f, door = Workshop.Depth / 2 - .1f;

    static readonly Spot[] spots =
    [
        new("shelf", left, 11.6f, 90), new("full shelf", left, 8.5f, 90), new("tyre rack", left, 4.7f, 90), new("locker", left, .7f, 90), new("hose reel", left, -2.2f, 90, 2),
        new("compressor", left, -4.2f, 90), new("shelf", left, -7.5f, 90), new("workbench", -11.5f, door, 180), new("old signs", -11.4f, door, 180, 5.3f), new("extinguisher", -9.35f, door, 180, 1.1f),
        new("workbench", right, 8.6f, -90), new("tool chest", right, 5.7f, -90), new("hose reel", right, 4.2f, -90, 2), new("locker", right, 1.3f, -90), new("tyre rack", right, -3, -90),
        new("lounge", 11, door, 180), new("pictures", 11.25f, door, 180, 1.72f), new("floor lamp", Workshop.FloorLamp.X, Workshop.FloorLamp.Z, 0), new("potted plant", 12.8f, door - .5f, 0),
        new("name sign", 0, door - .48f, 180, 7.5f), new("bulbs", -6.375f, door - .3f, 180, 6.98f), new("bulbs", -2.125f, door - .3f, 180, 6.98f),
        new("bulbs", 2.125f, door - .3f, 180, 6.98f), new("bulbs", 6.375f, door - .3f, 180, 6.98f),
        new("engine crane", 10.2f, 4.2f, 205), new("tool chest", -8.2f, 6.6f, 118), new("creeper", 5.2f, 5.4f, 62),
        new("lift column", -10.5f, back, 0), new("lift column", -9.2f, back, 0), new("lift column", -7.9f, back, 0), new("lift column", -6.6f, back, 0),
        new("workbench", -2.6f, back, 0), new("tool chest", .4f, back, 0), new("shelf", 3.2f, back, 0), new("full shelf", 6.2f, back, 0), new("oil drums", 9, back, 0), new("tyres", 11, back + .6f, 0),
        new("hall crane", 0, -5.2f, 0, 6.5f),
    ];

    readonly (Spot Spot, Model Model)[] things;

    public Scenery Hall { get; }
    public Model Lamp { get; } = ShopThings.Get("hall lamp");

    /// Each region's garage has its own picture on the wall.
    public WorkshopPlan(int region = 0)
    {
        Parallel.ForEach(spots.Select(spot => spot.Name).Distinct(), name => ShopThings.Get(name));
        things = [.. spots.Select(spot => (spot, ShopThings.Get(spot.Name)))];
        Hall = Workshop.Build(things.Where(thing => thing.Spot.Y == 0).Select(thing => Seen(thing.Spot, thing.Model)), region);
    }

    /// What it covers of the floor.
    static (Vector2 Min, Vector2 Max) Seen(Spot spot, Model model)
    {
        var turn = Matrix4x4.CreateRotationY(spot.Heading * Deg);
        Vector3 a = Vector3.Transform(model.Min, turn), b = Vector3.Transform(model.Max, turn), at = new(spot.X, 0, spot.Z);
        Vector3 min = Vector3.Min(a, b) + at, max = Vector3.Max(a, b) + at;
        return (new(min.X, min.Z), new(max.X, max.Z));
    }

    /// Everything but the lamps, which the game switches.
    public IEnumerable<Thing> Things() => things.Select(thing => new Thing(thing.Spot.Name, new ModelView(thing.Model))
    {
        Position = new(thing.Spot.X, thing.Spot.Y, thing.Spot.Z), Angles = new(0, thing.Spot.Heading, 0),
    });
}
