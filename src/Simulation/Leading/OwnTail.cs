namespace Roadmirth.Simulation;

/// How much somebody who backs up himself has to turn now to get into his bay or under his trailer: what his rig folds, or without a trailer his front
/// wheels, in radians to the right. Whether he is nearly there, and the metres a second that end there.
readonly record struct WayBack(float Turn, bool IsAlmostThere, float Pace);

/// Backwards his keys say where the tail goes, and the truck holds it there. Let go, it straightens. Who parks himself has late fingers, too, and would swing past.
/// So on the way there a key that leads along it turns him no farther than that asks for, and right before its end he gets straight by himself.
sealed class OwnTail
{
    const float most = .55f, settles = .5f;                 // radians; for each radian that is left, a metre
    const float least = .05f, insists = 1.5f, grows = .08f; // radians that a key turns him in any case; seconds for which he presses it against his way, and radians for each after that
    const float folds = .12f, turns = .8f;                  // radians a metre, and a second
    float against, wheels;

    /// False without a trailer.
    public bool Hold(VehicleController truck, float wish, float seconds, WayBack? into = null)
    {
        if (truck.Hitch is not { Trailer: { } pin, Joint: { } joint }) return false;
        float folded = -joint.Yaw * MathF.PI / 180;
        truck.Steering.Follows = MathF.Sin(folded) / WideTurn.Length(pin) - Rate(Goal(wish, into, seconds) - folded);
        return true;
    }

    /// The same for who backs up to his trailer.
    public void Turn(VehicleController truck, float wish, float seconds, WayBack under)
    {
        wheels += Math.Clamp(Goal(wish, under, seconds) - wheels, -turns * seconds, turns * seconds);
        LeadingHand.Point(truck, wheels);
    }

    /// By how much a rig folds on its next metre, if it has to fold so much more.
    internal static float Rate(float more) => Math.Clamp(settles * more, -folds, folds);

    float Goal(float wish, WayBack? into, float seconds)
    {
        if (into is not { } way) return wish * most;
        against = way.Turn * wish < least && wish != 0 ? against + seconds : 0;
        if (wish == 0) return way.IsAlmostThere ? way.Turn : 0;
        return wish * MathF.Min(most, MathF.Max(way.Turn * wish, least + grows * MathF.Max(0, against - insists)));
    }
}
