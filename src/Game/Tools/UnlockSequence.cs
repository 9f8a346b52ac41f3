namespace Roadmirth.Game.Tools;

/// Buttons to be pressed in the right order, none of them too long after the last.
sealed class UnlockSequence(IReadOnlyList<int> buttons, float longestPause)
{
    int index;
    double last = double.NegativeInfinity;

    public void Reset() => (index, last) = (0, double.NegativeInfinity);

    /// True when this press completes it.
    public bool Press(int button, double now)
    {
        if (buttons.Count == 0) return false;
        if (now - last > longestPause) index = 0;
        last = now;
        if (button != buttons[index]) index = button == buttons[0] ? 1 : 0;
        else if (++index == buttons.Count)
        {
            Reset();
            return true;
        }
        return false;
    }
}
