namespace Roadmirth.Simulation;

/// This part leads the player's truck, and says how.
public sealed partial class RoadNavigator
{
    const float justNow = .2f; // seconds

    LeadingHand? hand;
    double led = double.NegativeInfinity;

    /// Where the load is wanted that hangs on his truck.
    public Thing? Bay { get => field.IfAlive; set; }

    /// He has driven past his trailer or his bay, and only has to back up now.
    public bool IsPastSpot => hand is { IsPastSpot: true };
    /// He is led on to there.
    public bool LeadsPast => hand is { LeadsPast: true };
    /// He has to back up, too, where he finds no room to get round.
    public bool IsCornered => hand is { IsCornered: true };
    /// What he backs up to is a trailer or a bay.
    public bool HasSpot => Icon == TargetIcon.Trailer || Bay != null;
    /// He has backed out of a corner or under his trailer, or backs up too early: he only has to drive on now.
    public bool HasToDriveOn => hand is { HasToDriveOn: true };
    public bool HasTrailer => hand is { HasTrailer: true };
    /// He is led backwards under a trailer or into his bay.
    public bool IsBacking => hand is { IsBacking: true };
    /// Backwards he says himself where its tail goes, and it is held there.
    public bool HoldsTail => hand is { HoldsTail: true };
    /// However he got there, backwards he'd be led into his bay or under his trailer if he let go of the wheel.
    public bool CanBackIn => hand is { CanBackIn: true };
    /// Where his nose belongs past his bay, as the root has it.
    public HaltLine? HaltsPast => hand?.HaltsPast;
    /// Metres until it is there, or by which it is past that. None where he isn't on the way there.
    public float? HaltsIn => hand?.HaltsIn;
    /// How he brings his load into its bay.
    public ParkingByHand? ByHand => hand?.ByHand;
    /// The truck steers it in, and `left` metres are left.
    public bool LeadsIn(float left) => hand?.LeadsIn(left) == true;
    /// What he does to get past his bay, and what next to get his load into it.
    public BayStep Onward => hand?.Onward ?? BayStep.DriveOn;
    public BayStep NextInBay(VehicleController truck, Thing bay, float left) => hand?.NextInBay(truck, (bay.WorldPosition - truck.Thing.WorldPosition).Plan(), bay.Forward.Plan(), left) ?? BayStep.Back;
    /// Something solid ahead keeps him, and no lane leads round it.
    public bool IsBlocked => hand is { IsBlocked: true };

    /// One touch to the left would take the player's truck past somebody, or will once nobody comes.
    public bool CanPass(VehicleController truck, bool inGap = false) => hand?.CanPass(truck, inGap) == true;
    public bool IsPassing => hand is { IsPassing: true };
    /// For so many metres the key for it means no street and no gate, and his road goes on.
    public bool MayPass(float metres) => hand?.MayPass(metres) == true;
    /// He reads of that key.
    public bool IsToldToPass { set => hand?.IsToldToPass = value; }

    /// He holds his key to get over to the other lane, and waits for a gap there.
    public bool IsKeptIn => hand is { IsKeptIn: true };
    /// He was beside somebody, and is led back behind him.
    public bool FallsBack => hand is { FallsBack: true };
    /// However long he held his key, or stayed there, he wouldn't get past.
    public bool IsTooShort => hand is { IsTooShort: true };

    /// The road bends soon, and he can steer along: 1 to the right, −1 to the left.
    public int Bend => hand?.Bend ?? 0;

    /// Only his lane swings out there, to a gate or a booth: the road looks straight.
    public bool IsSwing => hand is { IsSwing: true };

    /// He steers round it himself.
    public bool IsInBend => hand is { IsInBend: true };

    /// Nobody has touched the wheel for far too long, and the road bends.
    public bool MissesHands => hand is { MissesHands: true };

    /// How well he steers round bends himself.
    public Practice Practice { get; } = new();

    /// He is led round where he turns off.
    public bool IsTurning => hand is { IsTurning: true };

    /// Where his rig will be while he turns off, as traffic has it. Nobody knows that of who steers himself.
    internal IReadOnlyList<Footprint> Claims => Clock.Now - led < justNow ? hand!.Claims : [];
    internal bool GetsIn => Clock.Now - led < justNow && hand!.GetsIn;

    /// His route turns off soon, and he has to press the key for it.
    public TurnWay? Asks => hand?.Asks;
    /// Metres that are left until then.
    public float AsksIn => hand?.AsksIn ?? 0;

    /// From so many metres before it that key already means it. None where he needn't be told so early.
    public float HoldsFrom => hand?.HoldsFrom ?? 0;

    /// The turn of his route that he steers round himself, from where he reads of it until he is round. None is −1.
    public int TurnsInto => hand?.TurnsInto ?? -1;
    public bool TurnsRight => TurnsInto >= 0 && roads![TurnsInto].Turn == TurnWay.Right;
    /// What he should read on his dial there, in kilometres an hour.
    public float TurnLimit => hand is { TurnsInto: >= 0 } ? hand.TurnPace * Dashboard.Shown : float.MaxValue;
    /// From here on he has to brake for it.
    public bool IsTooFast => hand is { TurnsInto: >= 0, IsTooFast: true };
    /// The middle of the lane round a turn, as the root has it.
    public IReadOnlyList<Vector3> Round(int turn, float before, float after) => roads == null ? [] : [.. roads.Round(turn, before, after)];

    /// In this step he has turned off himself.
    public bool HasTurned => hand is { HasTurned: true };

    /// The way from a place in the world to where his lane takes him in so many metres, and how much it climbs from his truck to there.
    public Vector3? Along(Vector3 from, float metres) => hand?.Ahead(metres) is { } there && ToPlan(from) is var here ? new(there.X - here.X, there.Y, there.Z - here.Y) : null;

    /// Leads the player's truck through this step as far as he leaves the steering to it, and waits where he has to, unless he insists.
    /// What is left of his wish is his own.
    public float Lead(VehicleController truck, float wish, bool insists, DrivingHelp help)
    {
        const float here = 200; // metres
        if (hand == null || !FindPlayer(out var place, out _)) return wish;
        led = Clock.Now;
        hand.Help = help;
        var (bay, target) = (truck.Hitch is { IsAttached: true } && Bay is { } wanted ? ToPlan(wanted.WorldPosition) : default(Vector2?), Target.Now);
        if (bay is { } its && Vector2.Distance(its, place) > here) bay = null;
        hand.Goal = bay ?? target;
        hand.IsPassingBy = bay is { } near && target is { } next && roads!.YardAt(near)?.Contains(next) == false;
        return hand.Lead(truck, new(place.X, PlayerHeight, place.Y), wish, Clock.PhysicsDelta, HasRoute ? leads : null, insists);
    }

    /// Who wants to be led in another way, or not at all, has nothing to do any more with what was begun.
    public void LetGo(VehicleController? truck)
    {
        if (hand == null) return;
        if (truck != null) hand.LetGo(truck);
        hand = new(roads!) { Practice = Practice };
    }
}
