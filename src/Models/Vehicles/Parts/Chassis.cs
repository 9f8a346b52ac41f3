namespace Roadmirth.Models;

/// Frames and what hangs on them.
public static class Chassis
{
    /// Two rails with crossmembers. Top is the upper edge.
    public static void Rails(this Forge f, float rear, float front, float top = 1.0f, float high = .27f,
        float apart = .42f, uint colour = 0)
    {
        if (colour != 0) f.Fixed(Slot.Dark, colour);
        else f.With(Slot.Dark);
        f.Pair(() =>
        {
            f.Box(new(apart, top - high / 2, (rear + front) / 2), new(.02f, high, front - rear));
            foreach (float y in new[] { top - .01f, top - high + .01f })
                f.Box(new(apart - .035f, y, (rear + front) / 2), new(.09f, .02f, front - rear));
        });
        if (f.Level == 0)
            for (float z = rear + .2f; z < front; z += 1.1f)
                f.Box(new(0, top - high / 2, z), new(apart * 2, high * .7f, .06f));
    }

    /// Coupling plate 1.20 m above the road, open to the rear.
    public static void FifthWheel(this Forge f, float z, float frame = 1.0f)
    {
        f.Fixed(Slot.Dark, 0xB8B0A8);
        var plate = new List<Vector2>();
        foreach (var (x, q) in new[] { (-.44f, .30f), (.44f, .30f), (.46f, .0f), (.30f, -.46f), (.17f, -.50f), (.055f, -.16f),
            (.055f, .02f), (-.055f, .02f), (-.055f, -.16f), (-.17f, -.50f), (-.30f, -.46f), (-.46f, 0) })
            plate.Add(new(x, q));
        f.At(Matrix4x4.CreateRotationX(.05f) * Matrix4x4.CreateTranslation(0, 1.185f, z),
            () => f.Sheet((x, q) => new(x, 0, q), new(0, -1, 0), [plate.ToArray()], [], [], .05f));
        f.With(Slot.Dark);
        f.Pair(() => f.Box(new(.42f, (frame + 1.15f) / 2, z), new(.10f, 1.15f - frame + .04f, .42f), .02f));
        f.Box(new(0, frame + .02f, z), new(1.0f, .04f, .9f));
        f.Socket("fifth wheel", new(0, 1.2f, z));
    }

    /// Round fuel tank along the frame, with straps and a step.
    public static void RoundTank(this Forge f, float x, float y, float z0, float z1, float r, Slot skin = Slot.Chrome)
    {
        f.With(skin);
        float l = z1 - z0;
        f.Lathe(new(x, y, z0), Vector3.UnitZ, 28, (0, -.03f), (r * .55f, -.025f), (r * .9f, 0), (r, .035f), (r, l - .035f), (r * .9f, l),
            (r * .55f, l + .025f), (0, l + .03f));
        f.With(Slot.Steel);
        foreach (float t in new[] { .2f, .8f })
            f.Lathe(new(x, y, z0 + l * t - .03f), Vector3.UnitZ, 28, (r, 0), (r + .012f, .004f), (r + .012f, .056f), (r, .06f));
        f.With(Slot.Chrome);
        f.Rod(new(x + r * .5f, y + r * .80f, z1 - .32f), new(x + r * .62f, y + r * .98f, z1 - .32f), .055f, 12, .012f);
    }

    /// Tread plate with a dark pattern, for steps and decks.
    public static void Tread(this Forge f, Vector3 c, Vector3 size)
    {
        bool isLong = size.Z > 2;       // its pattern would only glitter
        f.With(Slot.Steel, isLong ? 0x85888Eu : 0xFFFFFF);
        f.Box(c, size, .012f);
        if (!f.Fine || isLong) return;
        f.With(Slot.Dark);
        int n = (int)MathF.Max(2, size.Z / .09f);
        for (int i = 0; i < n; i++)
            f.Patch(c + new Vector3(0, size.Y / 2 + .003f, (i + .5f - n / 2f) * size.Z / n), new(size.X * .4f, 0, 0),
                new(0, 0, .011f), Vector3.UnitY);
    }

    /// Mudflap behind a wheel, on a hinge.
    public static void Flap(this Forge f, float x, float z, float width = .62f, float top = .98f, float low = .28f) => f.Hanging("flap", new(x, top, z), () =>
    {
        f.With(Slot.Rubber);
        f.Box(new(x, (top + low) / 2, z), new(width, top - low, .014f));
        f.With(Slot.Chrome);
        f.Box(new(x, low + .05f, z - .012f), new(width * .92f, .07f, .008f));
    });

