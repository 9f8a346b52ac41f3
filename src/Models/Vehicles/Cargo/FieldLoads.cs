namespace Roadmirth.Models;

/// Combine harvester and seed drill: what fields wait for. Both stand on the deck, nose ahead.
public static class FieldLoads
{
    const uint green = 0x4E8C4A, cream = 0xF2EBDD, red = 0xD0432C;

    /// Without its header, which would be wider than the road.
    public static void Combine(Forge f)
    {
        f.Look(Slot.Paint, green, .55f);
        f.Look(Slot.Paint2, cream, .55f);
        f.Look(Slot.Rim, red, .5f);
        f.Axle(1.15f, .80f, .90f, "field rear");
        f.Axle(-1.85f, .52f, .88f, "field front");
        f.With(Slot.Dark);
        f.Box(new(0, .82f, -.3f), new(1.1f, .34f, 3.6f), .04f);
        f.Rod(new(-.7f, .80f, 1.15f), new(.7f, .80f, 1.15f), .14f, 12);
        f.With(Slot.Paint);
        f.Hull(Flat.Round([new(-2.75f, 1.45f), new(-2.35f, 1.02f), new(1.05f, 1.02f), new(1.05f, 2.45f), new(-1.7f, 2.62f), new(-2.75f, 2.2f)], .14f, f.Steps(3)),
            (_, y) => 1.14f - .05f * MathF.Max(0, y - 2), .07f, steps: 3);
        // tank for the grain, open above and full
        f.Hull([new(-1.35f, 2.5f), new(.72f, 2.5f), new(.98f, 3.02f), new(-1.62f, 3.02f)], (_, y) => .98f + .18f * (y - 2.5f), .03f);
        f.Fixed(Slot.Load, 0xDDB45C);
        f.Hull([new(-1.45f, 3.0f), new(.82f, 3.0f), new(-.3f, 3.16f)], (z, y) => .95f - 4 * (y - 3), 0);
        // cab, with a seat and a wheel in it
        f.Fixed(Slot.Trim, 0x2E2E32);
        f.Box(new(0, 2.12f, 1.3f), new(.48f, .62f, .14f), .04f);
        f.Box(new(0, 1.85f, 1.5f), new(.48f, .14f, .46f), .04f);
        f.Rod(new(0, 1.72f, 2.0f), new(0, 2.2f, 1.86f), .035f, 8);
        f.Rod(new(0, 2.2f, 1.86f), new(0, 2.22f, 1.85f), .17f, f.Sides(16));
        f.With(Slot.Paint2);
        f.Pair(() =>
        {
            f.Rod(new(.74f, 1.72f, 2.06f), new(.74f, 2.3f, 2.3f), .03f, 6);
            f.Rod(new(.74f, 2.3f, 2.3f), new(.74f, 3.02f, 2.15f), .03f, 6);
            f.Box(new(.75f, 2.35f, 1.05f), new(.05f, 1.3f, .07f), .01f);
        });
        f.With(Slot.Glass);
        f.Hull(Flat.Round([new(1.02f, 1.72f), new(2.05f, 1.72f), new(2.3f, 2.3f), new(2.15f, 3.02f), new(1.02f, 3.02f)], .08f, f.Steps(2)), (_, _) => .74f, .04f);
        f.With(Slot.Paint2);
        f.Hull(Flat.Round([new(.98f, 2.98f), new(2.3f, 2.98f), new(2.36f, 3.08f), new(2.1f, 3.18f), new(.98f, 3.18f)], .04f, f.Steps(2)), (_, _) => .82f, .05f, crown: .03f);
        f.With(Slot.Paint);
        f.Box(new(0, 1.62f, 1.55f), new(1.5f, .22f, 1.15f), .04f);
        // channel that takes the ears in
        f.With(Slot.Paint);
        f.Hull([new(.95f, 1.5f), new(1.2f, 1.5f), new(2.75f, .62f), new(2.6f, .22f), new(2.35f, .22f), new(.95f, .95f)], (_, _) => .56f, .04f);
        f.With(Slot.Dark);
        f.Box(new(0, .42f, 2.74f), new(.98f, .34f, .06f), .01f);
        f.Pair(() =>
        {
            f.RoundLamp(new(.60f, 3.08f, 2.33f), Vector3.UnitZ, .06f, Slot.Head, Slot.Dark);
            f.With(Slot.Paint2);
            f.OnWall(1.142f, [Flat.Round([new(-2.3f, 1.55f), new(.85f, 1.55f), new(.85f, 1.72f), new(-2.5f, 1.72f)], .03f, f.Steps(1))]);
            f.With(Slot.Dark);
            f.Box(new(1.13f, 2.05f, -2.0f), new(.05f, .42f, .75f), .02f);
            f.Marker(new(1.0f, 1.9f, -2.76f), -Vector3.UnitZ, Slot.Tail);
        });
        // pipe that empties the tank, folded back
        f.With(Slot.Paint2);
        f.Tube(f.Bend(.2f, new(-1.02f, 2.2f, .55f), new(-1.02f, 2.98f, .55f), new(-1.06f, 2.92f, -2.9f)), .15f, f.Sides(14));
        // ladder
        f.With(Slot.Steel);
        foreach (float z in new[] { 1.28f, 1.72f }) f.Rod(new(-1.02f, .62f, z), new(-.84f, 1.72f, z), .025f, 6);
        for (int i = 0; i < 4; i++) f.Box(new(-1.0f + i * .045f, .72f + i * .27f, 1.5f), new(.10f, .03f, .44f));
        f.Beacon(new(.55f, 3.2f, 1.2f), .8f);
        f.Beacon(new(-.3f, 2.66f, -2.2f), .7f);
    }

