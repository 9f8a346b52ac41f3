namespace Roadmirth.Engine;

/// How four legs get from one pose into another: a paw that stands elsewhere there is lifted and set down, one after the other,
/// while the body goes on. None slides.
static class PawSteps
{
    const float least = .012f, clear = .006f, high = .2f, takes = .55f; // metres; metres; of its way; of the time

    public static void Take(BodyRig rig, float[] from, float[] to, float share, float[] row)
    {
        int many = rig.Limbs.Count(limb => Way(limb) > least), next = 0;
        foreach (var limb in rig.Limbs)
        {
            float way = Way(limb);
            if (way <= least) continue;
            float starts = many == 1 ? (1 - takes) / 2 : (1 - takes) * next++ / (many - 1), step = Math.Clamp((share - starts) / takes, 0, 1);
            for (int c = limb.Channel; c < limb.Channel + BodyRig.LimbParts; c++) row[c] = float.Lerp(from[c], to[c], Ease.Smoothest(step));
            row[limb.Channel + 1] += (clear + high * way) * MathF.Sin(MathF.PI * step);
        }

        float Way(Limb limb) => new Vector2(to[limb.Channel] - from[limb.Channel], to[limb.Channel + 2] - from[limb.Channel + 2]).Length();
    }
}
