using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Backwards a touch of a key too much folds the rig. Who backs up with his hands off the wheel, roughly on the way, is led under the
/// trailer that waits there or, loaded, into his bay, and halts in it.
public sealed class BackKeeping(RoadNetwork roads)
{
    const float beside = 3, across = .45f;       // metres, radians: so far beside the way he is led
    const float besideEach = .1f, acrossEach = .015f, mostLeft = 25; // more for each metre that is left
    const float far = 16, askew = 1.2f;          // the same with a trailer
    const float looksAhead = 3;                  // metres, without a trailer
    internal const float Gently = 1.5f;          // with one, for each metre beside his way: else it swings across it, and misses the bay
    const float mostFolded = .65f, turns = 1.6f; // radians; how hard he works against a wrong fold
    const float straight = 25;                   // metres before a trailer's nose
    const float tail = 6.2f;                     // metres behind a bay's middle, however long the trailer is
    const float brakes = 1.1f, couples = .8f;    // m/s², m/s
    const float parks = 1.5f, late = .3f;        // m/s² with a load, and seconds until it does
    const float there = .8f, enough = 1.6f;      // metres before its place a load can't be moved aside any more; how far it may be off for who stands, or backs up already
    const float patience = 4, rolls = 1;         // seconds, m/s
    static readonly float[] foldings = [7, 5, 10, 14]; // the same with one, the usual first
    readonly BackWay way = new();
    (TrailerSpot? Spot, bool IsLoaded, Vector2[] Way) known = (null, false, []);
    bool isUnder, isCrooked;
    internal const float Calmly = 3.5f;          // m/s: where he gets in only so, and for who steers himself
    static readonly float[] paces = [Pedals.Backs, Calmly];
    (Vector2 Bay, Vector3 Truck, Vector3 Trailer, float Ahead, float Pace, float Off) rehearsed = (default, default, default, foldings[0], paces[0], float.MaxValue);

    public bool IsLeading { get; private set; }

    /// Metres a second that end at the trailer, or where the load belongs.
    public float Pace { get; private set; }

    /// He has backed under a trailer until it hung on his truck, and still presses the pedal: it waits for him to drive on.
    public bool HasTrailer { get; private set; }

    /// Forwards he is done with it, however quickly he changes pedals. His patience only begins anew once he has got on.
    public void Forget(VehicleController truck) => (IsLeading, isUnder, HasTrailer, IsEarly, held) = (false, false, false, false, truck.Speed > rolls ? 0 : held);

    /// In its yard, the trailer that he is here for, or his bay, isn't far enough behind him yet, or his load would stand crooked in it. Who means it needs
    /// some patience.
    public bool IsEarly { get; private set; }
    float held;

    /// `shift` leads from the world into the plan; `isShut` says that a fence right behind him leaves him no other way than on.
    public bool Holds(VehicleController truck, Vector3 shift, Vector2? goal, float seconds, bool isAdrift, bool isShut)
    {
        const float past = 26; // metres
        IsEarly = (held < patience || isShut) && (truck.Speed < rolls || isAdrift) && (isCrooked || truck.Hitch is { } hitch && goal is { } spot && (truck.Thing.ToWorld(hitch.At) + shift).Plan() is var saddle
            && roads.YardAt(saddle)?.Contains(spot) == true && WayTo(spot, hitch.IsAttached).Length > 0 && Vector2.Dot(spot - saddle, truck.Thing.Forward.Plan()) > -past);
        if (IsEarly) held += seconds;
        return IsEarly;
    }

    /// How far the front wheels have to point to the right, in radians, once it leads. `shift` leads from the world into the plan.
    public float Steer(VehicleController truck, Vector3 shift, Vector2? goal, bool steers)
    {
        bool wasLeading = IsLeading;
        (IsLeading, isCrooked, Pace, Tail) = (false, false, float.MaxValue, 0);
        if (truck.Hitch is not { } hitch) return 0;
        isUnder = truck.Input.Throttle > 0 && (isUnder || !hitch.IsAttached);
        HasTrailer = isUnder && hitch.IsAttached;
        if (HasTrailer) Pace = 0; // he doesn't want to push it
        if (steers) return 0;
        return hitch is { Trailer: { } pin, Joint: { } joint } ? IntoBay(truck, pin, joint, shift, goal, wasLeading) : hitch.Nearest is { } next ? Under(truck, hitch, next, shift) : 0;
    }

    /// From where he is it would lead him backwards.
    public bool WouldLead(VehicleController truck, Vector3 shift, Vector2? goal)
    {
        Steer(truck, shift, goal, steers: false);
        return IsLeading;
    }

    /// Where the tail of his load has to go on its way in: 1 to the right, −1 to the left.
    public int Tail { get; private set; }

    /// His key says so, too.
    public bool Agrees(VehicleController truck, Vector3 shift, Vector2? goal, float wish)
    {
        if (truck.Hitch is not { IsAttached: true }) return false;
        Steer(truck, shift, goal, steers: false);
        return IsLeading && Tail * wish > 0;
    }

