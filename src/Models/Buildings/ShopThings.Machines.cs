namespace Roadmirth.Models;

/// What lifts, pumps and carries.
public static partial class ShopThings
{
    /// One of four that lift a truck by its wheels.
    static void LiftColumn(Forge f)
    {
        f.Fixed(Slot.Load, 0x2F7C94);
        f.Box(new(0, 1.35f, .3f), new(.42f, 2.6f, .30f), .03f);
        f.Box(new(0, .09f, .75f), new(.9f, .14f, 1.3f), .02f);
        f.Fixed(Slot.Load, yellow);
        f.Box(new(0, 2.72f, .3f), new(.50f, .16f, .38f), .03f);
        foreach (int s in new[] { -1, 1 }) f.Box(new(s * .34f, .34f, .95f), new(.09f, .16f, .95f), .02f);
        f.Box(new(0, .42f, .50f), new(.78f, .42f, .10f), .02f);
        f.Fixed(Slot.Load, dark);
        f.Box(new(0, 1.5f, .46f), new(.20f, 2.0f, .03f));
        f.Box(new(.23f, 1.5f, .3f), new(.05f, .42f, .22f), .01f);
        f.Fixed(Slot.Load, red);
        f.Rod(new(.25f, 1.62f, .3f), new(.285f, 1.62f, .3f), .035f, 10);
        f.Fixed(Slot.Load, dark);
        foreach (int s in new[] { -1, 1 }) f.Rod(new(s * .47f, .09f, .2f), new(s * .53f, .09f, .2f), .09f, 12);
    }

    static void Compressor(Forge f)
    {
        f.Fixed(Slot.Load, red);
        f.Lathe(new(-.75f, .52f, .4f), Vector3.UnitX, 18, (0, 0), (.2f, .02f), (.30f, .12f), (.30f, 1.38f), (.2f, 1.48f), (0, 1.5f));
        f.Fixed(Slot.Load, dark);
        f.Box(new(.18f, .95f, .4f), new(.5f, .3f, .4f), .04f);
        foreach (float x in new[] { -.5f, .5f }) f.Box(new(x, .12f, .4f), new(.08f, .24f, .4f));
        f.With(Slot.Steel);
        for (int i = 0; i < 5; i++) f.Box(new(.18f, 1.13f + i * .045f, .4f), new(.3f, .015f, .26f));
        f.Fixed(Slot.Load, orange);
        f.Lathe(new(-.35f, .96f, .34f), Vector3.UnitZ, 18, (0, 0), (.24f, 0), (.24f, .05f), (0, .06f));
    }

    static void EngineCrane(Forge f)
    {
        f.Fixed(Slot.Load, yellow);
        foreach (int s in new[] { -1, 1 }) f.Box(new(s * .42f, .10f, .7f), new(.10f, .10f, 1.8f), .015f);
        f.Box(new(0, .10f, -.1f), new(.94f, .10f, .12f), .015f);
        f.Box(new(0, .95f, -.1f), new(.13f, 1.7f, .13f), .02f);
        f.At(Matrix4x4.CreateRotationX(-.22f) * Matrix4x4.CreateTranslation(0, 1.78f, -.1f), () => f.Box(new(0, 0, .85f), new(.12f, .13f, 1.8f), .02f));
        f.With(Slot.Steel);
        f.Rod(new(0, .8f, .02f), new(0, 1.86f, .55f), .04f);
        f.Rod(new(0, 1.55f, 1.55f), new(0, 2.1f, 1.55f), .012f, 5);
        // an engine hangs on it
        f.Fixed(Slot.Load, 0x6E7A80);
        f.Box(new(0, 1.1f, 1.55f), new(.46f, .52f, .92f), .04f);
        f.Fixed(Slot.Load, red);
        f.Box(new(0, 1.42f, 1.55f), new(.34f, .12f, .86f), .03f);
        f.Fixed(Slot.Load, dark);
        f.Lathe(new(0, 1.0f, 2.02f), Vector3.UnitZ, 16, (0, 0), (.17f, 0), (.17f, .05f), (.08f, .06f), (0, .07f));
        f.Box(new(0, .80f, 1.55f), new(.34f, .12f, .8f), .03f);
        foreach (int s in new[] { -1, 1 }) foreach (float z in new[] { -.1f, 1.5f }) f.Rod(new(s * .42f - .03f, .05f, z), new(s * .42f + .03f, .05f, z), .05f, 10);
    }

    static void HoseReel(Forge f)
    {
        f.Fixed(Slot.Load, blue);
        f.Box(new(0, 0, .06f), new(.3f, .4f, .1f), .02f);
        f.Rod(new(0, 0, .1f), new(0, 0, .34f), .30f, 20, .02f);
        f.Fixed(Slot.Load, 0xE0622A);
        for (int i = 0; i < 4; i++) f.Ring(new(0, 0, .145f + i * .05f), Vector3.UnitZ, .31f, .027f, 22);
        f.Tube(f.Bend(.2f, new(.33f, 0, .2f), new(.34f, -.8f, .2f), new(.2f, -1.1f, .22f)), .024f, 6);
    }

    /// Rides under the roof from wall to wall.
    static void HallCrane(Forge f)
    {
        float half = Workshop.Width / 2 - .5f;
        f.Fixed(Slot.Load, yellow);
        f.Box(new(0, .28f, 0), new(half * 2, .56f, .30f));
        f.Box(new(0, .58f, 0), new(half * 2, .05f, .46f));
        foreach (int s in new[] { -1, 1 }) f.Box(new(s * half, .3f, 0), new(.4f, .42f, 2.2f), .03f);
        f.Fixed(Slot.Load, dark);
        f.Box(new(11.8f, -.08f, 0), new(1.1f, .34f, .62f), .04f);
        f.With(Slot.Steel);
        foreach (float x in new[] { 11.7f, 11.9f }) f.Rod(new(x, -.8f, 0), new(x, -.1f, 0), .012f, 5);
        f.Fixed(Slot.Load, red);
        f.Box(new(11.8f, -.92f, 0), new(.32f, .34f, .18f), .04f);
        f.With(Slot.Steel);
        f.Tube(f.Bend(.12f, new(11.8f, -1.1f, 0), new(11.8f, -1.3f, 0), new(11.68f, -1.45f, 0), new(11.58f, -1.3f, 0)), .03f, 6);
    }
}
