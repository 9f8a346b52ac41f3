namespace Roadmirth.Game.Cab;

/// Where a camera looks over the land, in degrees: to the right, and down. It turns softly round the truck and never over
/// it, so that the horizon stays level.
sealed class Gaze
{
    const float settles = .12f, turns = 4;
    Vector2 aim, now;
    float yawSpeed, pitchSpeed;

    public float Yaw => now.X;
    public Quaternion Turn => Turns.Of(now.Y, now.X);

    /// At once.
    public void Look(Vector3 way) => (aim, now, yawSpeed, pitchSpeed) = (Angles(way), Angles(way), 0, 0);

    public void Follow(Vector3 way, float haste, float seconds)
    {
        var wanted = Angles(way);
        aim = new(Approach.SoftlyTurned(aim.X, wanted.X, ref yawSpeed, settles, seconds), Approach.Softly(aim.Y, wanted.Y, ref pitchSpeed, settles, seconds));
        now += new Vector2(Turns.Way(now.X, aim.X), aim.Y - now.Y) * Approach.Share(haste * turns, seconds);
    }

    static Vector2 Angles(Vector3 way) =>
        new Vector2(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length())) * (180 / MathF.PI);
}
