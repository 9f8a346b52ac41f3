using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// A tractor and the field that it ploughs.
static class Ploughs
{
    /// Metres: how wide a plough turns the earth, and how long a patch of it is. Patches are drawn out a little.
    const float wide = 2.5f, patchLong = 5, stretch = 3;

    public static Thing Field(WorksiteRecord.Plough plan)
    {
        var view = Worksites.Look("ploughing tractor");
        var (sounds, heard) = Worksites.Sounds("tractor", "plough", null);
        var (dust, from, earth) = (Worksites.Puffs(new(0, .2f, -4), new(.58f, .48f, .38f)), Worksites.At(plan.From), new Thing("Furrows"));
        var tractor = Worksites.Driving(new Thing("Tractor", [view, .. heard, dust]), new(2.3f, 2.9f, 5));
        tractor.Position = from;
        return new Thing("Ploughing", tractor, earth, new FieldFarmingAnimator
        {
            tractor = tractor, startPoint = from, endPoint = from + Vector3.UnitZ * plan.Length, laneCount = plan.Lanes, laneSpacing = wide, laneOffsetDirection = -Vector3.UnitX, sounds = sounds,
            dust = new() { emitters = Worksites.Dust(dust), dustFullSpeed = 3, dustPerMetre = 1.6f, dustAlpha = .22f },
            ploughLanes = [.. Enumerable.Range(0, plan.Lanes).Select(lane => Lane(earth, from - Vector3.UnitX * wide * lane, plan.Length, lane))],
            // he ploughs on while the player is away
            attention = new() { sleepDistance = 3000, farRate = 2 },
        });
    }

    /// Every second lane is driven back: there the patches grow the other way.
    static PloughLaneVisual Lane(Thing earth, Vector3 from, float length, int lane)
    {
        bool isBack = lane % 2 == 1;
        int count = (int)MathF.Round(length / (patchLong * stretch));
        float each = length / count; // all lanes end alike
        var patches = new List<PloughPatchVisual>();
        for (int i = 0; i < count; i++)
        {
            var at = from + Vector3.UnitZ * (isBack ? length - i * each : i * each);
            var patch = new Thing("Furrow", new ModelView(Works.Get("furrows")) { Reach = 900, CastsShadow = false }) { Position = at + Vector3.UnitY * .02f, Angles = new(0, isBack ? 180 : 0, 0), Scale = new(1, 1, each / patchLong), Active = false };
            earth.Add(patch);
            patches.Add(new() { visual = patch, revealStart = i / (float)count, revealEnd = (i + 1f) / count });
        }
        return new(lane, patches);
    }
}
