namespace Roadmirth.Game.Vehicle;

/// Three loops of rain: light and heavy as one hears them outside, and drumming on the roof.
public sealed class RainSounds : Component
{
    const float follows = 2, silent = .001f;

    public required SoundSource lightRainSource { get => field; init; }
    public required SoundSource heavyRainSource { get => field; init; }
    public required SoundSource interiorRainSource { get => field; init; }
    public float lightRainMaxVolume { get; init; } = .75f;
    public float heavyRainMaxVolume { get; init; } = .75f;
    public float interiorRainMaxVolume { get; init; } = .75f;

    public static RainSounds AddTo(Thing truck)
    {
        SoundSource Loop(string clip) => new() { Clip = SoundClip.Get("sounds/" + clip), Loops = true, Volume = 0, Group = SoundGroup.World };
        var (light, heavy, inside) = (Loop("rain-light"), Loop("rain-heavy"), Loop("rain-roof-heavy"));
        inside.Group = SoundGroup.Vehicle;
        var sounds = new RainSounds { lightRainSource = light, heavyRainSource = heavy, interiorRainSource = inside };
        truck.Add(new Thing("Sounds of rain", light, heavy, inside, sounds));
        return sounds;
    }

    public static float Light(float rain) => Math.Clamp(Math.Min(2 * rain, 1 - (rain - .7f) / .3f), 0, 1);
    public static float Heavy(float rain) => Math.Clamp((rain - .4f) / .6f, 0, 1);

    /// At once: nobody hears the view change, or the rain has ended.
    public void Follow(float rain, bool isInside, bool atOnce)
    {
        float share = atOnce ? 1 : Math.Clamp(follows * Clock.Delta, 0, 1);
        Set(lightRainSource, isInside ? 0 : Light(rain) * lightRainMaxVolume, share);
        Set(heavyRainSource, isInside ? 0 : Heavy(rain) * heavyRainMaxVolume, share);
        Set(interiorRainSource, isInside ? rain * interiorRainMaxVolume : 0, share);
    }

    static void Set(SoundSource source, float volume, float share)
    {
        source.Volume = Math.Clamp(float.Lerp(source.Volume, volume, share), 0, 1);
        bool isHeard = source.Volume > silent;
        if (isHeard && !source.IsPlaying) source.Play();
        else if (!isHeard && source.IsPlaying) source.Stop();
    }
}
