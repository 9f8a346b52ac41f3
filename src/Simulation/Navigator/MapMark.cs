namespace Roadmirth.Simulation;

/// An icon on the map. It keeps its size and stays upright whatever the map does.
public sealed class MapMark : Drawn
{
    const string drop = "M20 46S4 31 4 19a16 16 0 0 1 32 0c0 12-16 27-16 27z";
    static readonly Icon truckRim = new("M20 5L32 33 20 27 8 33z", 40, 4), truck = new("M20 5L32 33 20 27 8 33z", 40, 0),
        pinRim = new(drop, 48, 3), pin = new(drop, 48, 0), flag = new("M14.5 27V12.5M14.5 13h12l-3 4 3 4h-12", 48, 2.6f);

    enum Shape { Badge, Truck, Goal }

    readonly Shape shape;
    readonly float rim;
    Icon? icon;

    /// A round badge with an icon from the game's set.
    public MapMark(string icon, Color ink, bool isUrgent = false) : this(Shape.Badge, isUrgent ? 50 : 36) => (IconName, Ink, IsKept, rim) = (icon, ink, isUrgent, isUrgent ? 7 : 8);

    MapMark(Shape shape, float size)
    {
        (this.shape, Wide) = (shape, size);
        this.Size(size, size).Pin(start: 0, top: 0).Untouchable();
    }

    /// The arrow that is the player.
    public static MapMark Truck() => new(Shape.Truck, 40) { Ink = Look.Cream };
    /// The pin where he is wanted. Its foot stands on the place.
    public static MapMark Goal() => new(Shape.Goal, 48) { Ink = Look.Road };

    public Color Ink { get; set => Change(ref field, value, Spoils.Picture); }
    /// Filled with its colour.
    public bool IsFull { get; set => Change(ref field, value, Spoils.Picture); }
    public string IconName { get; set { if (field != value) { Change(ref icon, Icon.Named(value), Spoils.Picture); field = value; } } } = "";
    /// Where it is on the plan, as the world root sees it.
    public Vector2 At { get; set; }
    /// Moves to the map's edge when its place isn't on it, instead of leaving.
    public bool IsKept { get; set; }
    /// Also before it is laid out: for some pictures it would lie beside its place.
    internal float Wide { get; }
    /// Where it lies on the map.
    public Rect Box => Place with { X = Place.X + Shift.X, Y = Place.Y + Shift.Y };
    /// The round in which its marker was there last.
    internal int Seen { get; set; } = int.MaxValue;
    /// Drawn above trailer and goal.
    internal bool IsOnTop { get; set; }
    /// From the middle of the icon to the place that it means.
    internal Vector2 Foot => shape == Shape.Goal ? new(-4, 22) : default;

    protected override void Draw(Pen pen) => Draw(pen, new(0, 0, Place.Width, Place.Height));

    void Draw(Pen pen, Rect box)
    {
        if (shape == Shape.Badge)
        {
            pen.Box(box, new() { Fill = IsFull ? Ink : Look.Asphalt1, Radius = box.Width / 2, Line = new(0xFFF6E6, .7f), LineWidth = 2 });
            pen.Icon(icon!, box.Grown(-rim), IsFull ? Look.Asphalt1 : Ink);
            if (!Chosen) return;
            pen.Ring(box, box.Width / 2, 3, 3, Look.Cream);
            pen.Ring(box, box.Width / 2, 6, 1, new(0x0A0806, .5f));
            return;
        }
        pen.Icon(shape == Shape.Truck ? truckRim : pinRim, box, Look.Asphalt1);
        pen.Icon(shape == Shape.Truck ? truck : pin, box, Ink);
        if (shape == Shape.Goal) pen.Icon(flag, box, Look.OnRoad);
    }
}
