namespace Roadmirth.Engine.Desktop;

/// When it is worth asking for a loudspeaker. A vain attempt may write pages of complaints from the system's own library:
/// without any outlet none is made, and after each failure the next one comes later. What has just appeared is tried at once.
public sealed class Patience
{
    static readonly TimeSpan shortest = TimeSpan.FromSeconds(2), longest = TimeSpan.FromMinutes(10);
    TimeSpan next, rest = shortest;
    string known = "";

    public bool IsTimeToTry(TimeSpan now, string outlets)
    {
        if (outlets != known) (known, next, rest) = (outlets, now, shortest);
        if (outlets.Length == 0 || now < next) return false;
        next = now + rest;
        rest = rest * 2 < longest ? rest * 2 : longest;
        return true;
    }
}
