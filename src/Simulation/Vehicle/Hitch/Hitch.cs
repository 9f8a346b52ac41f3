namespace Roadmirth.Simulation;

/// A fifth wheel. Couples a trailer as its kingpin comes into reach, or when asked to, and lets it go when asked to. The
/// trailer's weight moves over from its feet and back, so that nothing jumps.
[Order(-10)]
public sealed class Hitch : Component
{
    /// Its mouth is wide: who backs up a little beside the kingpin still catches it, and who has backed on below a trailer that he let go.
    const float reach = .55f, past = 1.5f, aside = .95f, height = .28f, mostYaw = 80, transfer = .8f;
    /// Metres a second: faster than this, there is no time for a trailer's feet.
    public const float Crawl = 1.5f;
    readonly Group<Kingpin> near = new();

    /// From the truck's object.
    public required Vector3 At { get; init; }
    public required VehicleController Vehicle { get; init; }
    public bool AttachOnEnter { get; set; } = true;

    /// The trailer that hangs here.
    public Kingpin? Trailer { get => field.IfAlive; private set; }
    public bool IsAttached => Trailer != null;
    /// Exists as long as anything holds the trailer: a moment longer than the coupling.
    public HitchJoint? Joint { get => field.IfAlive; private set; }
    public Signal<Kingpin> Attached { get; } = new();
    public Signal<Kingpin> Detached { get; } = new();

    /// The share of the trailer's front that rests here instead of on its feet.
    float share;
    Kingpin? leaving { get => field.IfAlive; set; }
    Kingpin? Carried => Trailer ?? leaving;
    /// Newtons that press on it.
    internal float Bearing => Carried is { } pin ? share * pin.Vehicle.FrontLoad : 0;
    /// Weight is on its way from one to the other: nobody may drive off.
    internal bool IsBusy => leaving != null;
    /// It has just coupled, mostly by itself. Whoever presses the key now meant the same.
    public bool IsCoupling => IsAttached && share < 1;

    Vector3 Place => Vehicle.Body.Position + Vector3.Transform(At, Vehicle.Body.Rotation);

    /// Couples whoever is in reach. False when nobody is.
    public bool Attach()
    {
        foreach (var pin in Game.Of<Kingpins>().All) if (Attach(pin)) return true;
        return false;
    }

    /// False, and nothing changes, when it is out of reach, coupled already, or part of this vehicle.
    public bool Attach(Kingpin pin)
    {
        if (Carried != null || pin.IsAttached || !pin.IsRunning || !IsRunning || pin.Vehicle == Vehicle || !Reaches(pin)) return false;
        if (Vehicle.Kingpin?.Hitch?.Vehicle == pin.Vehicle) return false;
        Trailer = pin;
        (pin.Hitch, pin.IsExpected) = (this, false);
        share = 0;
        Game.Physics.Ignore(Vehicle.Body, pin.Vehicle.Body);
        Joint = Thing.Add(new HitchJoint { Body = Vehicle.Body, ConnectedBody = pin.Vehicle.Body, Saddle = At, Pin = pin.At });
        Attached.Send(pin);
        pin.Attached.Send(this);
        return true;
    }

    /// Reports at once; the trailer then sinks onto its feet.
    public void Detach()
    {
        if (Trailer is not { } pin) return;
        Release(pin);
        if (Vehicle.Speed > Crawl) Part();
    }

    void Release(Kingpin pin)
    {
        Trailer = null;
        pin.Hitch = null;
        leaving = pin;
        pin.Lower(true);
        pin.Vehicle.Brakes.Handbrake = 1;
        pin.Vehicle.Input.State = default;
        pin.Detached.Send(this);
        Detached.Send(pin);
    }

    /// A blow that it doesn't hold.
    internal void Tear() { if (Trailer is { } pin) Lose(pin); }

    /// The trailer is going away: no time for feet.
    internal void Lose(Kingpin pin)
    {
        if (pin.Hitch == this) Release(pin);
        Part();
    }

    void Part()
    {
        share = 0;
        if (leaving is { } pin)
        {
            Game.Physics.Ignore(Vehicle.Body, pin.Vehicle.Body, ignore: false);
            pin.Vehicle.Carry();
        }
        leaving = null;
        Joint?.Destroy();
        Joint = null;
        Vehicle.Carry();
    }

    /// The way to a kingpin as the driver sees it, and the degrees by which its trailer stands askew.
    (Vector3 Way, float Yaw) To(Kingpin pin)
    {
        var back = Quaternion.Conjugate(Vehicle.Body.Rotation);
        var ahead = Vector3.Transform(Vector3.UnitZ, back * pin.Vehicle.Body.Rotation);
        return (Vector3.Transform(pin.Place - Place, back), MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI);
    }

    /// Whether a kingpin there can be coupled.
    public static bool Reaches(Vector3 way, float yaw) => new Vector2(way.X / aside, way.Z / (way.Z > 0 ? past : reach)).LengthSquared() < 1 && Math.Abs(way.Y) < height && Math.Abs(yaw) < mostYaw;

    bool Reaches(Kingpin pin)
    {
        const float left = 1.5f; // metres: slopes and its feet move it
        var (way, yaw) = To(pin);
        return Reaches(way, yaw) || pin.IsExpected && way.Length() < left;
    }

    /// The next free kingpin, and where it is.
    public Kingpin? NearestPin
    {
        get
        {
            Kingpin? nearest = null;
            foreach (var pin in Game.Of<Kingpins>().All)
                if (!pin.IsAttached && pin.Vehicle != Vehicle && (nearest == null || Vector3.Distance(pin.Place, Place) < Vector3.Distance(nearest.Place, Place))) nearest = pin;
            return nearest;
        }
    }
    public (Vector3 Way, float Yaw)? Nearest => NearestPin is { } pin ? To(pin) : null;

    protected override void OnPhysics()
    {
        CheckJoint();
        Transfer(Clock.PhysicsDelta);
        foreach (var pin in Game.Of<Kingpins>().All)
        {
            bool reaches = pin.Vehicle != Vehicle && Reaches(pin);
            if (!reaches) near.Remove(pin);
            else if (!near.Contains(pin))
            {
                near.Add(pin);
                if (AttachOnEnter) Attach(pin);
            }
        }
    }

    /// Who puts only one of the two elsewhere has parted them; who sets both down a little askew wants them together.
    void CheckJoint()
    {
        const float torn = .6f, askew = .03f;
        if (Joint is not { IsSettled: true } joint || Carried is not { } pin) return;
        float error = joint.Error;
        if (error > torn) Lose(pin);
        else if (error > askew) joint.Settle(.5f);
    }

    void Transfer(float seconds)
    {
        float goal = Trailer != null ? 1 : 0;
        if (share == goal) return;
        share += Math.Clamp(goal - share, -seconds / transfer, seconds / transfer);
        if (share == 0 || Carried is not { } pin) { Part(); return; }
        if (share == 1) pin.Lower(false);
        pin.Vehicle.Carry();
        Vehicle.Carry();
    }

    protected override void OnDisabled()
    {
        Detach();
        Part();
    }
}