    /// Its wings folded up.
    public static void SeedDrill(Forge f)
    {
        f.Look(Slot.Paint, red, .5f);
        f.Look(Slot.Paint2, cream, .5f);
        f.With(Slot.Dark);
        f.Pair(() => f.Box(new(.42f, .92f, .2f), new(.14f, .16f, 4.6f), .02f));
        f.Box(new(0, .92f, 3.0f), new(.18f, .18f, 1.6f), .02f);
        f.Lathe(new(0, .84f, 3.85f), Vector3.UnitY, f.Sides(14), (0, 0), (.13f, 0), (.13f, .14f), (0, .14f));
        f.Rod(new(.16f, 0, 3.3f), new(.16f, .95f, 3.3f), .045f, 8);
        // hopper with its lid
        f.With(Slot.Paint);
        f.Hull([new(-.35f, 1.15f), new(1.0f, 1.15f), new(1.75f, 2.05f), new(1.75f, 2.3f), new(-1.1f, 2.3f), new(-1.1f, 2.05f)], (_, y) => .72f + .42f * MathF.Min(1, (y - 1.1f) / .9f), .05f);
        f.With(Slot.Dark);
        f.Hull([new(-1.0f, 2.3f), new(1.65f, 2.3f), new(1.3f, 2.46f), new(-.65f, 2.46f)], (_, _) => 1.05f, .05f, crown: .04f);
        f.With(Slot.Paint);
        foreach (float z in new[] { -1.3f, 1.7f }) f.Box(new(0, .98f, z), new(2.4f, .12f, .12f), .02f);
        f.Box(new(0, .62f, -.35f), new(2.2f, .09f, .09f), .015f);
        // packer wheels in a row
        for (int i = 0; i < 7; i++)
        {
            f.With(Slot.Rubber);
            f.Rod(new(-1.13f + i * .34f, .40f, -1.75f), new(-.91f + i * .34f, .40f, -1.75f), .40f, f.Sides(20), .04f);
        }
        f.With(Slot.Paint2);
        f.Rod(new(-1.18f, .40f, -1.75f), new(1.18f, .40f, -1.75f), .13f, 12);
        f.Pair(() =>
        {
            f.With(Slot.Paint);
            f.Extrude([new(-1.9f, .32f), new(-1.6f, .32f), new(-1.2f, .92f), new(-1.35f, 1.05f)], 1.19f, 1.24f, .01f);
            // a folded wing: a frame that carries discs
            f.Box(new(1.16f, 1.55f, .2f), new(.09f, .10f, 3.1f), .015f);
            f.Box(new(1.16f, 2.55f, .2f), new(.09f, .10f, 3.4f), .015f);
            foreach (float z in new[] { -1.3f, .2f, 1.7f }) f.Box(new(1.16f, 1.77f, z), new(.08f, 1.64f, .09f), .015f);
            for (int i = 0; i < 9; i++)
            {
                float z = -1.35f + i * .39f;
                f.With(Slot.Steel);
                f.Rod(new(1.20f, 2.18f, z), new(1.225f, 2.18f, z), .21f, f.Sides(18));
                f.With(Slot.Dark);
                f.Rod(new(1.17f, 2.18f, z), new(1.17f, 2.52f, z), .025f, 6);
            }
            f.With(Slot.Paint2);
            f.Box(new(1.22f, 1.55f, .2f), new(.02f, .07f, 2.2f));
            f.Marker(new(1.0f, 1.2f, -2.0f), -Vector3.UnitZ, Slot.Tail);
        });
        for (int i = 0; i < 8; i++)
        {
            f.With(Slot.Steel);
            var at = new Vector3(-.98f + i * .28f, .30f, -.55f + i % 2 * .4f);
            f.Rod(at, at + new Vector3(.025f, 0, 0), .24f, f.Sides(18));
            f.With(Slot.Dark);
            f.Rod(at, new(at.X, .62f, -.35f), .025f, 6);
        }
    }
}
