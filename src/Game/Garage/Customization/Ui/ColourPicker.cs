/*
 * Lets the player mix a colour from hue, strength and brightness, all kept in one vector. Field
 * and Hues turn presses, drags and arrow keys into a point from 0 to 1 and pass it to Mix, which
 * stores it, updates both through Show and sends Changed. Setting Color takes the same way without
 * the signal. Mixed and Unmixed convert between that vector and red, green and blue.
 */
namespace Roadmirth.Game.Garage;

/// Any colour: a field for how strong and how bright it is, and a bar for its hue. Setting it from code is silent; `Changed`
/// speaks of the player only.
public sealed class ColourPicker : Layer
{
    readonly Field ground;
    readonly Hues hues;
    /// Hue, strength and brightness, from 0 to 1.
    Vector3 mix;

    public Signal<Color> Changed { get; } = new();

    public ColourPicker() => Add(new Column(16, ground = new Field(this), hues = new Hues(this)));

    public Color Color
    {
        get => Mixed(mix);
        set
        {
            // The present hue goes along for greys, so setting black or white leaves the hue bar
            // where it stands.
            mix = Unmixed(value, mix.X);
            Show();
        }
    }

    void Show()
    {
        (ground.Hue, ground.At, hues.At) = (mix.X, new(mix.Y, 1 - mix.Z), mix.X);
        (ground.Shown, hues.Shown) = (Mixed(mix), Mixed(new(mix.X, 1, 1)));
    }

    void Mix(Vector3 to)
    {
        to = Vector3.Clamp(to, Vector3.Zero, Vector3.One);
        // Dragging on beyond an edge clamps to the same mix and sends nothing.
        if (to == mix) return;
        // Stored before Show and Changed, as both read the colour back from it.
        mix = to;
        Show();
        Changed.Send(Color);
    }

    static Color Mixed(Vector3 mix)
    {
        float Part(float shift)
        {
            // Parts 5, 3 and 1 are red, green and blue. At hue 1/3, mix.X * 6 is 2, so k is 1, 5
            // and 3 and the clamped values are 1, 0 and 1: at full strength and brightness that is
            // pure green.
            float k = (shift + mix.X * 6) % 6;
            return mix.Z * (1 - mix.Y * Math.Clamp(Math.Min(k, 4 - k), 0, 1));
        }
        return Color.Of(Part(5), Part(3), Part(1));
    }

    /// A grey has no hue of its own.
    static Vector3 Unmixed(Color colour, float hue)
    {
        float r = colour.Red, g = colour.Green, b = colour.Blue, most = Math.Max(r, Math.Max(g, b)), span = most - Math.Min(r, Math.Min(g, b));
        // Pure green gives (0 - 0) / 1 + 2 = 2, and 2 / 6 is the hue 1/3. The + 6 keeps reds that
        // lean to blue from going negative, and % 6 brings an exact 6 back to 0.
        if (span > 0) hue = (most == r ? (g - b) / span + 6 : most == g ? (b - r) / span + 2 : (r - g) / span + 4) % 6 / 6;
        // Black has no brightest part to divide by, so its strength is set to 0.
        return new(hue, most > 0 ? span / most : 0, most);
    }

    /// What can be dragged, and moved with the arrows as long as there is room.
    abstract class Ground : Drawn
    {
        protected const float step = .04f;
        public Vector2 At { get; set => Change(ref field, value, Spoils.Picture); }
        public Color Shown { get; set => Change(ref field, value, Spoils.Picture); }
        public override bool TakesFocus => true;

        protected Ground()
        {
            // Turns the point into shares of the own size; the clamp holds a drag that leaves the
            // ground at its edge.
            Pressed = Dragged = at => Choose(Vector2.Clamp(at / new Vector2(Place.Width, Place.Height), Vector2.Zero, Vector2.One));
            this.Unmirrored();
        }

        protected abstract void Choose(Vector2 at);

        public override bool Take(Key key)
        {
            var way = key switch { Key.Left => new Vector2(-step, 0), Key.Right => new(step, 0), Key.Up => new(0, -step), Key.Down => new(0, step), _ => default };
            var to = Vector2.Clamp(At + way, Vector2.Zero, Vector2.One);
            // Other keys give no step, so they end here too, as do arrows against an edge; false
            // leaves the key unused.
            if (to == At) return false;
            Choose(to);
            return true;
        }

        protected void Knob(Pen pen, float x, float y, float size)
        {
            var box = new Rect(x - size / 2, y - size / 2, size, size);
            pen.Box(box, new() { Fill = Shown, Radius = size / 2 });
            pen.Ring(box, size / 2, 0, 3, new(0xFFFFFF));
            pen.Ring(box, size / 2, 3, 1, new(0x000000, .5f));
        }
    }

    sealed class Field : Ground
    {
        readonly ColourPicker of;
        public float Hue { get; set => Change(ref field, value, Spoils.Picture); }
        public Field(ColourPicker of) { this.of = of; this.Height(150); }
        /// <summary>
        /// y runs downwards while brightness runs upwards: the top right corner (1, 0) is the pure
        /// hue, and the whole lower edge is black.
        /// </summary>
        protected override void Choose(Vector2 at) => of.Mix(new(of.mix.X, at.X, 1 - at.Y));

        protected override void Draw(Pen pen)
        {
            var (width, height) = (Place.Width, Place.Height);
            pen.Across(new(0, 0, width, height), 12, new(0xFFFFFF), Mixed(new(Hue, 1, 1)));
            // The black goes over the blend from white to the hue. Multiplying the two is just
            // what Mixed does with strength and brightness, so the ground shows the colour under
            // each point.
            pen.Box(new(0, 0, width, height), new() { Top = new(0x000000, 0), Bottom = new(0x000000), Radius = 12 });
            Knob(pen, Math.Clamp(At.X * width, 8, width - 8), Math.Clamp(At.Y * height, 8, height - 8), 22);
        }
    }

    sealed class Hues : Ground
    {
        readonly ColourPicker of;
        /// <summary>
        /// Hides the point of Ground behind a single number but has to pass it on, since the arrow
        /// keys step from the point kept there.
        /// </summary>
        public new float At { get; set { field = value; base.At = new(value, 0); } }
        public Hues(ColourPicker of) { this.of = of; this.Height(24); }
        /// <summary>
        /// Hue 1 is the same red as hue 0, so the right end stops just short of it.
        /// </summary>
        protected override void Choose(Vector2 at) => of.Mix(of.mix with { X = Math.Min(at.X, .999f) });

        protected override void Draw(Pen pen)
        {
            // Within each sixth of the hue only one of red, green and blue changes, and evenly, so
            // a plain blend between the ends is exact; fewer parts would show wrong colours.
            const int parts = 6;
            float width = Place.Width, part = width / parts;
            pen.Clip(new(0, 4, width, 16), 8);
            // Each part reaches half a unit into the next, so that no seam shows where the width
            // does not divide evenly.
            for (int i = 0; i < parts; i++) pen.Across(new(i * part, 4, part + .5f, 16), 0, Mixed(new(i / (float)parts, 1, 1)), Mixed(new((i + 1f) / parts, 1, 1)));
        }

        /// <summary>
        /// Not part of Draw, because the knob is 24 high and the clip there only 16.
        /// </summary>
        protected override void DrawLast(Pen pen) => Knob(pen, Math.Clamp(At * Place.Width, 12, Place.Width - 12), 12, 24);
    }
}
