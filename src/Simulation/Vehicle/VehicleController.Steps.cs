using Jitter2.LinearMath;

namespace Roadmirth.Simulation;

/// What it does in each physics step: pedals, gears and brakes once, then the wheels' forces in every sub-step.
public sealed partial class VehicleController
{
    const float air = .6f; // half the density of air
    /// Takes some of the sideways forces' leverage, as a wide track would: a game aid against tipping over.
    const float rollAid = .35f;
    readonly WheelRays rays;
    Vector3 expected, ground;

    protected override void OnEnabled()
    {
        Balance();
        expected = Body.Position;
    }

    protected override void OnPhysics()
    {
        float seconds = Clock.PhysicsDelta;
        Follow(seconds);
        Press();
        if (Body.IsKinematic) // somebody carries it
        {
            (Speed, SignedSpeed, velocity) = (0, 0, default);
            Damage.Rest(default);
            Wheels.Leave(0);
            return;
        }
        var motion = Feel();
        velocity = motion.Velocity;
        if (Kingpin is { IsAttached: true }) Damage.Stop(velocity, seconds, Clock.Now);
        SignedSpeed = Vector3.Dot(motion.Velocity, motion.Forward);
        Speed = motion.Velocity.Length();
        if (Vector3.DistanceSquared(Body.Position, expected) > 1) { Wheels.Leave(SignedSpeed); Damage.Rest(velocity); }
        expected = Body.Position + motion.Velocity * seconds;

        if (Powertrain != null) Guard(seconds);
        Steering.Advance(Input.Steering, SignedSpeed, seconds);
        Wheels.Steer(Steering.Angle);
        Drive(motion, seconds);
        Rest();
        if (Body.IsAsleep) return;
        rays.Cast(motion, seconds);
        ground = IsDriven ? Wheels.Ground : default;
        Wheels.Level(seconds);
        Ground.Advance(Wheels);
        if (Flip.Advance(motion.Up.Y, Speed)) Damage.Fall();
        IsReady = true;
    }

    /// A coupled trailer brakes and shines as its truck does.
    void Follow(float seconds)
    {
        if (Kingpin?.Hitch?.Vehicle is { } truck)
        {
            Brakes.Follow(truck.Brakes);
            Lights.Follow(truck.Lights);
            Ground.Preset = truck.Ground.Preset; // it rains on both
        }
        else if (Powertrain is null) Lights.State = 0; // its cable hangs loose
        else Lights.Advance(Brakes.Pressure > .03f, Powertrain is { Transmission.Gear: < 0 }, seconds);
    }

    /// Whatever was pressed since the last step is done once.
    void Press()
    {
        var pressed = Input.State = Input.State.Checked();
        Input.State = pressed.Held();
        if (pressed.LeftBlinker) Lights.PressLeft();
        if (pressed.RightBlinker) Lights.PressRight();
        if (pressed.Hazards) Lights.Hazards = !Lights.Hazards;
        if (pressed.LowBeam) Lights.LowBeam = !Lights.LowBeam;
        if (pressed.HighBeam) Lights.HighBeam = !Lights.HighBeam;
        if (pressed.ExtraLights) Lights.Extra = !Lights.Extra;
        if (pressed.Couple && Hitch is { } hitch)
        {
            if (!hitch.IsAttached) hitch.Attach();
            else if (Speed < Hitch.Crawl && !hitch.IsCoupling) hitch.Detach(); // no driver pulls the pin on the road
        }
        if (Powertrain is not { } drive) return;
        if (pressed.ShiftUp) drive.Transmission.ShiftUp();
        if (pressed.ShiftDown) drive.Transmission.ShiftDown();
        if (!pressed.Engine) return;
        if (!drive.Engine.IsRunning) drive.Engine.Start();
        else if (!drive.Engine.HasJustStarted) drive.Engine.Stop();
    }

    /// The one of the rig that tips first says how hard it may turn.
    void Guard(float seconds)
    {
        const float share = .6f;
        (float bears, bool isLight) = (Bears, Wheels.IsOneSideLight);
        for (var pin = Hitch?.Trailer; pin != null; pin = pin.Vehicle.Hitch?.Trailer)
        {
            bears = Math.Min(bears, pin.Vehicle.Bears);
            isLight |= pin.Vehicle.Wheels.IsOneSideLight;
        }
        Steering.Sideways = share * bears;
        RollGuard.Advance(Steering.IsAtLimit, isLight, Speed, seconds);
    }

    /// The push to the side that would tip it over, in m/s².
    float Bears => 9.81f * Wheels.HalfTrack / Math.Max(.2f, Weight.Centre.Y - rollAid);

    /// It has a driver, or hangs on a truck that has one.
    bool IsDriven => Powertrain != null || Kingpin is { IsAttached: true };

    BodyMotion Feel()
    {
        ref var data = ref Body.Rigid.Data;
        var motion = new BodyMotion { Centre = data.Position, Velocity = data.Velocity, Spin = data.AngularVelocity };
        motion.Turn(data.Orientation);
        return motion;
    }

