namespace Roadmirth.TestDrive;

/// The fingers of somebody at the wheel for the first time: they answer late, and now and then keep a key a second too long.
sealed class LateHand(Chance chance)
{
    const float quickest = .3f, slowest = 1, tooLong = 1; // seconds
    float waits;
    int seen;

    /// The key that he holds: 1 to the right, −1 to the left.
    public int Key { get; private set; }

    public void LetGo() => (Key, seen) = (0, 0);

    public void Want(int key, float seconds)
    {
        if (key != seen) (seen, waits) = (key, key != 0 ? chance.Between(quickest, slowest) : chance.Index(4) == 0 ? tooLong : chance.Between(0, quickest));
        if ((waits -= seconds) <= 0) Key = seen;
    }
}
