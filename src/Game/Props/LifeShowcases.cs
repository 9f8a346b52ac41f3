using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Places that live, as somebody on foot sees them.
static class LifeShowcases
{
    /// All that people are at, side by side.
    [Showcase("town-people")]
    static void People(GameHost game)
    {
        const int row = 9;
        game.Add(new Thing("Floor", Floor.Round(40)));
        int number = 0;
        foreach (var (name, behavior) in Content.All<Behavior>())
        {
            bool works = behavior.Type is nameof(NPCBehaviorType.ClearingTraffic) or nameof(NPCBehaviorType.WritingNotes) || name is "Hammering" or "Stacking";
            var at = new Vector3((number % row - (row - 1) / 2f + number / row * .5f) * 1.35f, 0, number / row * -2.4f);
            game.Add(RegionPeople.NewPerson(null, new(at, 0, new((works ? Figures.Workers : Figures.People)[number % 3], number, name))));
            if (behavior.Motion.StartsWith("Sit", StringComparison.Ordinal)) game.Add(new Thing("Seat", new ModelView(Casting.Once("seat", f => f.Box(new(0, .22f, -.08f), new(.44f, .44f, .4f), .03f)))) { Position = at });
            number++;
        }
        game.Add(new Thing("Eye", new Camera { FieldOfView = 34 }) { Position = new(0, 3.8f, 11.5f), Angles = new(16, 180, 0) });
    }

    [Showcase("town-noon")]
    static void Noon(GameHost game) => Stand(game, "WorldRegion1", "Northfield", 12);

    /// On the pavement before most of a town's people.
    static void Stand(GameHost game, string region, string town, float hour)
    {
        const float ahead = 14;
        DriveShowcases.Begin(game, region, null, null, hour);
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        VehicleManager.Instance?.ActiveVehicle?.SpawnFppPlayer();
        var (walker, people) = (game.Find<Walker>()!, game.Find<PedestrianManager>()!.Thing);
        var layout = Layout.Whole.First(one => one.Record.Id == region);
        var (at, width) = layout.Record.Towns.First(one => one.Id == town).Pavements
            .SelectMany(street => Enumerable.Range(0, (int)(street.To - street.From) / 4).Select(i => (layout.Roads[street.Road].At(street.From + i * 4), layout.WidthAt(layout.RoadRecords[street.Road], street.From + i * 4))))
            .MaxBy(place => people.Children.Count(one => Vector3.Distance(one.Position, place.Item1.Beside(place.Item2 / 2 + 2, 0) + place.Item1.Ahead * ahead) < ahead));
        walker.Thing.WorldPosition = people.ToWorld(at.Beside(width / 2 + 2, .16));
        walker.LookAt(walker.Eyes.Thing.WorldPosition + Vector3.Transform(at.Ahead * 10 - at.Right * 1.2f, people.WorldRotation));
        game.Run(20);
    }

    [Showcase("on-foot")]
    static void Door(GameHost game)
    {
        DriveShowcases.Begin(game, "WorldRegion1", null, null, 12);
        game.Run(3);
        VehicleManager.Instance?.ActiveVehicle?.SpawnFppPlayer();
        game.Find<Walker>()!.LookAt(VehicleManager.Instance!.ActiveVehicle!.vehicle!.WorldPosition + new Vector3(0, 2, 0));
        game.Run(1);
    }
}
