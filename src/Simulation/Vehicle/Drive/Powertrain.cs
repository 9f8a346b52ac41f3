namespace Roadmirth.Simulation;

/// Engine, clutch, gearbox and axle as one: solved in closed form in every sub-step, so that any gear is stable.
public sealed class Powertrain
{
    const float efficiency = .95f, toRpm = 30 / MathF.PI;
    readonly GearChoice choice;
    readonly Wheel[] driven;
    float throttle, engineBrake, lastSpeed, acceleration, slope;
    bool holds, halts;

    internal Powertrain(TruckData data, IEnumerable<Wheel> wheels)
    {
        Engine = new(data.Engine);
        Transmission = new(data.Gearbox);
        Clutch = new(data.Gearbox.ClutchTorque);
        Tank = new(data.TankLitres);
        Limiter = new() { Limit = data.TopSpeed };
        driven = [.. wheels.Where(static wheel => wheel.Axle.Driven)];
        choice = new(Engine, Transmission);
    }

    /// Off: nothing of it works, as in a truck on show.
    public bool IsActive { get; set; } = true;
    public Engine Engine { get; }
    public Transmission Transmission { get; }
    public Clutch Clutch { get; }
    public FuelTank Tank { get; }
    public Cruise Cruise { get; } = new();
    public SpeedLimiter Limiter { get; }
    public Traction Traction { get; } = new();
    /// 0 open, 1 locked: both sides turn alike.
    public float DifferentialLock { get; set => field = Math.Clamp(value, 0, 1); }
    /// What it asks of the brakes: cruise control downhill, or standing before the direction changes.
    internal float Brakes { get; private set; }

    /// Pedals, cruise control, gears: once per physics step.
    internal void Advance(in Drive now, float pedal, float brakeSwitch, float seconds)
    {
        var drive = now;
        acceleration += ((drive.Speed - lastSpeed) / seconds - acceleration) * Math.Min(1, seconds / .3f);
        (lastSpeed, slope) = (drive.Speed, drive.Slope);
        Engine.Advance(Tank.Amount > 0, seconds);
        Transmission.Advance(driven.Length > 0 ? Mean(driven) : 0, seconds);

        throttle = Engine.IsRunning && IsActive && !drive.IsHeldBack ? pedal : 0;
        Traction.Advance(driven, drive.Mass, throttle > 0 || Cruise.Throttle > 0, drive.Speed, drive.Slope, seconds);
        Cruise.Advance(drive.Speed, throttle, seconds);
        throttle = drive.IsHeldBack ? 0 : Limiter.Throttle(Math.Max(throttle, Cruise.Throttle), Math.Abs(drive.Speed));
        engineBrake = Math.Max(Cruise.EngineBrake, Limiter.EngineBrake(drive.Speed));
        Limiter.Forget();
        if (throttle < .02f) engineBrake = Math.Max(engineBrake, brakeSwitch);
        Brakes = Cruise.Brakes;
        halts = drive.Brakes && throttle < .01f && Math.Abs(drive.Speed) < 2.5f;

        if (!Transmission.IsAutomatic) return;
        if (Holds(drive)) Brakes = Math.Max(Brakes, .4f + 2 * Math.Abs(drive.Slope));
        if (Transmission.Direction * drive.Speed < -.7f) // stop first, then go the other way
        {
            Brakes = Math.Max(.4f, throttle);
            throttle = 0;
        }
        (drive.Throttle, drive.EngineBrake, drive.Acceleration, drive.Grip) = (throttle, engineBrake, acceleration, Traction.Most / drive.WheelRadius);
        choice.Choose(drive, seconds);
    }

    /// A standing truck stays where it is, also on a hill, until the engine can take over.
    bool Holds(in Drive drive)
    {
        float speed = Math.Abs(drive.Speed);
        if (throttle < .01f) return holds = speed < .3f;
        float pull = Math.Abs(Clutch.Torque * Transmission.Ratio(Transmission.Gear)) * efficiency / drive.WheelRadius;
        return holds = holds && speed < .5f && pull < Math.Abs(drive.Mass * 9.81f * drive.Slope);
    }

    static float Mean(Wheel[] wheels)
    {
        float sum = 0;
        foreach (var wheel in wheels) sum += wheel.AngularSpeed;
        return sum / wheels.Length;
    }

