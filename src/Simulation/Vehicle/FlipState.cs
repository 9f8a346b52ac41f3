namespace Roadmirth.Simulation;

/// Whether a vehicle lies on its side or roof and stays there.
public sealed class FlipState
{
    const float tilts = .42f, rests = 1; // cosine of about 65 degrees; m/s
    public bool IsFlipped { get; private set; }

    internal void Advance(float up, float speed) => IsFlipped = up < tilts && (IsFlipped || speed < rests);
}
