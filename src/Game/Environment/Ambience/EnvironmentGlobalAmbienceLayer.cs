namespace Roadmirth.Game.Environment;

/// A sound that is everywhere, in its hours and its weather.
public sealed class EnvironmentGlobalAmbienceLayer
{
    public string name { get; init; } = "";
    public EnvironmentSoundCategory category { get; init; }
    public EnvironmentTimeRule timeRule { get; init; }
    public float customStartHour { get; init; } = 6;
    public float customEndHour { get; init; } = 18;
    public EnvironmentWeatherRule weatherRule { get; init; }
    public SoundClip? loopClip { get; init; }
    public float volume { get; init; } = .35f;

    public SoundSource? Source { get => field.IfAlive; private set; }
    public float CurrentVolume { get; private set; }

    internal void Create(Thing parent, int index)
    {
        if (loopClip is null) return;
        Source = new() { Clip = loopClip, Loops = true, Volume = 0, Priority = 160, Group = SoundGroup.World };
        parent.Add(new Thing(string.IsNullOrWhiteSpace(name) ? $"GlobalAmbience_{index}" : name, Source));
    }

    internal void Apply(EnvironmentAmbienceManager manager, float step)
    {
        if (Source is not { } source) return;
        bool sounds = manager.MatchesTime(timeRule, customStartHour, customEndHour) && manager.MatchesWeather(weatherRule);
        CurrentVolume = Approach.Steadily(CurrentVolume, sounds ? volume : 0, step);
        source.Volume = CurrentVolume > .001f ? CurrentVolume : 0;
        if (source.IsPlaying == CurrentVolume > .001f) return;
        if (source.IsPlaying) source.Stop();
        else source.Play();
    }
}
