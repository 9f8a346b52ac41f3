namespace Roadmirth.Models;

/// Level crossing: a barrier with lamps and bell for each side, and the deck between the rails.
public static class Crossing
{
    /// Stands at the right edge of the road; traffic comes from behind (towards +z). The arm is drawn closed; 80 degrees about z open it.
    public static void Barrier(Forge f)
    {
        RoadLooks.Set(f, 0x8C9298);
        int r = f.Steps(2);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Fixed(Slot.Load, 0xB4AA9C);
            f.Box(new(0, .10f, -.1f), new(1.0f, .20f, 1.3f), .03f);
            f.BarrierBox(new(0, .18f, .12f), 1.05f, Slot.Steel);
            // mast with crossed boards and two red lamps
            f.With(Slot.Steel);
            f.Rod(new(0, .2f, -.42f), new(0, 4.42f, -.42f), .065f, 12);
            f.Lathe(new(0, .2f, -.42f), Vector3.UnitY, 12, (.16f, 0), (.12f, .10f), (.07f, .16f));
            foreach (int s in new[] { -1, 1 })
                f.At(Matrix4x4.CreateRotationZ(s * .86f) * Matrix4x4.CreateTranslation(0, 3.72f, -.52f - (s > 0 ? .03f : 0)), () =>
                {
                    f.Keep = true;
                    f.Fixed(Slot.Load, 0xC23A2A);
                    f.Box(default, new(1.62f, .28f, .022f));
                    f.Fixed(Slot.Load, 0xF6F0E2);
                    f.Box(new(0, 0, -.006f), new(1.52f, .20f, .024f));
                    f.Keep = false;
                });
            f.With(Slot.Paint2);
            f.Box(new(0, 2.78f, -.50f), new(1.02f, .09f, .07f), .015f);
            foreach (int s in new[] { -1, 1 })
                f.Lathe(new(s * .42f, 2.78f, -.535f), Vector3.UnitZ, 24, (0, 0), (.30f, 0), (.30f, .02f), (0, .02f));
            // bell
            f.With(Slot.Paint2);
            f.Rod(new(0, 4.28f, -.42f), new(0, 4.40f, -.42f), .09f, 10);
            if (f.Fine) f.With(Slot.Chrome, 0xE0B860);
            else f.Fixed(Slot.Load, 0xC99A45);      // a few pixels of mirrored meadow were a green scrap in the air
            f.Lathe(new(0, 4.42f, -.42f), Vector3.UnitY, 16, (.19f, 0), (.185f, .03f), (.15f, .10f), (.07f, .15f), (0, .16f));
            f.Socket("bell", new(0, 4.45f, -.42f));
        });
        f.Switched("LampLeft", "Body", [new(-.42f, 2.78f, -.56f)], -Vector3.UnitZ, .135f, Slot.Tail);
        f.Switched("LampRight", "Body", [new(.42f, 2.78f, -.56f)], -Vector3.UnitZ, .135f, Slot.Tail);
        f.BarrierArm("Arm", "Body", new(0, 1.12f, .12f), -1, 5.4f);
    }

    /// Panels level with the rails; the track runs along z, the road along x. Half: half the road's width.
    public static void Deck(Forge f)
    {
        const float half = 4.2f;
        f.Part("Deck", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            for (int i = 0; i < 6; i++)
            {
                float z = -half + (i + .5f) * half / 3;
                f.Fixed(Slot.Load, i % 2 == 0 ? 0x5A5652u : 0x524E4Bu);
                f.Box(new(0, -.06f, z), new(1.28f, .11f, half / 3 - .02f), .012f);
                foreach (int s in new[] { -1, 1 })
                    f.Box(new(s * 1.30f, -.06f, z), new(.94f, .11f, half / 3 - .02f), .012f);
            }
            // ramps up from the road
            f.Fixed(Slot.Load, 0x5E5A58);
            foreach (int s in new[] { -1, 1 })
                f.Net(1, 1, (i, j) => new(s * (j == 0 ? 1.76f : 8.5f), j == 0 ? -.005f : -Railway.Bed + .01f, i == 0 ? -half : half),
                    _ => Vector3.UnitY);
            f.Fixed(Slot.Load, 0x8E8378);
            foreach (int s in new[] { -1, 1 })
            foreach (int q in new[] { -1, 1 })
                f.Net(1, 1, (i, j) => new(s * (j == 0 ? 1.76f : 8.5f), j == 0 ? (i == 0 ? -.005f : -Railway.Bed) : -Railway.Bed + .01f,
                    q * (half + (i == 0 ? 0 : .9f * (1 - j)))), _ => new(0, 1, q));
            // edge lines go up and down with the ramps
            f.Fixed(Slot.Load, 0xF0E6D2);
            foreach (int s in new[] { -1, 1 })
            foreach (float z in new[] { -3.9f, 3.9f })
                f.Net(1, 1, (i, j) => new(s * (j == 0 ? 1.80f : 8.5f), j == 0 ? .003f : -Railway.Bed + .02f, z + (i == 0 ? -.07f : .07f)),
                    _ => Vector3.UnitY);
            f.Keep = false;
        });
    }
}
