namespace Roadmirth.Game.Props;

/// Something that may have come to stand, since the last visit, where a rig was left.
interface IMakesRoom
{
    Vector3 Middle { get; }
    void MakeRoom(Vector3 rig);
}

/// Regions are there before rigs: whoever comes back finds his place free.
static class Arrivals
{
    const float aside = 4, ahead = 7, behind = 15; // metres: a truck, or a trailer behind its front, and half of what stands there

    public static void MakeRoom(GameHost game, Vector3 rig, Quaternion turn)
    {
        var all = new List<IMakesRoom>();
        game.All(all);
        foreach (var one in all)
            if (Vector3.Transform(one.Middle - rig, Quaternion.Conjugate(turn)) is var at && Math.Abs(at.X) < aside && at.Z is > -behind and < ahead) one.MakeRoom(rig);
    }
}
