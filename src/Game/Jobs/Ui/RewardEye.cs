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

    /// Null when walls leave no room, and for who sits inside.
    public static Thing? Open(GameHost game)
    {
        if (VehicleManager.Instance?.ActiveVehicle is not { vehicle: { } truck, ve.IsPlayerInside: false }) return null;
        var middle = truck.WorldPosition + Vector3.UnitY * high;
        foreach (float side in sides)
        {
            var way = Vector3.Transform(Vector3.Normalize(truck.Forward with { Y = 0 }), Turns.Of(0, side));
            if (game.Physics.Sweep(air, middle, Vector3.Normalize(way * away + Vector3.UnitY * lift), away, out _, Layers.Ground)) continue;
            var (at, left) = (middle + way * away + Vector3.UnitY * lift, Vector3.Cross(way, Vector3.UnitY));
            var eye = new Thing("Eye", new Camera { FieldOfView = lens, Rank = 100 }) { Position = at, Rotation = Turns.Looking(middle - left * aside - at) };
            return game.Add(new Thing("Reward picture", [eye, .. LooksOf(game.Find<TrailerSpawner>()?.CurrentTrailer)]));
        }
        return null;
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
