namespace Roadmirth.Models;

/// What his hands hold.
sealed partial class Dashboard
{
    void Wheel()
    {
        float r = style.WheelRadius;
        f.Part("steering", null, Cabin.Wheel, () => f.At(Facing(Cabin.WheelAxis, Cabin.Wheel), () =>
        {
            f.Fixed(style.IsClassic ? Slot.Paint3 : Slot.Dark, style.Rim);
            f.Ring(Vector3.Zero, Vector3.UnitZ, r, .0155f, 40, 8);
            foreach (float side in new[] { 0f, 180f }) // sewn grips at the sides
            {
                f.Fixed(Slot.Dark, style.Grip);
                f.Tube([.. Arc(0, 0)], .0163f, 8, false);
                f.Seam([.. Arc(-.0075f, -.0155f)], -Vector3.UnitZ, style);
                IEnumerable<Vector3> Arc(float inwards, float towards) => Enumerable.Range(0, 13).Select(i => new Vector3(Hinge.Dir(side - 52 + i * 104 / 12f) * (r + inwards), towards));
            }
            foreach (float a in style.IsClassic ? new[] { 0f, 180f, 270f } : [12f, 168f, 250f, 290f])
            {
                var d = new Vector3(Hinge.Dir(a), 0);
                var side = new Vector3(-d.Y, d.X, 0);
                Vector3[] Cut(float q, float w, float z) => [d * q + side * w + new Vector3(0, 0, z), d * q + new Vector3(0, 0, z - .004f), d * q - side * w + new Vector3(0, 0, z),
                    d * q - side * w + new Vector3(0, 0, z + .006f), d * q + side * w + new Vector3(0, 0, z + .006f)];
                if (style.IsClassic) f.Fixed(Slot.Chrome, chrome);
                else f.Fixed(Slot.Dark, 0x3A3C42);
                f.Loft([Cut(.05f, .026f, .022f), Cut(r * .53f, .017f, .012f), Cut(r * .955f, .013f, 0)], false);
            }
            f.Near = true;
            f.Fixed(Slot.Dark, style.Pad);
            f.Lathe(new(0, 0, .045f), -Vector3.UnitZ, 28, (.062f, 0), (.068f, .012f), (.066f, .03f), (.050f, .040f));
            f.Fixed(Slot.Chrome, chrome);
            f.Ring(new(0, 0, .0045f), Vector3.UnitZ, .0465f, .0042f, 28, 4);
            f.Fixed(Slot.Load, style.Accent);
            f.Lathe(new(0, 0, .045f), -Vector3.UnitZ, 28, (.043f, .041f), (.025f, .045f), (0, .046f));
            f.Near = false;
            f.Fixed(Slot.Load, style.Thread);
            f.Text(style.Badge[..1], new(0, 0, -.0015f), Vector3.UnitX, Vector3.UnitY, .034f, .17f, .0015f);
        }), Cabin.WheelAxis);
        f.Part("Column", null, Cabin.Wheel, () =>
        {
            f.Fixed(Slot.Dark, style.Pad);
            f.Cone(Cabin.Wheel - Cabin.WheelAxis * .05f, new(-.55f, 1.72f, 1.02f), .042f, .062f, 12);
        });
    }

    /// Indicators on the left, wipers on the right.
    void Stalks()
    {
        void Stalk(string name, Vector3 foot, Vector3 middle, Vector3 end) => f.Part(name, null, foot, () =>
        {
            f.Fixed(Slot.Dark, black);
            f.Tube(SoftShapes.Bow(foot, middle, end), t => .0075f + .012f * MathF.Max(0, t - .7f), 7);
        }, Cabin.WheelAxis);
        Stalk("stalk left", new(-.60f, 2.02f, .62f), new(-.72f, 2.045f, .63f), new(-.795f, 2.085f, .60f));
        Stalk("stalk right", new(-.50f, 2.02f, .62f), new(-.40f, 2.03f, .64f), new(-.335f, 2.06f, .61f));
    }

    void Lever()
    {
        f.Part("Gaiter", null, Cabin.LeverFoot, () =>
        {
            f.Fixed(Slot.Trim, 0x3A3032);
            f.Lathe(Cabin.LeverFoot - Vector3.UnitY * .08f, Vector3.UnitY, 10, (.10f, 0), (.085f, .03f), (.09f, .05f), (.06f, .08f), (.062f, .10f),
                (.03f, .135f), (.012f, .15f));
        });
        f.Part("gear lever", null, Cabin.LeverFoot, () =>
        {
            var (foot, knob) = (Cabin.LeverFoot, Cabin.LeverKnob);
            var k = knob - foot;
            f.Fixed(Slot.Chrome, chrome);
            f.Tube(SoftShapes.Bow(foot, foot + new Vector3(k.X * .2f, k.Y * .55f, k.Z + .03f), knob), t => .0095f - .002f * t, 8);
            f.Fixed(Slot.Load, Palette.Darker(style.Accent, .62f));
            f.Lathe(knob - new Vector3(0, .035f, 0), Vector3.UnitY, 12, (.010f, 0), (.019f, .012f), (.027f, .034f), (.027f, .048f), (.019f, .062f));
            f.Fixed(Slot.Load, 0xEADBBE);
            f.Lathe(knob - new Vector3(0, .035f, 0), Vector3.UnitY, 12, (.019f, .062f), (.010f, .067f), (0, .068f));
            f.Socket("gear knob", knob, Vector3.UnitY);
        });
    }
}
