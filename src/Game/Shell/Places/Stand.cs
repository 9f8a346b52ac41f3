namespace Roadmirth.Game.Shell;

/// A place that shows one screen at a time. Of several the weightiest is seen, and of equals the newest; the others wait
/// behind it until they close.
public sealed class Stand : Layer
{
    readonly List<(Screen Screen, int Weight)> all = [];

    /// The one that is seen.
    public Screen? Top { get; private set; }
    public int Weight { get; private set; } = -1;

    public void Show(Screen screen, int weight = 0)
    {
        if (screen.IsOpen) return;
        all.Add((screen, weight));
        screen.OnceClosed(() =>
        {
            all.RemoveAll(one => one.Screen == screen);
            Settle();
        });
        Canvas!.Open(screen, this);
        Settle();
    }

    /// Instead of whatever is here. What a place offers waits behind it.
    public void ShowOnly(Screen screen)
    {
        if (screen.IsOpen) return;
        foreach (var (other, _) in all.ToArray()) if (other is not Asking { IsOfPlace: true }) other.Close();
        Show(screen);
    }

    void Settle()
    {
        (Top, Weight) = (null, -1);
        foreach (var (screen, weight) in all) if (weight >= Weight) (Top, Weight) = (screen, weight);
        foreach (var (screen, _) in all) screen.Visible = screen == Top;
    }
}
