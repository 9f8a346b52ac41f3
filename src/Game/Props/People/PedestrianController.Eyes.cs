using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His eyes: he stops before what is in his way, and goes round it when it stays.
public sealed partial class PedestrianController
{
    const float eyes = .9f, widest = 1.3f, patience = 4; // m, m, s

    /// Radians to the right of his way.
    static readonly float[] turns = [0, .12f, -.12f, .3f, -.3f, .55f, -.55f, .9f, -.9f, 1.5f, -1.5f, 2.3f, -2.3f];
    static readonly int choices = 1 + turns.Length * 2;

    /// What he may do next: to stand, or to turn and go at his speed or half of it.
    static (float Turn, float Pace) Choice(int number) => number == 0 ? default : (turns[(number - 1) / 2], number % 2 == 1 ? 1 : .5f);

    float nextAvoidCheckTime, waits, sidestepped;
    int side;
    bool isAvoiding;

    public uint obstacleMask { get; init; } = Layers.Player.Mask | Layers.Trailer.Mask;
    public float avoidCheckInterval { get; init; } = .25f;
    public float avoidDistance { get; init; } = 1.5f;
    public float avoidRadius { get; init; } = .3f;
    /// So long he waits before he goes round.
    public float avoidStopTime { get; init; } = 1;
    public float avoidSidestepStrength { get; init; } = .5f;

    /// Who is near him: where they are is looked up with each step, for they walk on.
    readonly Group<PedestrianController> close = new();
    /// The player, while he is near, and metres a second at which he goes.
    (Vector3 Place, Vector3 Speed)? player;
    /// Where he wants to go, of length 1.
    Vector3 way;
    /// Seconds for which somebody has stood in his way.
    float stuck;