    void Drive(in BodyMotion motion, float seconds)
    {
        float asked = Hitch is { IsBusy: true } ? 1 : 0, slows = 0;
        if (Powertrain is { } drive)
        {
            Input.IsReversing = drive.Transmission.Gear < 0;
            drive.Clutch.Pedal = Input.Clutch;
            drive.Advance(new()
            {
                Speed = SignedSpeed, Slope = motion.Forward.Y, Rolling = Ground.Preset[Ground.Surface].Rolling, Mass = RigMass, Drag = air * chassis.Drag, WheelRadius = Wheels[0].Radius,
                Brakes = Brakes.Pressure > .05f, IsHeldBack = RollGuard.IsActive,
            }, Input.Throttle, Math.Max(Brakes.EngineBrake, Input.State.EngineBrake), seconds);
            if (Hitch?.Joint is not { IsSettled: false }) asked = Math.Max(asked, drive.Brakes); // a kingpin on its way home moves the truck
            asked = Math.Max(asked, RollGuard.Brakes);
            slows = drive.Engine.Braking;
        }
        if (Kingpin is not { IsAttached: true }) Brakes.Advance(Math.Max(Input.Brakes, asked), Input.Handbrake, slows, seconds);
        AntiLock.Advance(Wheels, seconds);
        const float settles = 3; // m/s
        bool isParked = Brakes.Handbrake > .5f && Speed < settles;
        foreach (var wheel in Wheels) (wheel.BrakeTorque, wheel.IsParked) = (Brakes.Torque(wheel), isParked);
    }

    /// Only what is held may fall asleep: else a slowly rolling truck would freeze.
    void Rest()
    {
        bool isHeld = Brakes.Handbrake > .5f || Brakes.Pressure > .05f;
        bool wants = Input.Throttle > .01f || Powertrain is { Engine.IsCranking: true };
        Body.StaysAwake = !isHeld || wants || Hitch is { IsBusy: true };
        if (Body.StaysAwake && Body.IsAsleep) Body.Wake();
    }

    protected override void OnSubStep()
    {
        float seconds = Game.Physics.SubStep;
        if (Body.IsKinematic || Body.IsAsleep)
        {
            Powertrain?.Solve(seconds); // parked, the engine runs on
            return;
        }
        var motion = Feel();
        var (push, turn) = Wheels.Roll(motion, Ground.Preset, Powertrain, rollAid, seconds);
        float speed = motion.Velocity.Length();
        var drag = motion.Velocity * (-air * chassis.Drag * speed * seconds);
        push += drag;
        turn += Vector3.Cross(motion.Up * (chassis.DragHeight - Weight.Centre.Y), drag) + Outrigger.Turn(motion, ground, Weight.Total) * seconds;

        ref var data = ref Body.Rigid.Data;
        data.Velocity += (JVector)(push / Weight.Total);
        data.AngularVelocity += JVector.Transform(turn, data.InverseInertiaWorld);
    }

    /// Goes on at this speed as if it had done so for a while, in the gear given or the highest that fits.
    public void Launch(float speed, int? gear = null)
    {
        if (!float.IsFinite(speed)) return;
        Body.Velocity = Vector3.Transform(Vector3.UnitZ, Body.Rotation) * speed;
        Damage.Rest(Body.Velocity);
        Body.AngularVelocity = default;
        foreach (var wheel in Wheels) if (!wheel.IsFoot) wheel.AngularSpeed = speed / wheel.Radius;
        Powertrain?.Roll(speed / Wheels[0].Radius, gear);
    }

    /// With its trailers.
    public void LaunchRig(float speed)
    {
        for (var part = this; part != null; part = part.Hitch?.Trailer?.Vehicle) part.Launch(speed);
    }

    protected override void OnUpdate()
    {
        Steering.Show(Clock.Delta);
        if (SteeringWheel is { } wheel) wheel.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -Steering.Wheel * MathF.PI / 180);
    }

    // ---- Weight ----

    /// Truck, trailers and loads together, in kilograms.
    public float RigMass => Weight.Total + (Hitch?.Trailer?.Vehicle.RigMass ?? 0);

    void Balance()
    {
        (Body.Mass, Body.Centre, Body.Inertia) = (Weight.Total, Weight.Centre, Weight.Inertia);
        Wheels.Hang(Weight.Centre);
        Carry();
    }

    /// Newtons that its front rests on a truck with, once its feet are up.
    internal float FrontLoad
    {
        get
        {
            if (Kingpin is not { } pin) return 0;
            float axles = 0;
            int count = 0;
            foreach (var wheel in Wheels)
                if (!wheel.IsFoot) { axles += wheel.Axle.Z; count++; }
            axles /= count;
            float own = Weight.Total * 9.81f * (Weight.Centre.Z - axles), behind = Hitch is { } hitch ? hitch.Bearing * (hitch.At.Z - axles) : 0;
            return (own + behind) / (pin.At.Z - axles);
        }
    }

    /// Every spring takes its share of the weight as it lies now.
    internal void Carry()
    {
        float down = 0, moment = 0;
        if (Hitch is { } hitch) { down += hitch.Bearing; moment += hitch.Bearing * hitch.At.Z; }
        if (Kingpin is { Hitch: { } truck } pin) { down -= truck.Bearing; moment -= truck.Bearing * pin.At.Z; }
        Wheels.Carry(Weight.Total, Weight.Centre.Z, down, moment);
        Kingpin?.Hitch?.Vehicle.Carry();
    }
}
