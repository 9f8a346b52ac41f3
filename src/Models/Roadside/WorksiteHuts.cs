namespace Roadmirth.Models;

/// Where those who work drink their tea, and what they build with.
static class WorksiteHuts
{
    /// A cabin on skids: door and window in front, a bench, helmets on their hooks.
    public static void Hut(Forge f)
    {
        const float wide = 5.4f, deep = 2.4f, high = 2.5f, foot = .22f, front = deep / 2;
        RoadLooks.Set(f, 0xF0E6D0, 0x3E6F86, 0xD8892E);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Dark);
            foreach (float x in (ReadOnlySpan<float>)[-2.1f, 2.1f]) f.Box(new(x, foot / 2, 0), new(.3f, foot, deep), .02f);
            f.With(Slot.Paint);
            f.Box(new(0, foot + high / 2, 0), new(wide, high, deep), .05f);
            f.With(Slot.Paint2);
            f.Box(new(0, foot + .2f, 0), new(wide + .05f, .4f, deep + .05f), .02f);
            f.Box(new(0, foot + high + .05f, .1f), new(wide + .3f, .12f, deep + .5f), .03f);
            f.Box(new(-1.7f, foot + 1.06f, front), new(.92f, 2.06f, .07f), .02f);
            f.Fixed(Slot.Trim, 0x38505E);
            f.Box(new(-1.7f, foot + 1.55f, front + .035f), new(.5f, .6f, .03f), .01f);
            foreach (float x in (ReadOnlySpan<float>)[.1f, 1.75f])
            {
                f.Fixed(Slot.Trim, 0xFBF6EA);
                f.Box(new(x, foot + 1.5f, front + .01f), new(1.2f, .95f, .06f), .01f);
                f.Fixed(Slot.Trim, 0x46606C);
                f.Box(new(x, foot + 1.5f, front + .04f), new(1.06f, .8f, .03f));
            }
            f.With(Slot.Steel);
            f.Box(new(-1.7f, .1f, front + .32f), new(1.0f, .2f, .55f), .02f);
            f.Rod(new(2.3f, foot + high, -.6f), new(2.3f, foot + high + .75f, -.6f), .07f, 8);
            f.With(Slot.Paint3);
            f.Box(new(1.0f, .46f, front + .45f), new(2.2f, .07f, .36f), .01f);
            foreach (float x in (ReadOnlySpan<float>)[.1f, 1.9f]) f.Box(new(x, .22f, front + .45f), new(.08f, .44f, .3f));
            foreach (float x in (ReadOnlySpan<float>)[-.95f, -.7f])
            {
                f.Fixed(Slot.Trim, x < -.8f ? 0xF0C23Cu : 0xF3EEE2u);
                f.Lathe(new(x, foot + 1.7f, front + .02f), Vector3.UnitZ, 10, (.13f, 0), (.11f, .07f), (0, .13f));
            }
        });
    }

    /// Blocks of a new wall, two on two.
    public static void Blocks(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            foreach (var (x, y, z, turn, tone) in new[] { (-.8f, 0f, 0f, .02f, 0xA9A79Fu), (.8f, 0f, .1f, -.04f, 0x9D9C97u), (0f, 1.02f, 0f, .06f, 0xB3B0A6u), (2.5f, 0f, -.2f, .35f, 0xA3A29Cu) })
                f.At(Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(x, y, z), () =>
                {
                    f.Fixed(Slot.Load, tone);
                    f.Box(new(0, .5f, 0), new(1.5f, 1, 1.1f), .06f);
                    f.Fixed(Slot.Load, 0x55565A);
                    foreach (int s in (ReadOnlySpan<int>)[-1, 1]) f.Rod(new(s * .4f, 1.0f, 0), new(s * .4f, 1.09f, 0), .05f, 6);
                });
            f.Keep = false;
        });
    }
}
