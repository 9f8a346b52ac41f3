namespace Roadmirth.Models;

/// Builds a model at one level of detail. Parts describe themselves once; the forge leaves out what is too small
/// for the level and takes fewer sides for round things. Shapes are its other parts; everything else extends it.
/// From: the distance at which the level is first shown, which decides what is too small.
public sealed partial class Forge(int level, float from = 0)
{
    public int Level => level;
    public bool Fine => level == 0;
    /// The smallest thing worth showing at this level, and the smallest lamp.
    readonly float least = level == 0 ? 0 : from * (level == 1 ? .0117f : .0075f), leastLamp = level == 0 ? 0 : from * (level == 1 ? .003f : .0008f);
    /// The thinnest mast that is seen as a line, not as dots.
    readonly float hair = level == 0 ? 0 : from * .0013f;
    /// How far a line may be off without anybody seeing it.
    readonly float slack = level == 0 ? 0 : from * (level == 1 ? .00095f : .0007f);
    /// What has been built so far. The first one is the body itself.
    public List<Node> Nodes { get; } = [new("body")];
    public List<Socket> Sockets { get; } = [];
    public Dictionary<Slot, Finish> Finishes { get; } = [];
    public List<(Node Part, Func<Plate> Words)> Notices { get; } = [];

    /// Faces that meet at less than this many degrees look like one pressed surface.
    public float Smooth { get; set; } = 50;
    /// What follows is never too small.
    public bool Keep { get; set; }
    /// What follows is seen from half a metre: turned shapes get all the sides that they ask for, however small they are.
    public bool Near { get; set; }
    /// Surfaces are seen from inside: the lining of a room.
    public bool Inside { get; set; }
    /// Thin metal that is seen from both sides.
    public bool Thin { get; set; }
    public Matrix4x4 Place { get; private set; } = Matrix4x4.Identity;

    /// Painted areas of the surface in work, in its own drawing. They part the metal itself: nothing lies on top, nothing flickers.
    public List<(Slot slot, Vector2[] area)> Marks { get; set; } = [];
    /// Which forms of its parts a tractor was ordered with.
    public Outfit Outfit { get; set; }
    /// What the vehicle is painted with, how that lies around it, and whether what follows is part of it.
    public Ui.Picture? Picture { get; private set; }
    public Wrap? Wrap { get; private set; }
    bool isWrapped;

    /// Gives the model a picture, until somebody chooses another.
    public void Wear(string livery, Wrap wrap) => (Wrap, Picture) = (wrap, Fine ? Liveries.Get(livery, wrap) : null);

    /// What is built inside is painted with the picture, if there is one.
    public void Wrapped(Action build)
    {
        bool was = isWrapped;
        isWrapped = Wrap != null;
        build();
        isWrapped = was;
    }

    /// Paint scheme of the whole vehicle.
    public Livery Livery { get; set; } = new();

    public Slot Slot { get; private set; }
    Vector3 tone = Vector3.One;
    float share = 1;
    Node? hanging;
    Node Body => hanging ?? Nodes[0];
    bool pair;

    /// Sides of something round at this level.
    public int Sides(int fine) => level == 0 ? fine : level == 1 ? Math.Max(5, fine * 2 / 5) : Math.Max(4, fine / 4);

    /// Steps of a small curve: none when far away.
    public int Steps(int fine) => level == 0 ? fine : level == 1 ? Math.Min(1, fine) : 0;

    /// The look of a slot on this model, until somebody chooses another.
    public void Look(Slot slot, uint colour, float gloss, float glow = 0) => Finishes[slot] = new(Palette.Rgb(colour), gloss, glow);

    /// What the following shapes are made of. The tone darkens or tints the slot's colour.
    public void With(Slot slot, uint tone = 0xFFFFFF) => (Slot, this.tone, share) = (slot, Palette.Rgb(tone), 1);

    /// The same, with a colour of its own in place of the slot's.
    public void Fixed(Slot slot, uint colour) => Fixed(slot, Palette.Rgb(colour));

    public void Fixed(Slot slot, Vector3 colour) => (Slot, tone, share) = (slot, colour, 0);

