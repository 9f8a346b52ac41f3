namespace Roadmirth.Simulation;

/// Who takes the wheel for the first time answers bends late and keeps a key too long. So his truck still carries the first few: less with each
/// that he has steered round himself, and more again after one that he has lost. Who lets them pass runs wide as soon, or he'd never notice that they are his.
public sealed class Practice
{
    const int enough = 20, sure = 8, carried = 4, loses = 2, passes = 2, spared = 4; // bends: until he has learnt all, until he may want more of them, and until they are his own; what one counts for that he has lost, or let pass, and how far he gets that way
    const float counts = .5f, own = .3f, lost = 1.2f, left = .7f; // seconds that a bend takes at least, the share of it for which he holds its key; metres beside his lane's middle, and where he hasn't touched it
    const float seen = 1.5f, means = 1.5f; // seconds: a shorter bend late fingers miss
    float seconds, held, strays;
    bool isLost;

    /// Bends that are behind him, less those that he has lost.
    public int Bends { get; set => field = Math.Clamp(value, 0, enough); }

    /// What his truck still does for him in bends: 1 is all, 0 nothing.
    public float Carries => MathF.Max(0, 1 - Bends / (float)carried);

    /// For longer it helps him where he turns off, and behind others.
    public bool IsNew => Bends < enough;

    /// He knows bends well enough to have all of them to himself.
    public bool IsSure => Bends >= sure;

    /// He holds a key too long for one that he has only forgotten after a bend.
    public bool IsMeant => strays > means;

    /// One step on a road. `isKey` says that he holds that of the bend, `right` how many metres he is to the right of his lane's middle.
    public void Advance(bool isBend, bool isKey, float wish, float right, float step)
    {
        strays = wish == 0 || isKey ? 0 : strays + step;
        if (right > lost || isBend && MathF.Abs(right) > (held > 0 ? lost : left)) // on the other lane he may overtake
        {
            if (!isLost) Bends -= isBend && held == 0 ? Math.Clamp(Bends - spared, 0, loses) : loses;
            isLost = true;
        }
        if (isBend) (seconds, held) = (seconds + step, held + (isKey ? step : 0));
        else if (seconds > 0)
        {
            if (!isLost) Count();
            Forget();
        }
        else isLost &= MathF.Abs(right) > lost / 2;
    }

    void Count()
    {
        if (seconds > counts && held > own * seconds) Bends++;
        else if (seconds > seen && held == 0) Bends += Math.Clamp(spared - Bends, -loses, passes); // farther out somebody may come
    }

    /// He turns off, or leaves the road: that was no bend.
    public void Forget() => (seconds, held) = (0, 0);
}
