namespace Roadmirth.Simulation;

/// What a wheel stands on: a plane, found once per physics step.
struct Footing
{
    public bool Is;
    public Vector3 Point, Normal;
    public Tag Tag;
    /// How fast the ground itself moves: a ferry, another vehicle.
    public Vector3 Speed;
}

/// One wheel with its spring and tyre. Twin tyres count as one wheel. A landing leg is a wheel that never rolls.
public sealed class Wheel(AxleData axle, int side, bool isFoot = false)
{

    public AxleData Axle => axle;
    /// −1 left, 1 right.
    public int Side => side;
    public float Radius => axle.Radius;
    public Spring Spring { get; } = new(axle);
    public Tyre Tyre { get; } = new();

    public bool IsGrounded { get; private set; }
    /// The tag of the ground below, as long as there is any.
    public Tag Ground => footing.Tag;
    internal Vector3 Below => footing.Is ? footing.Normal : default;
    /// Newtons on the ground.
    public float Load { get; private set; }
    /// Radians per second.
    public float AngularSpeed { get; internal set; }
    /// Radians rolled since the start.
    public float Angle { get; private set; }
    /// Radians, positive to the right.
    public float Steer { get; internal set; }
    /// −1 locked, 0 rolls, 1 spins on the spot.
    public float LongitudinalSlip { get; private set; }

    public bool IsFoot => isFoot;
    /// From the body's centre of mass to the hub at ride height.
    internal Vector3 Hub { get; set; }
    internal float BrakeTorque { get; set; }
    /// How much of the brake the anti-lock leaves.
    internal float BrakeShare { get; set; } = 1;
    /// How much better than others it holds.
    internal float Bite { get; set; } = isFoot ? 1.3f : 1;
    /// It has been parked, and has sunk in a little.
    internal bool IsParked { get; set; }

    /// Speed that it would take without engine and brake, and what a newton metre adds to it in this step.
    internal float FreeSpeed { get; private set; }
    internal float Response { get; private set; }

    Footing footing;
    float climbed;
    Vector3 contact, ahead, aside;
    float speedAlong, speedAcross;

    float Inertia => axle.Twin ? 24 : 12;
    internal float RoadSpeed => speedAlong;

    /// Takes the ground of this step. A round tyre climbs a kerb over some distance, and rolls over an edge.
    internal void Stand(Footing on, float seconds)
    {
        const float climbs = .6f, tremble = .012f;
        if (on.Is && footing.Is)
        {
            on.Point.Y = Math.Min(on.Point.Y, climbed + tremble + climbs * seconds * Math.Abs(speedAlong));
            on.Normal = Vector3.Normalize(on.Normal + footing.Normal);
        }
        climbed = on.Point.Y;
        footing = on;
    }

    /// Forgets the ground: the vehicle was put elsewhere.
    internal void Leave(float speed)
    {
        footing = default;
        Float(speed, 0);
        AngularSpeed = isFoot ? 0 : speed / Radius;
    }

    void Float(float speed, float seconds)
    {
        IsGrounded = false;
        (Load, LongitudinalSlip, speedAlong) = (0, 0, speed);
        Tyre.Lift();
        (FreeSpeed, Response) = (AngularSpeed, seconds / Inertia);
    }

    /// The spring's part of a sub-step.
    internal void Press(in BodyMotion body)
    {
        IsGrounded = false;
        Load = 0;
        if (!footing.Is) { Spring.Hang(); return; }
        var hub = body.At(Hub);
        float slant = Vector3.Dot(body.Up, footing.Normal);
        float travel = slant < .2f ? -1 : (axle.Radius - Vector3.Dot(hub - footing.Point, footing.Normal)) / slant;
        if (travel <= -Spring.Reach) { Spring.Hang(); return; }
        IsGrounded = true;
        contact = hub + body.Up * travel - footing.Normal * axle.Radius;
        float sinking = -Vector3.Dot(body.SpeedAt(contact) - footing.Speed, footing.Normal) / slant;
        Load = Spring.Press(travel, sinking);
    }

    internal void Lean(float force) { if (IsGrounded) Load += force; }

    /// The tyre's stiffness, and the speed the wheel would take if nobody drove or braked it.
    internal void Grip(in BodyMotion body, SurfacePreset surfaces, float seconds)
    {
        const float parked = 1.8f;
        if (!IsGrounded || Load <= 0) { Float(body.Velocity.Length(), seconds); return; }
        var along = Steer == 0 ? body.Forward : body.Forward * MathF.Cos(Steer) + body.Right * MathF.Sin(Steer);
        ahead = Vector3.Normalize(along - footing.Normal * Vector3.Dot(along, footing.Normal));
        aside = Vector3.Cross(footing.Normal, ahead);
        var speed = body.SpeedAt(contact) - footing.Speed;
        speedAlong = Vector3.Dot(speed, ahead);
        speedAcross = Vector3.Dot(speed, aside);

        var surface = surfaces[footing.Tag];
        float radius = axle.Radius;
        Tyre.Press(Load, axle.RatedLoad * (axle.Twin ? 2 : 1), surface.Grip * Bite * (IsParked ? parked : 1), Fastest, seconds);
        if (isFoot) { (FreeSpeed, Response) = (0, 0); return; }
        float pull = seconds * radius * Tyre.Pull * Tyre.Left, calm = seconds * radius * Tyre.Calm;
        float heaviness = Inertia + seconds * radius * pull + radius * calm;
        float rolling = surface.Rolling * Load * radius * Math.Clamp(AngularSpeed * 4, -1, 1);
        FreeSpeed = (Inertia * AngularSpeed + pull * (Tyre.Along + seconds * speedAlong) + calm * speedAlong - seconds * rolling) / heaviness;
        Response = seconds / heaviness;
    }

    float Fastest => Math.Max(Math.Abs(speedAlong), Math.Abs(AngularSpeed) * axle.Radius);

    internal void Drive(float torque) => FreeSpeed += torque * Response;

    /// The speed that is left when the brake holds against it; a brake never turns a wheel back.
    internal float Braked()
    {
        float brake = BrakeTorque * Response;
        return Math.Abs(FreeSpeed) <= brake ? 0 : FreeSpeed - MathF.Sign(FreeSpeed) * brake;
    }

    /// Rolls for a sub-step and returns the push on the body at this point.
    internal Vector3 Roll(float seconds, out Vector3 at)
    {
        AngularSpeed = isFoot ? 0 : Braked();
        Angle = (Angle + AngularSpeed * seconds) % MathF.Tau;
        at = contact;
        if (!IsGrounded) return default;
        float rim = AngularSpeed * axle.Radius, slipping = speedAlong - rim;
        Tyre.Slip(slipping, speedAcross, Fastest, seconds);
        LongitudinalSlip = -slipping / Math.Max(.5f, Fastest);
        return footing.Normal * Load + ahead * Tyre.Force.X + aside * Tyre.Force.Y;
    }

    internal Vector3 Sideways => aside * Tyre.Force.Y;
}
