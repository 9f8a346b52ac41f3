/*
 * Builds lamps, beacons and horns at a place that the caller gives on the roof, each in the form
 * that the truck's outfit names. Every method reads its own part of the outfit and switches on the
 * form. Form 0 is the factory's: lamp bars add no shape for it, while beacons and horns build the
 * factory's own. Sockets mark the places for other code to find. Within f.At, coordinates count
 * from the given place, with Y up and Z ahead.
 */
namespace Roadmirth.Models;

/// What stands on a cab's roof: lamps, beacons, horns.
public static class RoofThings
{
    /// Before them the roof falls away; the lamps look ahead.
    public static void RoofLamps(this Forge f, Vector3 at, float wide)
    {
        // The socket is set before the form is looked at, so a truck without a lamp bar has it
        // too.
        f.Socket("light bar", at, default, wide, .3f);
        float w = wide / 2;
        f.At(at, () =>
        {
            switch (f.Outfit[Fit.RoofLamps])
            {
                case 1: // a tube with round lamps
                    f.With(Slot.Chrome);
                    f.Tube(f.Bend(.08f, new(-w, -.02f, 0), new(-w, .11f, 0), new(w, .11f, 0), new(w, -.02f, 0)), .022f, 8);
                    // One lamp for each full .30 of width. A bar 2 wide gets 6, spaced .32 apart,
                    // so the outer ones stand at -.80 and .80, inside the tube's ends at -1 and 1.
                    // Below .30 there are none, and the loop with its division by n doesn't run.
                    int n = (int)(wide / .30f);
                    for (int i = 0; i < n; i++) f.RoundLamp(new((i - (n - 1) / 2f) * wide / n * .96f, .19f, .03f), Vector3.UnitZ, .085f, Slot.Work);
                    break;
                case 2: // one long flat lamp
                    f.With(Slot.Dark);
                    f.Box(new(0, .10f, 0), new(wide * .92f, .10f, .10f), .025f);
                    f.Pair(() => f.Box(new(w * .80f, .02f, 0), new(.05f, .10f, .06f), .01f));
                    f.FlatLamp(Flat.Rect(-w * .86f, .068f, w * .86f, .132f).Round(.02f, 1), .056f, Slot.Work, .02f, 0, Slot.Steel, .008f);
                    break;
                case 3: // four big ones in pods
                    foreach (float x in new[] { -.84f, -.42f, .42f, .84f })
                    {
                        var p = new Vector3(x * w, .15f, 0);
                        f.With(Slot.Paint);
                        // The pod is turned about an axis that points backwards, so its first
                        // ring, at -.02, lies ahead: .04 before p. The lamp sits at .035, just
                        // within that rim.
                        f.Lathe(p + new Vector3(0, 0, .02f), -Vector3.UnitZ, 20, (.130f, -.02f), (.138f, .03f), (.105f, .14f), (0, .19f));
                        f.Box(p - new Vector3(0, .13f, .03f), new(.10f, .10f, .07f), .02f);
                        f.RoundLamp(p + new Vector3(0, 0, .035f), Vector3.UnitZ, .108f, Slot.Work);
                    }
                    break;
            }
        });
    }

    /// Turning lamps. What the factory put there, if anything, makes way for another form.
    public static void Beacons(this Forge f, Vector3 at, float wide, Action? factory = null)
    {
        // Only the default branch calls factory, so whatever a model builds there is left out as
        // soon as another form is chosen. With a factory given, no socket is added here.
        switch (f.Outfit[Fit.Beacon])
        {
            case 1: f.Beacon(at, 1.15f); break;
            case 2:
                f.With(Slot.Dark);
                f.Box(at + new Vector3(0, .02f, 0), new(wide, .05f, .09f), .015f);
                foreach (int s in new[] { -1, 1 }) f.Beacon(at + new Vector3(s * (wide / 2 - .09f), .04f, 0), 1.05f);
                break;
            case 3: // a bridge: two lamps under one long lens
                f.With(Slot.Dark);
                f.Box(at + new Vector3(0, .03f, 0), new(wide, .05f, .22f), .02f);
                f.With(Slot.Beacon);
                // In parts of the width, each lens reaches from .135 to .485 and the steel block
                // between them to .125, so they don't touch.
                f.Pair(() => f.Box(at + new Vector3(wide * .31f, .10f, 0), new(wide * .35f, .10f, .20f), .04f));
                f.With(Slot.Steel);
                f.Box(at + new Vector3(0, .095f, 0), new(wide * .25f, .09f, .19f), .03f);
                f.Socket("beacon", at + new Vector3(wide * .31f, .06f, 0), Vector3.UnitY);
                break;
            default:
                if (factory != null) factory();
                else f.Socket("beacon", at, Vector3.UnitY);
                break;
        }
    }

