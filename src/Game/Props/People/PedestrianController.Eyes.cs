using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His eyes: he stops before what is in his way, and goes round it when it stays.
public sealed partial class PedestrianController
{
    const float eyes = .9f, widest = 1.3f, wall = .45f, patience = 4, returns = 3; // m, m, m, s, m
    /// So far from the line he goes aside for the player.
    const float wideKerb = 1.5f, wideVerge = 1.1f, wideWall = .55f;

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

    /// Who is beside him: where they are is looked up with each step, for they walk on.
    readonly Group<PedestrianController> close = new();
    Vector3? player;
    /// On which side of the player he passes: 1 towards the street, -1 away from it, 0 while he doesn't meet him.
    int passes;
    /// Where he wants to go, of length 1.
    Vector3 way;
    /// Metres a second that those before him leave him.
    float free;
    int aside;
    /// Somebody else wants to pass here.
    bool isBusy;
    /// Seconds for which somebody has stood in his way.
    float stuck;

    /// Others stand at the back of a pavement: there is room towards the street. 1: to his right, 0: there is none.
    int Street => (route?.street ?? 0) * (pingPongReverse ? -1 : 1);
    /// Who has no street steps to his right.
    int Kerb => Street == 0 ? 1 : Street;

    /// Beside his line he gets back to it by and by. The player stands or does as he likes: others make room.
    internal void LookAround(Vector3? him)
    {
        close.Clear();
        (free, aside, player, isBusy) = (walkSpeed, 0, him, false);
        var (beside, soon) = RoomBeside(him);
        var left = targetWithOffset - Place;
        way = Turns.Unit(left + Right(leg) * beside + leg * (soon - Vector3.Dot(left, leg)));
    }

    /// So far to the right of his line he passes the player at arm's length, and within so many metres he has to be there. He keeps
    /// to his right unless there is more room on the left, and close by he doesn't change his mind.
    (float Beside, float Soon) RoomBeside(Vector3? him)
    {
        const float sees = 10, near = 5, past = -.6f, apart = 1.2f, enough = .9f, soonest = .6f, slower = .4f; // metres; he walks more slowly than the player
        if (him is not { } place || (place - Place) with { Y = 0 } is var between && between.Length() > sees || Vector3.Dot(between, leg) is var ahead && ahead < past)
        {
            passes = 0;
            return (0, returns);
        }
        float at = FromRoute(place), line = laneOffset * Kerb;
        isBusy = Math.Abs(at - line) < apart;
        float street = Math.Min(Math.Max(line, at + apart), Street == 0 ? wideVerge : wideKerb), back = Math.Max(Math.Min(line, at - apart), Street == 0 ? -wideVerge : -wideWall);
        var (right, left) = Kerb > 0 ? (street - at, at - back) : (at - back, street - at);
        if (passes == 0 || ahead > near) passes = right >= Math.Min(enough, left) ? Kerb : -Kerb;
        return (((passes > 0 ? street : back) - line) * Kerb, Math.Max((ahead - enough) * slower, soonest));
    }

    internal void Meet(PedestrianController other)
    {
        const float sees = 4.5f;
        if (other == this || !other.active) return;
        isBusy |= Vector3.DistanceSquared(other.Place, Place) < sees * sees;
        if (Meet(other.Place, other.wish, .5f, sees)) close.Add(other);
    }

    /// He keeps behind who goes the same way, and passes who comes or stands with so much room, once he sees him. Gives whether that one is beside him.
    bool Meet(Vector3 place, Vector3 speed, float room, float sees)
    {
        const float beside = 1.8f, follows = 1.7f, moves = .3f; // metres; m/s
        var between = (place - Place) with { Y = 0 };
        float far = between.LengthSquared();
        if (far > sees * sees) return false;
        bool isClose = far < beside * beside;
        float ahead = Vector3.Dot(between, way), comes = Vector3.Dot(speed, way);
        if (ahead <= 0 || Math.Abs(Vector3.Dot(between, Vector3.Cross(Vector3.UnitY, way))) >= room) return isClose;
        if (comes > moves) { if (ahead < follows) free = Math.Min(free, comes * Math.Clamp(ahead - .3f, .4f, 1)); }
        else if (comes > -moves) aside = FromLine(place) < (Street == 0 ? 0 : room - wall) ? Kerb : -Kerb;
        else if (Street >= 0) aside = 1; // of two who meet, the one at the kerb makes room
        return isClose;
    }

