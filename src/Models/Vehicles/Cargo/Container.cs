namespace Roadmirth.Models;

/// Steel container with corrugated walls, 12.19 m or half as long.
public static class Container
{
    public static void Build(Forge f, float length = 10.6f, uint colour = 0x2F6E8E)
    {
        f.Look(Slot.Paint, colour, .35f);
        const float half = 1.22f, high = 2.6f;
        float h = length / 2;
        f.With(Slot.Paint);
        int n = f.Fine ? (int)(length / .28f) : 0;
        f.Smooth = 20;
        f.Pair(() =>
        {
            if (n == 0) f.Box(new(half - .03f, high / 2, 0), new(.03f, high - .2f, length - .2f));
            else
                f.Net(1, n * 4, (i, j) =>
                {
                    float[] t = { 0, .36f, .5f, .86f }, d = { 0, 0, .036f, .036f };
                    float z = -h + .09f + (j / 4 + t[j % 4]) * (length - .18f) / n;
                    return new(half - .012f - d[j % 4], i == 0 ? .12f : high - .09f, z);
                }, _ => Vector3.UnitX);
            foreach (float y in new[] { .07f, high - .05f })
                f.Box(new(half - .03f, y, 0), new(.07f, .12f, length), .012f);
            foreach (float z in new[] { -h + .05f, h - .05f })
            {
                f.With(Slot.Paint);
                f.Box(new(half - .05f, high / 2, z), new(.11f, high, .11f), .015f);
                f.With(Slot.Steel);
                foreach (float y in new[] { .06f, high - .06f })
                    f.Box(new(half - .07f, y, z), new(.17f, .125f, .17f), .015f);
            }
            f.With(Slot.Paint);
        });
        f.Smooth = 50;
        f.Box(new(0, high - .03f, 0), new(half * 2 - .1f, .04f, length - .1f));
        f.Box(new(0, high / 2, h - .04f), new(half * 2 - .1f, high - .1f, .04f));
        f.Box(new(0, high / 2, -h + .04f), new(half * 2 - .1f, high - .1f, .05f));
        f.Pair(() =>
        {
            f.With(Slot.Steel);
            foreach (float x in new[] { .24f, .82f })
            {
                f.Rod(new(x, .08f, -h - .01f), new(x, high - .08f, -h - .01f), .017f, 6);
                f.Box(new(x - .08f, 1.05f, -h - .02f), new(.22f, .04f, .02f));
            }
            // a mark: three waves
            f.Fixed(Slot.Load, 0xF3E7D0);
            for (int k = 0; k < 3; k++)
            {
                var up = Enumerable.Range(0, 13)
                    .Select(i => new Vector2(-1.1f + i * .18f, 1.5f - k * .26f + .075f * MathF.Sin(i * .9f))).ToArray();
                f.OnWall(half - .008f, [up.Select(p => p + new Vector2(0, .11f)).Reverse().Concat(up).ToArray()], 0, .002f);
            }
        });
    }
}
