namespace Roadmirth.Simulation;

/// Shows an icon on the navigator's maps while its object is active.
public sealed class MapMarker : Component
{
    /// A name of the game's icon set.
    public string Icon { get; set; } = "pin";
    public Color Ink { get; set; } = Look.Cream;
    /// His own: a badge of one colour, in place of a rim.
    public bool IsFull { get; set; }
    /// Drawn above trailer and goal. Nothing hides the truck.
    public bool IsOnTop { get; set; }
    /// It won't wait: larger than others, and kept at the map's edge.
    public bool IsUrgent { get; init; }
    public string MapId { get; set; } = "";
    /// With a title it is a place that the player can choose on the map, to be led there.
    public Words? Title { get; init; }
    /// What it is, for names that don't say it.
    public Words? Kind { get; init; }
    /// Who is on his way elsewhere may stop there: his truck needs it, he does, or a pet that won't wait for ever.
    public bool IsStop { get; init; }
    /// How often a map must be larger than the whole country before it shows this one. 0: always.
    public float FromZoom { get; init; }

    protected override void OnEnabled() => Game.Of<MapMarkers>().All.Add(this);
    protected override void OnDisabled() => Game.Of<MapMarkers>().All.Remove(this);
}

/// All that are shown in one game.
sealed class MapMarkers
{
    public Group<MapMarker> All { get; } = new();
}

/// Marks the player's vehicle for the map: its place, and where it looks.
public sealed class NavigatorPlayer : Component;
