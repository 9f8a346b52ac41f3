namespace Roadmirth.Game.Cab;

/// An arrow that moves the seat for as long as it is held: with the pointer, or by its row with the keys.
public sealed class CabinAdjustHoldButton : Layer
{
    public enum Axis { SeatForward, SeatHeight, HeadTilt }

    public CabinAdjustHoldButton(Axis axis, int direction)
    {
        (this.axis, this.direction) = (axis, direction);
        Add(new Sign(direction < 0 ? "minus" : "plus", 20).Pin());
        Clicked = static () => { }; // so that it can be pressed
        this.Size(56, 36).Looks(Look.Plain.Round(10));
    }

    public Axis axis { get; }
    public int direction { get; }
    public new bool IsHeld => base.IsHeld || Parent?.Parent is { } row && Canvas is { Keyboard: true } canvas && canvas.Focus == row && GameHost.Current.Input.IsHeld(direction < 0 ? Key.Left : Key.Right);
}
