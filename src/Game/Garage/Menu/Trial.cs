using Roadmirth.World;
using Roadmirth.Models;
namespace Roadmirth.Game.Garage;
static class Trial
{
    static readonly Dictionary<string, Region> built = [];
    [Showcase("trial")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> All
    {
        get
        {
            foreach (var garage in GarageCatalogue.All)
                for (int turn = 0; turn < 360; turn += 45)
                {
                    int t = turn;
                    yield return new($"{garage.worldRegionId[^1..]} {t}", game => Show(game, garage, t));
                }
        }
    }
    static void Show(GameHost game, GarageDefinitionSO garage, float turn)
    {
        var record = RegionRecord.Get(garage.worldRegionId)!;
        if (!built.TryGetValue(record.Id, out var region)) { built.Clear(); built[record.Id] = region = new(record, RegionUse.Seen); }
        var stop = record.Stops.First(s => s.Id == garage.garageId);
        var slot = stop.Slots![1];
        var hall = new GarageHall();
        game.Add(new Thing("Hall", hall));
        hall.Furnish(new WorkshopPlan());
        float heading = (float)slot.Heading;
        var ahead = Vector3.Transform(Vector3.UnitZ, Turns.Of(0, heading));
        hall.Face(region.NewScenery(), slot.At - ahead * 8, heading);
        hall.Open = 1;
        hall.Thing.Add(new Thing("Truck", new ModelView(Fleet.Get("juniper"))) { Angles = new(0, 206, 0) });
        var turned = Turns.Of(5, turn - 7 + heading);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 38 }) { Position = new Vector3(0, 1.75f, 0) - Vector3.Transform(Vector3.UnitZ, turned) * 11.5f, Rotation = turned });
    }
}
