using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// A bend pushes the driver's head outwards. A cab on its springs leans by a degree, which nobody sees on a screen.
[Order(92)]
public sealed class BendSway : Component
{
    const float settles = .45f, most = 3; // seconds; m/s²
    const float moves = .009f, tilts = .45f; // for each m/s²: metres, degrees

    public required VehicleController vehicle { get; init; }

    float pushed, speed;

    protected override void OnLateUpdate()
    {
        float left = vehicle.Body.AngularVelocity.Y * vehicle.SignedSpeed;
        pushed = Approach.Softly(pushed, -Math.Clamp(left, -most, most), ref speed, settles, Clock.Delta);
        (Thing.Position, Thing.Angles) = (new(pushed * moves, 0, 0), new(0, 0, -pushed * tilts));
    }
}
