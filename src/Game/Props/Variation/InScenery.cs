using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// Something that the scenery draws while its object is there. It stands on whichever of its places the object was brought to.
public sealed class InScenery(Scenery scenery, IEnumerable<GridProp> places) : Component, IMakesRoom
{
    readonly GridProp[] places = [.. places];
    GridProp? now;
    ContactPatch shade;

    /// Half the ground that it darkens.
    public Vector2 Shades { get; init; }

    /// The player may have parked there when nobody else had.
    public bool Yields { get; init; }
    Vector3 IMakesRoom.Middle => Thing.WorldPosition;
    void IMakesRoom.MakeRoom(Vector3 rig) { if (Yields) Thing.Active = false; }

    protected override void OnEnabled()
    {
        now = places.MinBy(place => Vector3.DistanceSquared(place.At with { Y = 0 }, Thing.Position with { Y = 0 }))!;
        Stand(now.At);
    }

    void Stand(Vector3 at)
    {
        now!.Show(Thing.Position = at);
        scenery.Patches.Remove(shade);
        if (Shades == default) return;
        shade = new(Matrix4x4.CreateFromQuaternion(Thing.Rotation) * Matrix4x4.CreateTranslation(at), Shades);
        scenery.Patches.Add(shade);
    }

    /// A rig that leans on a parked car shoves it aside, or it would be shut in between two of them.
    protected override void OnContact(Collision hit)
    {
        const float slides = .8f, farthest = 3; // m/s, metres
        if (!Yields || now == null || hit.Other.Tag != VehicleFactory.Player && hit.Other.Tag != VehicleFactory.Trailer || hit.Points is not [var first, ..]) return;
        var at = Thing.Position + Turns.Unit(first.Normal with { Y = 0 }) * (slides * Clock.PhysicsDelta);
        if (Vector3.Distance(at, now.At) < farthest) Stand(at);
    }

    protected override void OnDisabled()
    {
        now?.Hide();
        scenery.Patches.Remove(shade);
    }
}