    /// Who gives way with forty tonnes wishes to be off again, and nobody likes to crawl uphill: up to a town's pace, and on a climb
    /// up to a road's, they weigh less on the engine than they should.
    float Eagerness
    {
        get
        {
            const float most = .5f, mostUphill = .9f, steep = .04f; // of its torque, and so much more on a climb; metres of rise a metre
            const float until = 4, ends = 11, endsUphill = 25, crawls = 13; // m/s
            float climbs = Math.Clamp(slope / steep, 0, 1);
            return Transmission.Gear > 0 ? 1 + most * Below(float.Lerp(ends, endsUphill, climbs)) + mostUphill * climbs * Below(crawls) : 1;

            float Below(float speed) => Math.Clamp((speed - lastSpeed) / (speed - until), 0, 1);
        }
    }

    /// Engine, clutch and driven wheels find their common speed.
    internal void Solve(float seconds)
    {
        bool isOpen = Transmission.IsShifting;
        float ratio = Transmission.Ratio(Transmission.Gear), holds = ratio == 0 ? float.MaxValue : Traction.Most / Math.Abs(ratio), more = Eagerness;
        float torque = Engine.Torque(isOpen ? 0 : Math.Min(throttle, Engine.ThrottleFor(holds / more)), isOpen ? 0 : engineBrake, seconds);
        if (torque > 0) torque *= more;
        Tank.Burn(Engine.Burning, seconds);
        float wheels = 0, response = 0;
        foreach (var wheel in driven)
        {
            float speed = wheel.Braked();
            wheels += speed / driven.Length;
            if (speed != 0 || wheel.BrakeTorque == 0) response += wheel.Response;
        }
        Clutch.Torque = 0;
        if (isOpen && Engine.IsRunning) { Match(wheels, seconds); return; }

        float free = Math.Max(0, Engine.Speed + seconds * torque / Engine.Inertia);
        Engine.Speed = free;
        if (isOpen || ratio == 0 || driven.Length == 0 || !Engine.IsRunning && free < 5) return;

        float gearbox = ratio * wheels, share = ratio / driven.Length;
        // in a low gear the engine's flywheel is heavier than the truck: who stops opens the clutch
        float carries = halts && Clutch.IsAutomatic ? 0 : Math.Min(holds, Clutch.Carries(Engine, gearbox * toRpm, throttle, Transmission.SinceShift));
        Clutch.Torque = Math.Clamp((free - gearbox) / (seconds / Engine.Inertia + share * share * response), -carries, carries);
        Engine.Speed = Math.Max(0, free - seconds * Clutch.Torque / Engine.Inertia);
        foreach (var wheel in driven) wheel.Drive(share * Clutch.Torque * (Clutch.Torque > 0 ? efficiency : 1));
        if (Traction.IsLocked) Lock(1);
        else if (DifferentialLock > 0) Lock(DifferentialLock);
    }

    /// While the clutch is open the engine is brought to the speed of the next gear.
    void Match(float wheels, float seconds)
    {
        float goal = Math.Max(Engine.IdleRpm / toRpm, Math.Abs(Transmission.Ratio(Transmission.Coming) * wheels));
        Engine.Speed += Math.Clamp(goal - Engine.Speed, -260 * seconds, 220 * seconds);
    }

    void Lock(float share)
    {
        float speed = 0, weight = 0;
        foreach (var wheel in driven)
        {
            if (wheel.Response <= 0) return; // nothing turns them while the truck is carried
            speed += wheel.FreeSpeed / wheel.Response;
            weight += 1 / wheel.Response;
        }
        foreach (var wheel in driven) wheel.Drive(share * (speed / weight - wheel.FreeSpeed) / wheel.Response);
    }

    /// As if it had been going like this for a while.
    internal void Roll(float wheelSpeed, int? gear)
    {
        int fits = Transmission.Gears;
        while (fits > 1 && wheelSpeed * Transmission.Ratio(fits) * toRpm < Engine.IdleRpm * 1.6f) fits--;
        Transmission.Put(gear ?? fits);
        Engine.Speed = Math.Max(Engine.IdleRpm / toRpm, Math.Abs(wheelSpeed * Transmission.Ratio(Transmission.Gear)));
        (lastSpeed, acceleration) = (wheelSpeed * driven[0].Radius, 0);
    }
}
