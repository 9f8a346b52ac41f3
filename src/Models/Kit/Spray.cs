using System.Runtime.InteropServices;

namespace Roadmirth.Models;

/// Marks the corners that a vehicle's wheels throw dirt at: they are soiled first. Their openness to the sky is written below 0.
static class Spray
{
    const float least = .01f, aside = .9f, low = 1.9f; // metres
    /// From a wheel's middle backwards.
    const float begins = .3f, ends = 2.5f;

    public static void Bake(Forge forge)
    {
        var wheels = forge.Nodes.FindAll(static node => node.Wheel != null).ConvertAll(static node => node.Pivot);
        if (wheels.Count < 4) return;
        foreach (var node in forge.Nodes)
            foreach (var skin in node.Skins.Values)
                foreach (ref var corner in CollectionsMarshal.AsSpan(skin))
                {
                    var at = corner.At + node.Pivot;
                    if (at.Y < low && wheels.Exists(wheel => wheel.Z - at.Z is > begins and < ends && Math.Abs(wheel.X - at.X) < aside)) corner.Open = -Math.Max(least, corner.Open);
                }
    }
}
