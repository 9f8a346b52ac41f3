using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// Looks at the truck that did it, beside the list of what it brought.
static class RewardEye
{
    const float lens = 36, away = 14, lift = 1.1f, high = 1.9f, aside = 2.6f, air = .5f;
    /// Degrees from the truck's nose, the best picture first: its trailer lies behind the list.
    static readonly float[] sides = [36, 50, 24, 66, 10];
    /// Metres along the truck.
    static readonly float[] places = [4, 2, -2];

    /// Null when walls leave no room, and for who sits inside.
    public static Thing? Open(GameHost game)
    {
        if (VehicleManager.Instance?.ActiveVehicle is not { vehicle: { } truck, ve.IsPlayerInside: false }) return null;
        var (middle, ahead) = (truck.WorldPosition + Vector3.UnitY * high, Vector3.Normalize(truck.Forward with { Y = 0 }) * away);
        List<BodyView> people = [];
        game.All(people);
        var at = sides.Select(side => middle + Vector3.Transform(ahead, Turns.Of(0, side)) + Vector3.UnitY * lift).MaxBy(Seen);
        if (Seen(at) == 0) return null;
        var left = Vector3.Normalize(Vector3.Cross(at - middle, Vector3.UnitY));
        var eye = new Camera { FieldOfView = lens, Rank = 100, Watched = middle, IsStill = true };
        var picture = new Thing("Reward picture", [
            new Thing("Eye", eye) { Position = at, Rotation = Turns.Looking(middle - left * aside - at) }, .. LooksOf(game.Find<TrailerSpawner>()?.CurrentTrailer)]);
        eye.Watches.Add(truck);
        eye.Watches.Add(picture);
        return game.Add(picture);

        // A post before its nose spoils the picture, too, and a little also who stands so near that only his head is seen.
        int Seen(Vector3 from) => IsFree(from, 0) ? 2 + 2 * places.Count(place => IsFree(from, place)) - (people.Exists(one => IsCut(one.Thing.WorldPosition - from, middle - from)) ? 1 : 0) : 0;
        bool IsFree(Vector3 from, float along)
        {
            var seen = middle + truck.Forward * along;
            return !game.Physics.Sweep(air, seen, Vector3.Normalize(from - seen), Vector3.Distance(from, seen), out _, Layers.Ground);
        }
    }

    static bool IsCut(Vector3 there, Vector3 way)
    {
        const float near = 7.5f, wide = .8f; // metres; cosine, from the picture's middle to its edge
        return new Vector2(there.X, there.Z) is var aside && aside.Length() < near && Vector2.Dot(Vector2.Normalize(aside), Vector2.Normalize(new(way.X, way.Z))) > wide;
    }

    /// The trailer goes back to its owner while the player still reads. In the picture it stays.
    static IEnumerable<Thing> LooksOf(Thing? trailer)
    {
        foreach (var view in trailer?.All<ModelView>(hiddenToo: false) ?? [])
        {
            var copy = new ModelView(view.Model) { Reach = view.Reach, Spread = view.Spread, IsCarried = view.IsCarried, Picture = view.Picture };
            foreach (var slot in Enum.GetValues<Slot>()) copy[slot] = view[slot];
            view.Poses.CopyTo(copy.Poses);
            foreach (var cloth in view.Live ?? []) copy.Add(cloth);
            yield return new(view.Thing.Name, copy) { Position = view.Thing.WorldPosition, Rotation = view.Thing.WorldRotation };
        }
    }
}
