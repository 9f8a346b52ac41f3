namespace Roadmirth.Game.Drive;

/// A small button with a panel that it opens beside itself. Of all these panels one is open at a time.
public sealed class UtilityPopout : Layer
{
    /// Weakly: one that is still known would keep its whole scene.
    sealed class Known { public readonly List<WeakReference<UtilityPopout>> All = []; }

    readonly Node panel;

    public UtilityPopout(string icon, Node panel)
    {
        this.panel = panel;
        panel.Visible = false;
        Add(new Column(12, panel, new Layer(new Sign(icon, 22).In(Look.Cream2).Pin()) { Clicked = Toggle }.Size(48, 48).Looks(Look.Ghost.Round(16))).Aligned(Align.End));
        GameHost.State<Known>().All.Add(new(this));
    }

    public bool IsOpen => panel.Visible;
    public void Close() => panel.Visible = false;

    public void Toggle()
    {
        bool opens = !IsOpen;
        if (opens) CloseAllExcept(this);
        panel.Visible = opens;
    }

    public static void CloseAllExcept(UtilityPopout? keep)
    {
        var all = GameHost.State<Known>().All;
        all.RemoveAll(static one => !one.TryGetTarget(out _));
        foreach (var known in all) if (known.TryGetTarget(out var one) && one != keep) one.Close();
    }
}