    /// Others stand at the back of a pavement: there is room towards the street. 1: to his right, 0: there is none.
    int Street => (route?.street ?? 0) * (pingPongReverse ? -1 : 1);
    /// Who has no street steps to his right.
    int Kerb => Street == 0 ? 1 : Street;
    /// Somebody else wants to pass here.
    bool IsBusy => close.Count > 0 || player != null;
    Vector3 Speed => isWalking ? new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading)) * pace : default;

    /// Beside his line he gets back to it by and by.
    internal void LookAround((Vector3 Place, Vector3 Speed)? him)
    {
        const float sees = 10, returns = 3; // metres
        close.Clear();
        player = him is { } one && Vector3.DistanceSquared(one.Place, Place) < sees * sees ? him : null;
        var left = targetWithOffset - Place;
        way = Turns.Unit(left + leg * (returns - Vector3.Dot(left, leg)));
    }

    internal void Meet(PedestrianController other)
    {
        const float sees = 5;
        if (other != this && other.active && Vector3.DistanceSquared(other.Place, Place) < sees * sees) close.Add(other);
    }

    /// Who is held up for long turns back.
    void Choose(float seconds)
    {
        wish = IsBusy ? BestStep() : way * walkSpeed;
        stuck = Vector3.Dot(wish, way) > stands ? 0 : stuck + seconds;
        if (stuck < patience) return;
        stuck = 0;
        TurnBack();
    }

    /// Of all steps he could take, the one that leads on best and into nobody.
    Vector3 BestStep()
    {
        const int tries = 4;
        const float left = .04f; // of two alike he takes the one to his right
        Span<float> costs = stackalloc float[choices];
        for (int i = 0; i < costs.Length; i++) costs[i] = Cost(Step(i)) + (Choice(i).Turn < 0 ? left : 0);
        for (int i = 0; i < tries; i++)
        {
            int best = 0;
            for (int k = 1; k < costs.Length; k++) if (costs[k] < costs[best]) best = k;
            if (simulationMode != PedestrianSimulationMode.Near || Choice(best).Turn == 0 || !Meets(Turns.Unit(Step(best)), .15f, Layers.Ground)) return Step(best);
            costs[best] = float.MaxValue; // lamps stand at the kerb, and somebody may have parked there
        }
        return default;
    }

    Vector3 Step(int number)
    {
        var (turn, pace) = Choice(number);
        var (sin, cos) = MathF.SinCos(turn);
        return (way * cos + Vector3.Cross(Vector3.UnitY, way) * sin) * (walkSpeed * pace);
    }

    /// He likes to go straight on, then to go on as he does, and hardly ever leaves the pavement.
    float Cost(Vector3 speed)
    {
        const float lazy = .12f, strict = 8, soon = .5f;
        var then = Place + speed * soon;
        return Vector3.Distance(speed, way * walkSpeed) + lazy * Vector3.Distance(speed, Speed) + strict * Vector3.Distance(OnPavement(then), then) + Crowding(speed);
    }

    /// How much he would get in the way of others: the nearer and the sooner, the more. For the player he makes room in good time.
    float Crowding(Vector3 speed)
    {
        const float arms = .68f, manners = 1.3f, sees = 2.5f, foresees = 4; // metres, seconds
        float sum = 0;
        foreach (var other in close) sum += Meeting(other.Place, other.Speed, arms, sees, 3);
        return player is { } him ? sum + Meeting(him.Place, him.Speed, manners, foresees, .9f) : sum;

        float Meeting(Vector3 place, Vector3 goes, float room, float longest, float haste)
        {
            const float soonest = .4f, much = 10, touching = .3f; // seconds; a cost; a share of the room
            var nears = (goes - speed) with { Y = 0 };
            float when = Math.Clamp(Vector3.Dot(Place - place, nears) / Math.Max(.01f, nears.LengthSquared()), soonest, longest);
            float lacks = 1 - ((OnPavement(Place + speed * when) - place - goes * when) with { Y = 0 }).Length() / room;
            return lacks <= 0 ? 0 : much * (lacks > touching ? lacks + touching : lacks) / (1 + haste * when);
        }
    }

    /// However he got there: nobody sets his foot where somebody stands, also beside his way because of a truck.
    bool Bumps(Vector3 ahead)
    {
        const float girth = .42f, step = .03f;
        foreach (var other in close) if (IsHit(other.Thing.Position)) return true;
        return player is { } him && IsHit(him.Place);

        bool IsHit(Vector3 other) => Vector3.DistanceSquared(Thing.Position + ahead * step, other) is var then && then < girth * girth && then < Vector3.DistanceSquared(Thing.Position, other);
    }

    /// A place, or what is nearest to it on the pavement. For the player he goes to its edge.
    Vector3 OnPavement(Vector3 place)
    {
        const float kerb = .95f, wideKerb = 1.5f, verge = .55f, wideVerge = 1.1f, wall = .45f, wideWall = .7f; // metres from the line
        if (route is not { waypoints: var points }) return place;
        var street = Right(leg) * Kerb;
        float at = Vector3.Dot(place - points[waypointIndex], street);
        var (back, front) = Street == 0 ? player == null ? (verge, verge) : (wideVerge, wideVerge) : player == null ? (wall, kerb) : (wideWall, wideKerb);
        return place + street * (Math.Clamp(at, -back, front) - at);
    }

    void LookAhead(float deltaTime)
    {
        if (isAvoiding) waits += deltaTime;
        if (Clock.Now >= nextAvoidCheckTime)
        {
            nextAvoidCheckTime = (float)Clock.Now + avoidCheckInterval;
            isAvoiding = Meets(way, avoidDistance);
            if (!isAvoiding) (waits, sidestepped) = (0, 0);
            else if (waits < avoidStopTime) side = Street != 0 ? Street : Game.Random.Index(2) * 2 - 1;
        }
        if (!isAvoiding || waits < avoidStopTime || way == Vector3.Zero) return;
        var aside = Vector3.Cross(Vector3.UnitY, way) * side;
        if (sidestepped >= widest || Meets(aside, avoidRadius * 2)) { TurnBack(); (isAvoiding, waits, sidestepped) = (false, 0, 0); return; }
        (wish, sidestepped) = (aside * avoidSidestepStrength, sidestepped + avoidSidestepStrength * deltaTime);
    }

    bool Meets(Vector3 way, float reach) => Meets(way, reach, obstacleMask);
    bool Meets(Vector3 way, float reach, uint mask) => Thing.Parent is { } region && way != Vector3.Zero
        && Game.Physics.Sweep(avoidRadius, region.ToWorld(Place) + new Vector3(0, eyes, 0), Vector3.Transform(way, region.WorldRotation), reach, out _, mask);
}
