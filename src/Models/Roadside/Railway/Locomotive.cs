/*
 * Builds a locomotive along z, with the nose at +z and y 0 at the top of the rails. Build sets
 * three paints, fills the part "Body" and then hangs two bogies on it. Cab is called while that
 * part is open, so its shapes belong to the body. Side outlines are (z, y) points given a half
 * width in x, and many details repeat those numbers with a small offset, so a changed outline
 * means changing what lies on it. Level and Fine decide how much detail is added.
 */
namespace Roadmirth.Models;

/// Diesel locomotive: short nose, wide cab, long bonnet with fans.
public static class Locomotive
{
    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0xB8432E, .62f);
        f.Look(Slot.Paint2, 0x3A3B40, .40f);
        f.Look(Slot.Paint3, 0xF2E2BE, .58f);
        int r = f.Steps(3);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            // frame with its walkway
            f.With(Slot.Paint2);
            f.Hull([new(-8.3f, 1.02f), new(8.3f, 1.02f), new(8.3f, 1.46f), new(-8.3f, 1.46f)], (_, _) => 1.46f, .04f);
            f.With(Slot.Paint3);
            f.Pair(() => f.Box(new(1.465f, 1.40f, 0), new(.02f, .07f, 16.4f)));
            // fuel tank
            f.With(Slot.Paint2);
            f.Hull(Flat.Round([new(-2.0f, .38f), new(2.0f, .38f), new(2.2f, .60f), new(2.2f, 1.05f), new(-2.2f, 1.05f), new(-2.2f, .60f)],
                .08f, r), (_, y) => y < .55f ? 1.15f : 1.32f, .05f, null, [.55f, .70f]);
            // long bonnet: doors all along, cream band on top
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(-7.55f, 1.44f), new(3.2f, 1.44f), new(3.2f, 3.55f), new(-7.25f, 3.55f), new(-7.60f, 3.25f)], .10f, r),
                (_, _) => .93f, .12f, steps: 3);
            f.Pair(() =>
            {
                f.With(Slot.Paint3);
                // The band at .934, the doors at .933 and the number at .936 lie just outside the
                // bonnet's half width of .93; if the bonnet gets wider, these must move too.
                f.OnWall(.934f, [[new(-7.45f, 2.62f), new(3.2f, 2.62f), new(3.2f, 2.92f), new(-7.45f, 2.92f)]]);
                if (!f.Fine) return;
                for (int i = 0; i < 11; i++)
                    f.Locker(.933f, -6.9f + i * .90f, 1.56f, -6.06f + i * .90f, 2.56f, i % 2 == 0);
                f.With(Slot.Dark);
                for (int k = 0; k < 3; k++)
                for (int i = 0; i < 7; i++)
                    f.Box(new(.945f, 2.99f + i * .058f, -6.6f + k * 1.5f), new(.03f, .030f, 1.25f), .006f);
            });
            f.With(Slot.Paint3);
            f.Flanks("4207", .936f, 3.20f, 1.6f, .34f);
            // fans, exhaust and horns on the roof
            foreach (float z in new[] { -6.4f, -4.9f, -3.4f })
            {
                f.With(Slot.Paint2);
                f.Lathe(new(0, 3.54f, z), Vector3.UnitY, 24, (.66f, 0), (.66f, .12f), (.60f, .14f), (.58f, .08f));
                f.With(Slot.Dark);
                f.Lathe(new(0, 3.60f, z), Vector3.UnitY, 20, (.58f, 0), (0, .01f));
                if (f.Fine)
                    for (int i = 0; i < 5; i++)
                    {
                        f.With(Slot.Steel);
                        // Order matters: the blade is pitched, moved .3 out from the axis, turned
                        // by 72 degrees for each step of i and then lifted to its fan. It reaches
                        // from .08 to .52 and so stays within the ring's .58.
                        f.At(Matrix4x4.CreateRotationZ(.5f) * Matrix4x4.CreateTranslation(0, 0,
                            .3f) * Matrix4x4.CreateRotationY(i * MathF.Tau / 5) * Matrix4x4.CreateTranslation(0, 3.64f, z),
                            () => f.Box(default, new(.22f, .012f, .44f)));
                    }
            }
            f.With(Slot.Paint2);
            f.Box(new(0, 3.62f, -.6f), new(.5f, .20f, 1.3f), .05f);
            f.Hull([new(.9f, 3.5f), new(2.7f, 3.5f), new(2.5f, 3.72f), new(1.1f, 3.72f)], (_, _) => .62f, .06f);
            // short nose
            f.With(Slot.Paint);
            // The nose narrows ahead of z 6.8, down to .96 - .10 * .9 = .87 at 7.70. The 6.8 in
            // the list is where the width formula changes, so change both together.
            f.Hull(Flat.Round([new(5.5f, 1.44f), new(7.62f, 1.44f), new(7.70f, 2.1f), new(7.52f, 2.62f), new(5.5f, 2.74f)], .16f,
                f.Steps(4)), (z, _) => z > 6.8f ? .96f - .10f * (z - 6.8f) : .96f, .14f, [6.8f], crown: .06f, steps: 3);
            // chevrons on the nose
            f.With(Slot.Paint3);
            // The sheet's z repeats the slope of the lower nose front, 7.62 at y 1.44 to 7.70 at y
            // 2.1, and adds .017 to stand before it.
            if (f.Level < 2)
                for (int i = 0; i < 3; i++)
                foreach (int s in new[] { -1, 1 })
                    f.Sheet((x, y) => new(x, y, 7.625f + (y - 1.44f) / .66f * .08f + .012f), new(0, 2, 5),
                        [[new(0, 1.56f + i * .21f), new(s * .74f, 1.74f + i * .21f), new(s * .74f, 1.83f + i * .21f),
                        new(0, 1.65f + i * .21f)]], [], [], 0, 0);
            Cab(f, r);
            // railings with their posts, steps at the corners
            f.Pair(() =>
            {
                f.With(Slot.Paint3);
                // The side rails break off at z 3.1 and 5.75, where the cab stands. The end rails
                // stop at x .35, which leaves the middle open above the coupler.
                f.Rail(.020f, new(1.36f, 1.46f, -8.15f), new(1.36f, 2.40f, -8.15f), new(1.36f, 2.40f, 3.0f), new(1.36f, 2.0f, 3.1f));
                f.Rail(.020f, new(1.36f, 1.46f, 8.15f), new(1.36f, 2.40f, 8.15f), new(1.36f, 2.40f, 5.75f));
                f.Rail(.020f, new(1.36f, 2.40f, 8.15f), new(.35f, 2.40f, 8.15f), new(.35f, 1.46f, 8.15f));
                f.Rail(.020f, new(1.36f, 2.40f, -8.15f), new(.35f, 2.40f, -8.15f), new(.35f, 1.46f, -8.15f));
                if (f.Fine)
                    for (float z = -6.8f; z < 3; z += 1.55f)
                        f.Rod(new(1.36f, 1.46f, z), new(1.36f, 2.40f, z), .017f, 6);
                foreach (float z in new[] { -8.05f, 8.05f })
                for (int i = 0; i < 3; i++) f.Tread(new(1.25f, .42f + i * .34f, z), new(.42f, .035f, .34f));
                f.With(Slot.Paint2);
                foreach (float z in new[] { -8.24f, 7.86f }) f.Box(new(1.25f, .80f, z), new(.42f, .84f, .025f));
            });
            // bumper with warning stripes and a rail guard
            foreach (float s in new[] { -1f, 1f })
            {
                f.With(Slot.Paint3);
                f.Box(new(0, 1.24f, s * 8.32f), new(2.86f, .40f, .05f), .015f);
                // The stripes' x axis turns with s, so they lean the same way for a viewer at
                // either end. They lie .003 before the bumper's face.
                f.Stripes(new(0, 1.24f, s * 8.348f), Vector3.UnitX * -s, Vector3.UnitY, 2.5f, .36f, 10, 0x9A3524);
                f.With(Slot.Paint2);
                f.Loft([[new(-1.25f, .92f, s * 8.25f), new(1.25f, .92f, s * 8.25f), new(1.25f, .92f, s * 8.15f),
                    new(-1.25f, .92f, s * 8.15f)], [new(-1.35f, .22f, s * 8.42f), new(1.35f, .22f, s * 8.42f), new(1.35f, .22f, s * 8.32f),
                    new(-1.35f, .22f, s * 8.32f)]]);
                f.Knuckle(s * 8.3f, s);
            }
            f.Pair(() =>
            {
                f.RoundLamp(new(1.12f, 1.66f, 8.12f), Vector3.UnitZ, .10f, Slot.Head); // ditch lamps
                f.With(Slot.Tail);
                f.Box(new(.72f, 3.10f, -7.66f), new(.14f, .12f, .05f), .02f);
            });
            f.At(new Vector3(0, 3.62f, 3.2f), () => f.Horns(new(0, .22f, .2f), .5f));
            f.With(Slot.Chrome, 0xE0B860); // the bell
            f.Lathe(new(0, 2.82f, 6.1f), Vector3.UnitY, 16, (.16f, 0), (.13f, .05f), (.10f, .15f), (.05f, .20f), (0, .21f));
        });
        // These come after the body, which they name as parent. With three axles a bogie frame
        // reaches 2.17 from its middle, so the inner ends at 2.73 clear the fuel tank, which ends
        // at 2.2.
        f.Bogie("Bogie front", 4.9f, 3, .50f, 1.62f, true);
        f.Bogie("Bogie rear", -4.9f, 3, .50f, 1.62f, true);
    }

    static void Cab(Forge f, int r)
    {
        const float half = 1.42f;
        // The front edge repeats the lean that Z computes below; side and front walls meet only
        // while the two agree.
        var side = new Vector2[] { new(3.15f, 1.44f), new(5.75f, 1.44f), new(5.75f, 2.55f), new(5.55f, 3.62f), new(3.15f, 3.62f) };
        var windows = new[] { Flat.Round([new(3.42f, 2.50f), new(4.22f, 2.50f), new(4.22f, 3.30f), new(3.42f, 3.30f)], .08f, r),
            Flat.Round([new(4.36f, 2.50f), new(5.32f, 2.50f), new(5.20f, 3.30f), new(4.36f, 3.30f)], .08f, r) };
        f.With(Slot.Paint);
        // At level 2 a closed hull stands in for the whole cab, without windows, driver or round
        // roof.
        if (f.Level == 2)
        {
            f.Hull(side, (_, _) => half);
            return;
        }
        foreach (int s in new[] { -1, 1 })
            f.Sheet((z, y) => new(s * half, y, z), new(0, 2.5f, 4.4f), windows.Prepend(side).ToArray(), [], [], .06f);
        // front wall leans back above the nose; two panes
        float Z(float y) => y < 2.55f ? 5.75f : float.Lerp(5.75f, 5.55f, (y - 2.55f) / 1.07f);
        var panes = new[] { -1, 1 }.Select(s =>
            Flat.Round([new(s * .10f, 2.82f), new(s * 1.22f, 2.70f), new(s * 1.20f, 3.34f), new(s * .10f, 3.38f)], .07f, r)).ToArray();
        // The first outline is the wall, the panes after it are its openings. Z bends at y 2.55,
        // hence that height in the list; halfway up the lean, at 3.085, it gives 5.65.
        f.Sheet((x, y) => new(x, y, Z(y)), new(0, 2.5f, 4),
            panes.Prepend(Flat.Rect(-half, 1.44f, half, 3.62f)).ToArray(), [], [2.55f], .05f);
        f.Sheet((x, y) => new(x, y, 3.15f), new(0, 2.5f, 4), [Flat.Rect(-half, 1.44f, half, 3.62f)], [], []);
        f.With(Slot.Dark);
        f.Box(new(0, 1.75f, 4.45f), new(2.7f, .06f, 2.5f));
        f.Box(new(.0f, 2.30f, 5.35f), new(2.5f, .42f, .5f), .05f);
        f.Driver(new(.74f, 2.20f, 4.35f), 0x3F5E86, 0x2E3A58);
        f.With(Slot.Glass);
        // One glass body, .04 inside the side walls and .05 behind the front, serves the side
        // windows and the front panes together.
        f.Hull([new(3.22f, 2.3f), new(5.70f, 2.3f), new(5.70f, 2.55f), new(5.50f, 3.55f), new(3.22f, 3.55f)], (_, _) => half - .04f);
        f.With(Slot.Paint3);
        f.Pair(() => f.OnWall(half + .002f, [[new(3.15f, 2.16f), new(5.75f, 2.16f), new(5.75f, 2.40f), new(3.15f, 2.40f)]]));
        // round roof
        f.With(Slot.Paint2);
        // n must be even to put a point on the ridge: t runs from -1 to 1, which gives y 3.58 at
        // the eaves and 3.88 at t 0.
        int n = f.Fine ? 10 : 4;
        Vector3 P(int i, float z)
        {
            float t = i / (float)n * 2 - 1;
            return new(t * (half + .07f), 3.58f + .30f * (1 - t * t), z);
        }
        f.Net(1, n, (i, j) => P(j, i == 0 ? 3.02f : 5.98f), _ => Vector3.UnitY);
        f.Net(1, n, (i, j) => P(j, i == 0 ? 3.02f : 5.98f) - new Vector3(0, .05f, 0), _ => -Vector3.UnitY);
        // z - 4.5 is negative at the rear edge and positive at the front, so both normals point
        // outwards.
        foreach (float z in new[] { 3.02f, 5.98f })
            f.Net(1, n, (i, j) => P(j, z) - new Vector3(0, i * .05f, 0), _ => new(0, 0, z - 4.5f));
        foreach (int eave in new[] { 0, n })
            f.Net(1, 1, (i, j) => P(eave, i == 0 ? 3.02f : 5.98f) - new Vector3(0, j * .05f, 0), m => new(m.X, 0, 0));
        f.With(Slot.Paint);
        // Closes the arch between front wall and roof. The lower row is held to the wall's half
        // width, so the eave's 1.49 becomes 1.42, and at y 3.55 it overlaps the wall, which
        // reaches 3.62.
        f.Net(1, n, (i, j) => i == 0 ? P(j, 5.56f) - new Vector3(0, .04f, 0)
            : new(MathF.Sign(P(j, 0).X) * MathF.Min(half, MathF.Abs(P(j, 0).X)), 3.55f, 5.56f), _ => Vector3.UnitZ);
        // twin head lamp over the panes
        f.With(Slot.Paint2);
        f.Box(new(0, 3.56f, 5.72f), new(.62f, .26f, .22f), .05f);
        foreach (float x in new[] { -.14f, .14f }) f.RoundLamp(new(x, 3.56f, 5.84f), Vector3.UnitZ, .10f, Slot.Head);
        f.Pair(() =>
        {
            f.With(Slot.Marker);
            f.Box(new(.72f, 3.56f, 5.60f), new(.36f, .14f, .08f), .01f);
            if (!f.Fine) return;
            f.With(Slot.Dark);
            // Z(y) + .02 keeps the wiper just before the leaning pane at both of its ends.
            f.Tube([new(.66f, 2.74f, Z(2.74f) + .02f), new(.40f, 3.24f, Z(3.24f) + .02f)], .012f, 5);
        });
    }
}
