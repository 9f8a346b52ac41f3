using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His eyes: he stops before what is in his way, and goes round it when it stays.
public sealed partial class PedestrianController
{
    const float eyes = .9f, widest = 1.3f, wall = .35f, patience = 4; // m, m, m, s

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

    readonly List<Vector3> close = [];
    /// Metres a second: his own, and what those before him leave him.
    float goes, free;
    int aside;
    /// Seconds for which somebody has stood in his way.
    float stuck;

    Vector3 Way => Turns.Unit((targetWithOffset - Place) with { Y = 0 });
    /// Others stand at the back of a pavement: there is room towards the street. 1: to his right, 0: there is none.
    int Street => (route?.street ?? 0) * (pingPongReverse ? -1 : 1);
    /// Who has no street steps to his right.
    int Kerb => Street == 0 ? 1 : Street;

    internal void LookAround()
    {
        close.Clear();
        (free, aside) = (walkSpeed, 0);
    }

    internal void Meet(PedestrianController other)
    {
        if (other != this && other.active) Meet(other.Place, other.Way * other.goes, .5f, 4.5f);
    }

    /// The player, who stands or does as he likes.
    internal void Meet(Vector3 place) => Meet(place, default, .68f, 7);

    /// He keeps behind who goes the same way, and passes who comes or stands with so much room, once he sees him.
    void Meet(Vector3 place, Vector3 speed, float room, float sees)
    {
        const float beside = 1.2f, follows = 1.7f, moves = .3f; // metres; m/s
        var between = (place - Place) with { Y = 0 };
        float far = between.LengthSquared();
        if (far > sees * sees) return;
        if (far < beside * beside) close.Add(place);
        var way = Way;
        float ahead = Vector3.Dot(between, way), comes = Vector3.Dot(speed, way);
        if (ahead <= 0 || Math.Abs(Vector3.Dot(between, Vector3.Cross(Vector3.UnitY, way))) >= room) return;
        if (comes > moves) { if (ahead < follows) free = Math.Min(free, comes * Math.Clamp(ahead - .3f, .4f, 1)); }
        else if (comes > -moves) aside = Street == 0 || FromLine(place) - room < -wall ? Kerb : -Kerb;
        else if (Street >= 0) aside = 1; // of two who meet, the one at the kerb makes room
    }

    /// One step ahead and aside, as far as nobody is there. Who is held up for long turns back.
    void Step(Vector3 way, float most, float seconds)
    {
        const float steps = .4f; // m/s
        goes = Math.Min(free, walkSpeed);
        Vector3 on = way * Math.Min(most, goes * seconds), to = aside == 0 ? default : WithinPavement(Vector3.Cross(Vector3.UnitY, way) * (aside * steps * seconds));
        if (IsFree(way, on + to)) Place += on + to;
        else if (to != default && IsFree(way, to)) (Place, goes) = (Place + to, 0);
        else if (IsFree(way, on)) Place += on;
        else goes = 0;
        stuck = goes > 0 ? 0 : stuck + seconds;
        if (stuck < patience) return;
        stuck = 0;
        TurnBack();
    }

    /// Shoulders may pass closely. Ahead he leaves room for a step that isn't over yet.
    bool IsFree(Vector3 way, Vector3 step)
    {
        const float girth = .44f, longer = .5f;
        foreach (var other in close) if (Far(Place + step - other) is var then && then < girth * girth && then < Far(Place - other)) return false;
        return true;

        float Far(Vector3 between) => Vector3.Dot(between, way) is var ahead ? between.LengthSquared() - ahead * ahead * (1 - longer * longer) : 0;
    }

    /// How much nearer to the street than his line a place is.
    float FromLine(Vector3 place) =>
        route is { waypoints: var points } ? Vector3.Dot(place - points[waypointIndex], Right(points[waypointIndex], points[GetNextWaypointIndex()])) * Kerb : 0;

    Vector3 WithinPavement(Vector3 step)
    {
        const float kerb = 1.25f, verge = .55f; // metres from the line
        float then = FromLine(Place + step);
        if (Street != 0 ? then is < -wall or > kerb : Math.Abs(then) > verge) return default;
        return simulationMode == PedestrianSimulationMode.Near && Meets(Turns.Unit(step), .15f, Layers.Ground) ? default : step; // somebody has parked there
    }

    void LookAhead(Vector3 way, float deltaTime)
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
        float step = avoidSidestepStrength * deltaTime;
        (Place, sidestepped) = (Place + aside * step, sidestepped + step);
    }

    bool Meets(Vector3 way, float reach) => Meets(way, reach, obstacleMask);
    bool Meets(Vector3 way, float reach, uint mask) => Thing.Parent is { } region && way != Vector3.Zero
        && Game.Physics.Sweep(avoidRadius, region.ToWorld(Place) + new Vector3(0, eyes, 0), Vector3.Transform(way, region.WorldRotation), reach, out _, mask);
}
