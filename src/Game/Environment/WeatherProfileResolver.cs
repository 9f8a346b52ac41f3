namespace Roadmirth.Game.Environment;

/// How weather is chosen: so far only how much more often than usual it rains.
public static class WeatherProfileResolver
{
    sealed class State { public float RainChance = 1; }

    public static float RainChanceMultiplier
    {
        get => GameHost.State<State>().RainChance;
        set => GameHost.State<State>().RainChance = Math.Clamp(value, 1, 3);
    }
}
