namespace Roadmirth.Engine;

/// Which canvas lies under a point of the window: the flat ones from the front, behind them the panes in the world.
public sealed partial class Input
{
    static readonly Vector2 away = new(-1000);
    readonly record struct Spot(Canvas Canvas, Vector2 At)
    {
        public bool IsSurprise => Canvas.IsSurprise(At);
    }

    /// Tells the canvas under a point, or the one that is held; for all others the pointer is away.
    Spot? Point(Vector2 at, int finger)
    {
        var spot = Find(at, finger, held: true) ?? Find(at, finger, held: false);
        foreach (var view in game.Stage.Canvases) Tell(view.Canvas, spot, finger);
        foreach (var pane in game.Stage.Panes) if (pane.Canvas is { } canvas) Tell(canvas, spot, finger);
        return spot;
    }

    static void Tell(Canvas canvas, in Spot? spot, int finger) => canvas.PointerMoved(spot is { } own && own.Canvas == canvas ? own.At : away, finger);

    Spot? Find(Vector2 at, int finger, bool held)
    {
        var canvases = game.Stage.FromBack();
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            var canvas = canvases[i].Canvas;
            var own = at / canvas.PixelsPerUnit;
            if (held ? canvas.Holds(finger) : canvas.At(own) != null) return new(canvas, own);
        }
        return FindPane(at, finger, held);
    }

    Spot? FindPane(Vector2 at, int finger, bool held)
    {
        if (game.Stage.Panes.Count == 0 || game.Stage.Eye is not { } eye) return null;
        var (from, way) = eye.Through(at);
        Spot? nearest = null;
        float least = float.MaxValue;
        foreach (var pane in game.Stage.Panes)
        {
            if (pane.Meet(from, way) is not { } met || met.Distance >= least) continue;
            if (held ? !pane.Canvas!.Holds(finger) : pane.Canvas!.At(met.At) == null) continue;
            (nearest, least) = (new(pane.Canvas!, met.At), met.Distance);
        }
        return nearest;
    }
}
