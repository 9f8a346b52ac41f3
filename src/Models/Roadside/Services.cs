namespace Roadmirth.Models;

/// Fuel, washing, wind.
public static class Services
{
    /// Truck pump on its island: two hoses, a lit display.
    public static void Pump(Forge f)
    {
        RoadLooks.Set(f, 0xC8402F);
        int r = f.Steps(3);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Island(Vector3.Zero, 1.3f, 4.6f, .16f);
            f.At(new Vector3(0, .16f, 0), () =>
            {
                f.With(Slot.Paint);
                f.Hull(Flat.Round([new(-.52f, 0), new(.52f, 0), new(.52f, 1.95f), new(-.52f, 1.95f)], .09f, r),
                    (_, _) => .30f, .06f, steps: 3);
                f.With(Slot.Paint3);
                f.Hull(Flat.Round([new(-.56f, 1.90f), new(.56f, 1.90f), new(.56f, 2.28f), new(-.56f, 2.28f)], .08f, r),
                    (_, _) => .34f, .06f, steps: 3);
                foreach (int s in new[] { -1, 1 })
                {
                    f.With(Slot.Paint2);
                    f.Box(new(s * .305f, 1.42f, 0), new(.03f, .56f, .74f), .01f);
                    f.With(Slot.Reverse);
                    f.Text("84.2", new(s * .322f, 1.54f, 0), s * 90, .17f, .16f, .006f);
                    f.Fixed(Slot.Trim, 0xC8402F);
                    f.Text("DIESEL", new(s * .342f, 2.09f, 0), s * 90, .15f, .2f, .006f);
                }
                foreach (int s in new[] { -1, 1 }) // nozzle in its holder, hose in a long loop
                {
                    f.With(Slot.Paint2);
                    f.Box(new(0, 1.12f, s * .58f), new(.20f, .36f, .12f), .03f);
                    f.With(Slot.Steel);
                    f.Tube(f.Bend(.05f, new(.02f, 1.02f, s * .66f), new(.02f, 1.26f, s * .70f), new(.02f, 1.30f, s * .86f)), .024f, 6);
                    f.With(Slot.Rubber);
                    f.Tube(f.Bend(.24f, new(.02f, 1.06f, s * .68f), new(.06f, .22f, s * .92f), new(.10f, .24f, s * 1.10f),
                        new(.06f, 1.9f, s * .74f), new(0, 2.05f, s * .54f)), .022f, 6);
                }
            });
            foreach (int s in new[] { -1, 1 }) f.Bollard(new(0, .16f, s * 1.9f), .9f);
        });
    }

    /// Tall board for three prices. What is thinner than a weak computer's pixels has the slot of letters. The game writes them where `Forecourt` says.
    public static void PriceBoard(Forge f)
    {
        const uint red = 0xC8402F;
        RoadLooks.Set(f, red);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Trim, 0xB9A88E);
            f.Box(new(0, 0, 0), new(2.9f, 1.5f, .95f), .05f); // deep enough for a slope
            f.Box(new(0, .80f, 0), new(3.1f, .14f, 1.15f), .04f);
            f.With(Slot.Paint);
            f.Box(new(0, 3.7f, 0), new(2.5f, 6.6f, .42f), .10f);
            f.Fixed(Slot.Trim, 0xF0E4CA);
            f.Box(new(0, 6.25f, 0), new(2.7f, 1.5f, .50f), .12f);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                f.With(Slot.Dark);
                f.Box(new(0, 3.5f, s * .21f), new(2.2f, 3.52f, .04f), .02f);
                f.Fixed(Signs.Ink, red);
                foreach (float y in (ReadOnlySpan<float>)[2.875f, 4.125f]) f.Patch(new(0, y, s * .24f), new(1.1f, 0, 0), new(0, .115f, 0), Vector3.UnitZ * s);
            }
            f.Keep = false;
            foreach (int s in new[] { 0, 180 })
            {
                float z = s == 0 ? 1 : -1;
                f.Fixed(Signs.Ink, red);
                f.Text("FUEL", new(0, 6.25f, z * .25f), s, .66f, .2f, .01f);
                f.Fixed(Signs.Ink, 0xF3E7D0);
                for (int i = 0; i < 3; i++) f.Text(new[] { "DIESEL", "SUPER", "GAS" }[i], new(0, 5.10f - i * 1.25f, z * .232f), s, .20f, .18f, .01f);
            }
        });
    }

    /// A price on a board or a pump. It is lit from inside.
    public static void Price(Forge f, string figures, float high)
    {
        f.Keep = true;
        f.With(Slot.Marker);
        f.Figures(figures, Vector3.Zero, 0, high);
    }

    /// Truck wash: a gantry that rolls over the whole rig on rails, with jets on all its arms. The floor below it can be wet.
    public static void Wash(Forge f)
    {
        RoadLooks.Set(f, 0x2F7E9E);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Steel);
            if (f.Fine) foreach (int s in new[] { -1, 1 }) f.Box(new(s * 2.75f, .1f, 0), new(.12f, .2f, 28), .01f);
            f.Fixed(Slot.Load, 0xF0B030); // who halts between them sees them from high above, on a lane that covers what is lower
            foreach (int s in new[] { -1, 1 })
                if (f.Fine) f.Box(new(s * 2.75f, .08f, 0), new(.5f, .16f, 28));
                else f.At(Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(s * 2.75f, 0, 0), () => f.Extrude([new(-.25f, 0), new(.25f, 0), new(0, .36f)], -14, 14)); // steel, a bright top and a dark edge would be a row of dashes
            f.Keep = false;
            if (f.Fine)
                for (int i = 0; i < 54; i++)
                {
                    f.With(Slot.Dark);
                    f.Patch(new(0, .006f, -13.2f + i * .5f), new(.22f, 0, 0), new(0, 0, .19f), Vector3.UnitY);
                }
        });
        f.Part("Pad", "Body", Vector3.Zero, () =>
        {
            f.With(Slot.Glass, 0x20262A);
            f.Patch(new(0, .012f, 0), new(2.5f, 0, 0), new(0, 0, 13.5f), Vector3.UnitY);
        });
        f.Part("Gantry", "Body", Vector3.Zero, () =>
        {
            foreach (int s in new[] { -1, 1 })
                f.At(new Vector3(s * 2.75f, 0, 0), () =>
                {
                    f.With(Slot.Paint);
                    f.Hull(Flat.Round([new(-1.15f, .24f), new(1.15f, .24f), new(.95f, 4.95f), new(-.95f, 4.95f)], .12f, f.Steps(3)),
                        (_, _) => .24f, .06f, steps: 3);
                    f.With(Slot.Paint3);
                    f.Box(new(s * .245f, 2.6f, 0), new(.02f, 3.4f, 1.2f), .01f);
                    f.With(Slot.Paint2);
                    foreach (float z in new[] { -.85f, .85f })
                        f.Rod(new(-.08f, .18f, z), new(.08f, .18f, z), .17f, 14, .02f);
                    // jets on the inner side
                    f.With(Slot.Steel);
                    f.Rail(.03f, new(-s * .30f, .35f, -.98f), new(-s * .30f, 4.85f, -.82f));
                    for (int i = 0; i < 9; i++)
                    {
                        float y = .55f + i * .5f, z = -.98f + .16f * y / 4.85f;
                        f.With(Slot.Chrome);
                        if (f.Fine)
                            f.Lathe(new(-s * .32f, y, z), new Vector3(-s, 0, 0), 8, (.035f, 0), (.035f, .05f), (.012f, .11f), (0, .11f));
                        f.Socket("jet", new(-s * .43f, y, z), new(-s, 0, 0));
                    }
                });
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(-1.0f, 4.9f), new(1.0f, 4.9f), new(.9f, 5.55f), new(-.9f, 5.55f)], .12f, f.Steps(3)),
                (_, _) => 3.02f, .08f, steps: 3);
            f.Fixed(Slot.Trim, 0xF3F0E4);
            foreach (int s in new[] { 0, 180 })
                f.Notice("TRUCK WASH", new(0, 5.22f, s == 0 ? .96f : -.96f), s, .40f, .18f, .03f);
            f.With(Slot.Steel);
            f.Rail(.03f, new(-2.3f, 4.80f, -1.0f), new(2.3f, 4.80f, -1.0f));
            for (int i = 0; i < 9; i++)
            {
                f.With(Slot.Chrome);
                if (f.Fine)
                    f.Lathe(new(-2 + i * .5f, 4.78f, -1.0f), -Vector3.UnitY, 8, (.035f, 0), (.035f, .05f), (.012f, .11f), (0, .11f));
                f.Socket("jet", new(-2 + i * .5f, 4.67f, -1.0f), -Vector3.UnitY);
            }
        });
        f.Switched("RedLightOn", "Gantry", [new(-.35f, 5.78f, -.75f)], -Vector3.UnitZ, .13f, Slot.Tail);
        f.Switched("GreenLightOn", "Gantry", [new(.35f, 5.78f, -.75f)], -Vector3.UnitZ, .13f, Slot.Reverse);
    }

    /// Wind turbine: the rotor turns about x. Tower of 58 m, blades of 26 m.
    public static void Turbine(Forge f)
    {
        RoadLooks.Set(f, 0xE9E6DE, 0x8A8F96, 0xC8402F);
        const float hub = 58, blade = 26;
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Paint);
            f.Lathe(Vector3.Zero, Vector3.UnitY, 28, (2.1f, 0), (1.25f, hub - 1.4f));
            f.With(Slot.Paint3);
            f.Lathe(new(0, 18, 0), Vector3.UnitY, 28, (1.843f, 0), (1.815f, 2.2f));
            f.Keep = false;
            f.With(Slot.Paint2);
            f.Lathe(Vector3.Zero, Vector3.UnitY, 24, (3.2f, 0), (3.2f, .35f), (2.2f, .5f));
            f.Box(new(0, 1.6f, -2.02f), new(1.0f, 2.1f, .12f), .03f);
            f.Tread(new(0, .5f, -2.6f), new(1.2f, .08f, 1.1f));
            // machine house
            f.Keep = true;
            f.With(Slot.Paint);
            f.At(Matrix4x4.CreateRotationY(MathF.PI / 2),
                () => f.Hull(Flat.Round([new(-4.6f, hub - 1.2f), new(2.2f, hub - 1.4f), new(2.7f, hub), new(2.2f, hub + 1.3f),
                new(-4.2f, hub + 1.6f), new(-5.0f, hub + .6f)], .5f, f.Steps(4)), (_, _) => 1.45f, .45f, steps: 3));
            f.Keep = false;
            f.With(Slot.Tail);
            f.Lathe(new(-3.6f, hub + 1.55f, 0), Vector3.UnitY, 12, (.16f, 0), (.16f, .30f), (0, .42f));
        });
        f.Part("Rotor", "Body", new(3.35f, hub, 0), () =>
        {
            f.Keep = true;
            f.With(Slot.Paint);
            f.Lathe(new(2.6f, hub, 0), Vector3.UnitX, 20, (1.15f, 0), (1.20f, .8f), (.95f, 1.6f), (.5f, 2.1f), (0, 2.3f));
            for (int i = 0; i < 3; i++)
                f.At(Matrix4x4.CreateRotationX(i * MathF.Tau / 3) * Matrix4x4.CreateTranslation(3.4f, hub, 0), () =>
                {
                    int n = f.Fine ? 12 : f.Level == 1 ? 6 : 3;
                    var rings = new List<Vector3[]>();
                    for (int k = 0; k <= n; k++)
                    {
                        float t = k / (float)n, y = .6f + t * (blade - .6f),
                            chord = t < .16f ? float.Lerp(.55f, 1.35f, t / .16f) : float.Lerp(1.35f, .22f, (t - .16f) / .84f),
                            thick = float.Lerp(.42f, .05f, MathF.Sqrt(t)), twist = float.Lerp(.35f, .03f, t);
                        var section = new Vector2[] { new(-.35f, 0), new(-.15f, .9f), new(.25f, .8f), new(.95f, .08f), new(.95f, -.08f),
                            new(.25f, -.5f), new(-.15f, -.6f) };
                        rings.Add(section.Select(p => new Vector2(p.X * chord * 1.25f, p.Y * thick))
                            .Select(p => new Vector3(p.Y * MathF.Cos(twist) + p.X * MathF.Sin(twist), y,
                            p.X * MathF.Cos(twist) - p.Y * MathF.Sin(twist))).ToArray());
                    }
                    int cut = (int)(n * .84f);
                    f.With(Slot.Paint);
                    f.Loft(rings.Take(cut + 1).ToList());
                    f.With(Slot.Paint3);
                    f.Loft(rings.Skip(cut).ToList());
                });
            f.Keep = false;
        });
    }
}
