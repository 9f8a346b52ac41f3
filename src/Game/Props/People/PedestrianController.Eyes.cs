using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His eyes: he stops before what is in his way, and goes round it when it stays.
public sealed partial class PedestrianController
{
    const float eyes = .9f, widest = 1.3f, patience = 4; // m, m, s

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

    /// Of all steps he could take, the one that leads on best and into nobody. Who is held up for long turns back.
    void Choose(float seconds)
    {
        wish = way * walkSpeed;
        if (IsBusy) wish = Best(wish);
        stuck = Vector3.Dot(wish, way) > stands ? 0 : stuck + seconds;
        if (stuck < patience) return;
        stuck = 0;
        TurnBack();
    }

    Vector3 Best(Vector3 straight)
    {
        ReadOnlySpan<float> turns = [0, .12f, -.12f, .3f, -.3f, .55f, -.55f, .9f, -.9f, 1.5f, -1.5f, 2.3f, -2.3f], paces = [1, .5f];
        const int tries = 4;
        const float lazy = .12f, rather = .04f;
        var right = Vector3.Cross(Vector3.UnitY, way);
        Span<(float Cost, Vector3 Speed)> all = stackalloc (float, Vector3)[turns.Length * paces.Length + 1];
        int count = 0;
        foreach (float turn in turns)
            foreach (float share in paces)
            {
                var (sin, cos) = MathF.SinCos(turn);
                Add((way * cos + right * sin) * (walkSpeed * share), all, turn < 0 ? rather : 0);
            }
        Add(default, all, 0);
        for (int i = 0; i < tries; i++)
        {
            int best = 0;
            for (int k = 1; k < count; k++) if (all[k].Cost < all[best].Cost) best = k;
            var speed = all[best].Speed;
            if (simulationMode != PedestrianSimulationMode.Near || speed == default || !Meets(Turns.Unit(speed), .15f, Layers.Ground)) return speed; // lamps stand at the kerb, and somebody may have parked there
            all[best].Cost = float.MaxValue;
        }
        return default;

        void Add(Vector3 speed, Span<(float, Vector3)> all, float more) =>
            all[count++] = (more + Vector3.Distance(speed, straight) + lazy * Vector3.Distance(speed, Speed) + Crowds(speed) + Vector3.Distance(OnPavement(Place + speed * .5f), Place + speed * .5f) * 8, speed);
    }

    /// How much he would get in the way of others: the nearer and the sooner, the more. For the player he makes room in good time.
    float Crowds(Vector3 speed)
    {
        const float arms = .68f, manners = 1.3f, sees = 2.5f, foresees = 4; // metres, seconds
        float sum = 0;
        foreach (var other in close) sum += Touches(other.Place, other.Speed, arms, sees, 3);
        return player is { } him ? sum + Touches(him.Place, him.Speed, manners, foresees, .9f) : sum;

        float Touches(Vector3 place, Vector3 goes, float room, float longest, float haste)
        {
            const float soonest = .4f, much = 10, body = .7f; // seconds; a share of the room
            Vector3 between = (place - Place) with { Y = 0 }, nears = (goes - speed) with { Y = 0 };
            float when = Math.Clamp(-Vector3.Dot(between, nears) / Math.Max(.01f, nears.LengthSquared()), soonest, longest), lacks = 1 - ((OnPavement(Place + speed * when) - place - goes * when) with { Y = 0 }).Length() / room;
            return lacks <= 0 ? 0 : much * (lacks + (lacks > 1 - body ? .3f : 0)) / (1 + haste * when);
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