    /// His load would stand well, and not just well enough.
    public bool IsNeat => rehearsed.Off <= 1;

    /// Loaded, he is led into his bay, and isn't nearly in it.
    public bool LeadsIn(VehicleController truck)
    {
        const float nearly = 2; // m/s
        return IsLeading && Pace > nearly && truck.Hitch is { IsAttached: true };
    }

    /// The same, if he let go of the wheel; or under the trailer that he is here for, and isn't under it yet.
    public bool CanLeadIn(VehicleController truck, Vector3 shift, Vector2? goal)
    {
        const float same = 3, left = 1; // metres
        if (truck.Hitch is not { } hitch) return false;
        if (!hitch.IsAttached) return truck.Brakes.Handbrake < .5f && goal is { } trailer && hitch.Nearest is { Way.Z: < -left } pin && FindUnder(truck, hitch, pin, shift) is var (at, _, _) && Vector2.Distance(at, trailer) < same;
        Steer(truck, shift, goal, steers: false);
        return LeadsIn(truck);
    }

    float Under(VehicleController truck, Hitch hitch, (Vector3 Way, float Yaw) pin, Vector3 shift)
    {
        if (FindUnder(truck, hitch, pin, shift) is not var (at, saddle, heading)) return 0;
        Pace = Braking.Pace(couples, brakes, Vector2.Distance(at, saddle));
        return MathF.Atan(way.Bend(saddle, heading, looksAhead) * truck.Wheels.Wheelbase);
    }

    /// Where the kingpin and the fifth wheel are on the plan, and where the truck looks, if it is on the way there.
    (Vector2 At, Vector2 Saddle, float Heading)? FindUnder(VehicleController truck, Hitch hitch, (Vector3 Way, float Yaw) pin, Vector3 shift)
    {
        var saddle = (truck.Thing.ToWorld(hitch.At) + shift).Plan();
        float heading = Bearing.Of(truck.Thing.Forward.Plan()), its = heading + pin.Yaw * MathF.PI / 180;
        var at = saddle + Bearing.Right(heading) * pin.Way.X + Bearing.Forward(heading) * pin.Way.Z;
        return Fits(WayTo(at, isLoaded: false), at, its, saddle, heading) || Fits([at + Bearing.Forward(its) * straight], at, its, saddle, heading) ? (at, saddle, heading) : null;
    }

    float IntoBay(VehicleController truck, Kingpin pin, HitchJoint joint, Vector3 shift, Vector2? goal, bool wasLeading)
    {
        if (goal is not { } bay || OnWay(pin, shift, bay) is not var (wheels, heading, left, _)) return 0; // nearer, a rehearsal knows
        var (length, its) = (WideTurn.Length(pin), (float)known.Spot!.Heading * MathF.PI / 180);
        if (left > there || !wasLeading) Rehearse(truck, pin, bay, its, shift);
        isCrooked = wasLeading && rehearsed.Off > enough;
        IsLeading = wasLeading || rehearsed.Off <= (truck.Input.IsReversing || truck.Speed < rolls ? enough : 1);
        Pace = isCrooked && held < patience ? 0 : Braking.Pace(0, parks, left - late * truck.Speed);
        if (IsLeading) truck.Limiter?.Allowed = rehearsed.Pace;
        const float little = .1f; // radians
        float wanted = MathF.Atan(way.Bend(wheels, heading, rehearsed.Ahead, Gently) * length);
        Tail = MathF.Abs(wanted) > little ? MathF.Sign(wanted) : 0;
        return Fold(truck, joint, length, wanted);
    }

    /// From a place where he isn't yet, his load would stand well.
    internal bool Fits(VehicleController truck, Kingpin pin, Vector2 bay, Vector3 shift, RigPose from)
    {
        if (WayTo(bay, isLoaded: true) is not { Length: > 0 } line) return false;
        float its = (float)known.Spot!.Heading * MathF.PI / 180;
        way.Take(line, line[^1], its);
        var trial = new BackRehearsal(truck, pin, pin.Vehicle.Bounds.Min.Z + tail, shift) { From = from };
        return Array.Exists(foldings, metres => trial.Off(way, bay, its, metres, paces[0]) <= 1);
    }

    /// Takes the way into a bay, and says where a trailer's wheels are and where it looks, if it is on it, and how many metres are left, and to the bay's side.
    (Vector2 Wheels, float Heading, float Left, float Aside)? OnWay(Kingpin pin, Vector3 shift, Vector2 bay)
    {
        if (WayTo(bay, isLoaded: true) is not { Length: > 0 } line) return null;
        var trailer = pin.Vehicle;
        float its = (float)known.Spot!.Heading * MathF.PI / 180, heading = Bearing.Of(trailer.Thing.Forward.Plan());
        way.Take(line, line[^1], its);
        var wheels = (trailer.Thing.ToWorld(new(0, 0, pin.At.Z - WideTurn.Length(pin))) + shift).Plan();
        var (on, along) = way.Nearest(wheels);
        if (Vector2.Distance(on, wheels) > far || MathF.Abs(Bearing.Turn(heading, way.Heading(along))) > askew) return null;
        var off = (trailer.Thing.ToWorld(new(0, 0, trailer.Bounds.Min.Z + tail)) + shift).Plan() - bay;
        return (wheels, heading, Vector2.Dot(off, Bearing.Forward(its)), Vector2.Dot(off, Bearing.Right(its)));
    }

