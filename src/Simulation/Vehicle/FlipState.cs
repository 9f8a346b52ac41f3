namespace Roadmirth.Simulation;

/// Whether a vehicle lies on its side or roof and stays there.
public sealed class FlipState
{
    const float tilts = .42f, rests = 1, stands = .8f; // cosine of about 65 degrees; m/s
    public bool IsFlipped { get; private set; }

    bool stood;

    /// True at the moment when one that stood has fallen over; who is brought back lying doesn't fall again.
    internal bool Advance(float up, float speed)
    {
        IsFlipped = up < tilts && (IsFlipped || speed < rests);
        bool falls = stood && IsFlipped;
        stood = up > stands || stood && !IsFlipped;
        return falls;
    }
}
