namespace Roadmirth.Simulation;

/// What somebody does next to get his load into its bay.
public enum BayStep { DriveOn, ToLine, Halt, Back, Again, Turn }

/// On the way into a bay.
public sealed partial class LeadingHand
{
    const float passed = 5; // metres past the line: it no longer concerns him

    /// Until there is a line on the ground he only knows that he has to get past his bay.
    public BayStep Onward => HaltsIn > -passed ? BayStep.ToLine : BayStep.DriveOn;

    /// The truck steers, and isn't there yet: how his load stands on its way in says nothing. `left` metres are left for it.
    public bool LeadsIn(float left)
    {
        const float there = .5f; // metres
        return IsBacking && left > there;
    }

    /// `bay` leads there from his truck, and `looks` is where it looks, both on the plan.
    public BayStep NextInBay(VehicleController truck, Vector2 bay, Vector2 looks, float left)
    {
        const float past = 12, heldNear = 26; // metres beyond a bay from which a trailer can be backed in, and in any case be led
        const float rolls = .3f, reacts = 1; // m/s, seconds
        const float across = -.3f; // cosine
        if (LeadsPast) return Onward;
        if (LeadsIn(left) && HasToDriveOn) return BayStep.Again;
        if (LeadsIn(left) || CanBackIn) return BayStep.Back;
        var forward = truck.Thing.Forward.Plan();
        bool isBackwards = truck.Powertrain is { Transmission.Gear: < 0 };
        if (HaltsIn is > -passed and var ahead && !IsPastSpot && !(ByHand.HasBegun && isBackwards)) // who ended beside it drives as far again
        {
            if (ahead > reacts * truck.SignedSpeed) return BayStep.ToLine;
            if (truck.SignedSpeed > rolls) return BayStep.Halt;
        }
        else
        {
            bool isHeld = !isBackwards && !IsPastSpot && !IsBlocked && Help != DrivingHelp.None; // who backs up so soon is sent forward, or wouldn't get in
            if (Vector2.Dot(bay, forward) > -(isHeld ? heldNear : past)) return BayStep.DriveOn;
        }
        bool isLost = Help is not (DrivingHelp.None or DrivingHelp.Steady) && !ByHand.IsHis; // nothing leads him, and he doesn't steer
        if (isBackwards && (isLost || truck is { Speed: < rolls, RollGuard.IsActive: true })) return BayStep.Again;
        return Vector2.Dot(looks, forward) < across ? BayStep.Turn : BayStep.Back; // nobody gets in from its closed end
    }
}
