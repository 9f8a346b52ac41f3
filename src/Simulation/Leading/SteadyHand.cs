using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who really steers, and only wants a calm truck. His keys turn the wheels as hands would. Let go, it turns along the road and stays where he has
/// put it, but comes back from the other lane; of a sharp bend it takes only a part. Where the road ends, and where somebody comes, his wheel grows
/// heavy. Who does nothing in a bend soon gets nothing of all that: his truck goes straight on.
sealed class SteadyHand(RoadNetwork roads, LaneKeeping keeping, OwnSide side)
{
    const float gentle = 1 / 300f, sharp = 1 / 120f, part = .5f; // 1/m, and what of a sharp bend the truck takes
    const float near = 5, early = .6f;                           // metres, and seconds of the road ahead that it steers for
    const float soon = 1, atEdge = .8f, firmly = .3f;            // seconds in which he points along the road again; how much more the wheels turn for what a heavy rig still lacks
    const float calms = 1.5f, rests = .6f, settled = .05f;       // seconds in which he gets back to his place across the lane, and after which that is his place, if he moves no faster across it, in m/s
    const float edge = .65f, road = 3.6f, none = 100;            // metres from his lane's middle to either side; to the left if nobody comes; where he leaves the road
    const float gives = 1, sees = .7f, returns = 1.6f;           // metres in which an edge grows as heavy as it can; seconds that he looks ahead for it, and in which it takes him back
    const float moves = 3;                                       // m/s: no edge jumps at him
    const float quickly = 1, soonTurned = .5f;                   // m/s across his lane: up to there a key does less and less, or he'd sway; seconds
    const float means = 1.2f, corner = 22;                       // seconds of steering against an edge after which he wants to be there; metres before a street
    const float turnsOff = .2f, askew = .5f, across = .9f;       // radians: who points farther off the road wants to leave it, and sooner where a street does
    const float swiftly = 2.8f, holds = .4f, middle = 1.75f;     // m/s for who changes lanes, and seconds after which his key says so; metres from his lane's middle to the other one
    const float goesBack = .7f, arrives = .3f;                    // seconds in which he gets back from there, and metres
    const float walks = 2, drives = 5;                           // m/s: slower, all of it is his
    const float allows = 2, fades = 1, catches = .5f;            // seconds without a key from a little before a bend, in which its help then ends, and in which it is back with the next one
    const float late = 1.6f;                                     // m/s²: before bends he brakes himself
    const float straight = .1f;                                  // radians: who runs along a straight again has all of it, too
    const float misses = .5f;                                    // seconds after which he is told
    float rested, place, left = road, against, idle, helps = 1, held;
    bool isSettled;
    /// He has let go on the other lane.
    bool comesBack;

    /// He does nothing in a bend, and would leave the road.
    public bool MissesHands => idle > misses;

    /// He turns off, or has left the road.
    public void Forget()
    {
        (rested, isSettled, comesBack, against, left, idle, helps, held) = (0, false, false, 0, road, 0, 1, 0);
        side.Forget();
    }

