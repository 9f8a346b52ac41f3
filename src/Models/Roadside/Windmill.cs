namespace Roadmirth.Models;

/// An old mill by the sea, white under a red cap. Its sails turn about x.
static class Windmill
{
    const float wall = 22, hub = 24, sail = 15, axle = 6.6f; // metres

    public static void Build(Forge f)
    {
        RoadLooks.Set(f, 0xF6F1E6, 0xB4573C, 0x7A5238);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Paint);
            f.Lathe(new(0, -3, 0), Vector3.UnitY, 14, (6.4f, 0), (4.4f, wall + 3));
            f.With(Slot.Paint2);
            f.Lathe(new(0, wall, 0), Vector3.UnitY, 14, (5.1f, 0), (4.5f, 2), (0, 7));
            f.With(Slot.Paint3);
            f.Rod(new(1, hub, 0), new(axle + .4f, hub, 0), .4f, 6);
            f.Keep = false;
            f.Box(new(6, 1.3f, 0), new(.5f, 2.6f, 1.6f));
            for (int i = 0; i < 3; i++) f.Box(new(5.45f - .4f * i, 6.5f + 5 * i, 0), new(.4f, 1.5f, 1));
        });
        f.Part("Sails", "Body", new(axle, hub, 0), () =>
        {
            f.Keep = true;
            for (int i = 0; i < 4; i++)
                f.At(Matrix4x4.CreateRotationX(i * MathF.PI / 2 + .5f) * Matrix4x4.CreateTranslation(axle, hub, 0), () =>
                {
                    f.With(Slot.Paint3);
                    f.Box(new(0, sail / 2, 0), new(.34f, sail, .34f));
                    f.With(Slot.Paint2);
                    f.Box(new(.05f, sail * .57f, 1.2f), new(.1f, sail * .8f, 2.2f));
                });
        });
    }
}
