namespace Roadmirth.Simulation;

public enum ObstacleKind { None, Vehicle, Player, StopLine, Boom }

/// What a vehicle brakes for at the moment.
public struct ClosestObstacle
{
    public ObstacleKind Kind;
    /// Index of the traffic vehicle, or −1.
    public int Vehicle;
    public float Distance, Speed;
    public Vector2 Point;
}

/// Why a vehicle may not enter the junction ahead.
enum Refusal { None, Closed, Player, RedLight, Crossing, NoRoom, GiveWay, Courtesy }

/// One vehicle of the pool, in the region's own frame.
public sealed partial class TrafficVehicle(int index, string template, int group = 0)
{
    public int Index => index;
    public string Template => template;
    public VehicleKind Kind { get; } = VehicleKind.All[template];
    internal int Group => group;
    public bool Active { get; internal set; }
    /// Counts up when the pool gives it out again.
    public int Uses { get; internal set; }

    /// m/s, never negative.
    public float Speed { get; internal set; }
    public float Acceleration { get; internal set; }
    /// Middle of the front axle, on the road.
    public Vector3 Position => new(Front.X, Height, Front.Y);
    public Vector3 Forward { get; internal set; }
    public bool HasTrailer => Kind.Towed != null;
    /// The trailer's kingpin, on the road.
    public Vector3 TrailerPosition { get; internal set; }
    public Vector3 TrailerForward { get; internal set; }

    public ClosestObstacle Obstacle;
    public bool StopAhead { get; internal set; }
    public bool GiveWayAhead { get; internal set; }
    /// −1 left, 1 right.
    public int Blinker { get; internal set; }
    public bool IsBraking => Acceleration < -.4f || Speed < .1f;
    public bool IsReversing => Backwards && Speed > .05f;

    internal List<TrafficBehaviour> Behaviours { get; } = new(4);

    // Where it is: front axle on a link, and the links behind and ahead.
    internal int Link;
    internal float Along;
    internal readonly int[] Trail = new int[6];
    internal readonly int[] Route = new int[12];
    internal int RouteCount;

    // Metres left of the lane, and where it wants to be.
    internal float Side, SideWished;
    /// Seconds that it still keeps to the kerb.
    internal float AtKerb;

    // The body, seen from above.
    internal Vector2 Front, Rear, TrailerAxle;
    internal float Heading, TrailerHeading, Height;

    /// How fast this driver is, compared with others, and what he drives at most, in m/s.
    internal float Temper, Fastest;
    /// The player is beside it, or comes from behind on the other side.
    internal bool IsOvertaken;

    // Waiting for others.
    internal float Waited, Idle;
    internal Refusal Refused;
    internal int RoomTakenBy;
    internal float PlayerGap, PlayerSpeed;
    /// Seconds for which he has driven close behind it.
    internal float Followed;

    // Overtaking.
    internal const int NoTarget = -2, PlayerTarget = -1;
    internal int PassTarget, PassedBy;
    internal float PassClock;
    /// It has overtaken and looks for a gap.
    internal bool WantsIn;
    /// It can't finish in time and falls back behind the other.
    internal bool DropsBack;
    internal float DropTo;
    /// It drives round a player who stands before it, and is back in its lane there.
    internal bool GoesRound;
    internal float RoundUntil, RoundBy;
    /// It has waited for that: those who come let it through.
    internal bool AsksRound;
    internal bool IsPassing => PassTarget != NoTarget;

    /// It was hit and goes where it is pushed.
    public bool IsAdrift { get; internal set; }
    internal float Shock, WreckGap;
    internal int Wreck;

    // Somebody has bumped into it: its wheels are locked until its driver has gathered himself. Then he gets away from there,
    // however he is pushed on.
    const float gathers = 3, hurries = 5;
    internal bool IsShaken => Shaken > 0;
    internal float Shaken, Slip, Hurries;
    /// Seconds for which it waits for nobody who only wants to turn into its road.
    internal float GoesOn;

    /// Changes its speed: along its lane, and a little to the side.
    internal void Push(Vector2 change)
    {
        float along = Vector2.Dot(change, Bearing.Forward(Heading)), speed = (Backwards ? -Speed : Speed) + along;
        (Speed, Backwards) = (MathF.Abs(speed), speed < 0);
        if (!Retreats && (along < 0 || !IsShaken && Hurries <= 0)) Shaken = gathers; // who wants to make room isn't held up by another nudge
        Slip -= Vector2.Dot(change, Bearing.Right(Heading));
    }

    internal void Gather() => (Shaken, Slip, Hurries) = (0, 0, hurries);

    // Backing off.
    internal float FacingPlayer;
    internal bool Retreats, Backwards;
    /// It leaves a one-lane stretch the way it came: others need it first.
    internal bool BacksOut;
    internal float MakesWay;

    /// Trailers need a little more.
    internal float HalfWidth => Kind.Width / 2 + (HasTrailer ? .25f : 0);

    /// Forgets everything about its last use.
    internal void Reset()
    {
        Side = SideWished = AtKerb = Acceleration = Waited = Followed = Idle = PassClock = FacingPlayer = MakesWay = Shock = Shaken = Slip = Hurries = GoesOn = 0;
        Retreats = Backwards = BacksOut = IsOvertaken = GoesRound = AsksRound = WantsIn = DropsBack = StopAhead = GiveWayAhead = IsAdrift = false;
        Fastest = float.MaxValue;
        PassTarget = NoTarget;
        PassedBy = RoomTakenBy = Wreck = -1;
        Refused = Refusal.None;
        PlayerGap = WreckGap = float.MaxValue;
        RouteCount = 0;
        Obstacle = default;
        Array.Fill(Trail, -1);
    }
}
