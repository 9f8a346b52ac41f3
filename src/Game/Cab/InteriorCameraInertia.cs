using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Cab;

/// An engine that pulls presses the driver into his seat; when it lets go, his head comes forward once.
[Order(91)]
public sealed class InteriorCameraInertia : Component
{
    const float falls = 600, fallsFast = 2500; // turns a minute, each second
    /// A head is heavy: it takes a kick so many seconds to set it going. At once, the whole cab would jump before his eyes.
    public const float Heavy = .1f;

    public required VehicleInitialzer vehicle { get; init; }
    /// Metres; how quickly he follows, a second.
    public float maxBackOffset { get; init; } = .04f;
    public float forwardKick { get; init; } = .025f;
    public float response { get; init; } = 5;

    Vector3 baseLocalPos;
    float currentZ, zVelocity, before, kicked, push;

    protected override void OnStart() => (baseLocalPos, before) = (Thing.Position, Rpm);

    float Rpm => vehicle.vc.Powertrain?.Engine.Rpm ?? 0;

    /// One kick for each time the engine slows, however long that takes.
    protected override void OnPhysics()
    {
        float rate = (Rpm - before) / Clock.PhysicsDelta, share = Math.Clamp(-rate / fallsFast, 0, 1);
        before = Rpm;
        float more = rate > -falls ? 0 : Math.Max(0, share - kicked);
        kicked = rate > -falls ? 0 : kicked + more;
        push += more * forwardKick * (2 * response) * MathF.E; // about so far he comes before the seat holds him again
        float now = push * Math.Min(1, Clock.PhysicsDelta / Heavy);
        (push, zVelocity) = (push - now, zVelocity + now);
    }

    protected override void OnLateUpdate()
    {
        float load = vehicle.vc.Powertrain is { Engine.IsRunning: true } drive ? drive.Engine.Load : 0;
        currentZ = Approach.Softly(currentZ, load > .1f ? -maxBackOffset * load : 0, ref zVelocity, 1 / response, Clock.Delta);
        Thing.Position = baseLocalPos + new Vector3(0, 0, currentZ);
    }
}
