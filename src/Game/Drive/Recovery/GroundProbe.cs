using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Whether something can stand at a place: there is ground below it, and no deep water over that.
static class GroundProbe
{
    const float above = 1, deep = 150;

    public static bool Finds(Vector3 place, out Hit ground) => Looks(place, deep, out ground) && ground.Tag != Surfaces.DeepWater;

    /// Whether a truck there has water up to its engine.
    public static bool IsUnderWater(Vector3 place) => Looks(place, deep, out var ground) && ground.Tag == Surfaces.DeepWater;

    /// It gets into a river first. On a quay it may stand out over the water.
    public static bool IsBonnetUnderWater(VehicleController truck)
    {
        const float below = 1;
        return Looks(truck.Thing.ToWorld(new(0, 0, truck.Bounds.Max.Z)), above + below, out var ground) && ground.Tag == Surfaces.DeepWater;
    }

    public static bool IsInWater(Vector3 place) => Looks(place, deep, out var ground) && (ground.Tag == Surfaces.Water || ground.Tag == Surfaces.DeepWater);

    static bool Looks(Vector3 place, float down, out Hit ground) => GameHost.Current.Physics.Ray(place + new Vector3(0, above, 0), -Vector3.UnitY, down, out ground, Layers.Ground);
}
