using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Whether something can stand at a place: there is ground below it, and no deep water over that.
static class GroundProbe
{
    const float above = 1, deep = 150;

    public static bool Finds(Vector3 place, out Hit ground) =>
        GameHost.Current.Physics.Ray(place + new Vector3(0, above, 0), -Vector3.UnitY, deep, out ground, Layers.Ground) && ground.Tag != Surfaces.DeepWater;

    /// Whether a truck there has water up to its engine.
    public static bool IsUnderWater(Vector3 place) =>
        GameHost.Current.Physics.Ray(place + new Vector3(0, above, 0), -Vector3.UnitY, deep, out var ground, Layers.Ground) && ground.Tag == Surfaces.DeepWater;
}
