namespace Roadmirth.Game.Environment;

/// Lights the lamps of streets, houses and traffic where no clock runs: in the garage, in showcases.
public sealed class Lamplighter : Component
{
    const float sunrise = 6, sunset = 18;

    public required SkyController sky { get => field; init; }

    protected override void OnStart()
    {
        if (SkyController.Instance != sky) return; // the scene brought another one
        if (TimeManager.Instance == null) Game.Stage.Air.Lamps = sky.time is > sunrise and < sunset ? 0 : 1;
    }
}
