/*
 * Sets up scenes to look at life in the game. Two of them build a bare floor with figures and a
 * camera of their own. The others go through Leave, which opens a region with a truck left in it,
 * waits until it is ready and gets the driver out on foot; then StandAt, Touch or the herd scene
 * puts him in his place, turns his eyes and lets the game run on. Places given to StandAt are in
 * the region's own coordinates, which root turns into the world's.
 */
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
            // Nine to a row, each row 2.4 m behind the last and half a place to the side, so that
            // people show between those in front. Number 10 stands at x = (1 - 4 + .5) * 1.35 =
            // -3.375, z = -2.4.
            var at = new Vector3((number % row - (row - 1) / 2f + number / row * .5f) * 1.35f, 0, number / row * -2.4f);
            game.Add(RegionPeople.NewPerson(null, new(at, 0, new(name switch { "Playing" => Figures.Hosts[0], "Serving" => Figures.Hosts[1], "Stroking" => Figures.Children[2], _ => works ? Figures.Workers[number % 3] : Figures.KindOf(number) }, number, name))));
            // The seat stands at the same point as whoever sits on it, for motions whose name
            // begins with Sit.
            if (behavior.Motion.StartsWith("Sit", StringComparison.Ordinal)) game.Add(new Thing("Seat", new ModelView(Casting.Once("seat", f => f.Box(new(0, .22f, -.08f), new(.44f, .44f, .4f), .03f)))) { Position = at });
            number++;
        }
        game.Add(new Thing("Eye", new Camera { FieldOfView = 31 }) { Position = new(0, 3.4f, 10.5f), Angles = new(15, 180, 0) });
    }

    /// Everybody's own walk, on ground that comes towards them.
    [Showcase("town-walkers")]
    static void Walkers(GameHost game)
    {
        const int row = 7;
        game.Add(new Thing("Floor", Floor.Round(40)));
        string[] all = [.. Figures.People, .. Figures.Children];
        for (int i = 0; i < all.Length; i++)
        {
            var (body, animator) = Figures.Alive(all[i], i);
            game.Add(new Thing("Ground", new Treadmill())).Add(new Thing(all[i], body, animator) { Position = new((i % row - (row - 1) / 2f) * 1.5f, 0, i / row * -2.6f), Angles = new(0, i % 2 * 50, 0) });
            // Each starts .13 of the walk further on than the one before, wrapped at 1: the ninth
            // at 1.04, so .04. Otherwise they would march in step.
            animator.Play("Walk", i * .13f % 1);
        }
        game.Add(new Thing("Eye", new Camera { FieldOfView = 20 }) { Position = new(0, 2.2f, 13.5f), Angles = new(5.5f, 180, 0) });
    }

    /// Goes back as fast as who walks on it goes on.
    sealed class Treadmill : Component
    {
        protected override void OnUpdate()
        {
            foreach (var one in Thing.Children)
            {
                // The walker goes forward on the ground and the ground goes back by as much, so he
                // stays where he is in the world. This holds because each treadmill carries one
                // walker; with two, the ground would take back both their steps.
                var step = one.Forward * (Figures.WalkingSpeed * Clock.Delta);
                one.Position += step;
                Thing.Position -= step;
            }
        }
    }

    /// On the pavement between the shops, where most different things are done.
    [Showcase("town-noon")]
    static void Noon(GameHost game) => StandAt(game, "WorldRegion1", new(172, 0, 9.5f), new(182, 1.4f, 7.3f), 12, truck: (new(2.8f, 52.3f, 42.7f), 102));

    [Showcase("farmyard")]
    static void Farm(GameHost game) => StandAt(game, "WorldRegion3", new(-511, 0, -256), new(-578, 3, -292), 7);

    /// Close to where most animals of a region's pastures stand together.
    [Showcase("herd")]
    static Dictionary<string, Action<GameHost>> Herds => Layout.Whole.ToDictionary(static layout => layout.Record.Name.ToLowerInvariant(), static layout => (Action<GameHost>)(game =>
    {
        const float near = 13, away = 7.5f;
        var (walker, root) = Leave(game, layout, 10);
        var all = root.Parent!.All<AnimalController>().Select(static one => one.Thing.WorldPosition).ToArray();
        // Of the animals within 2 km of the walker, the one with the most others less than 13 m
        // away. Each also counts itself, so the division below is never by zero.
        var middle = all.Where(one => Vector3.Distance(one, walker.Thing.WorldPosition) < 2000).MaxBy(one => all.Count(other => Vector3.Distance(one, other) < near));
        var around = all.Where(one => Vector3.Distance(one, middle) < near).Aggregate(Vector3.Add) / all.Count(one => Vector3.Distance(one, middle) < near);
        // He stands 7.5 m beyond that animal, on the level line from the herd's centre through it,
        // and so looks back over it at the rest.
        walker.Thing.WorldPosition = middle + Turns.Unit((middle - around) with { Y = 0 }) * away + Vector3.UnitY;
        game.Run(1);
        walker.LookAt(around + new Vector3(0, 1.3f, 0));
        game.Run(8);
    }));

    [Showcase("fair")]
    static void Dusk(GameHost game) => StandAt(game, "WorldRegion3", new(276, 0, -14), new(322, 8, 2), 19);

    [Showcase("fountain")]
    static void Fountain(GameHost game)
    {
        // The first layout has to be the region named below: the town's coordinates are read from
        // the one and used in the other.
        var town = Layout.Whole[0].Record.Towns[0];
        StandAt(game, "WorldRegion1", new((float)town.X, 0, (float)town.Z - 8), new((float)town.X, 1.6f, (float)town.Z), 11);
    }

    /// On foot, at a place of a region, looking at another.
    internal static void StandAt(GameHost game, string region, Vector3 at, Vector3 to, float hour, (Vector3 At, float Heading)? truck = null)
    {
        var (walker, root) = Leave(game, Layout.Whole.First(one => one.Record.Id == region), hour, truck);
        // Looks for ground from 300 m above the place to 300 m below it. If there is none, he
        // stays where Leave put him.
        if (game.Physics.Ray(root.ToWorld(at + new Vector3(0, 300, 0)), -Vector3.UnitY, 600, out var ground, Layers.Ground)) walker.Thing.WorldPosition = ground.Point;
        // The height in "to" counts from the ground he stands on: 1.4 with his feet at 12 in the
        // region means 13.4. So he has to be in his place first.
        walker.LookAt(root.ToWorld(to with { Y = to.Y + root.ToLocal(walker.Thing.WorldPosition).Y }));
        game.Run(12);
    }

    /// He leaves his truck there, or at the beginning of the region's main loop. Most cars are on its road.
    static (Walker, Thing People) Leave(GameHost game, Layout layout, float hour, (Vector3 At, float Heading)? truck = null)
    {
        var (at, turn) = truck is { } place ? (place.At, Turns.Of(0, place.Heading)) : RoadPilot.Place(layout, 100);
        DriveShowcases.Begin(game, layout.Record.Id, null, null, hour, before: () => DriveShowcases.LeaveRig(layout, at, turn, null));
        // Runs frames of a sixtieth of a second until the region is ready, for at most a minute of
        // the game's time; after that it goes on either way.
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        // Comes before the walker is looked up, as the callers count on finding him.
        VehicleManager.Instance?.ActiveVehicle?.SpawnFppPlayer();
        return (game.Find<Walker>()!, game.Find<PedestrianManager>()!.Thing);
    }

    /// The bell's rope in reach.
    [Showcase("on-foot")]
    static void Bell(GameHost game) => Touch(game, "WorldRegion1", "touch.bell");

    [Showcase("on-foot-with")]
    static Dictionary<string, Action<GameHost>> Others => new()
    {
        ["radio"] = game => Touch(game, "WorldRegion1", "touch.radio"),
        ["pump"] = game => Touch(game, "WorldRegion3", "touch.pump"),
        ["goat"] = game => Touch(game, "WorldRegion4", "touch.goat"),
    };

    static void Touch(GameHost game, string region, string name)
    {
        var (walker, root) = Leave(game, Layout.Whole.First(one => one.Record.Id == region), 12);
        // Found by the name that the player reads, so the key goes through Words first. Without a
        // match, First throws.
        var thing = root.Parent!.All<ObjectInteractor>().First(one => one.Name == Words.Of(name)).Thing;
        // The offset turns with the object, so he stands on the same side of it whichever way it
        // faces.
        walker.Thing.WorldPosition = thing.WorldPosition + Vector3.Transform(new(.7f, .2f, 2.6f), thing.WorldRotation);
        walker.LookAt(thing.WorldPosition + new Vector3(0, 1.3f, 0));
        game.Run(6);
    }
}
