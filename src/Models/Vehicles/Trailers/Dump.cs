namespace Roadmirth.Models;

/// Tipping body: a deep trough with ribs, a ram in front, a flap behind.
public static class Dump
{
    public static readonly Wrap Wrap = new(-9.65f, Undercarriage.Nose - .2f, 1.40f, 3.13f, 1.32f, .47f);

    public static void Build(Forge f)
    {
        const float rear = -9.6f, low = 1.42f, top = 3.05f;
        f.Look(Slot.Paint, 0xC9CDD0, .45f);
        f.Look(Slot.Paint2, 0xE0A02E, .5f);
        f.Wear("redgate-stone", Wrap);
        f.TrailerGear(rear, [-7.1f, -8.4f], 1.32f, edgeTo: -99);

        f.Moving("tub", new(0, 1.36f, rear + .25f), Vector3.UnitX, 0, -.8f, () =>
        {
            // trough: outside and inside skins from one section
            int n = f.Level == 0 ? 8 : f.Level == 1 ? 3 : 1;
            var half = new List<Vector2> { new(0, low) };
            for (int i = 0; i <= n; i++)
            {
                float a = i / (float)n * MathF.PI / 2;
                half.Add(new(.62f + .60f * MathF.Sin(a), low + .60f * (1 - MathF.Cos(a))));
            }
            half.Add(new(1.255f, top));
            Vector3 P(int i, int j, float inward, float z) =>
                new(half[j].X - (half[j].X > .5f ? inward : 0), half[j].Y + (half[j].X < 1.2f ? inward : 0), z);
            f.Pair(() =>
            {
                f.With(Slot.Paint);
                f.Wrapped(() => f.Net(1, half.Count - 1, (i, j) => P(i, j, 0, i == 0 ? rear - .02f : Undercarriage.Nose - .23f), m => new(m.X + .01f, m.Y - 3, 0)));
                f.With(Slot.Steel);
                f.Net(1, half.Count - 1, (i, j) => P(i, j, .05f, i == 0 ? rear : Undercarriage.Nose - .25f),
                    m => new(-m.X - .01f, 3 - m.Y, 0));
                f.Wrapped(() =>
                {
                    f.With(Slot.Paint2);
                    f.Box(new(1.245f, top + .02f, (rear + Undercarriage.Nose - .25f) / 2), new(.13f, .13f, Undercarriage.Nose - .25f - rear), .02f);
                    f.With(Slot.Paint);
                    for (int i = 0; i < 11; i++)
                        f.Extrude([new(rear + .05f + i * 1.03f, low + .66f), new(rear + .17f + i * 1.03f, low + .66f), new(rear + .17f + i * 1.03f, top), new(rear + .05f + i * 1.03f, top)], 1.22f, 1.29f, .02f);
                });
            });
            foreach (bool back in new[] { false, true })
            {
                float z = back ? rear : Undercarriage.Nose - .25f;
                var face = half.Concat(half.AsEnumerable().Reverse().Select(p => new Vector2(-p.X, p.Y))).ToArray();
                f.With(back ? Slot.Paint2 : Slot.Paint);
                foreach (int s in new[] { -1, 1 })
                    f.Wrapped(() => f.Sheet((x, y) => new(x, y, z + s * .02f), new(0, 2, z), [face], [], []));
            }
            f.With(Slot.Paint2);
            foreach (float z in new[] { rear, Undercarriage.Nose - .25f }) f.Box(new(0, top + .02f, z), new(2.4f, .13f, .12f), .02f);
            f.With(Slot.Steel);
            foreach (float y in new[] { 1.9f, 2.6f }) f.Box(new(0, y, rear - .04f), new(2.3f, .12f, .06f), .015f);
            f.Socket("load", new(0, low + .5f, (rear + Undercarriage.Nose) / 2));
        });
        f.LineSockets(new(0, 1.62f, Undercarriage.Nose + .07f), .3f);
        // ram
        f.With(Slot.Chrome);
        f.Rod(new(0, 1.30f, Undercarriage.Nose - .08f), new(0, 2.85f, Undercarriage.Nose - .12f), .10f, 14, .02f);
        f.With(Slot.Dark);
        f.Rod(new(0, 1.28f, Undercarriage.Nose - .08f), new(0, 2.0f, Undercarriage.Nose - .10f), .13f, 14, .02f);
    }
}
