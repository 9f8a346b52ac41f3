namespace Roadmirth.Engine;

public enum Phase { Began, Moved, Still, Ended }

/// A finger on the glass. The mouse with its left or right button down is finger 0.
public sealed class Finger
{
    internal Finger(int id, Vector2 at, bool onScreen) => (Id, At, BeganOnScreen) = (id, at, onScreen);

    public int Id { get; }
    public Phase Phase { get; internal set; }
    /// Pixels from the window's upper left corner.
    public Vector2 At { get; internal set; }
    /// Since the last frame.
    public Vector2 Moved { get; internal set; }
    /// It came down on a button or panel: not meant for the world.
    public bool BeganOnScreen { get; }

    internal bool IsNew = true, IsLifted;
    internal Vector2 Next;
}

/// Mouse and touch. A click within one frame still counts: the finger is there for one frame and gone in the next.
public sealed partial class Input
{
    const int firstOfPinch = 1000;
    const float pinchReach = 60;
    readonly List<Finger> fingers = [];
    Vector2 pinch;

    /// All that touch the glass in this frame.
    public IReadOnlyList<Finger> Fingers => fingers;
    /// Where the mouse is, in pixels.
    public Vector2 Pointer { get; private set; }

    public void PointerMoved(Vector2 at, int finger = 0) => Safely(() =>
    {
        usesKeys &= at == Pointer;
        if (finger == 0) Pointer = at;
        if (Of(finger) is { } known) known.Next = at;
        Point(at, finger);
    });

    /// Without `presses` it only drags the world: the right mouse button.
    public void PointerDown(Vector2 at, int finger = 0, bool presses = true) => Safely(() =>
    {
        usesKeys = false;
        if (finger == 0) Pointer = at;
        if (Of(finger) is { IsLifted: false }) return;
        var spot = Point(at, finger);
        fingers.Add(new(finger, at, spot != null) { Next = at });
        if (presses && spot is { IsSurprise: false } own) own.Canvas.PointerDown(own.At, finger);
        if (spot != null) return;
        // A press on empty space clears the selected button.
        foreach (var each in game.Stage.Canvases) each.Canvas.Focus = null;
    });

    public void PointerUp(Vector2 at, int finger = 0) => Safely(() =>
    {
        if (finger == 0) Pointer = at;
        if (Of(finger) is { } known) (known.Next, known.IsLifted) = (at, true);
        if (Find(at, finger, held: true) is { } spot) spot.Canvas.PointerUp(spot.At, finger);
        Point(at, finger);
    });

    /// Over a list it scrolls; elsewhere two fingers move apart around the pointer, or together.
    public void Wheel(float steps) => Safely(() =>
    {
        if (Point(Pointer, 0) is { } spot) spot.Canvas.Wheel(steps);
        else pinch += new Vector2(steps, 0);
    });

    Finger? Of(int id)
    {
        for (int i = fingers.Count - 1; i >= 0; i--) if (fingers[i].Id == id) return fingers[i];
        return null;
    }

    void AdvanceFingers()
    {
        Pinch();
        for (int i = fingers.Count - 1; i >= 0; i--)
        {
            var finger = fingers[i];
            if (finger.Phase == Phase.Ended) { fingers.RemoveAt(i); continue; }
            if (finger.IsNew) { finger.IsNew = false; finger.Phase = Phase.Began; continue; }
            (finger.Moved, finger.At) = (finger.Next - finger.At, finger.Next);
            finger.Phase = finger.IsLifted ? Phase.Ended : finger.Moved != default ? Phase.Moved : Phase.Still;
        }
    }

    /// The wheel as two fingers: down in one frame, apart in the next, lifted in the third.
    void Pinch()
    {
        if (Of(firstOfPinch) is { } left && Of(firstOfPinch + 1) is { } right) { left.IsLifted = right.IsLifted = true; return; }
        if (pinch.X == 0) return;
        float reach = pinchReach * MathF.Pow(1.1f, Math.Clamp(pinch.X, -8, 8));
        for (int side = 0; side < 2; side++)
        {
            var way = new Vector2(side == 0 ? -1 : 1, 0);
            fingers.Add(new(firstOfPinch + side, Pointer + way * pinchReach, false) { Next = Pointer + way * reach });
        }
        pinch = default;
    }

    void LetFingersGo()
    {
        foreach (var finger in fingers) finger.IsLifted = true;
        foreach (var view in game.Stage.Canvases) view.Canvas.LetGo();
    }
}
