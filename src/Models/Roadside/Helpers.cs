/*
 * Builds the machines and gear that come to help, and some other working things such as a film
 * crane and a beehive. Each public method sets the colours and fills one part, Body. Both cranes
 * go through the private Crane, which draws the vehicle, stretches the boom to the tip it is given
 * and then lets the caller add a load. Sling and Rotor are drawn about their own origin, because
 * they are placed on something else: at a crane's tip, or on a mast.
 */
namespace Roadmirth.Models;

/// Who comes when something is stuck, burns or has to be lifted.
static class Helpers
{
    /// Where a crane's rope hangs from, seen from the crane.
    static readonly Vector3 tip = new(0, 10.4f, 4.2f);

    /// On its own wheels, the boom ahead.
    public static void Crane(Forge f) => Crane(f, tip, null);

    /// It lifts pipes from a trailer before it, or onto it.
    public static void LoadingCrane(Forge f)
    {
        // This tip hides the static one of the same name, and load hangs straight below it.
        Vector3 tip = new(0, 11.5f, 6.4f), load = tip with { Y = 4.6f };
        Crane(f, tip, () =>
        {
            const float half = 3.4f, belt = 1.7f, thick = .3f;
            f.With(Slot.Dark);
            f.Rod(load + Vector3.UnitY * 2.4f, tip, .04f, 4);
            // The slings start at the underside of the lower pipes, 1.7 to either side of the
            // middle, and meet where the rope ends, 2.4 above load.
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) f.Rod(load + new Vector3(side * belt, -thick, 0), load + Vector3.UnitY * 2.4f, .04f, 4);
            f.Fixed(Slot.Trim, 0x3F8F8C);
            // Three pipes of radius .3 that touch: the lower two are .6 apart, so the third lies
            // .6 * sin 60° = .52 higher.
            foreach (var (z, y) in (ReadOnlySpan<(float, float)>)[(-thick, 0), (thick, 0), (0, .52f)]) f.Rod(load + new Vector3(-half, y, z), load + new Vector3(half, y, z), thick, 8);
        });
    }

    /// <summary>
    /// tip must differ from the boom's foot, or Normalize would divide by zero and give no
    /// direction. lifts may be null, for a crane without a load.
    /// </summary>
    static void Crane(Forge f, Vector3 tip, Action? lifts)
    {
        RoadLooks.Set(f, 0xF2B233);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Dark);
            f.Box(new(0, .95f, 0), new(2.1f, .5f, 7), .06f);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                f.With(Slot.Rubber);
                // Radius and height of the axle are both .5, so the wheels touch the ground.
                foreach (float z in (ReadOnlySpan<float>)[-2.6f, -1.5f, 1.3f, 2.4f]) f.Rod(new(side * .75f, .5f, z), new(side * 1.12f, .5f, z), .5f, 12);
                f.With(Slot.Paint);
                // Supports on either side: an arm, a leg and a plate whose underside is at y 0.
                foreach (float z in (ReadOnlySpan<float>)[-3.2f, .1f])
                {
                    f.Box(new(side * 1.35f, .85f, z), new(.9f, .22f, .3f), .03f);
                    f.Box(new(side * 1.7f, .4f, z), new(.16f, .8f, .16f));
                    f.Box(new(side * 1.7f, .05f, z), new(.55f, .1f, .55f), .02f);
                }
            }
            f.With(Slot.Paint);
            f.Box(new(0, 1.75f, 2.7f), new(2.2f, 1.5f, 1.6f), .12f);
            f.Box(new(0, 2, -1.6f), new(2, 1.5f, 2.4f), .12f);
            f.With(Slot.Dark);
            f.Box(new(0, 1.95f, -3), new(2.3f, 1.1f, .8f), .08f);
            f.Box(new(0, 2.1f, 3.48f), new(1.9f, .6f, .08f), .03f);
            Vector3 foot = new(0, 2.6f, -2), way = Vector3.Normalize(tip - foot);
            float length = Vector3.Distance(tip, foot);
            f.With(Slot.Paint);
            // The boom's three sections are shares of its length, so they fit any tip. Each begins
            // .05 of the length before the last one ends and is thinner, as if it slid out of it.
            // For the plain crane the length is about 9.96, for the loading one 12.24.
            f.Rod(foot, foot + way * length * .45f, .36f, 4);
            f.Rod(foot + way * length * .4f, foot + way * length * .75f, .28f, 4);
            f.Fixed(Slot.Trim, 0xF6EEDC);
            f.Rod(foot + way * length * .7f, tip, .2f, 4);
            f.With(Slot.Steel);
            f.Rod(new(0, 2.6f, -.6f), foot + way * length * .35f, .12f, 6);
            // Runs within Body and after the boom, with Steel still chosen, so the callback has to
            // pick its own colours.
            lifts?.Invoke();
        });
    }

    /// Hangs from a crane: belts around something so wide and high.
    public static void Sling(Forge f, float half, float high, float apart)
    {
        const float rope = 6.2f;
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            // The origin is the crane's tip. The hook hangs 4.0 below it, 2.2 above the underside
            // of the load; high has to stay under 2.2 for the straps to run down from the hook.
            var hook = new Vector3(0, 2.2f - rope, 0);
            f.With(Slot.Dark);
            f.Rod(hook, default, .03f, 4);
            f.Fixed(Slot.Trim, 0xE0762E);
            f.Box(hook, new(.25f, .4f, .25f), .05f);
            foreach (int end in (ReadOnlySpan<int>)[-1, 1])
            {
                // apart counts from the middle, so the two belts are twice that far from each
                // other.
                var under = new Vector3(0, -rope, end * apart);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) f.Rod(hook, under + new Vector3(side * half, high, 0), .025f, 4);
                f.Thin = true;
                // Half an ellipse below the load: i = 0 gives (-half, high), i = 4 the lowest
                // point (0, 0) and i = 8 (half, high). The second function points away from the
                // ellipse's centre, so the belt faces outwards.
                f.Net(8, 1, (i, j) => under + new Vector3(half * -MathF.Cos(i * MathF.PI / 8), high * (1 - MathF.Sin(i * MathF.PI / 8)), (j - .5f) * .22f), at => at - under - new Vector3(0, high, 0));
                f.Thin = false;
            }
            // Marks the underside of the load, midway between the belts.
            f.Socket("load", new(0, -rope, 0));
        });
    }

    /// It has landed; its rotor is a thing of its own.
    public static void Helicopter(Forge f)
    {
        RoadLooks.Set(f, 0xD8302A);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Paint);
            // One body in three pieces, for three colours. Each starts with the radius and
            // distance where the one before ended, 1.05 at 2.7 and .5 at 4.15; change such a pair
            // in both places, or a gap opens.
            f.Lathe(new(0, 1.55f, -1.9f), Vector3.UnitZ, 14, (.3f, 0), (.85f, .9f), (1.05f, 1.8f), (1.05f, 2.7f));
            f.Fixed(Slot.Trim, 0x24333D);
            f.Lathe(new(0, 1.55f, -1.9f), Vector3.UnitZ, 14, (1.05f, 2.7f), (.9f, 3.5f), (.5f, 4.15f));
            f.Fixed(Slot.Trim, 0xF6EEDC);
            f.Lathe(new(0, 1.55f, -1.9f), Vector3.UnitZ, 14, (.5f, 4.15f), (0, 4.35f));
            f.Box(new(0, 1.5f, .2f), new(2.16f, .22f, 1.3f), .05f);
            f.Box(new(0, 1.5f, .2f), new(2.18f, .8f, .28f), .05f);
            f.Cone(new(0, 1.7f, -1.7f), new(0, 2.1f, -5.6f), .34f, .13f);
            f.With(Slot.Paint);
            f.Box(new(0, 2.6f, -5.6f), new(.1f, 1.3f, .55f), .03f);
            f.Box(new(0, 2.1f, -4.8f), new(1.8f, .06f, .4f), .02f);
            f.With(Slot.Dark);
            f.Box(new(.12f, 2.65f, -5.65f), new(.04f, 1.5f, .12f));
            // The mast ends at y 3.1, z .1, which is the place for the Rotor.
            f.Rod(new(0, 2.4f, .1f), new(0, 3.1f, .1f), .09f, 6);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                f.Rod(new(side * 1, .06f, -1.7f), new(side * 1, .06f, 2.1f), .06f, 6);
                foreach (float z in (ReadOnlySpan<float>)[-.9f, 1.1f]) f.Rod(new(side * 1, .06f, z), new(side * .5f, .8f, z), .05f, 5);
            }
        });
    }

    /// <summary>
    /// Four blades, a quarter turn apart. The dark piece reaches from the hub to .9 of the radius,
    /// 3.06, and the yellow tip fills the rest up to 3.4.
    /// </summary>
    public static void Rotor(Forge f)
    {
        const float radius = 3.4f;
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            for (int i = 0; i < 4; i++)
                f.At(Matrix4x4.CreateRotationY(i * MathF.PI / 2), () =>
                {
                    f.With(Slot.Dark);
                    f.Box(new(0, 0, radius * .45f), new(.22f, .05f, radius * .9f));
                    f.Fixed(Slot.Trim, 0xF2B233);
                    f.Box(new(0, 0, radius * .95f), new(.22f, .05f, radius * .1f));
                });
        });
    }

    /// From a fire engine's roof, up and ahead to a basket.
    public static void Ladder(Forge f)
    {
        Vector3 foot = new(0, .3f, -2), top = new(0, 5.2f, 3.6f);
        const int rungs = 16;
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Steel);
            f.Lathe(new(0, 0, -2), Vector3.UnitY, 12, (.7f, 0), (.7f, .3f), (0, .3f));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                foreach (float up in (ReadOnlySpan<float>)[0, .35f]) f.Rod(foot + new Vector3(side * .35f, up, 0), top + new Vector3(side * .3f, up, 0), .045f, 4);
            // Starts at 1 and stops before rungs, so 15 rungs divide the ladder into 16 equal
            // gaps, with none at the very ends.
            for (int i = 1; i < rungs; i++) f.Rod(Vector3.Lerp(foot, top, i / (float)rungs) - new Vector3(.33f, 0, 0), Vector3.Lerp(foot, top, i / (float)rungs) + new Vector3(.33f, 0, 0), .025f, 4);
            f.Fixed(Slot.Trim, 0xD8302A);
            f.Box(top + new Vector3(0, .2f, .45f), new(1.1f, .9f, .8f), .04f);
        });
    }

    /// A film camera on a long arm.
    public static void CameraCrane(Forge f)
    {
        Vector3 back = new(0, 1.9f, -1.9f), front = new(0, 4.3f, 4.2f);
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Dark);
            f.Box(new(0, .25f, 0), new(1.3f, .25f, 1.3f), .04f);
            // The post's height follows from the arm: at z 0 the line from back to front passes y
            // 2.65, just above the post's top at 2.6. Moving either end calls for a new height
            // here.
            f.Rod(new(0, .3f, 0), new(0, 2.6f, 0), .1f, 6);
            f.Box(back, new(.7f, .7f, .5f), .05f);
            f.With(Slot.Steel);
            f.Rod(back, front, .09f, 6);
            f.Rod(back + new Vector3(0, .45f, .1f), front, .03f, 4);
            f.With(Slot.Dark);
            f.Box(front + new Vector3(0, -.35f, .1f), new(.4f, .45f, .8f), .04f);
            f.Rod(front + new Vector3(0, -.35f, .5f), front + new Vector3(0, -.35f, .75f), .15f, 8);
            f.With(Slot.Tail);
            f.Box(front + new Vector3(0, -.08f, .1f), new(.1f, .1f, .1f));
        });
    }

    /// Home of some ten thousand bees.
    public static void Hive(Forge f)
    {
        RoadLooks.Set(f, 0xF2B233);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0x6A4630);
            foreach (int x in (ReadOnlySpan<int>)[-1, 1]) foreach (int z in (ReadOnlySpan<int>)[-1, 1]) f.Box(new(x * .2f, .12f, z * .2f), new(.06f, .24f, .06f));
            f.With(Slot.Paint);
            // Two boxes with a gap of .03 between them, from .595 to .625, so they read as
            // separate storeys.
            foreach (float y in (ReadOnlySpan<float>)[.42f, .8f]) f.Box(new(0, y, 0), new(.6f, .35f, .6f), .02f);
            f.With(Slot.Dark);
            f.Box(new(-.3f, .3f, 0), new(.02f, .05f, .3f));
            f.With(Slot.Steel);
            f.Box(new(0, 1.02f, 0), new(.7f, .08f, .7f), .02f);
        });
    }
}