    /// Trumpets on the roof. One of the places on a truck holds whatever form there is; the others are the factory's alone.
    public static void AirHorns(this Forge f, Vector3 at, float length = .62f, bool isMain = true, bool isHidden = false)
    {
        int form = f.Outfit[Fit.Horn];
        if (isMain) f.Socket("horns", at);
        // At form 0 each place builds its own horns unless hidden. Any other form is built by the
        // main place alone, whatever isHidden says, so a truck should name just one place as main:
        // with two the form would appear twice, with none not at all.
        if (form == 0) { if (!isHidden) f.Horns(at, length); return; }
        if (!isMain) return;
        f.At(at, () =>
        {
            switch (form)
            {
                case 1: Trumpets(f, Slot.Chrome, 0xFFFFFF, (-.13f, .78f), (0, .64f), (.13f, .52f)); break;
                case 2: // a ship's: one wide bell
                    f.Fixed(Slot.Chrome, 0xC99A45);
                    // The profile runs out to the lip at .66 and then back inside to .48, which
                    // makes the mouth hollow. Trumpets and the post horn's bell end in the same
                    // way.
                    f.Lathe(new(0, .14f, -.34f), Vector3.UnitZ, 20, (0, 0), (.07f, .01f), (.075f, .10f), (.04f, .14f), (.05f, .36f), (.085f, .54f), (.15f, .66f), (.142f, .665f), (.06f, .52f), (0, .48f));
                    f.With(Slot.Dark);
                    foreach (float z in new[] { -.22f, .10f }) f.Box(new(0, .05f, z), new(.06f, .10f, .04f), .01f);
                    break;
                case 3: // a steam whistle
                    f.Fixed(Slot.Chrome, 0xD8A84A);
                    f.Lathe(Vector3.Zero, Vector3.UnitY, 18, (.03f, 0), (.03f, .08f), (.062f, .10f), (.062f, .13f), (.02f, .14f), (.02f, .165f), (.058f, .17f), (.058f, .36f), (.035f, .40f), (.012f, .41f), (.012f, .45f), (0, .455f));
                    break;
                case 4: Trumpets(f, Slot.Paint, 0xFFFFFF, (-.24f, .80f), (-.12f, .66f), (0, .56f), (.12f, .48f), (.24f, .42f)); break;
                default: // a post horn, coiled once
                    f.Fixed(Slot.Chrome, 0xE0B252);
                    // The tube makes 1.1 turns in 20 steps, or 8 on a coarse model. It moves .005
                    // sideways per radian, about .031 in a full turn, which is more than its
                    // thickness of .028, so the coil clears itself where it overlaps.
                    f.Tube([.. Enumerable.Range(0, f.Fine ? 21 : 9).Select(i => i / (f.Fine ? 20f : 8f) * MathF.Tau * 1.1f).Select(a => new Vector3(.02f + a * .005f, .15f + .11f * MathF.Cos(a), .11f * MathF.Sin(a)))], .014f, 6);
                    f.Lathe(new(.055f, .255f, .0f), Vector3.Normalize(new(0, .12f, 1)), 16, (.014f, 0), (.020f, .14f), (.045f, .26f), (.092f, .34f), (.086f, .343f), (.03f, .25f), (0, .22f));
                    f.With(Slot.Dark);
                    f.Box(new(.03f, .02f, 0), new(.05f, .05f, .16f), .01f);
                    break;
            }
        });
    }

    /// <summary>
    /// Wants at least one trumpet, listed from left to right and evenly about the middle. The bars
    /// that hold them are centred on 0 and take their width from the first and last X: -.13 and .13
    /// give .26 + .08 = .34.
    /// </summary>
    static void Trumpets(Forge f, Slot metal, uint tone, params ReadOnlySpan<(float X, float Long)> all)
    {
        float rear = -.36f;
        foreach (var (x, l) in all)
        {
            f.With(metal, tone);
            f.Lathe(new(x, .09f, rear), Vector3.UnitZ, 14, (0, 0), (.030f, .01f), (.019f, .06f), (.021f, l * .55f), (.034f, l * .86f), (.062f, l), (.056f, l + .004f), (.03f, l * .88f), (0, l * .85f));
        }
        f.With(Slot.Dark);
        foreach (float z in new[] { rear + .08f, rear + .30f }) f.Box(new(0, .035f, z), new(all[^1].X - all[0].X + .08f, .05f, .035f), .01f);
    }
}
