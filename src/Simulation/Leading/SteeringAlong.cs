using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who only holds the throttle on a long road has nothing to do. So his keys count there, too, but can't throw him off it: whoever holds
/// that of a bend's side leans into it and keeps his speed, and on a straight they move him within his lane, and a little beyond: there he stays where he likes to drive, until the road bends.
public sealed class SteeringAlong(RoadNetwork roads)
{
    const float drives = 8, crawls = 2; // m/s: slower, his keys are his own, unless the road bends that way or he has held one since; then hardly ever
    const float sees = 5.5f, piece = 20, bends = 1 / 220f, straight = 1 / 350f; // seconds, metres, 1/m
    const float leans = .6f, leansLeft = .2f, toVerge = 1.1f, toMiddle = .4f, across = 1.9f; // metres: the last takes him over to the other lane
    const float likes = .6f; // metres beside the middle: all of his truck is in his lane
    const float moves = 6, comesBack = .7f, strays = .1f; // metres a second

    float taken, pressed, sincePost = float.MaxValue;

    /// Where the road bends: 1 to the right, −1 to the left.
    public int Bend { get; private set; }
    /// Only his lane swings out there, to a gate or a booth: the road looks straight.
    public bool IsSwing { get; private set; }
    /// He steers round that bend himself.
    public bool IsInBend { get; private set; }
    /// He has held his key since such a bend: that it ends before a street doesn't mean that he wants to go there.
    public bool IsHeldOn { get; private set; }
    /// Between the bars of a check or a toll, and until he has gathered speed behind them: nobody wants to leave the road there.
    public bool IsGuarded { get; private set; }
    /// Metres to the left of his lane's middle that his keys have moved him.
    public float Aside { get; private set; }

    /// Whether his key says only that. `lane` is none where it means something else; `isMet`, that somebody comes on the other one; `astray`
    /// is how far he is off to the right if he does nothing.
    public bool Takes(LanePlace? lane, float wish, float speed, bool isMet, float astray, float seconds)
    {
        var kind = lane is { } on ? roads[on.Link].Kind : LinkKind.Yard;
        IsGuarded = IsPost(lane) || IsGuarded && lane != null && speed < drives;
        sincePost = IsPost(lane) ? 0 : sincePost + speed * seconds;
        Bend = lane is { } his && speed > crawls ? Find(his, speed) : 0;
        bool stands = wish != 0 && wish == taken && MathF.Abs(speed) < crawls; // who comes to rest in a queue with the key held doesn't mean to steer out of it
        bool isKey = stands || wish is 1 or -1 && lane != null && speed > (IsGuarded ? 0 : wish == Bend || wish == taken ? crawls : drives);
        taken = isKey ? wish : 0;
        IsInBend = isKey && wish == Bend;
        IsHeldOn = wish != 0 && (IsInBend || IsHeldOn && wish == pressed);
        pressed = wish;
        float goal = kind != LinkKind.Lane ? 0 : astray > 0 ? -astray : Bend == 0 ? Math.Clamp(Aside, -likes, toMiddle) : 0, pace = comesBack;
        if (isKey) (goal, pace) = (stands ? Aside : IsInBend || IsHeldOn || IsGuarded ? wish > 0 ? -leans : leansLeft : wish > 0 ? -toVerge : isMet ? toMiddle : across, moves);
        else if (goal < Aside && Aside <= 0) pace = strays;
        Aside += Math.Clamp(goal - Aside, -pace * seconds, pace * seconds);
        return isKey;
    }

    /// The first one that he sees.
    int Find(LanePlace lane, float speed)
    {
        if (!roads.Onward(lane, 0, out _, out float heading)) return 0;
        for (float at = piece; at < piece + sees * speed; at += piece)
        {
            if (!roads.Onward(lane, at, out _, out float next)) return 0;
            float bend = Bearing.Turn(heading, next) / piece;
            if (MathF.Abs(bend) > (Bend == MathF.Sign(bend) ? straight : bends))
            {
                IsSwing = TurnOfRoad(lane, at - piece) / piece / bend < .5f || IsNearPost(lane, at);
                return MathF.Sign(bend);
            }
            heading = next;
        }
        return 0;
    }

    /// There lanes part and meet again, also where the road bends a little.
    bool IsNearPost(LanePlace lane, float metres)
    {
        const float around = 60; // metres
        if (sincePost < around || IsPost(lane)) return true;
        for (float at = piece; at <= metres + around && roads.GoOn(ref lane, piece); at += piece) if (IsPost(lane)) return true;
        return false;
    }

    bool IsPost(LanePlace? lane) => lane is { } on && roads[on.Link].Kind is LinkKind.Post or LinkKind.TruckPost;

    /// Over two pieces, since lanes are a little longer or shorter than their road.
    float TurnOfRoad(LanePlace lane, float metres)
    {
        var (from, to) = (lane, lane);
        return roads.GoOn(ref from, metres) && roads.GoOn(ref to, metres + 2 * piece) ? Bearing.Turn(roads.CourseAt(from), roads.CourseAt(to)) : 0;
    }
}
