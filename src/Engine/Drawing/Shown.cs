namespace Roadmirth.Engine;

/// Which level of detail of a thing the player sees, and which one it is still giving way to. Kept by whoever draws.
public struct Shown
{
    /// Seconds that a change takes. In the first half of them the new level comes over the old one, which then goes: one never sees through both.
    const float Change = .35f;
    /// Level plus one, so that nothing has been shown at first.
    int now, before;

    /// When it was last looked at.
    public long Frame { get; private set; }
    public readonly int Level => now - 1;
    public readonly int Before => before - 1;
    /// Share of the change that is still to come.
    public float Left { get; private set; }
    /// Share of the level that isn't there yet, and of the one before that is gone.
    public readonly float Missing => Math.Max(0, 2 * Left - 1);
    public readonly float Gone => Math.Max(0, 1 - 2 * Left);
    /// Share of it that makes way, so that the player sees his truck.
    public float Hidden { get; set; }

    public readonly bool IsWatched(long frame) => now > 0 && frame - Frame <= 2;

    /// Whatever level comes next does so at once, as it looks the same.
    public void Cut() => now = 0;

    /// Once a frame in which it is looked at. What was out of sight changes at once.
    public void Turn(int level, long frame, float seconds)
    {
        bool isWatched = IsWatched(frame);
        Frame = frame;
        Left = isWatched ? Math.Max(0, Left - seconds / Change) : 0;
        if (now == level + 1) return;
        if (isWatched && Left == 0) (before, Left) = (now, 1);
        if (!isWatched || Left == 1) now = level + 1;
    }
}
