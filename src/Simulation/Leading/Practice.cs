namespace Roadmirth.Simulation;

/// Who takes the wheel for the first time answers bends late and keeps a key too long. So his truck still carries most of them: less with each
/// that he has steered round himself, and more again after one that he has lost.
public sealed class Practice
{
    const int enough = 20, loses = 2; // bends
    const float counts = .5f, own = .3f, lost = 1.4f; // seconds that a bend takes at least, the share of it for which he holds its key, and metres beside his lane's middle
    const float means = 1.5f; // seconds
    float seconds, held, strays;
    bool isLost;

    /// Bends that he has steered round, less those that he has lost.
    public int Bends { get; set; }

    /// What his truck still does for him: 1 is all, 0 nothing.
    public float Carries => 1 - Math.Clamp(Bends / (float)enough, 0, 1);

    /// He holds such a key long enough to want past somebody.
    public bool IsMeant => strays > means;

    /// One step on a road. `isKey` says that he holds that of the bend, `off` how many metres he is to the right of his lane's middle.
    public void Advance(bool isBend, bool isKey, float wish, float off, float step)
    {
        strays = wish == 0 || isKey ? 0 : strays + step;
        if (off > lost || isBend && off < -lost) // on the other lane he may overtake
        {
            if (!isLost) Bends = Math.Max(0, Bends - loses);
            isLost = true;
        }
        if (isBend) (seconds, held) = (seconds + step, held + (isKey ? step : 0));
        else if (seconds > 0)
        {
            if (!isLost && seconds > counts && held > own * seconds) Bends = Math.Min(enough, Bends + 1);
            Forget();
        }
        else isLost &= MathF.Abs(off) > lost / 2;
    }

    /// He turns off, or leaves the road: that was no bend.
    public void Forget() => (seconds, held) = (0, 0);
}
