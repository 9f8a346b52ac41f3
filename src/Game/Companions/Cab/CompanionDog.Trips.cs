/*
 * Takes the pet to another spot and back. ChooseTrip picks the spot and sets TripLeg; once the pet
 * stands, HeadOff lays the way and Face turns it, at once or over several frames through TurnOn,
 * before Walk takes over. Arrive turns it again, to lie down or to sit. BeHome ends a trip, or
 * breaks it off, by clearing leg, spot, position and turn.
 */
using Roadmirth.Models.Creatures;
using S = Roadmirth.Game.Companions.CompanionStates;

namespace Roadmirth.Game.Companions;

/// Going to another place in the cab, and back. Places and turns are seen from the place where it rides.
public sealed partial class CompanionDog
{
    const float least = 35, settles = 8, half = 140, shortest = .3f, ahead = .15f; // degrees; seconds; metres

    public float tripChance { get; init; } = .35f;
    public Between secondsBetweenTrips { get; init; } = (90, 240);
    public float turnSpeed { get; init; } = 76;
    /// Half the width and the height that it takes.
    public (float Half, float High) walkRoom { get; init; } = (.08f, .36f);

    readonly List<Vector3> way = [];
    CompanionCatSpot? home { get => field.IfAlive; set; }
    CompanionCatSpot? trip { get => field.IfAlive; set; }
    bool canTrip;
    double tripAllowedAt;

    // ---- Turning on the spot ----

    Phase afterTurn;
    Quaternion turnFrom;
    float turnAngle, turnLength;
    double turnStart;

    void FindPlaces()
    {
        (home, seat) = (Thing.Parent?.Get<CompanionCatSpot>(), Thing.Up<CompanionSeat>());
        // Trips need a home that isn't itself a lying place, a spot to lie on and an animator that
        // has all the trip states.
        canTrip = home is { lieOnly: false } && home.trips.Any(static spot => spot.lieOnly) && S.OfTrips.All(animator.Repertoire.Has);
    }