    /// Sheet metal over a wheel. Square: 2 is a circle, more is boxy. Angles in degrees, 0 ahead, 90 up.
    public static void Wing(this Forge f, Vector2 centre, float radius, float x0, float x1, float from, float to, float square = 2,
        float lip = .07f, float edge = .06f, Slot skin = Slot.Paint, Func<float, float>? more = null)
    {
        int n = f.Level == 0 ? 22 : f.Level == 1 ? 7 : 4;
        float R(float a)
        {
            float c = MathF.Abs(MathF.Cos(a)), s = MathF.Abs(MathF.Sin(a));
            return radius / MathF.Pow(MathF.Pow(c, square) + MathF.Pow(s, square), 1 / square) + (more?.Invoke(a) ?? 0);
        }
        var section = new List<(float x, float d)> { (x0, 0) };
        int e = f.Level == 0 ? 3 : 1;
        for (int i = 0; i <= e; i++)
        {
            float a = i * MathF.PI / 2 / e;
            section.Add((x1 - edge + edge * MathF.Sin(a), -edge + edge * MathF.Cos(a)));
        }
        section.Add((x1 - .004f, -edge - lip));
        if (f.Level == 0) section.Add((x1 - .022f, -edge - lip));
        Vector3 P(int i, int j)
        {
            float a = (from + (to - from) * i / n) * Deg, r = R(a) + section[j].d;
            return new(section[j].x, centre.Y + r * MathF.Sin(a), centre.X + r * MathF.Cos(a));
        }
        f.With(skin);
        f.Net(n, section.Count - 1, P, m => new Vector3(.6f, m.Y - centre.Y, m.Z - centre.X));
        if (f.Level == 2) return;
        f.With(Slot.Dark); // the same from below
        f.Inside = true;
        f.Net(n, f.Fine ? section.Count - 1 : 1, P, m => new Vector3(.6f, m.Y - centre.Y, m.Z - centre.X));
        f.Inside = false;
    }

    /// Half a hoop over rear wheels.
    public static void RearWing(this Forge f, float z, float radius, float x0, float x1, float from, float to, Slot skin = Slot.Paint) =>
        f.Wing(new(z, radius), radius + .09f, x0, x1, from, to, 2.3f, .03f, .03f, skin);

    /// The part with the lines as they hang without a trailer.
    public const string StowedLines = "stowed lines";
    /// Emergency air, service air, power: from left to right on trucks and trailers, so that they don't cross.
    public static readonly string[] Lines = ["emergency line", "service line", "power line"];
    const float linesApart = .17f;

    /// A truck's lines for air and power: their plate behind the cab, and the loops in which they wait for a trailer.
    public static void AirLines(this Forge f, Vector3 at)
    {
        // close to the wall: the corner of a trailer that turns passes within a hand
        var way = Vector3.Normalize(new(0, -1, -.25f));
        f.PlugPanel(at, -Vector3.UnitZ, way);
        f.Hanging(StowedLines, at, () =>
        {
            foreach (var (k, colour) in new[] { 0xC8402Fu, 0x3A82B4u, 0x2A2A2Eu }.Index())
            {
                var (plug, hook) = (at + PlugAt(k, -Vector3.UnitZ), at + PlugAt(k, -Vector3.UnitZ) + Stow);
                Vector3[] loop = [.. Enumerable.Range(0, 11).Select(i => i / 10f).Select(t => Vector3.Lerp(plug, hook, t) - new Vector3(0, 1.75f * t * (1 - t), .03f * MathF.Sin(t * MathF.PI)))];
                f.Fixed(Slot.Load, colour);
                if (f.Fine) f.Tube(new Coil(loop.Length, .4f, 9.6f, 16, 6, .030f).Wind(loop, Vector3.UnitX).ToArray(), .0085f, 3, false);
                else f.Tube(loop, .028f, 4, false);
            }
        });
    }

    /// Where a line leaves a panel, seen from that.
    static Vector3 PlugAt(int line, Vector3 outward) => new Vector3((line - 1) * linesApart, -.03f, 0) + outward * .045f;

    /// From there to where its loose end hangs.
    public static readonly Vector3 Stow = new(.085f, 0, 0);

    /// A dark plate with a nut and an elbow for each line.
    public static void PlugPanel(this Forge f, Vector3 at, Vector3 outward, Vector3 way)
    {
        f.Fixed(Slot.Dark, 0x2A2A2E);
        f.Box(at, new(2 * linesApart + .13f, .10f, .016f), .005f);
        for (int k = 0; k < Lines.Length; k++)
        {
            var plug = at + PlugAt(k, outward);
            f.Fixed(Slot.Steel, 0xA8ACB2);
            f.Box(plug - outward * .022f + new Vector3(0, .03f, 0), new(.034f, .034f, .03f), .004f);
            f.Rod(plug + new Vector3(0, .036f, 0), plug, .014f, 6);
            f.Socket(Lines[k], plug, way);
        }
    }

    /// A trailer's side of them. Post: what holds the plate where there is no wall.
    public static void LineSockets(this Forge f, Vector3 at, float post = 0)
    {
        f.PlugPanel(at, Vector3.UnitZ, Vector3.Normalize(new(0, -.35f, 1)));
        if (post == 0) return;
        f.With(Slot.Steel);
        f.Box(at - new Vector3(0, post / 2, .014f), new(.09f, post, .012f));
    }
}
