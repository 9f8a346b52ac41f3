namespace Roadmirth.Models;

/// Road roller: a steel drum ahead, two wheels behind, a hinge between. Origin at the hinge.
public static class Roller
{
    public const float DrumRadius = .76f, WheelRadius = .75f, DrumAhead = 1.60f, WheelsBehind = 1.60f;

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0xE8842C, .58f);
        f.Look(Slot.Paint2, 0x3E3E45, .42f);
        f.Look(Slot.Paint3, 0xF1E4C6, .55f);
        f.Look(Slot.Rim, 0xF1E4C6, .5f);
        int r = f.Steps(3);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint2);
            f.Hull(Flat.Round([new(-2.75f, .62f), new(-.22f, .55f), new(-.12f, 1.08f), new(-2.75f, 1.12f)], .05f, r), (_, _) => .48f, .03f);
            f.Rod(new(-.70f, .75f, -1.6f), new(.70f, .75f, -1.6f), .15f, 12);
            f.With(Slot.Steel);
            f.Rod(new(0, .58f, 0), new(0, 1.12f, 0), .10f, 14, .02f);
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(-2.92f, 1.02f), new(-1.28f, 1.02f), new(-1.28f, 1.92f), new(-2.0f, 1.86f), new(-2.82f, 1.62f),
                new(-2.97f, 1.35f)], .12f, r), (_, _) => .78f, .10f, crown: .05f, steps: 3);
            f.With(Slot.Paint2);
            f.Hull(Flat.Round([new(-3.02f, .72f), new(-2.6f, .70f), new(-2.6f, 1.10f), new(-3.02f, 1.10f)], .06f, r),
                (_, _) => 1.02f, .05f);
            f.Stripes(new(0, .91f, -3.024f), Vector3.UnitX, Vector3.UnitY, 1.6f, .22f, 8, 0xE8B23A);
            if (f.Fine)
            {
                f.With(Slot.Dark);
                for (int i = 0; i < 6; i++)
                    f.Box(new(0, 1.20f + i * .065f, -2.955f - .0f * i), new(.95f, .026f, .03f), .006f);
            }
            f.Pair(() =>
            {
                f.Locker(.782f, -2.1f, 1.14f, -1.42f, 1.78f);
                f.With(Slot.Tail);
                f.Box(new(.84f, 1.0f, -3.03f), new(.15f, .08f, .04f), .01f);
                f.Wing(new(-1.6f, .75f), .84f, .62f, 1.10f, 22, 140, 2.4f, .04f, .05f);
                f.Tread(new(.90f, 1.16f, -.55f), new(.36f, .04f, .72f));
                f.Tread(new(.98f, .72f, -.42f), new(.26f, .035f, .40f));
                f.With(Slot.Dark);
                foreach (float z in new[] { -.62f, -.22f }) f.Box(new(.95f, .93f, z), new(.05f, .46f, .03f), .01f);
            });
            f.At(new Vector3(0, 1.14f, -.66f), () => f.Cabin(.74f, -.58f, .52f, .62f, .50f, 1.72f, .50f, vest: 0xE3D22E));
            f.Beacon(new(-.40f, 2.98f, -.85f), 1);
        });
        foreach (var (name, x) in new[] { ("Wheel_L", -.84f), ("Wheel_R", .84f) })
            f.Rolling(name, new(x, WheelRadius, -WheelsBehind), "roller", "Body");
        f.Part("FrontFrame", "Body", new(0, .80f, 0), () =>
        {
            f.With(Slot.Paint2);
            f.Hull(Flat.Round([new(.06f, .62f), new(.72f, .62f), new(.72f, 1.06f), new(.06f, 1.02f)], .04f, r),
                (z, _) => z < .4f ? .34f : 1.20f, .03f, [.4f, .41f]);
            f.With(Slot.Paint);
            foreach (int s in new[] { -1, 1 })
                f.Extrude(Flat.Round([new(.55f, .58f), new(2.58f, .58f), new(2.62f, .92f), new(2.50f, 1.04f), new(1.95f, 1.08f),
                    new(1.6f, 1.16f), new(1.25f, 1.08f), new(.55f, 1.06f)], .06f, r), s * 1.10f, s * 1.24f, .02f);
            f.Box(new(0, .78f, 2.52f), new(2.42f, .38f, .20f), .05f);
            f.Stripes(new(0, .78f, 2.622f), -Vector3.UnitX, Vector3.UnitY, 1.9f, .20f, 9);
            f.With(Slot.Dark); // scraper
            f.Box(new(0, .86f, .78f), new(2.1f, .05f, .16f), .01f);
            f.Pair(() =>
            {
                f.RoundLamp(new(.95f, 1.16f, 2.50f), Vector3.UnitZ, .075f, Slot.Head, Slot.Dark);
                f.With(Slot.Steel);
                f.Rod(new(1.24f, .76f, 1.6f), new(1.28f, .76f, 1.6f), .24f, 18, .015f);
            });
        });
        f.Part("Drum", "FrontFrame", new(0, DrumRadius, DrumAhead), () =>
        {
            f.Keep = true;
            f.With(Slot.Chrome, 0x9C9A98);
            f.Lathe(new(-1.06f, DrumRadius, DrumAhead), Vector3.UnitX, 44, (DrumRadius - .05f, .12f), (DrumRadius - .05f, .03f), (DrumRadius - .02f, 0),
                (DrumRadius, .02f), (DrumRadius, 2.10f), (DrumRadius - .02f, 2.12f), (DrumRadius - .05f, 2.09f), (DrumRadius - .05f, 2));
            f.Keep = false;
            foreach (int s in new[] { -1, 1 })
            {
                f.With(Slot.Paint2);
                f.Lathe(new(s * .96f, DrumRadius, DrumAhead), Vector3.UnitX * s, 32, (DrumRadius - .04f, 0), (.34f, .03f),
                    (.30f, .08f), (0, .09f));
                if (!f.Fine) continue;
                f.With(Slot.Steel);
                for (int i = 0; i < 8; i++)
                    f.Rod(new(s * .98f, DrumRadius + .48f * MathF.Sin(i * MathF.PI / 4), DrumAhead + .48f * MathF.Cos(i * MathF.PI / 4)),
                        new(s * 1.03f, DrumRadius + .48f * MathF.Sin(i * MathF.PI / 4), DrumAhead + .48f * MathF.Cos(i * MathF.PI / 4)),
                        .045f, 8, .01f);
            }
        });
    }
}
