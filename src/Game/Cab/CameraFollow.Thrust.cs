namespace Roadmirth.Game.Cab;

/// Throttle and brake are felt from outside, too: a truck that pulls gets ahead of the camera, and one that brakes comes closer.
public sealed partial class CameraFollow
{
    const float catchesUp = 2, eases = .12f;       // a second; seconds: a blow doesn't throw it
    const float pulls = .16f, brakes = .06f;       // of its distance, for each m/s that it is slower or faster
    const float mostPull = .09f, mostBrake = .13f;
    /// The camera's own speed, in m/s, and what it has of its distance.
    float follows, thrust = 1, thrustSpeed;

    float Thrust(float seconds)
    {
        float speed = engineController.Speed;
        follows += (speed - follows) * Approach.Share(catchesUp, seconds);
        float ahead = speed - follows, most = ahead > 0 ? mostPull : mostBrake;
        return thrust = Approach.Softly(thrust, 1 + most * MathF.Tanh(ahead * (ahead > 0 ? pulls : brakes) / most), ref thrustSpeed, eases, seconds);
    }
}
