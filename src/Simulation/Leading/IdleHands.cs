namespace Roadmirth.Simulation;

/// A truck keeps its lane for who lets go of the wheel, but not as well as he would: it takes bends slowly and runs wide in them, later it
/// strays towards the verge, and whoever still doesn't touch the wheel is slowed down before bends until he does.
public sealed class IdleHands
{
    const float spurs = 1.4f, idles = .7f, leaves = 1; // what a bend may push him to the side: with his hands on the wheel, without, and where he has left all of it to his truck
    const float forgets = 3, strays = 20, patience = 90; // seconds
    const float far = .55f, wide = 60; // metres, and for each 1/m that a bend has
    const float slows = .5f, slowest = 11, drives = 7; // m/s², m/s: in a queue nobody misses them
    float idle, grip;
    bool areWanted, areOfUse;

    /// Nobody has touched the wheel for far too long, and now there is something to steer.
    public bool AreMissed => areOfUse && idle > patience;

    /// Metres a second.
    public float Pace { get; private set; } = float.MaxValue;

    /// Metres that he is off to the right on a straight.
    public float Astray => idle > strays ? far : 0;

    /// Metres by which he runs wide for each 1/m of a bend.
    public float Wide => areWanted ? wide * (1 - grip) : 0;

    /// What he may ask of a bend: a share of what his load bears.
    public float Share => float.Lerp(areWanted ? idles : leaves, spurs, grip);

    /// `areWanted` where he is on the road and hasn't left all of it to his truck. Who taps needn't hold a key through a bend.
    public void Advance(bool areWanted, bool areOfUse, bool isOnRoad, float wish, bool isInBend, float speed, float seconds)
    {
        (this.areWanted, this.areOfUse) = (areWanted, areOfUse);
        grip = isInBend ? 1 : MathF.Max(0, grip - seconds / forgets);
        idle = !areWanted || !isOnRoad || wish != 0 || speed < drives ? 0 : idle + seconds;
        Pace = AreMissed ? MathF.Max(slowest, MathF.Min(Pace, speed) - slows * seconds) : float.MaxValue;
    }
}
