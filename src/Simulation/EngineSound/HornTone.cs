using System.Collections.Concurrent;

namespace Roadmirth.Simulation;

/// What a horn that was bought sounds like: its trumpets in hertz, blown together, or one after the other when each note lasts
/// for some seconds. `whistle`: from membranes (0) to steam (1). `slow`: how long it takes to speak, in seconds.
[Content("vehicles/horns.json")]
public sealed record HornTone(
    [Within(60, 2000)] float[] Hertz,
    [Within(0, 1)] float Whistle = 0,
    [Within(.01, 1)] float Slow = .035f,
    [Within(0, 2)] float NoteSeconds = 0)
{
    const float sounds = 1.1f, fades = .35f; // seconds
    static readonly ConcurrentDictionary<string, SoundClip> previews = [];

    /// As it sounds when somebody tries it; null for a thing that isn't a horn.
    public static SoundClip? Preview(string horn) => Content.Get<HornTone>(horn) is { } tone ? previews.GetOrAdd(horn, name => new(name, Blow(tone))) : null;

    static float[] Blow(HornTone tone)
    {
        float held = tone.NoteSeconds > 0 ? tone.NoteSeconds * tone.Hertz.Length : sounds;
        var samples = new float[(int)((held + fades) * Wave.Rate)];
        var (voice, other, end) = (new HornVoice(tone), new float[samples.Length], (int)(held * Wave.Rate));
        voice.IsBlown = true;
        voice.Fill(samples.AsSpan(0, end), other.AsSpan(0, end));
        voice.IsBlown = false;
        voice.Fill(samples.AsSpan(end), other.AsSpan(end));
        return samples;
    }
}
