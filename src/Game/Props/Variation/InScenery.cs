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
        now.Show(Thing.Position = now.At);
        if (Shades == default) return;
        shade = new(Matrix4x4.CreateFromQuaternion(Thing.Rotation) * Matrix4x4.CreateTranslation(now.At), Shades);
        scenery.Patches.Add(shade);
    }

    protected override void OnDisabled()
    {
        now?.Hide();
        scenery.Patches.Remove(shade);
    }
}
