namespace Roadmirth.Models;

public enum RimStyle
{
    /// Bulges outwards.
    Steer,
    /// Deep, with the axle's end.
    Drive,
    /// Steel, small holes.
    Plain,
    Car,
}

/// Tyres, rims and hubs. A wheel is built around its own middle, outside to +x, and shared by all vehicles.
public static class Wheels
{
    public static void Wheel(this Forge f, float radius, float width, float rim, RimStyle style, bool twin = false, bool whiteWall = false)
    {
        f.Keep = f.Level == 2;
        float h = width / 2, r = radius, k = r / .52f;
        int around = f.Level == 0 ? (style == RimStyle.Car ? 22 : 32) : f.Level == 1 ? 14 : 9;
        float wall = r - rim;

        // tyre, from the inner bead over the tread to the outer bead
        void Tyre(float x, bool hidden)
        {
            int turns = hidden ? Math.Max(6, around / 2) : around;
            bool blocks = f.Fine && !twin && style != RimStyle.Car; // tread that one looks at
            f.With(Slot.Rubber);
            (float r, float x)[] outside = { (r, h * .78f), (r - .028f * k, h * .94f), (rim + wall * .66f, h),
                (rim + wall * .60f, h * 1.02f), (rim + wall * .25f, h * .97f), (rim - .01f, h * .80f) };
            (float r, float x)[] inside = { (rim, -h * .75f), (rim + wall * .3f, -h * .97f), (r - .028f * k, -h * .96f), (r, -h * .78f) };
            (float r, float x)[] tread = { (r, -h * .12f), (r - .018f * k, -h * .07f), (r - .018f * k, h * .07f), (r, h * .12f) };
            if (f.Level == 2) Skin([(rim, -h), (r, -h), (r, h), (rim, h)], turns);
            else if (f.Level == 1 || hidden)
                Skin([(rim, -h * .86f), (r - .05f * k, -h), (r, -h * .8f), (r, h * .8f), (r - .05f * k, h), (rim, h * .86f)], turns);
            else if (!blocks) Skin(inside.Concat(tread).Concat(outside).ToArray(), turns);
            else
            {
                Skin(inside, turns);
                Skin(outside, turns);
                // blocks and gaps take turns; the middle rib is set off by half a block
                (float r, float x)[] ribs = { (r, -h * .78f), (r, -h * .34f), (r - .014f * k, -h * .30f), (r, -h * .26f), (r, h * .26f),
                    (r - .014f * k, h * .30f), (r, h * .34f), (r, h * .78f) };
                int n = 30;
                for (int gap = 0; gap < 2; gap++)
                {
                    f.With(Slot.Rubber, gap == 0 ? 0xFFFFFFu : 0x707070);
                    f.Net(ribs.Length - 1, n * 2, (i, j) =>
                    {
                        float a = (j / 2 + (j & 1) * .76f) * MathF.Tau / n + (i is 3 or 4 ? MathF.PI / n : 0), q = ribs[i].r;
                        return new(x + ribs[i].x, q * MathF.Cos(a), q * MathF.Sin(a));
                    }, m => new(0, m.Y, m.Z), (_, j) => (j & 1) != gap);
                }
            }
            void Skin((float r, float x)[] p, int n) => f.Net(p.Length - 1, n, (i, j) =>
            {
                float a = j * MathF.Tau / n;
                return new(x + p[i].x, p[i].r * MathF.Cos(a), p[i].r * MathF.Sin(a));
            }, m => new Vector3((m.X - x) * .6f, m.Y, m.Z) - Vector3.Normalize(new Vector3(0, m.Y, m.Z)) * (rim + wall * .4f));
        }
        float outer = twin ? width * .54f : 0;
        Tyre(outer, false);
        if (f.Fine && !whiteWall && style != RimStyle.Car)
        {
            f.Fixed(Slot.Rubber, 0x5A5B62); // a paler line on the sidewall
            f.Lathe(new(outer + h * 1.012f, 0, 0), Vector3.UnitX, 32, (rim + wall * .64f, 0), (rim + wall * .60f, .002f));
        }
        if (whiteWall)
        {
            f.Fixed(Slot.Rubber, 0xEDE3D0);
            f.Lathe(new(h * .985f, 0, 0), Vector3.UnitX, 32, (r - .05f * k, .004f), (rim + wall * .5f, .012f), (rim + .012f, .004f));
        }
        if (twin) Tyre(-width * .54f, true);

        f.With(Slot.Rim, f.Level == 2 && style == RimStyle.Car ? 0x606060u : 0xFFFFFFu); // from afar as dark as its gaps and spokes together
        Vector3 X = Vector3.UnitX;
        float lip = outer + h * .80f, over = f.Fine ? .01f : .03f; // reaches under the tyre
        if (f.Level == 2)
        {
            f.Lathe(new(lip - .05f, 0, 0), X, 24, (rim, 0), (0, .001f));
            return;
        }
        f.With(Slot.Dark); // the drum closes it behind
        f.Lathe(new((twin ? -width * .54f : 0) - h * .70f, 0, 0), -X, 20, (rim + .03f, -.01f), (rim * .62f, .014f), (0, .016f));
        f.With(Slot.Rim);
        if (style == RimStyle.Car)
        {
            f.Lathe(new(lip, 0, 0), X, 28, (rim + over, -.02f), (rim, .008f), (rim * .92f, .0f), (rim * .88f, -.06f));
            f.With(Slot.Dark);
            f.Lathe(new(lip, 0, 0), X, 28, (rim * .92f, -.055f), (0, -.05f));
            f.With(Slot.Rim);
            for (int i = 0; i < 5; i++)
                f.At(Matrix4x4.CreateRotationX(i * MathF.Tau / 5),
                    () => f.Loft([[new(lip - .03f, -.035f * k, .03f), new(lip + .012f, -.028f * k, .03f), new(lip + .012f, .028f * k, .03f),
                    new(lip - .03f, .035f * k, .03f)],
                    [new(lip - .05f, -.055f * k, rim * .93f), new(lip - .004f, -.045f * k, rim * .93f),
                    new(lip - .004f, .045f * k, rim * .93f), new(lip - .05f, .055f * k, rim * .93f)]], false));
            f.Lathe(new(lip, 0, 0), X, 12, (.055f, -.01f), (.05f, .016f), (.03f, .022f), (0, .022f));
            return;
        }

        bool steer = style != RimStyle.Drive;
        float face = steer ? lip - .012f : lip - width * .50f; // where the disc meets the rim
        // rim well with its bright lip
        f.Lathe(new(lip, 0, 0), X, 32, (rim + over, -.014f), (rim + .006f, .004f), (rim * .97f, -.004f), (rim * .905f, -.035f),
            (rim * .895f, face - lip - .055f));
        if (f.Level == 1)
        {
            f.Lathe(new(face, 0, 0), X, 32, (rim * .90f, 0), (rim * .4f, steer ? .045f : -.012f), (.12f * k, steer ? .05f : .0f),
                (.11f * k, steer ? .10f : .13f), (0, steer ? .11f : .14f));
            return;
        }
        // disc with hand holes: ten gaps between ten webs
        float b = steer ? .045f : -.012f; // bulge
        (float r, float x)[] disc = { (rim * .90f, 0), (rim * .87f, b * .3f), (rim * .84f, b * .5f), (rim * .72f, b * .85f),
            (rim * .60f, b), (rim * .42f, b * 1.1f), (rim * .30f, b * 1.1f) };
        int each = f.Fine ? 4 : 2, n = 10 * each;
        Vector3 D(int i, int j)
        {
            float a = j * MathF.Tau / n, q = disc[i].r;
            if (f.Fine && i is 2 or 4 && j % each is 1 or 3) q = float.Lerp(q, rim * .72f, .34f); // cuts the corners of the holes
            return new(face + disc[i].x, q * MathF.Cos(a), q * MathF.Sin(a));
        }
        f.Net(disc.Length - 1, n, D, _ => X, (i, j) => i is 2 or 3 && (f.Fine ? j % each is 1 or 2 : j % each == 1));
        f.With(Slot.Dark);
        f.Lathe(new(face - .05f, 0, 0), X, 16, (rim * .90f, 0), (0, 0));
        // hub
        f.With(steer && style != RimStyle.Plain ? Slot.Chrome : Slot.Steel);
        float top = face + disc[^1].x;
        if (steer)
            f.Lathe(new(top, 0, 0), X, 16, (.115f * k, -.01f), (.115f * k, .045f), (.098f * k, .062f), (.072f * k, .066f),
                (.066f * k, .09f), (0, .096f));
        else
            f.Lathe(new(top, 0, 0), X, 16, (.13f * k, -.01f), (.125f * k, .10f), (.105f * k, .115f), (.10f * k, .145f),
                (.085f * k, .155f), (0, .157f));
        if (!f.Fine) return;
        f.With(Slot.Chrome);
        for (int i = 0; i < 10; i++)
        {
            float a = (i + .5f) * MathF.Tau / 10, q = .152f * k;
            f.Lathe(new(top - .004f, q * MathF.Cos(a), q * MathF.Sin(a)), X, 6, (.0165f, 0), (.0165f, .024f), (0, .038f));
        }
    }

