namespace Roadmirth.Simulation;

/// The weight of a hand: however suddenly the place where it should be changes, it gets there softly. Whatever moves softly by
/// itself it follows exactly.
struct Inertia
{
    const float most = 60, settles = .1f, near = .008f; // metres a second, each second; seconds; metres
    Vector3 wanted, speed, off, offSpeed;
    bool isMoving;

    /// A hand that holds something stays on it.
    public Vector3 Follow(Vector3 place, bool holds, float seconds)
    {
        if (!isMoving || seconds <= 0)
        {
            (isMoving, wanted, speed, off, offSpeed) = (true, place, default, default, default);
            return place;
        }
        var expected = wanted + speed * seconds;
        var sudden = (place - expected) / seconds;
        float change = sudden.Length(), allowed = most * seconds;
        if (change > allowed)
        {
            sudden *= allowed / change;
            off += expected + sudden * seconds - place;
        }
        (wanted, speed) = (place, speed + sudden);
        off = Approach.Softly(off, default, ref offSpeed, settles, seconds);
        if (holds && off.Length() is > near and var far) off *= near / far;
        return place + off;
    }
}