    /// Builds a body drawn in (z, y) with the paint scheme on it.
    public void Painted(Action build)
    {
        Marks = Livery.OnHull(this);
        build();
        Marks = [];
    }

    /// Everything built inside appears on both sides; build it for the right one (x above 0).
    public void Pair(Action build)
    {
        bool was = pair;
        pair = true;
        build();
        pair = was;
    }

    /// Builds something at another place.
    public void At(Matrix4x4 place, Action build)
    {
        var was = Place;
        Place = place * Place;
        build();
        Place = was;
    }

    public void At(Vector3 place, Action build) => At(Matrix4x4.CreateTranslation(place), build);

    /// A moving piece. It is built in place, as if closed.
    public void Moving(string name, Vector3 pivot, Vector3 axis, float least, float most, Action build, bool slides = false)
    {
        var (at, turn) = (Vector3.Transform(pivot, Place), Vector3.TransformNormal(axis, Place));
        // a mirrored turn runs the other way round
        var twin = !pair ? null : new Node(name + " left")
        {
            Pivot = at with { X = -at.X }, Axis = slides ? turn with { X = -turn.X } : new(turn.X, -turn.Y, -turn.Z),
            Least = least, Most = most, Slides = slides,
        };
        Hang(new(pair ? name + " right" : name) { Pivot = at, Axis = turn, Least = least, Most = most, Slides = slides, Twin = twin }, build);
    }

    /// A part of a machine. It is drawn in place; its origin is the hinge, and it hangs on another part.
    public void Part(string name, string? parent, Vector3 hinge, Action? build = null, Vector3? axis = null, float most = 0) => Hang(new(name)
    {
        Pivot = Vector3.Transform(hinge, Place), Parent = parent ?? "body", Axis = Along(axis ?? Vector3.UnitX), Most = most,
    }, build);

    /// A small part that turns between two angles and shades nothing.
    public void Needle(string name, Vector3 at, Vector3 axis, float least, float most, Action build) => Hang(new(name)
    {
        Pivot = Vector3.Transform(at, Place), Parent = "body", Axis = Along(axis), Least = least, Most = most, Loose = true,
    }, build);

    /// A part that slides along an axis.
    public void Sliding(string name, Vector3 at, Vector3 axis, float most, Action build)
        => Hang(new(name) { Pivot = Vector3.Transform(at, Place), Parent = "body", Axis = Along(axis), Most = most, Slides = true, Loose = true }, build);

    /// A part that comes and goes, or slides out of another: its shade isn't baked into the rest.
    public void Loose(string name, string parent, Vector3 hinge, Action build, bool hidden = false)
        => Hang(new(name) { Pivot = Vector3.Transform(hinge, Place), Parent = parent, Loose = true, StartsHidden = hidden }, build);

    /// What moves with the drive, or comes and goes, on vehicles that one stands beside. From afar it is part of the body. One
    /// for both sides is drawn for the right one.
    public void Hanging(string name, Vector3 hinge, Action build)
    {
        if (Level == 2) { build(); return; }
        var at = Vector3.Transform(hinge, Place);
        Hang(new(pair ? name + " right" : name) { Pivot = at, Twin = pair ? new(name + " left") { Pivot = at with { X = -at.X } } : null }, build);
    }

    Vector3 Along(Vector3 axis) => Vector3.Normalize(Vector3.TransformNormal(axis, Place));

    void Hang(Node node, Action? build)
    {
        var was = hanging;
        Nodes.Add(hanging = node);
        if (node.Twin != null) Nodes.Add(node.Twin);
        build?.Invoke();
        hanging = was;
    }

    /// A place where the game attaches something. Wide and high tell how large it may be.
    public void Socket(string name, Vector3 at, Vector3 forward = default, float wide = 0, float high = 0)
    {
        if (forward == default) forward = Vector3.UnitZ;
        (at, forward) = (Vector3.Transform(at, Place), Vector3.TransformNormal(forward, Place));
        Sockets.Add(new(pair ? name + " right" : name, at, forward, new(wide, high), Nodes.IndexOf(Body)));
        if (pair)
            Sockets.Add(new(name + " left", at with { X = -at.X }, forward with { X = -forward.X }, new(wide, high), Nodes.IndexOf(Body.Twin ?? Body)));
    }
}