    /// A wheel of a kind, as a part of its own.
    public static void Rolling(this Forge f, string name, Vector3 at, string kind, string? parent = null)
        => f.Nodes.Add(new(name) { Pivot = Vector3.Transform(at, f.Place), Wheel = kind, Parent = parent });

    /// Wheels without a visible axle. They are called "wheel 2 left" and "wheel 2 right", or "steer 1 left" …, counted as they are built.
    public static void FreeWheels(this Forge f, float z, float radius, float track, string kind, bool steered = false)
    {
        int axle = 1 + f.Nodes.Count(node => node.Wheel != null) / 2;
        foreach (int s in new[] { 1, -1 })
            f.Rolling($"{(steered ? "steer" : "wheel")} {axle} {(s > 0 ? "right" : "left")}", new(s * track, radius, z), kind);
    }

    public static void Axle(this Forge f, float z, float radius, float track, string kind, bool steered = false)
    {
        f.FreeWheels(z, radius, track, kind, steered);
        if (f.Level == 2) return;
        f.With(Slot.Dark);
        if (!steered)
            f.Lathe(new(0, radius, z), Vector3.UnitZ, 14, (0, -.26f), (.15f, -.24f), (.21f, -.12f), (.21f, .10f), (.14f, .22f), (0, .24f));
        f.Rod(new(-track, radius, z), new(track, radius, z), steered ? .055f : .075f, 8);
    }
}
