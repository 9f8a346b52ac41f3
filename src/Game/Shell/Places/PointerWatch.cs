namespace Roadmirth.Game.Shell;

/// Knows what the player's hands do beside the keys. Who drives without the mouse sees neither its pointer nor buttons for it.
public sealed class PointerWatch : Component
{
    const float pointerStays = 3, fingersStay = 8; // seconds

    sealed class Last { public double Moved = -fingersStay, Touched = -fingersStay; public Vector2 At; }

    static bool Since(double time, float stays) => GameHost.Current.Clock.RealNow - time < stays;

    /// Buttons make sense now.
    public static bool IsUsed => Since(GameHost.State<Last>().Moved, pointerStays) || IsTouched;
    /// He drives with his fingers.
    public static bool IsTouched => Since(GameHost.State<Last>().Touched, fingersStay);

    protected override void OnEnabled() => GameHost.State<Last>().At = Game.Input.Pointer;

    protected override void OnUpdate()
    {
        var last = GameHost.State<Last>();
        foreach (var finger in Game.Input.Fingers) if (finger.Id is > 0 and < 1000) last.Touched = Clock.RealNow;
        if (Game.Input.Pointer != last.At) (last.At, last.Moved) = (Game.Input.Pointer, Clock.RealNow);
        Game.Display.HidesPointer = !IsUsed && GameUiManager.Instance is { HasQuestion: false };
    }

    protected override void OnDisabled() => Game.Display.HidesPointer = false;
}
