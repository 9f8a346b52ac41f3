namespace Roadmirth.Simulation;

/// An icon on the map. It keeps its size and stays upright whatever the map does.
public sealed class MapMark : Drawn
{
    static readonly Icon truckRim = new("M20 5L32 33 20 27 8 33z", 40, 4), truck = new("M20 5L32 33 20 27 8 33z", 40, 0);

    readonly Icon? icon;

    /// A round badge with an icon from the game's set.
    public MapMark(string icon, Color ink) : this(34) => (this.icon, Ink) = (Icon.Named(icon), ink);

    MapMark(float size) => this.Size(size, size).Pin(start: 0, top: 0).Untouchable();

    /// The arrow that is the player.
    public static MapMark Truck() => new(40) { Ink = Look.Cream };

    public Color Ink { get; set => Change(ref field, value, Spoils.Picture); }
    /// Where it is on the plan, as the world root sees it.
    public Vector2 At { get; set; }
    /// Moves to the map's edge when its place isn't on it, instead of leaving.
    public bool IsKept { get; init; }
    /// The frame in which its marker was there last.
    internal long Seen { get; set; } = long.MaxValue;

    protected override void Draw(Pen pen)
    {
        var box = new Rect(0, 0, Place.Width, Place.Height);
        if (icon == null)
        {
            pen.Icon(truckRim, box, Look.Asphalt1);
            pen.Icon(truck, box, Ink);
            return;
        }
        pen.Box(box, new() { Fill = Look.Asphalt1, Radius = Place.Width / 2, Line = new(0xFFF6E6, .7f), LineWidth = 2 });
        pen.Icon(icon, new(8, 8, Place.Width - 16, Place.Height - 16), Ink);
    }
}
