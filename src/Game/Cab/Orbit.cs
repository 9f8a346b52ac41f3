namespace Roadmirth.Game.Cab;

/// Where a camera is that goes around a truck: angles in degrees, seen from the truck; distances in metres.
sealed class Orbit
{
    const float lowest = -20, highest = 80, nearest = 5, farthest = 50, farthestWithTrailer = 65;
    const float trailerRoom = 12, trailerFrom = 110, trailerFull = 165, follows = 4;

    public static readonly (float Yaw, float Pitch) Starting = (146, 7), Driving = (0, 10), Reversing = (178, 20),
        ReversingWithTrailer = (178, 28);

    /// Whoever comes to his truck looks at its face, from whichever side it can be seen.
    public static readonly (float Yaw, float Pitch)[] StartingSides = [Starting, (-146, 7), (125, 8), (-125, 8), (165, 10), (90, 9), (-90, 9), (35, 12), (-35, 12), (0, 11)];

    public float Yaw { get; set => field = Turns.Way(0, value); }
    /// Positive looks down.
    public float Pitch { get; set => field = Math.Clamp(value, lowest, highest); } = Driving.Pitch;
    /// What the player chose.
    public float Zoom { get; set; } = 14;
    /// What it is now.
    public float Distance { get; set; } = 14;
    /// Added behind a coupled trailer.
    public float TrailerRoom { get; set; }
    /// 0 to 1: how far it looks over the truck at the road ahead.
    public float Over { get; set; }

    /// Where the camera looks. Lifted, it looks down by so much more.
    public Vector3 Way(Quaternion truck, float turned = 0, float lift = 0) => Vector3.Transform(Vector3.UnitZ, truck * Turns.Of(Math.Min(Pitch + lift, highest), Yaw + turned));

    /// The camera backs away as far as it is behind the trailer, or by a share of that.
    public void Advance(bool hasTrailer, float behind, float share, float seconds)
    {
        float most = hasTrailer ? farthestWithTrailer : farthest, follow = Math.Clamp(seconds * follows, 0, 1);
        Zoom = Math.Clamp(Zoom, nearest, most);
        TrailerRoom += (RoomFor(hasTrailer, behind) * share - TrailerRoom) * follow;
        Over += (ShareFor(behind) - Over) * follow;
        Distance += (Math.Clamp(Zoom + TrailerRoom, nearest, most) - Distance) * follow;
    }

    /// Behind: degrees between the truck's nose and where the camera is.
    public static float RoomFor(bool hasTrailer, float behind) =>
        hasTrailer ? trailerRoom * ShareFor(behind) : 0;

    static float ShareFor(float behind) => Math.Clamp((behind - trailerFrom) / (trailerFull - trailerFrom), 0, 1);
}
