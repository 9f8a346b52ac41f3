using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// What somebody who stays in one place is at, by its name: the motions of content/creatures/person.clips that he goes
/// through, and for how long. A sound is heard at its moment of the first motion, from 0 to 1. What is `Fair` nobody does in the rain.
[Content("behaviors.json")]
public sealed record Behavior(string Type, string Motion, double MinSeconds = 2, double MaxSeconds = 5, string Then = "", double ThenSeconds = 0, string Sound = "", double[]? SoundAt = null, bool Fair = false) : IChecked
{
    public static Behavior Get(string name) => Content.Get<Behavior>(name) ?? throw new KeyNotFoundException($"nobody knows how to be '{name}'");

    public IEnumerable<string> Faults()
    {
        foreach (string motion in (string[])[Motion, Then])
            if (motion != "" && !Figures.Knows(Figures.People[0], motion)) yield return $"people have no motion '{motion}'";
        if (Sound != "" && SoundClip.Get($"sounds/{Sound}") == null) yield return $"there is no sound '{Sound}'";
    }
}
