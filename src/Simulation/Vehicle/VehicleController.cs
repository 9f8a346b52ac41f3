namespace Roadmirth.Simulation;

/// A vehicle that drives: truck, trailer or car. It moves its body by the forces of its wheels, and is read and told
/// through its parts. It knows nothing of the game around it.
public sealed partial class VehicleController : Component
{
    readonly ChassisData chassis;

    internal VehicleController(ChassisData chassis, Vector3[] feet, Weight weight, float steering, TruckData? truck)
    {
        this.chassis = chassis;
        Weight = weight;
        Wheels = new(chassis, feet);
        Steering = new(steering, Wheels.Wheelbase);
        Powertrain = truck is null ? null : new(truck, Wheels);
        weight.Changed = Balance;
        rays = new(this);
        Bounds = (chassis.Boxes.Select(static box => box.At - box.Size / 2).Aggregate(Vector3.Min), chassis.Boxes.Select(static box => box.At + box.Size / 2).Aggregate(Vector3.Max));
    }

    public required Body Body { get; init; }

    // ---- Its parts ----

    public VehicleInput Input { get; } = new();
    public Weight Weight { get; }
    public Wheels Wheels { get; }
    public Steering Steering { get; }
    public Brakes Brakes { get; } = new();
    public AntiLock AntiLock { get; } = new();
    public RollGuard RollGuard { get; } = new();
    /// None in a trailer.
    public Powertrain? Powertrain { get; }
    public FuelTank? Tank => Powertrain?.Tank;
    public Cruise? Cruise => Powertrain?.Cruise;
    public SpeedLimiter? Limiter => Powertrain?.Limiter;
    public Lights Lights { get; } = new();
    public Damage Damage { get; } = new();
    public FlipState Flip { get; } = new();
    public GroundDetection Ground { get; } = new();
    public Hitch? Hitch => Thing.Get<Hitch>();
    public Kingpin? Kingpin => Thing.Get<Kingpin>();

    /// Turned with the wheels, about its own z axis.
    public Thing? SteeringWheel { get => field.IfAlive; set; }
    /// The player looks from inside it.
    public Live<bool> HasCameraInside { get; } = new(false);
    /// It rains on it. The vehicle keeps this for whoever asks; how the road holds is the ground's preset.
    public bool IsRainedOn { get; set; }
    /// How hard, 0 to 1.
    public float Rain { get; set; } = .5f;
    /// Its horn is pressed.
    public bool IsHorning => Input.State.Horn;

    /// What it takes up, from its origin. Loads lie within.
    public (Vector3 Min, Vector3 Max) Bounds { get; }

    // ---- How it goes ----

    /// Metres per second, never negative.
    public float Speed { get; private set; }
    /// Negative while it rolls back.
    public float SignedSpeed { get; private set; }
    /// It has run at least one step.
    public bool IsReady { get; private set; }

    /// It ran into something, or something into it. The news is only good during the call.
    public Signal<Collision> Crashed { get; } = new();

    /// Its speed when the present step began.
    Vector3 velocity;

    protected override void OnCollision(Collision collision)
    {
        Suffer(collision);
        Crashed.Send(collision);
    }

    protected override void OnContact(Collision collision)
    {
        Suffer(collision);
        Scrape(collision);
    }

    /// It slides along a wall or a rail, at so many metres a second. Told in every step.
    public Signal<float> Scraped { get; } = new();

    /// What it lies on or rolls over is no wall.
    void Scrape(Collision hit)
    {
        const float steep = .5f, slides = 1.5f; // m/s
        if (hit.Other.Body != null || hit.Points is not [var (_, away), ..] || MathF.Abs(away.Y) > steep) return;
        float speed = (velocity - away * Vector3.Dot(velocity, away)).Length();
        if (speed < slides) return;
        Damage.Scrape(speed * Clock.PhysicsDelta, Clock.Now);
        Scraped.Send(speed);
    }

    /// It pushed over something that weighs so much: that costs some of its speed, and leaves a dent.
    public void PushOver(float mass)
    {
        const float stands = 2000, dents = 4.5f; // kg that don't give way any more; m/s: on the truck itself even a fence leaves marks
        var before = Body.Velocity;
        for (var part = this; part != null; part = part.Hitch?.Trailer?.Vehicle) part.Body.Velocity *= 1 - mass / (RigMass + mass);
        Damage.Hit(before, Body.Velocity, before.Length(), 1, Math.Max(before.Length() * Math.Min(1, mass / stands), Powertrain == null ? 0 : dents), Clock.Now);
    }

    void Suffer(Collision hit)
    {
        const float scrape = .4f, level = .7f, car = 600; // kg
        bool isUnder = hit.Other.Body == null && hit.Points is [var first, ..] && first.Normal.Y > level;
        float thrown = hit.Other.Body is { IsKinematic: false, Mass: > car } other ? hit.Impulse / other.Mass : 0;
        Damage.Hit(velocity, Body.Velocity, hit.Velocity.Length(), isUnder ? scrape : 1, thrown, Clock.Now);
    }
}
