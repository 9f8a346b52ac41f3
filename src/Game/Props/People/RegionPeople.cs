/*
 * Builds, under one root object, the pool, the manager and the areas that hold a region's standing
 * people and walkers. AddTo takes the middles of towns and places, gives each person and footpath
 * to the nearest one, and has AddArea put a trigger box round whatever a middle received. Standing
 * people are made at once by NewPerson and sleep; a walker is made by NewWalker only when the pool
 * has nobody left to send out again. The finished areas go back to the caller in the handler.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Brings a region's people to life: each town and each place is an area that fills before the player sees it.
static class RegionPeople
{
    /// Metres beyond its people: farther than anybody is shown.
    const float reach = 280, high = 80;
    /// Metres from one walker to the next.
    const float apart = 15;

    public static WorldAreaHandler AddTo(Thing region, Region built, SpriteAnimationManager sprites)
    {
        var pool = new PedestrianPool { pedestrianTemplates = [.. Enumerable.Range(0, Looks.Walkers).Select(look => (Func<Thing>)(() => NewWalker(built, look)))] };
        var manager = new PedestrianManager { pool = pool, nearDistance = 70, midDistance = reach, activeDistance = reach };
        var all = new Thing("People", pool, manager);
        var handler = new WorldAreaHandler { pedestrianManager = manager, spriteAnimationManager = sprites };
        // An index into this array is the key of both lookups below, which is how a middle finds
        // its people and its paths again.
        Vector3[] middles = [.. built.Record.Towns.Select(town => new Vector3((float)town.X, (float)town.Y, (float)town.Z)), .. built.Layout.Places.Select(place => new Vector3((float)place.X, (float)place.Y, (float)place.Z))];
        var people = built.People.ToLookup(person => Nearest(middles, person.At));
        // The point halfway along the list decides, not the ends: of 5 points the one at index 2.
        var paths = built.Footpaths.ToLookup(path => Nearest(middles, path.Points[path.Points.Length / 2]));
        for (int i = 0; i < middles.Length; i++)
            if (people[i].Any() || paths[i].Any()) handler.pedestrianAreas.Add(AddArea(all, manager, built, [.. people[i]], [.. paths[i]]));
        region.Add(all);
        return handler;
    }

    /// <summary>
    /// Squared distances sort like real ones, and of two equal ones the earlier index wins. MinBy
    /// throws on an empty array, so whoever has people or footpaths needs a town or a place.
    /// </summary>
    static int Nearest(Vector3[] middles, Vector3 at) => Enumerable.Range(0, middles.Length).MinBy(i => Vector3.DistanceSquared(middles[i], at));

    static PedestrianArea AddArea(Thing all, PedestrianManager manager, Region built, Person[] people, Footpath[] paths)
    {
        var points = people.Select(person => person.At).Concat(paths.SelectMany(path => path.Points)).ToArray();
        // Aggregate without a seed throws on no points, hence AddTo's check for anybody at all.
        // One person at (100, 10, 50) gives low (-180, -70, -230) and size (560, 160, 560), so the
        // middle is he himself.
        Vector3 low = points.Aggregate(Vector3.Min) - new Vector3(reach, high, reach), size = points.Aggregate(Vector3.Max) + new Vector3(reach, high, reach) - low;
        var (routes, npcs) = (new Group<PedestrianRoute>(), new Group<Thing>());
        var place = new Thing("Area") { Position = low + size / 2, Layer = Layers.Npc };
        all.Add(place);
        foreach (var path in paths)
        {
            // The cast cuts off and one is added: 40 m give 2 + 1 = 3 walkers, and the shortest
            // path still gets one.
            var route = new PedestrianRoute { waypoints = path.Points, routeType = RouteType.PingPong, spawnCount = (int)(path.Length / apart) + 1, street = path.Street };
            routes.Add(route);
            place.Add(new Thing("Route", route));
        }
        var pairs = new Dictionary<int, NPCBehaviorController>();
        foreach (var person in people)
        {
            var thing = NewPerson(built, person);
            npcs.Add(thing);
            // Under the root, not under the area: his position counts from the region, and the
            // area's own would be added to it.
            all.Add(thing);
            if (person.Pair == 0) continue;
            var mind = thing.Get<NPCBehaviorController>()!;
            // The first of a pair waits in the dictionary; the second takes him out and each
            // becomes the other's companion. Whoever finds no partner stays without one.
            if (pairs.Remove(person.Pair, out var other)) (mind.companion, other.companion) = (other.Thing, thing);
            else pairs[person.Pair] = mind;
        }
        place.Add(new Box(size.X, size.Y, size.Z) { IsTrigger = true });
        return place.Add(new PedestrianArea { manager = manager, routes = routes, npcs = npcs, activeRatio = .8f, npcAnimatedDistance = reach, npcVisibleDistance = reach });
    }

    static Thing NewWalker(Region region, int look)
    {
        var (body, animator) = Figures.Alive(Figures.KindOf(look), Looks.In(region.Record, look));
        // He gets the function itself, since his light changes as he walks; who stands is lit
        // once, in NewPerson.
        return new("Walker", body, animator, new PedestrianController { LampLight = region.LampLight });
    }

    /// Hidden until his area wakes him.
    public static Thing NewPerson(Region? region, Person person)
    {
        var (body, animator, greeting) = Figures.Awake(person.Who.Kind, person.Who.Dress);
        body.LampLight = region?.LampLight(person.At + Vector3.UnitY) ?? 0;
        var behavior = Behavior.Get(person.Who.Does);
        var config = NPCBehaviorConfig.Of(behavior);
        var mind = new NPCBehaviorController { currentBehavior = config.type, behaviorConfigs = [config] };
        var thing = new Thing(person.Who.Does, body, animator, greeting, mind, new Bystander { animator = animator, behavior = mind, greeting = greeting }) { Position = person.At, Angles = new(0, person.Heading, 0), Active = region == null };
        if (behavior.Motion == "HoldLeash") thing.Add(NewDog(body.LampLight));
        if (behavior.Motion == "Water") thing.Add(WateringCan.Of(person.Who.Kind, body, animator));
        if (behavior.Sound != "") Hear(thing, animator, behavior);
        // A fraction from 0 up to 1 that depends on his place alone: X = 10 gives 3.7 and so .7.
        // The remainder keeps its sign, so X = -10 needs Abs to give .7 too.
        animator.Play(config.animationName, MathF.Abs(person.At.X * .37f % 1));
        return thing;
    }

    /// Where the leash ends.
    static Thing NewDog(float light)
    {
        var (body, animator) = Figures.Alive(Figures.TownDog);
        body.LampLight = light;
        animator.Play("Sitting_loop_1");
        return new("Dog", body, animator) { Position = new(-.42f, 0, .30f), Angles = new(0, 20, 0) };
    }

    /// At its moments of the motion.
    static void Hear(Thing person, Animator animator, Behavior behavior)
    {
        var voice = new SfxEvents { sfx = new() { Spatial = 1, Near = 2.5f, Far = 45 }, clip = SoundClip.Get($"sounds/{behavior.Sound}") };
        person.Add(voice.sfx);
        person.Add(voice);
        foreach (double moment in behavior.SoundAt ?? []) animator.At(behavior.Motion, (float)moment).Listen(voice, voice.PlayClip);
    }
}
