using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His eyes: he stops before what is in his way, and goes round it when it stays.
public sealed partial class PedestrianController
{
    const float eyes = .9f, widest = 1.3f, patience = 4; // m, m, s

    float nextAvoidCheckTime, waits, sidestepped;
    int side;
    bool isAvoiding;

    public uint obstacleMask { get; init; } = Layers.Player.Mask | Layers.Trailer.Mask | Layers.Npc.Mask;
    public float avoidCheckInterval { get; init; } = .25f;
    public float avoidDistance { get; init; } = 1.5f;
    public float avoidRadius { get; init; } = .3f;
    /// So long he waits before he goes round.
    public float avoidStopTime { get; init; } = 1;
    public float avoidSidestepStrength { get; init; } = .5f;

    /// Nobody walks through the one before him, and who is too close falls back.
    float Pace => Ahead is { } other && follows < patience ? Math.Min(walkSpeed, other.goes * Math.Clamp(Vector3.Distance(other.Place, Place) - .3f, .4f, 1)) : walkSpeed;
    /// Metres a second now, and the seconds for which he has stood behind somebody.
    float goes, follows;

    /// Whom he follows closely on the same way.
    internal PedestrianController? Ahead { get => field.IfAlive; set; }

    Vector3 Way => Turns.Unit((targetWithOffset - Place) with { Y = 0 });

    internal bool IsClosely(PedestrianController other, float distance)
    {
        const float beside = .45f;
        if (other == this || !other.active || Vector3.DistanceSquared(other.Place, Place) > distance * distance) return false;
        Vector3 way = Way, between = other.Place - Place;
        return Vector3.Dot(other.Way, way) > .3f && Vector3.Dot(between, way) > 0 && Math.Abs(Vector3.Dot(between, Vector3.Cross(Vector3.UnitY, way))) < beside;
    }

    /// One more step to the right for somebody who comes towards him on his own side: after turning round, people do.
    internal void GiveWay(PedestrianController other, float seconds)
    {
        const float sees = 1.8f, room = .42f;
        if (other != this && Vector3.DistanceSquared(other.Place, Place) < sees * sees && Vector3.Dot(other.Way, Way) < 0) StepAside(other.Place, sees, room, 1, seconds);
    }

    /// Others stand at the back of a pavement: there is room towards the street.
    int Street => (route?.street ?? 0) * (pingPongReverse ? -1 : 1);

    /// Past somebody who stands on the pavement. Without a street, on the side where he is already.
    internal void GoRound(Vector3 place, float seconds)
    {
        const float sees = 3, room = .68f;
        StepAside(place, sees, room, Street != 0 ? Street : Vector3.Dot(Place - place, Vector3.Cross(Vector3.UnitY, Way)) < 0 ? -1 : 1, seconds);
    }

    void StepAside(Vector3 from, float sees, float room, int to, float seconds)
    {
        const float steps = .8f; // m/s
        Vector3 between = from - Place, way = Way, right = Vector3.Cross(Vector3.UnitY, way);
        if (idleTimeRemaining <= 0 && Vector3.Dot(between, way) is var ahead && ahead > 0 && ahead < sees && Math.Abs(Vector3.Dot(between, right)) < room) Place += right * (to * steps * seconds);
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

    bool Meets(Vector3 way, float reach) => Thing.Parent is { } region && way != Vector3.Zero
        && Game.Physics.Sweep(avoidRadius, region.ToWorld(Place) + new Vector3(0, eyes, 0), Vector3.Transform(way, region.WorldRotation), reach, out _, obstacleMask);
}
