namespace Roadmirth.Engine;

/// Sounds that are turned up and down together. Numbers by name are for whoever sets and reads them.
public sealed class SoundGroup(string name)
{
    public const string Music = "Music", Effects = "Effects", Vehicle = "Vehicle", World = "World";
    /// By so much the road is louder than its sounds were made: an hour of driving then comes to −23 LUFS.
    public const float OnTheRoad = 1.5f;
    readonly Dictionary<string, float> numbers = [];

    public string Name => name;
    public float Volume { get; set => field = Math.Max(0, value); } = 1;
    /// Decibels, 0 or less: what walls and closed windows take.
    public float Attenuation { get; set => field = Math.Min(0, value); }
    /// 0 clear, 1 as through a wall.
    public float Muffled { get; set => field = Math.Clamp(value, 0, 1); }
    /// Steps back while a signal sounds.
    public bool Yields { get; set; }

    public float this[string number] { get => numbers.GetValueOrDefault(number); set => numbers[number] = value; }

    internal float Level => Volume * Wave.Gain(Attenuation);
}
