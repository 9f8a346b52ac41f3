namespace Roadmirth.Models;

/// Things that stand up or stick out: exhausts, air cleaners, mirrors, steps, rails.
public static class Fittings
{
    /// Exhaust stack with a guard full of slots and a cut tip.
    public static void Stack(this Forge f, float x, float z, float low, float top, float r = .062f, float guard = .10f, bool curved = true,
        Slot metal = Slot.Chrome)
    {
        f.With(metal);
        float mid = low + (top - low) * .52f;
        f.Lathe(new(x, low, z), Vector3.UnitY, 18, (0, 0), (guard * .9f, 0), (guard, .03f), (guard, mid - low - .03f),
            (guard * .86f, mid - low), (r, mid - low + .02f));
        if (f.Fine)
        {
            f.With(Slot.Dark);
            int rows = (int)((mid - low - .2f) / .13f);
            for (int i = 0; i < rows; i++)
            foreach (float a in new[] { -.9f, -.3f, .3f, .9f })
            {
                var d = new Vector3(MathF.Cos(a), 0, MathF.Sin(a));
                f.Patch(new Vector3(x, low + .12f + i * .13f, z) + d * (guard + .002f),
                    new Vector3(-d.Z, 0, d.X) * .011f, new(0, .042f, 0), d);
            }
        }
        f.With(metal);
        if (curved && f.Level < 2)
        {
            var path = new List<Vector3> { new(x, mid, z), new(x, top - .22f, z) };
            int n = f.Fine ? 6 : 2;
            for (int i = 1; i <= n; i++)
            {
                float a = i / (float)n * .95f;
                path.Add(new(x + .05f * (1 - MathF.Cos(a)), top - .22f + .24f * MathF.Sin(a), z - .30f * (1 - MathF.Cos(a))));
            }
            f.Tube(path.ToArray(), r, 16, false);
            f.With(Slot.Dark);
            var d = Vector3.Normalize(path[^1] - path[^2]);
            f.Lathe(path[^1] - d * .003f, d, 16, (r * .96f, 0), (0, 0));
        }
        else
        {
            f.Lathe(new(x, mid, z), Vector3.UnitY, 16, (r, 0), (r, top - mid));
            f.With(Slot.Dark);
            f.Lathe(new(x, top - .003f, z), Vector3.UnitY, 16, (r * .97f, 0), (0, 0));
        }
        f.Socket("exhaust", new(x, top, z), Vector3.UnitY);
    }

    /// Air cleaner beside the bonnet.
    public static void AirCleaner(this Forge f, Vector3 foot, float r = .165f, float high = .75f)
    {
        f.With(Slot.Chrome);
        float h = high;
        f.Lathe(foot, Vector3.UnitY, 24, (0, 0), (r * .9f, 0), (r, .02f), (r, h * .80f), (r * 1.1f, h * .82f), (r * 1.1f, h * .90f),
            (r * .95f, h * .96f), (r * .4f, h), (0, h));
        f.With(Slot.Steel);
        foreach (float t in new[] { .18f, .62f })
            f.Lathe(foot + new Vector3(0, h * t, 0), Vector3.UnitY, 24, (r, 0), (r + .008f, .004f), (r + .008f, .03f), (r, .034f));
    }

    /// Door mirrors, drawn for the right one. It sits further back, where the driver sees it past the pillar.
    public static void Mirrors(this Forge f, Vector3 at, CabPlan plan, float back, float wide, float high, Slot shell = Slot.Chrome)
    {
        f.At(Matrix4x4.CreateScale(-1, 1, 1), () => f.Mirror(at, y => Cabin.OnPillar(plan, y), wide, high, shell, " left"));
        f.Mirror(at - new Vector3(0, 0, back), y => Cabin.OnPillar(plan, y), wide, high, shell, " right");
    }

    public static void Mirror(this Forge f, Vector3 at, Vector3 root, float wide = .20f, float high = .44f, Slot shell = Slot.Chrome) =>
        f.Mirror(at, y => root with { Y = root.Y + y - at.Y }, wide, high, shell, "");

