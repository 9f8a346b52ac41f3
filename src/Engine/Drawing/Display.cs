namespace Roadmirth.Engine;

/// What a game wishes from its window. The desktop follows it; without a window nothing happens.
public sealed class Display
{
    public bool IsFullScreen { get; set; }
    /// Pictures a second at most; 0 for as many as the machine can draw.
    public int FrameRate { get; set; } = 60;
    /// Waits for the screen before each picture, whatever the frame rate.
    public bool WaitsForScreen { get; set; }
    /// Fills another game, to be played in this one's window until it ends. This one stands still meanwhile.
    public Action<GameHost>? Detour { get; set; }
    /// Asked when he closes the window. False keeps it open: there is something that he must know first.
    public Func<bool>? MayClose { get; set; }
    /// Nobody needs the pointer now.
    public bool HidesPointer { get; set; }
}
