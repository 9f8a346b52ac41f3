namespace Roadmirth.Simulation;

/// Who takes the wheel for the first time answers bends late and keeps a key too long. So his truck still carries most of them: less with each
/// that he has steered round himself, and more again after one that he has lost. Who lets them pass soon runs wide, or he'd never notice that they are his.
public sealed class Practice
{
    const int enough = 20, loses = 2, passes = 6, spared = 10; // bends; what one counts for that he lets pass, and how far he gets that way
    const float counts = .5f, own = .3f, lost = 1.2f; // seconds that a bend takes at least, the share of it for which he holds its key, and metres beside his lane's middle
    const float seen = 1.5f, means = 1.5f; // seconds: a shorter bend late fingers miss
    float seconds, held, strays;
    bool isLost;

    /// Bends that are behind him, less those that he has lost.
    public int Bends { get; set => field = Math.Clamp(value, 0, enough); }

    /// What his truck still does for him: 1 is all, 0 nothing.
    public float Carries => 1 - Bends / (float)enough;

    /// He holds such a key long enough to want past somebody.
    public bool IsMeant => strays > means;

    /// One step on a road. `isKey` says that he holds that of the bend, `off` how many metres he is to the right of his lane's middle.
    public void Advance(bool isBend, bool isKey, float wish, float off, float step)
    {
        strays = wish == 0 || isKey ? 0 : strays + step;
        if (off > lost || isBend && off < -lost) // on the other lane he may overtake
        {
            if (!isLost) Bends -= loses;
            isLost = true;
        }
        if (isBend) (seconds, held) = (seconds + step, held + (isKey ? step : 0));
        else if (seconds > 0)
        {
            if (!isLost) Count();
            Forget();
        }
        else isLost &= MathF.Abs(off) > lost / 2;
    }

    void Count()
    {
        if (seconds > counts && held > own * seconds) Bends++;
        else if (seconds > seen && held == 0) Bends += Math.Clamp(spared - Bends, -loses, passes); // farther out somebody may come
    }

    /// He turns off, or leaves the road: that was no bend.
    public void Forget() => (seconds, held) = (0, 0);
}
