namespace Roadmirth.Game.Cab;

/// What lies on a windscreen, as its driver sees it: one film where the blades pass, one around it.
sealed class ScreenFilms
{
    const float least = .01f;
    readonly Pane around, wiped;

    /// Film: paints either; told whether it is the blades' own.
    public ScreenFilms(WetGlass screen, string name, Func<bool, Pane> film) =>
        screen.Thing.Add(new Thing(name, around = film(false), wiped = film(true)) { Position = new(0, screen.Size.Y / 2, 0), Angles = new(0, 180, 0) });

    /// Each from 0 to 1.
    public void Show(float left, float passed)
    {
        (around.Film, around.Enabled) = (left, left > least);
        (wiped.Film, wiped.Enabled) = (passed, passed > least);
    }

    /// Metres from a place to the rim of what the blades reach; below 0 outside.
    public static float Depth(IReadOnlyList<BladeTrack> blades, Vector2 place) => blades.Count == 0 ? -1 : blades.Max(blade => blade.Depth(place));
}
