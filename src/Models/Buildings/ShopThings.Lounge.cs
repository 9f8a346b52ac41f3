namespace Roadmirth.Models;

/// The corner where one sits down after a long tour.
public static partial class ShopThings
{
    const uint sofa = 0x3F8580, oak = 0x9A6A40;

    static void Lounge(Forge f)
    {
        f.Keep = true;
        Rug(f);
        f.At(new Vector3(0, 0, .1f), () => Sofa(f));
        f.At(new Vector3(.1f, 0, 1.95f), () => CoffeeCrate(f));
        f.At(new Vector3(1.62f, 0, 1.7f), () => DogBasket(f));
    }

    static void Rug(Forge f)
    {
        foreach (var (wide, deep, colour) in new[] { (3.7f, 2.3f, cream), (3.5f, 2.1f, 0xB5442Eu), (3.0f, 1.6f, 0xE3B05Au), (2.7f, 1.3f, 0x2F5F68u) })
        {
            f.Fixed(Slot.Load, colour);
            f.Box(new(.1f, .012f + (3.7f - wide) * .006f, 1.85f), new(wide, .012f, deep));
        }
    }

    static void Sofa(Forge f)
    {
        f.Fixed(Slot.Load, oak);
        foreach (int s in new[] { -1, 1 }) foreach (float z in new[] { .12f, .82f }) f.Box(new(s * 1.05f, .07f, z), new(.09f, .14f, .09f));
        f.Fixed(Slot.Load, 0x37736F);
        f.Box(new(0, .27f, .48f), new(2.2f, .28f, .88f), .07f);
        f.Box(new(0, .62f, .14f), new(2.2f, .74f, .24f), .1f);
        foreach (int s in new[] { -1, 1 }) f.Box(new(s * 1.14f, .42f, .48f), new(.26f, .5f, .94f), .11f);
        f.Fixed(Slot.Load, sofa);
        foreach (int s in new[] { -1, 1 })
        {
            f.Box(new(s * .5f, .48f, .56f), new(.98f, .2f, .76f), .08f);
            f.Box(new(s * .5f, .80f, .30f), new(.96f, .5f, .2f), .09f);
        }
        foreach (var (x, turn, colour) in new[] { (-.78f, .3f, yellow), (.72f, -.35f, 0xD9702Fu) })
        {
            f.Fixed(Slot.Load, colour);
            f.At(Matrix4x4.CreateRotationZ(turn) * Matrix4x4.CreateRotationX(-.3f) * Matrix4x4.CreateTranslation(x, .78f, .5f), () => f.Box(default, new(.44f, .44f, .18f), .08f));
        }
        // a blanket over its arm
        f.Fixed(Slot.Load, cream);
        f.Box(new(-1.14f, .46f, .5f), new(.31f, .46f, .46f), .11f);
        f.Fixed(Slot.Load, red);
        foreach (float z in new[] { .38f, .62f }) f.Box(new(-1.14f, .46f, z), new(.322f, .472f, .06f), .11f);
    }

    /// With a radio, a jug of coffee and somebody's mug.
    static void CoffeeCrate(Forge f)
    {
        f.Fixed(Slot.Load, wood);
        for (int i = 0; i < 3; i++) f.Box(new(0, .09f + i * .13f, 0), new(1.05f, .1f, .56f));
        f.Fixed(Slot.Load, oak);
        f.Box(new(0, .43f, 0), new(1.15f, .05f, .64f));
        f.Fixed(Slot.Load, red);
        f.Box(new(-.26f, .60f, 0), new(.46f, .28f, .16f), .05f);
        f.Fixed(Slot.Load, cream);
        f.Lathe(new(-.38f, .60f, .08f), Vector3.UnitZ, 14, (0, 0), (.09f, 0), (.09f, .015f), (0, .015f));
        f.Box(new(-.16f, .64f, .085f), new(.18f, .08f, .015f));
        f.With(Slot.Steel);
        f.Rod(new(-.08f, .74f, -.04f), new(.1f, 1.12f, -.04f), .01f, 4);
        f.Lathe(new(.2f, .455f, -.06f), Vector3.UnitY, 12, (0, 0), (.1f, 0), (.08f, .2f), (.05f, .26f), (0, .28f));
        f.Fixed(Slot.Load, blue);
        f.Lathe(new(.4f, .455f, .1f), Vector3.UnitY, 10, (0, 0), (.055f, 0), (.06f, .12f), (.045f, .12f), (.045f, .08f), (0, .08f));
    }

    static void DogBasket(Forge f)
    {
        f.Fixed(Slot.Load, 0xC08A4E);
        f.Lathe(default, Vector3.UnitY, 20, (0, 0), (.44f, 0), (.54f, .12f), (.52f, .24f), (.45f, .25f), (.42f, .12f), (0, .12f));
        f.Fixed(Slot.Load, 0xC8503A);
        f.Lathe(new(0, .1f, 0), Vector3.UnitY, 16, (.43f, 0), (.36f, .08f), (0, .1f));
        f.Fixed(Slot.Load, cream);
        f.Rod(new(-.12f, .215f, .08f), new(.14f, .215f, -.04f), .025f, 6);
        foreach (var end in new[] { new Vector3(-.13f, .2f, .085f), new Vector3(.15f, .2f, -.045f) }) f.Lathe(end, Vector3.UnitY, 8, (0, -.03f), (.045f, 0), (0, .045f));
    }

    /// Its light falls on the wall behind.
    static void FloorLamp(Forge f)
    {
        f.Keep = true;
        f.Fixed(Slot.Load, 0x6B4A30);
        f.Lathe(default, Vector3.UnitY, 12, (0, 0), (.2f, 0), (.2f, .03f), (.03f, .06f), (.025f, 1.5f), (0, 1.5f));
        f.With(Slot.Work);
        f.Look(Slot.Work, 0xFFD9A0, .1f, 1);
        f.Lathe(new(0, 1.42f, 0), Vector3.UnitY, 14, (0, 0), (.32f, 0), (.2f, .42f), (0, .42f));
    }

    static void PottedPlant(Forge f)
    {
        f.Keep = true;
        f.Fixed(Slot.Load, 0xD9CDB4);
        f.Lathe(default, Vector3.UnitY, 14, (0, 0), (.2f, 0), (.29f, .44f), (.25f, .44f), (.24f, .38f), (0, .38f));
        f.Fixed(Slot.Load, 0x2F6F74);
        f.Lathe(new(0, .16f, 0), Vector3.UnitY, 14, (.235f, 0), (.266f, .12f));
        f.Thin = true;
        float[] wide = [.015f, .10f, .13f, .09f, 0]; // half a leaf, from its stalk to its tip
        for (int i = 0; i < 15; i++)
        {
            float turn = i * 2.4f, lean = .25f + i % 5 * .17f, length = 1.35f - i % 5 * .14f;
            var (sin, cos) = MathF.SinCos(turn);
            Vector3 way = new(sin, 0, cos), across = new(cos, 0, -sin), foot = new(0, .38f, 0);
            Vector3 Along(float t) => foot + Vector3.UnitY * length * (t - .42f * lean * t * t) + way * (lean * length * t * t);
            f.Fixed(Slot.Load, i % 3 == 0 ? 0x4F9150u : i % 3 == 1 ? 0x3B7A48u : 0x6AA556u);
            foreach (int s in new[] { -1, 1 })
                f.Net(4, 1, (row, column) => Along(.2f + row * .2f) + column * (across * s * wide[row] - Vector3.UnitY * .03f), _ => Vector3.UnitY + way * .3f);
        }
        f.Thin = false;
    }
}
