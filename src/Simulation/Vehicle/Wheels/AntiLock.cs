namespace Roadmirth.Simulation;

/// Lets a wheel's brake go before it locks, so that the truck can still be steered.
public sealed class AntiLock
{
    const float slips = .11f, releases = 9, returns = 4, least = .15f; // with more slip it holds no more, and nothing to the side: the truck would swing round

    public bool IsEnabled { get; set; } = true;
    /// It works right now.
    public bool IsActive { get; private set; }

    internal void Advance(Wheels wheels, float seconds)
    {
        IsActive = false;
        foreach (var wheel in wheels)
        {
            float speed = Math.Abs(wheel.RoadSpeed), rim = Math.Abs(wheel.AngularSpeed) * wheel.Radius;
            bool locks = IsEnabled && wheel.IsGrounded && speed > 1.5f && 1 - rim / speed > slips;
            wheel.BrakeShare = locks ? Math.Max(least, wheel.BrakeShare - releases * seconds) : Math.Min(1, wheel.BrakeShare + returns * seconds);
            IsActive |= locks;
        }
    }
}
