/*
 * Builds a six-wheeled log carrier in one part, Body, with the wheels as separate rolling parts on
 * it. Build draws frame, hood and cab, then calls Bunk for the stakes and load and Crane for the
 * folded arm while Body is still being drawn. Crane and logs are therefore fixed to the body and
 * have no joints of their own. Bunk takes its logs from Forester.Log.
 */
namespace Roadmirth.Models;

/// Carries logs out of the wood on six wheels. It waits for its next load, crane folded over the stakes.
static class Forwarder
{
    /// <summary>
    /// Height of the middle of the cross beams, and the length of the stakes. The stakes rise from
    /// 1.42 to 2.92.
    /// </summary>
    const float bunk = 1.42f, stakes = 1.5f;

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0x86C440, .55f);
        f.Look(Slot.Paint2, 0x3B3E3C, .42f);
        f.Look(Slot.Paint3, 0xF2DC9C, .55f);
        f.Look(Slot.Rim, 0xF2DC9C, .5f);
        int r = f.Steps(3);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint2);
            f.Hull([new(.5f, .8f), new(4.2f, .8f), new(4.3f, 1.25f), new(.5f, 1.25f)], (_, _) => .55f, .05f);
            f.Hull([new(-4.7f, .95f), new(.3f, .95f), new(.3f, 1.25f), new(-4.7f, 1.25f)], (_, _) => .34f, .04f);
            // These axles repeat the z values and the height .8 of the wheel list below, so a
            // wheel moves only if both are changed.
            foreach (float z in (ReadOnlySpan<float>)[3.0f, -1.75f, -3.5f]) f.Rod(new(-1.1f, .8f, z), new(1.1f, .8f, z), .17f, 12);
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(2.35f, 1.2f), new(4.35f, 1.15f), new(4.45f, 1.75f), new(4.1f, 2.05f), new(2.35f, 2.3f)], .12f, r), (_, _) => .78f, .1f, crown: .05f, steps: 3);
            f.Grille(Flat.Round([new(-.5f, 1.25f), new(.5f, 1.25f), new(.5f, 1.7f), new(-.5f, 1.7f)], .05f, r), 4.44f, Bars.Level, 5, .03f, -.03f, Slot.Dark, Slot.Dark, .02f);
            // The cab's floor is at 1.25 and its nose reaches z = 1.5 + .84 = 2.34, right where
            // the hood begins at 2.35.
            f.At(new Vector3(0, 1.25f, 1.5f), () => f.Cabin(.84f, -.75f, .78f, .84f, .66f, 1.8f, .6f, guard: true));
            f.Beacon(new(-.5f, 3.1f, 1.2f), 1);
            f.Pair(() =>
            {
                f.RoundLamp(new(.6f, 1.45f, 4.43f), Vector3.UnitZ, .1f, Slot.Head);
                f.RoundLamp(new(.62f, 3.02f, 2.2f), Vector3.UnitZ, .08f, Slot.Head);
                f.Wing(new(3.0f, .85f), 1.05f, .92f, 1.44f, 25, 150, 2.4f, .05f, .05f, Slot.Paint2);
                f.Tread(new(.98f, .85f, 1.7f), new(.36f, .05f, .6f));
            });
            Bunk(f);
            Crane(f);
        });
        foreach (var (name, z) in new[] { ("F", 3.0f), ("M", -1.75f), ("R", -3.5f) })
            foreach (var (side, x) in new[] { ("L", -1.14f), ("R", 1.14f) }) f.Rolling($"Wheel_{name}{side}", new(x, .8f, z), "loader", "Body");
    }

    /// Stakes, a grid behind the cab, and what was fetched so far.
    static void Bunk(Forge f)
    {
        f.With(Slot.Paint);
        foreach (float z in (ReadOnlySpan<float>)[-.6f, -2.1f, -3.2f, -4.4f])
        {
            f.Box(new(0, bunk, z), new(2.5f, .2f, .18f), .03f);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) f.Box(new(s * 1.2f, bunk + stakes / 2, z), new(.11f, stakes, .14f), .02f);
        }
        f.With(Slot.Paint2);
        for (int i = -3; i <= 3; i++) f.Box(new(i * .34f, bunk + .62f, .12f), new(.06f, 1.25f, .06f));
        f.Box(new(0, bunk + 1.25f, .12f), new(2.3f, .1f, .1f), .02f);
        // The fixed seed gives the same load on every build. Nothing here asks for the level of
        // detail, so the draws, and with them the logs, match at all levels.
        var dice = new Random(5);
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 5 - row % 2; i++)
            {
                // The radius stays below .22, half the spacing of .44, so neighbours in a row
                // don't run into each other. The outer logs end at 1.10, inside the stakes' inner
                // face at 1.145.
                float thick = .19f + .03f * dice.NextSingle();
                Forester.Log(f, new((i - (4 - row % 2) / 2f) * .44f, bunk + .3f + row * .37f, -4.9f + .25f * dice.NextSingle()), 4.6f, thick, thick * .9f, dice.Next(3));
            }
    }

    static void Crane(Forge f)
    {
        // The column stands between the grid at z = .12 and the cab's rear at .75. The boom runs
        // back to the elbow and the second arm folds forward again to the tip.
        Vector3 foot = new(0, 1.25f, .35f), shoulder = new(0, 3.3f, .35f), elbow = new(.1f, 3.85f, -3.1f), tip = new(.1f, 3.35f, -1.2f);
        f.With(Slot.Paint2);
        f.Rod(foot, shoulder, .19f, 12);
        f.With(Slot.Paint);
        f.Tube([shoulder, elbow], .14f, 6);
        f.Tube([elbow, tip], .1f, 6);
        f.With(Slot.Steel);
        // The lifting ram: from the column to a point 40 % along the boom, .1 below its middle
        // line. It follows shoulder and elbow if these move.
        f.Rod(new(0, 2.6f, .15f), Vector3.Lerp(shoulder, elbow, .4f) - Vector3.UnitY * .1f, .055f, 8);
        f.Rod(Vector3.Lerp(shoulder, elbow, .72f) + Vector3.UnitY * .15f, elbow + new Vector3(0, .2f, .2f), .05f, 8);
        f.With(Slot.Dark);
        if (f.Fine) f.Tube(f.Bend(.2f, shoulder + new Vector3(.16f, 0, 0), Vector3.Lerp(shoulder, elbow, .5f) + new Vector3(.2f, .12f, 0), elbow + new Vector3(.14f, .1f, 0), tip + new Vector3(.1f, .05f, 0)), .025f, 6);
        f.Rod(tip, tip - Vector3.UnitY * .45f, .07f, 8);
        f.With(Slot.Paint);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) f.Tube(f.Bend(.1f, tip + new Vector3(0, -.4f, 0), tip + new Vector3(s * .42f, -.62f, 0), tip + new Vector3(s * .3f, -1.0f, 0)), .06f, 6);
    }
}