    void BeHome()
    {
        (TripLeg, trip) = (Leg.Home, null);
        (Thing.Position, Thing.Rotation) = (Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>
    /// ChooseTrip comes last because it changes trip and TripLeg; after a true result the caller
    /// must make the pet stand up.
    /// </summary>
    bool TripStarts() => TripLeg == Leg.Home && canTrip && Clock.Now >= tripAllowedAt && Happens(tripChance) && ChooseTrip();

    bool ChooseTrip()
    {
        int usable = 0;
        // Picks evenly in one pass: the nth usable spot replaces the choice with a chance of 1/n.
        // Of three, the second is kept with 1/2 × 2/3 = 1/3, like the others.
        foreach (var spot in home!.trips)
            if (spot.lieOnly && spot.WayFrom(home.Thing, way, walkRoom.Half, walkRoom.High) && Dice.Index(++usable) == 0) trip = spot;
        if (usable > 0) TripLeg = Leg.Out;
        return usable > 0;
    }

    /// At once, if it can.
    [Command("pets.trip", "Sends the cat in the cab to another place")]
    public bool GoOnTrip()
    {
        // Waiting time and chance are passed over here, but a usable spot is still needed.
        if (!canTrip || TripLeg != Leg.Home || !Sitting && Current != Phase.Lie) return false;
        tripAllowedAt = Clock.Now;
        if (!ChooseTrip()) return false;
        Enter(Current == Phase.Lie ? Phase.RiseFromLie : Phase.StandUp);
        return true;
    }

    void HeadOff()
    {
        // If the spot or the home has gone meanwhile, the trip is broken off and the pet sits at
        // home.
        if (trip == null || home == null) { BeHome(); SitUp(); return; }
        // ChooseTrip leaves in way the spot it tested last, which needn't be the chosen one, so it
        // is filled again.
        trip.WayFrom(home.Thing, way, walkRoom.Half, walkRoom.High);
        (walked, riding) = (0, false);
        // The way runs outwards from home on both legs, so the walk back starts from its far end.
        var to = Along(TripLeg == Leg.Out ? ahead : WayLength - ahead);
        Face(to - Thing.Position, Phase.Walk, least);
    }

    void Arrive()
    {
        bool isOut = TripLeg == Leg.Out;
        if (isOut) TripLeg = Leg.There;
        // Home's own forward is UnitZ here, so it sits down facing the way it rides.
        Face(isOut ? TripWay : Vector3.UnitZ, isOut ? Phase.LieDownStanding : Phase.SitDown, settles);
    }

    /// Where it looks while it lies there.
    Vector3 TripWay => trip is { } spot && home is { } from ? Vector3.Transform(spot.Thing.Forward, Quaternion.Conjugate(from.Thing.WorldRotation)) : Vector3.UnitZ;

    void Settle()
    {
        const float pace = 40; // degrees a second
        var wanted = Turns.Looking(TripWay with { Y = 0 });
        // Closes any gap left between the pet and the spot's direction: 90 degrees would take 2.25
        // s.
        if (Thing.Rotation != wanted) Thing.Rotation = Turns.Towards(Thing.Rotation, wanted, pace * Clock.Delta);
    }

    void Face(Vector3 to, Phase next, float least)
    {
        to.Y = 0;
        var forward = Vector3.Transform(Vector3.UnitZ, Thing.Rotation) with { Y = 0 };
        float angle = to.LengthSquared() > 1e-6f ? Turns.Signed(forward, to, Vector3.UnitY) : 0;
        if (Math.Abs(angle) > half && home is { } from && seat is { } cab)
        {
            // with its nose past the driver, not through the windscreen
            var (glass, midway) = (Vector3.Transform(cab.Thing.Forward, Quaternion.Conjugate(from.Thing.WorldRotation)), Vector3.Transform(forward, Turns.Of(0, angle / 2)));
            // The same direction is reached the other way round: 170 becomes -190 if halfway
            // through it would face the glass.
            if (Vector3.Dot(midway, glass) > 0) angle -= Math.Sign(angle) * 360;
        }
        (afterTurn, walkStart) = (next, Clock.Now);
        if (Math.Abs(angle) < least)
        {
            // A small angle is taken in one go, except before walking, since Walk bends the
            // heading itself.
            if (next != Phase.Walk) Thing.Rotation = Turns.Of(0, angle) * Thing.Rotation;
            Enter(next);
            return;
        }
        bool isAround = Math.Abs(angle) > half;
        // A negative angle turns left. At 76 degrees a second, 152 degrees take 2 s; no turn takes
        // less than .3 s.
        turnState = (isAround, angle < 0) switch { (true, true) => S.TurnAroundLeft, (true, false) => S.TurnAroundRight, (false, true) => S.TurnLeft, _ => S.TurnRight };
        (turnAngle, turnFrom, turnStart, turnLength) = (angle, Thing.Rotation, Clock.Now, Math.Max(shortest, Math.Abs(angle) / turnSpeed));
        Enter(Phase.Turn);
    }

    /// Its paws keep step with the turn.
    void TurnOn()
    {
        float u = Math.Clamp((float)(Clock.Now - turnStart) / turnLength, 0, 1);
        Thing.Rotation = Turns.Of(0, turnAngle * Ease.Smooth(u)) * turnFrom;
        // 6u(1 - u) is 0 at both ends, 1.5 in the middle and 1 on average, so the steps quicken
        // and slow with the turn; the floor of .15 keeps the paws moving at its ends.
        animator.Speed = Math.Max(.15f, Math.Abs(turnAngle) / turnLength * 6 * u * (1 - u) / Quadrupeds.TurningSpeed);
        if (u < 1) return;
        // Walk counts its slow start from here, not from before the turn.
        walkStart = Clock.Now;
        Enter(afterTurn);
    }
}
