namespace Roadmirth.Simulation;

/// What an automatic gearbox looks at.
struct Drive
{
    public float Speed, Throttle, EngineBrake, Acceleration;
    /// The road's rise, what its surface takes of the weight, and all that must be moved: truck, trailer and load.
    public float Slope, Rolling, Mass;
    public float WheelRadius, Drag;
    /// Newtons that the ground bears below the driven wheels.
    public float Grip;
    /// The driver is on the brake.
    public bool Brakes;
    /// Nobody gives gas now, cruise control neither.
    public bool IsHeldBack;

    const float gravity = 9.81f;

    /// What it takes to keep the speed, in newtons.
    public readonly float Resistance => Mass * gravity * (Slope + Rolling) + Drag * Speed * Speed;
}

/// Finds the gear for an automatic box: skips gears with a light truck, keeps one up a hill instead of hunting, and lets
/// the engine turn high where it has to brake.
sealed class GearChoice(Engine engine, Transmission box)
{
    const float efficiency = .95f, toRpm = 30 / MathF.PI;
    /// Something holds it, a bank or a hump: it tries each gear for a while, down to the lowest.
    bool isHeld;
    float pushes; // seconds

    float Rpm(int gear, in Drive drive, float speed) => Math.Abs(speed / drive.WheelRadius * box.Ratio(gear)) * toRpm;

    public void Choose(in Drive drive, float seconds)
    {
        if (box.IsShifting) return;
        float speed = drive.Speed;
        if (box.Direction == 0) box.Engage(0);
        else if (box.Direction < 0) { if (box.Gear >= 0 && speed < 1) box.Engage(-Backing(drive)); }
        else if (box.Gear <= 0) { if (speed > -1) box.Engage(Starting(drive)); }
        else if (speed < 1.2f)
        {
            const float patience = 1.5f, creeps = .08f, brisk = .4f; // seconds; m/s; m/s²
            int start = Starting(drive);
            bool stands = speed < .3f, isPushing = drive.Throttle > .3f && !drive.Brakes;
            pushes = speed < creeps && isPushing ? pushes + seconds : 0;
            isHeld = isPushing && (isHeld || pushes > patience);
            if (pushes > patience && box.Gear > 1)
            {
                pushes = 0;
                box.Engage(box.Gear - 1);
            }
            // one gear lower than needed is no reason to change: on a hill the truck would roll back over it
            else if (box.Gear > start && speed < 1 && drive.Acceleration < brisk || drive.Throttle > 0 && stands && !isHeld && box.Gear < start - 1) box.Engage(start);
        }
        else
        {
            isHeld = false;
            Change(drive);
        }
    }

    void Change(in Drive drive)
    {
        float rpm = Rpm(box.Gear, drive, drive.Speed), throttle = drive.Throttle, limiter = engine.LimiterRpm / 2100;
        bool holds = drive.EngineBrake > .05f, coasts = throttle < .02f && !holds;
        float up = (holds ? 2150 : drive.Brakes ? 2000 : coasts ? 1250 : 1300 + 480 * throttle * throttle) * limiter; // who brakes needs no higher gear
        float down = (holds ? 1500 : coasts ? 900 : 1000 + 230 * throttle) * limiter;

        if (rpm > up && box.Gear < box.Gears && (box.SinceShift > .7f || rpm > 1950 * limiter)) Up(drive, down, holds, rpm > 2000 * limiter);
        bool isLaunching = throttle > 0 && box.Gear <= 4 && drive.Acceleration > .1f; // the clutch still slips
        // where wheels would only spin, a lower gear pulls no better, and the truck would stand before it is in
        if (!holds && !coasts && rpm > 900 * limiter && Pull(rpm, drive) > drive.Grip) return;
        // with a light foot a gear that keeps the speed will do: the next lower one would soon ask for this one again
        float enough = throttle < .5f && rpm > 980 * limiter ? -.06f : .12f;
        if (rpm < down && box.Gear > 1 && box.SinceShift > .4f && !isLaunching && (drive.Acceleration < enough || rpm < 880 * limiter || holds))
            Down(drive, down, (holds ? 2050 : 1750) * limiter);
    }

    float Pull(float rpm, in Drive drive) => engine.Power(rpm) * efficiency / Math.Max(drive.Speed, 1);

    void Up(in Drive drive, float down, bool holds, bool mustShift)
    {
        float resistance = drive.Resistance;
        float after = Math.Max(.5f, drive.Speed - box.ShiftSeconds * resistance / drive.Mass); // slower once it pulls again
        for (int gear = Math.Min(box.Gear + (drive.Mass < 18_000 ? 3 : 2), box.Gears); gear > box.Gear; gear--)
        {
            float rpm = Rpm(gear, drive, after), pull = Math.Min(drive.Grip, Pull(rpm, drive));
            bool isBrisk = pull - resistance > drive.Mass && rpm > 950; // a light truck needs few of its gears
            if (!isBrisk && rpm < (gear == box.Gear + 1 ? Math.Min(980, down + 40) : down + 130)) continue;
            if (!holds && !mustShift && pull <= resistance * 1.15f + drive.Mass * .03f) continue;
            box.Engage(gear);
            return;
        }
    }

    void Down(in Drive drive, float down, float most)
    {
        int best = box.Gear - 1;
        for (int gear = best; gear >= Math.Max(1, box.Gear - 5); gear--)
        {
            float rpm = Rpm(gear, drive, drive.Speed);
            if (rpm > most) break;
            best = gear;
            if (rpm > down + 150) break;
        }
        box.Engage(best);
    }

    /// The highest gear that still starts briskly here.
    int Starting(in Drive drive)
    {
        int gear = Math.Min(4, box.Gears);
        while (gear > 1 && !Pulls(gear, drive, drive.Slope, 2.4f)) gear--;
        return gear;
    }

    /// The same backwards, where nobody is in a hurry.
    int Backing(in Drive drive)
    {
        int gear = box.ReverseGears;
        while (gear > 1 && !Pulls(-gear, drive, -drive.Slope, 1)) gear--;
        return gear;
    }

    bool Pulls(int gear, in Drive drive, float rise, float briskly) =>
        engine.Power(1000) / 104.7f * Math.Abs(box.Ratio(gear)) * efficiency / drive.WheelRadius > drive.Mass * (9.81f * Math.Max(0, rise) + briskly);
}