    /// For who backs into his bay, or under his trailer, himself. None far from the way there.
    internal WayBack? WayFrom(VehicleController truck, Vector3 shift, Vector2? goal)
    {
        const float last = 7, lastFree = 4, aside = 1.2f, crooked = .25f; // metres, radians
        if (truck.Hitch is not { } hitch) return null;
        if (hitch.Trailer is not { } pin)
        {
            if (hitch.Nearest is not { } next || FindUnder(truck, hitch, next, shift) is not var (at, saddle, looks)) return null;
            float away = Vector2.Distance(at, saddle);
            return new(MathF.Atan(way.Bend(saddle, looks, looksAhead) * truck.Wheels.Wheelbase), away < lastFree && MathF.Abs(next.Way.X) < aside, Braking.Pace(couples, brakes, away));
        }
        if (goal is not { } bay || OnWay(pin, shift, bay) is not var (wheels, heading, left, off)) return null;
        bool isAlmostIn = left < last && MathF.Abs(off) < aside && MathF.Abs(Bearing.Turn(heading, (float)known.Spot!.Heading * MathF.PI / 180)) < crooked;
        return new(MathF.Atan(way.Bend(wheels, heading, foldings[0], Gently) * WideTurn.Length(pin)), isAlmostIn, isAlmostIn ? Braking.Pace(0, brakes, left) : float.MaxValue);
    }

    /// Finds out how many metres ahead he has to look on his way from here for his load to stand well in the end.
    void Rehearse(VehicleController truck, Kingpin pin, Vector2 bay, float its, Vector3 shift)
    {
        const float moves = .4f; // metres
        var (front, back) = (truck.Thing.WorldPosition, pin.Vehicle.Thing.WorldPosition);
        if (bay == rehearsed.Bay && Vector3.Distance(front, rehearsed.Truck) + Vector3.Distance(back, rehearsed.Trailer) < moves) return;
        var trial = new BackRehearsal(truck, pin, pin.Vehicle.Bounds.Min.Z + tail, shift);
        var (usual, least) = (rehearsed.Ahead, float.MaxValue);
        rehearsed = (bay, front, back, usual, paces[0], least);
        foreach (float pace in paces)
            foreach (float metres in (ReadOnlySpan<float>)[usual, .. foldings])
            {
                if (trial.Off(way, bay, its, metres, pace) is var off && off < least) rehearsed = (bay, front, back, metres, pace, least = off);
                if (least <= 1) return;
            }
    }

    /// How far the front wheels have to point to the right for a trailer to stand at an angle to its truck, all in radians. Its tail goes that way.
    internal static float Fold(VehicleController truck, HitchJoint joint, float length, float wanted) => Fold(truck.Wheels.Wheelbase, -joint.Yaw * MathF.PI / 180, length, wanted);

    internal static float Fold(float wheelbase, float folded, float length, float wanted) =>
        MathF.Atan(wheelbase * MathF.Sin(folded) / length) - turns * (Math.Clamp(wanted, -mostFolded, mostFolded) - folded);

    /// The way backwards into the spot at a place, if there is one.
    Vector2[] WayTo(Vector2 at, bool isLoaded)
    {
        if (roads.YardAt(at) is not { } yard || yard.SpotAt(at) is not { } spot) return [];
        if ((spot, isLoaded) != (known.Spot, known.IsLoaded))
        {
            Vector3[] lane = [.. roads.Line(yard.Lane, roads[yard.Lane].Length).Select(one => one - yard.Shift).Select(static one => new Vector3(one.X, 0, one.Y))];
            known = (spot, isLoaded, [.. (isLoaded ? WayIn.Of(spot, lane) : WayIn.Under(spot, lane)).Select(one => one.Plan() + yard.Shift)]);
        }
        return known.Way;
    }

    /// Takes a way, and straight on beyond its end, if he is on it.
    bool Fits(ReadOnlySpan<Vector2> line, Vector2 end, float its, Vector2 here, float heading)
    {
        way.Take(line, end, its);
        var (at, along) = way.Nearest(here);
        float left = Math.Min(mostLeft, Vector2.Distance(here, end));
        return IsLeading = Vector2.Distance(at, here) < beside + besideEach * left && MathF.Abs(Bearing.Turn(heading, way.Heading(along))) < across + acrossEach * left;
    }
}
