namespace Roadmirth.Models;

/// A cab's windows, on which rain falls.
public sealed class CabGlass(Model cabin) : Component
{
    readonly Group<WetGlass> panes = new();

    public Group<WetGlass> Panes => panes;
    public WetGlass? Windscreen { get => field.IfAlive; private set; }
    /// Metres that the side panes are down.
    public float Lowered
    {
        get;
        set
        {
            field = value;
            foreach (var pane in panes) if (pane.Drag.X != 0) pane.Without = value;
        }
    }

    protected override void OnCreated()
    {
        if (cabin.Socket("windscreen") is not { } screen) return;
        Windscreen = Put(screen, Vector2.UnitY);
        if (cabin.Socket("pane left") is { } left) Put(left, -Vector2.UnitX);
        if (cabin.Socket("pane right") is { } right) Put(right, Vector2.UnitX);
    }

    WetGlass Put(in Socket socket, Vector2 drag)
    {
        var glass = new WetGlass(socket.Span.X, socket.Span.Y) { Drag = drag, Without = drag.X != 0 ? Lowered : 0 };
        panes.Add(glass);
        Thing.Add(new Thing("Rain on " + socket.Name, glass) { Position = socket.At, Rotation = Turns.Looking(socket.Forward) });
        return glass;
    }
}