    /// What is left of his wish: all of it, but where it takes him off the road. `isHeld` says that he holds a key, even if it has another meaning, or
    /// that he needn't, since only his lane swings out to a gate.
    public float Lead(VehicleController truck, float wish, bool isHeld, float seconds)
    {
        if (!keeping.IsLeading || keeping.Lane is not { } lane || roads[lane.Link].Kind == LinkKind.Yard)
        {
            Forget();
            return wish;
        }

        var forward = truck.Thing.Forward.Plan();
        float speed = truck.Speed, heading = roads[lane.Link].HeadingAt(lane.Along), ahead = near + early * speed, hands = MathF.Min(1, MathF.Abs(wish));
        float off = -keeping.Left, skew = Bearing.Turn(heading, Bearing.Of(forward)), bend = roads.Onward(lane, ahead, out _, out float next) ? Bearing.Turn(heading, next) / ahead : 0;
        float sharpness = Math.Clamp((MathF.Abs(bend) - gentle) / (sharp - gentle), 0, 1);
        bool isOver = off < -middle;
        comesBack = hands == 0 && !side.IsBeside && (isOver || comesBack && (off < -arrives || MathF.Abs(skew * speed) > settled));
        Settle(off, skew * speed, hands > 0 || sharpness > 0 || comesBack, seconds);
        idle = isHeld || sharpness > 0 && IsSwing(lane, ahead, bend) || sharpness == 0 && MathF.Abs(skew) < straight ? 0 : sharpness > 0 ? idle + seconds : idle;
        helps = Math.Clamp(helps + (idle > allows ? -seconds / fades : seconds / catches), 0, 1);

        int way = MathF.Sign(wish != 0 ? wish : MathF.Abs(skew) > turnsOff ? skew : 0);
        bool leaves = against > means || way != 0 && roads.HasTurnOff(lane, truck.Wheels[0].Axle.Z + corner, way > 0 ? TurnWay.Right : TurnWay.Left);
        FindOthers(truck, lane, off, seconds);
        float toRight = leaves && way > 0 ? none : edge, toLeft = leaves && way < 0 ? none : left;
        float soonAt = off + sees * speed * skew, heavy = Math.Clamp(MathF.Max(soonAt - toRight, -toLeft - soonAt) / gives, 0, 1);

        held = wish != 0 && off < edge ? held + seconds : 0; // from the verge he only wants back
        bool changes = held > holds && (wish < 0 ? left > edge : isOver);
        float swift = swiftly / MathF.Max(walks, speed), back = near + returns * speed;
        float there = comesBack ? Math.Clamp(-soonAt / (near + goesBack * speed), -swift, swift) : (place - off) / (near + calms * speed), points = float.Lerp(there, skew, hands);
        points = Math.Clamp(points, (-toLeft - off) / back, (toRight - off) / back);
        float from = leaves ? turnsOff : askew, to = leaves ? askew : across;
        float share = (1 - Math.Clamp((MathF.Abs(skew) - from) / (to - from), 0, 1)) * Math.Clamp((speed - walks) / (drives - walks), 0, 1);
        float takes = float.Lerp(1, part, sharpness * (soonAt * bend < 0 ? 1 - heavy : 1)) * (1 + speed * speed / (Steering.Slips * Steering.Slips));
        float leads = takes * bend + share * (points - skew) / (near + float.Lerp(soon, atEdge, heavy) * speed), turns = truck.Body.AngularVelocity.Y;
        truck.Steering.Follows = helps * (leads + share * (1 - hands) * firmly * (leads - turns / MathF.Max(walks, speed)));
        truck.RollGuard.Pace = keeping.Pace(speed, truck.Steering.Sideways, late);

        if (wish * soonAt <= 0) heavy = 0;
        float goes = MathF.Sign(wish) * speed * (skew + soonTurned * (turns - speed * bend));
        against = wish != 0 && (heavy > .5f || against > means) ? against + seconds : 0;
        if (!leaves) heavy = MathF.Max(heavy, Math.Clamp(goes / (changes ? swiftly : quickly), 0, 1));
        return wish * (1 - share * heavy);
    }

    /// Only his lane turns there, off a narrow bridge or out of a gate: the road looks straight.
    bool IsSwing(LanePlace lane, float metres, float bend)
    {
        float course = roads.CourseAt(lane);
        return roads.GoOn(ref lane, metres) && Bearing.Turn(course, roads.CourseAt(lane)) / metres / bend < .5f;
    }

    /// Where he has put his truck across the lane, once it runs along the road. `goes` is how fast it moves across it.
    void Settle(float off, float goes, bool isHis, float seconds)
    {
        rested = isHis ? 0 : rested + seconds;
        isSettled = !isHis && (isSettled || MathF.Abs(goes) < settled && rested > rests);
        if (!isSettled) place = off;
    }

    /// The other lane is his as long as nobody comes, or is beside him on his own.
    void FindOthers(VehicleController truck, LanePlace lane, float off, float seconds)
    {
        side.Aside(truck, lane, -off, 0, seconds);
        truck.RollGuard.Allow(side.Pace, WaitFor.Gap);
        bool isMet = off < 0 && !side.IsBeside && (side.IsMet || side.Meets(truck, lane));
        left = isMet ? MathF.Max(edge, left - moves * seconds) : MathF.Min(road, left + moves * seconds);
    }
}