    /// A little aside when somebody is ahead, else as straight on as there is room. Who is held up for long turns back.
    void Choose(float seconds)
    {
        const float leans = .28f, sharp = .8f, aback = 2.3f, slowest = .4f; // radians; m/s
        var right = Vector3.Cross(Vector3.UnitY, way) * (aside != 0 ? aside : passes < 0 ? -Kerb : Kerb);
        float speed = Math.Min(free, walkSpeed);
        wish = default;
        foreach (float turn in (ReadOnlySpan<float>)[aside == 0 ? 0 : leans, 0, sharp, -sharp, 2 * sharp, -2 * sharp, aback, -aback])
        {
            var (sin, cos) = MathF.SinCos(turn);
            var there = way * cos + right * sin;
            if (!IsFree(there, there * speed) || turn != 0 && !IsPavement(right * (sin * speed)) || passes > 0 && Meets(there, .15f, Layers.Ground)) continue; // lamps stand at the kerb
            wish = there * Math.Max(slowest, speed * (.6f + .4f * cos)); // slower the sharper he turns
            break;
        }
        stuck = Vector3.Dot(wish, way) > stands ? 0 : stuck + seconds;
        if (stuck < patience) return;
        stuck = 0;
        TurnBack();
    }

    /// Whose arms swing needs room for them. Ahead he leaves room for a step that isn't over yet.
    bool IsFree(Vector3 way, Vector3 speed)
    {
        const float manners = .9f, arms = .6f, longer = .5f, soon = .1f;
        foreach (var other in close) if (IsBlocked(other.Place, arms)) return false;
        return player is not { } him || !IsBlocked(him, manners);

        bool IsBlocked(Vector3 other, float room) => Far(Place + speed * soon - other) is var then && then < room * room && then < Far(Place - other);
        float Far(Vector3 between) => Vector3.Dot(between, way) is var ahead ? between.LengthSquared() - ahead * ahead * (1 - longer * longer) : 0;
    }

    /// However he got there: nobody sets his foot where somebody stands, also beside his way because of a truck.
    bool Bumps(Vector3 ahead)
    {
        const float girth = .38f, step = .03f;
        foreach (var other in close) if (IsHit(other.Thing.Position)) return true;
        return player is { } him && IsHit(him);

        bool IsHit(Vector3 other) => Vector3.DistanceSquared(Thing.Position + ahead * step, other) is var then && then < girth * girth && then < Vector3.DistanceSquared(Thing.Position, other);
    }

    /// How much nearer to the street than his line a place is.
    float FromLine(Vector3 place) =>
        route is { waypoints: var points } ? Vector3.Dot(place - points[waypointIndex], Right(leg)) * Kerb : 0;

    /// The same for somebody who may be round a bend.
    float FromRoute(Vector3 place)
    {
        var (nearest, beside) = (float.MaxValue, 0f);
        var points = route?.waypoints ?? [];
        for (int i = 1; i < points.Length; i++)
        {
            var (along, from) = (points[i] - points[i - 1], place - points[i - 1]);
            float far = (from - along * Math.Clamp(Vector3.Dot(from, along) / along.LengthSquared(), 0, 1)).LengthSquared();
            if (far < nearest) (nearest, beside) = (far, Vector3.Dot(from, Right(along)));
        }
        return beside * (pingPongReverse ? -Kerb : Kerb);
    }

    /// How far beside the pavement a place lies.
    float OffPavement(Vector3 place)
    {
        const float kerb = .95f, verge = .55f; // metres from the line
        float at = FromLine(place);
        return Math.Max(0, Street == 0 ? Math.Abs(at) - (passes == 0 ? verge : wideVerge) : Math.Max(-wall - at, at - (passes == 0 ? kerb : wideKerb)));
    }

    bool IsPavement(Vector3 speed)
    {
        const float soon = .45f; // seconds
        if (OffPavement(Place + speed * soon) is > 0 and var then && then >= OffPavement(Place)) return false;
        return simulationMode != PedestrianSimulationMode.Near || !Meets(Turns.Unit(speed), .15f, Layers.Ground); // somebody has parked there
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
