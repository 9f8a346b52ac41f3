namespace Roadmirth.Game.Cab;

/// Speed, throttle and brake are felt from outside, too: a truck that pulls gets ahead of the camera, and one that brakes comes closer.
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

    const float wide = 50, wider = 10, fast = 21; // degrees of the picture's height, and what speed adds; m/s
    const float comes = .6f; // of what would leave the truck as large as it was
    float rush, closer = 1;

    /// The faster he is, the wider is the lens, and the closer the camera: the road rushes by, and the truck hardly shrinks.
    void Widen(float seconds)
    {
        static float Half(float degrees) => MathF.Tan(degrees * MathF.PI / 360);
        rush += (Math.Max(CurrentMode == DrivingCameraMode.FreeOrbit ? raised : 0, Math.Min(1, engineController.Speed / fast)) - rush) * Approach.Share(catchesUp, seconds);
        Camera.FieldOfView = wide + wider * rush * rush;
        closer = CurrentMode == DrivingCameraMode.FreeOrbit ? float.Lerp(1, Half(wide) / Half(Camera.FieldOfView), comes) : 1;
    }
}
