namespace Roadmirth.World;

/// A table beside the house, in the shade of what grows over it; in the evening a lamp burns there.
sealed partial class HouseMason
{
    const float arbourDeep = 2.7f;

    void Arbour(Side s)
    {
        const float half = 2.1f, high = 2.5f, rim = .25f;
        float middle = Math.Clamp(hz - half - .4f, 0, hz) * s.Along.Z; // towards the street
        float floor = Math.Max(Foot(middle, arbourDeep).Y, Foot(middle, .4f).Y), top = floor + high;
        for (int i = -1; i <= 1; i++)
        {
            var foot = Foot(middle + i * half, arbourDeep - rim);
            near.Tube(foot - Vector3.UnitY * .3f, foot with { Y = top }, .09f, .07f, 5, beamLight, false);
        }
        foreach (float away in (ReadOnlySpan<float>)[.1f, arbourDeep - rim]) Beam(middle, top, away, 2 * half + .5f, .1f);
        for (float along = -half; along <= half + .1f; along += half / 2) Beam(middle + along, top + .12f, arbourDeep / 2, .08f, arbourDeep);
        Grow(s, middle, half, top);
        pieces.Block(Vector3.Transform(s.At(middle, floor, arbourDeep / 2), pose), Size(2 * half, high, arbourDeep), heading);

        Box(0, floor + .74f, 1.3f, 1.7f, .06f, .75f, beamLight);
        Box(0, floor + .37f, 1.3f, .9f, .7f, .1f, beam);
        foreach (float away in (ReadOnlySpan<float>)[.6f, 2f])
        {
            Box(0, floor + .44f, away, 1.6f, .06f, .3f, beamLight);
            foreach (float e in (ReadOnlySpan<float>)[-.6f, .6f]) Box(e, floor + .2f, away, .07f, .44f, .26f, beam);
        }
        Box(.3f, floor + .88f, 1.25f, .16f, .24f, .16f, Hex(0x4F86A0));
        Box(-.35f, floor + .81f, 1.4f, .3f, .08f, .3f, Hex(0xE0A04A));
        var lamp = s.At(middle, top - .35f, 1.3f);
        Lantern(lamp);
        lamps.Add(Vector3.Transform(lamp, pose), 5, 1.6f);
        pieces.Halos.Add(new(Vector3.Transform(lamp, pose), .9f, .9f, new(1, .66f, .30f), 1, true) { Lamp = LampGroup.Wall });

        Vector3 Foot(float along, float away) => s.At(along, 0, away) is var at ? On(at.X, at.Z, 0) : default;
        void Beam(float along, float y, float away, float wide, float deep) => near.Box(s.At(along, y, away), Size(wide, .12f, deep), beamLight, true);
        void Box(float along, float y, float away, float wide, float tall, float deep, Vector3 colour) => small.Box(s.At(middle + along, y, away), Size(wide, tall, deep), colour, true);
        Vector3 Size(float wide, float tall, float deep) => Vector3.Abs(s.Along) * wide + Vector3.Abs(s.Out) * deep + Vector3.UnitY * tall;
    }

    /// It lies on the beams in cushions, and hangs down at their rim.
    void Grow(Side s, float middle, float half, float top)
    {
        var (leaves, blooms) = (new List<Clump>(), new List<Clump>());
        for (int i = 0; i < 10; i++)
        {
            bool isRim = i % 2 == 0;
            var at = Vector3.Transform(s.At(middle + half * (i / 2 - 2) * .5f, top + (isRim ? -.02f - .22f * trimDice.NextSingle() : .2f), isRim ? arbourDeep - .1f : arbourDeep * .45f), pose);
            (i % 4 == 0 || i == 5 ? blooms : leaves).Add((at.X, at.Y, at.Z, .68f + .16f * trimDice.NextSingle(), isRim ? .46f : .34f));
        }
        Cover(leaves, leafLight, leafDark);
        Cover(blooms, Hex(style.Bloom) * 1.1f, Hex(style.Bloom) * .55f);

        void Cover(List<Clump> clumps, Vector3 light, Vector3 dark)
        {
            foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) Foliage.Body(mesh, [.. clumps], light, dark, 8);
            Foliage.Leaves(small, [.. clumps], light, dark, clumps.Count * 12, .36f, 5);
        }
    }
}