    /// Door mirror: tall housing on two arms, turned towards the driver.
    static void Mirror(this Forge f, Vector3 at, Func<float, Vector3> root, float wide, float high, Slot shell, string side)
    {
        f.At(Matrix4x4.CreateRotationY(20 * Deg) * Matrix4x4.CreateTranslation(at), () =>
        {
            f.With(Slot.Dark); // a frame that mirrors nothing tells the glass from what lies behind it
            if (f.Fine) f.Loft([Edge(-.016f, -.011f), Edge(-.011f, .001f), Edge(.03f, .004f)], caps: false);
            else f.Loft([Ring(0, 1), Ring(.03f, 1.03f)]);
            f.With(shell);
            bool isKept = f.Keep;
            f.Keep |= !f.Fine;          // a truck is known by them
            f.Loft(f.Fine ? [Ring(.03f, 1.03f), Ring(.066f, .9f), Ring(.088f, .5f)] : [Ring(.03f, 1.03f), Ring(.08f, .65f)]);
            f.Keep = isKept;
            f.Fixed(Slot.Glass, 0xCFE0EA);
            f.Patch(new(0, 0, -.004f), new(wide / 2 - .008f, 0, 0), new(0, high / 2 - .008f, 0), -Vector3.UnitZ);
            f.Socket("mirror" + side, new(0, 0, -.006f), -Vector3.UnitZ, wide - .016f, high - .016f);
        });
        Vector3[] Ring(float z, float k) => Outline(z, wide / 2 * k, high / 2 * k, f.Fine ? 2 : 0);
        Vector3[] Edge(float z, float beyond) => Outline(z, wide / 2 + beyond, high / 2 + beyond, 4);
        static Vector3[] Outline(float z, float x, float y, int round) => [.. Flat.Rect(-x, -y, x, y).Round(.035f, round).Select(p => new Vector3(p.X, p.Y, z))];
        f.With(shell == Slot.Paint ? Slot.Dark : Slot.Chrome);
        if (!f.Fine)
        {
            // a single flat one, as broad as a weak computer's pixel: without it the mirror hung in the air. Chrome would show the meadow that is behind it
            f.With(Slot.Dark);
            var (foot, end) = (root(at.Y), at + new Vector3(0, 0, .03f));
            (bool wasKept, f.Keep, f.Thin) = (f.Keep, true, true);
            f.Patch((foot + end) / 2, (end - foot) / 2, new(0, .022f * f.Level, 0), -Vector3.UnitZ);
            (f.Keep, f.Thin) = (wasKept, false);
            return;
        }
        foreach (float s in new[] { -1f, 1f })
            f.Tube(f.Bend(.05f, root(at.Y + s * high * .5f), new(at.X, at.Y + s * high * .58f, at.Z + .03f),
                new(at.X, at.Y + s * high * .4f, at.Z + .03f)), .012f, 6);
    }

    /// Round mirror on a wing.
    public static void WingMirror(this Forge f, Vector3 at, Vector3 root)
    {
        f.With(Slot.Chrome);
        f.Lathe(at, Vector3.UnitZ, 18, (.09f, -.006f), (.096f, .01f), (.08f, .035f), (.04f, .05f), (0, .053f));
        f.Fixed(Slot.Glass, 0xCFE0EA);
        f.Lathe(at, -Vector3.UnitZ, 18, (.088f, .004f), (0, .012f));
        f.With(Slot.Chrome);
        f.Tube(f.Bend(.08f, root, root + new Vector3(0, (at.Y - root.Y) * .6f, .02f), at + new Vector3(0, -.02f, .04f)), .009f, 6);
        f.Socket("wing mirror", at - new Vector3(0, 0, .014f), -Vector3.UnitZ, .17f, .17f);
    }

    /// Grab rail.
    public static void Rail(this Forge f, Vector3 a, Vector3 b, Vector3 away, float r = .013f)
    {
        f.With(Slot.Chrome);
        f.Tube(f.Bend(.04f, a, a + away, b + away, b), r, 6);
    }

    /// Wiper blade with its arm; lies on a surface from pivot to tip.
    public static void Wiper(this Forge f, Vector3 pivot, Vector3 along, Vector3 normal, float length)
    {
        f.Moving("wiper", pivot, normal, 0, 1.6f, () =>
        {
            f.With(Slot.Dark);
            var m = pivot + along * length * .62f + normal * .028f;
            f.Tube([pivot + normal * .02f, m], .008f, 4);
            f.Tube([m - along * length * .42f, m + along * length * .42f], .009f, 4);
        });
    }

    /// Sun visor over a windscreen.
    public static void Visor(this Forge f, CabShape s, float y, float reach = .20f, float drop = .10f,
        Slot skin = Slot.Paint, float to = 1.15f)
    {
        int n = f.Fine ? 14 : 4;
        f.With(skin);
        Vector3 P(int i, int j)
        {
            float u = float.Lerp(-to, to, i / (float)n);
            var p = s.At(u, y);
            float k = 1 - .35f * MathF.Max(0, MathF.Abs(u) - 1) / .15f * .6f;
            return j switch { 0 => p + new Vector3(0, .03f, -.03f), 1 => p + new Vector3(0, .02f, reach * .55f * k),
                2 => p + new Vector3(0, -drop, reach * k), 3 => p + new Vector3(0, -drop - .015f, reach * k - .02f),
                _ => p + new Vector3(0, -.02f, 0) };
        }
        f.Net(n, 4, P, m => new(0, m.Y > y - drop - .004f ? 1 : -1, m.Z > s.At(0, y).Z + reach * .9f ? 1 : .3f));
    }
}
