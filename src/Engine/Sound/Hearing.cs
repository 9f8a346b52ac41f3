namespace Roadmirth.Engine;

/// What reaches each ear of a sound in the world: less from afar and from the other side, and duller.
readonly record struct Hearing(float Left, float Right, float Clear)
{
    const float speedOfSound = 340, fastest = 80; // m/s; what seems faster was put elsewhere

    public static Hearing From(SoundSource source, Voice voice, Thing? eye, float seconds)
    {
        if (source.Spatial <= 0 || eye is null) return new(1 - source.Spatial, 1 - source.Spatial, 1);
        var way = source.Thing.WorldPosition - eye.WorldPosition;
        float distance = way.Length(), share = source.Falloff?.Invoke(distance) ?? Falloff(distance, source.Near, source.Far);
        float side = distance > .01f ? Vector3.Dot(way / distance, eye.Right) * Math.Min(1, distance / 2) : 0;
        if (source.Doppler > 0) Shift(voice, distance, source.Doppler, seconds);
        float flat = 1 - source.Spatial;
        return new(flat + source.Spatial * share * MathF.Sqrt(1 - .85f * side), flat + source.Spatial * share * MathF.Sqrt(1 + .85f * side),
            1 / (1 + source.Spatial * distance / 250));
    }

    static float Falloff(float distance, float near, float far) =>
        distance <= near ? 1 : near / distance * (1 - Ease.Smooth(far * .6f, far, distance));

    static void Shift(Voice voice, float distance, float strength, float seconds)
    {
        if (voice.Distance >= 0 && seconds > 0 && (distance - voice.Distance) / seconds is > -fastest and < fastest and var speed)
            voice.Shift += (speedOfSound / (speedOfSound + speed * strength) - voice.Shift) * Math.Min(1, seconds * 12);
        voice.Distance = distance;
    }
}
