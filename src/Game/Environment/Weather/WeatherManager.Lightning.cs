namespace Roadmirth.Game.Environment;

/// Strikes in a storm, and how the sky flickers after each.
public sealed partial class WeatherManager
{
    /// More than three bright flashes within a second harm some people.
    const int brightFlashes = 3;
    const float flickers = 25, fades = 3, faint = .12f;

    public LightningBoltSpawner? lightningSpawner { get => field.IfAlive; init; }
    /// Seconds between strikes.
    public float thunderMinDelay { get; init; } = 5;
    public float thunderMaxDelay { get; init; } = 15;
    /// Metres from the truck, and above it.
    public float minDistance { get; init; } = 100;
    public float maxDistance { get; init; } = 400;
    public float lightningHeight { get; init; } = 120;
    public float lightningDuration { get; init; } = 2;
    public float flashIntensity { get; init; } = 2.5f;

    float thunderTimer, lightningTimer;

    void DrawThunderTimer() => thunderTimer = Game.Random.Between(thunderMinDelay, thunderMaxDelay);

    void TickThunder()
    {
        if ((thunderTimer -= Clock.Delta) > 0) return;
        Strike();
        DrawThunderTimer();
    }

    /// Where nobody drives, around whoever looks.
    Vector3? Middle => vehicleHandler != null ? vehicleHandler.vehicle?.WorldPosition : Game.Stage.Eye?.Thing.WorldPosition;

    [Command("weather.strike", "Lets lightning strike near the truck"), OnPanel("Weather", "Lightning")]
    public void Strike()
    {
        if (Middle is not { } truck)
        {
            Game.Log.Warn("[WeatherManager] Cannot play thunder. Vehicle handler is missing.");
            return;
        }
        float around = Game.Random.Between(0, MathF.Tau), away = Game.Random.Between(minDistance, maxDistance);
        Strike(truck, truck + new Vector3(MathF.Sin(around) * away, lightningHeight, MathF.Cos(around) * away));
    }

    internal void Strike(Vector3 truck, Vector3 at)
    {
        if (lightningSpawner is { } spawner)
        {
            spawner.Thing.WorldPosition = at;
            spawner.SpawnThunderEffect(Vector3.Distance(truck, at));
        }
        (lightningTimer, Game.Stage.Air.FlashAt) = (lightningDuration, at);
    }

    void Flicker()
    {
        if (lightningTimer <= 0) return;
        lightningTimer -= Clock.Delta;
        Game.Stage.Air.Flash = lightningTimer > 0 ? flashIntensity * FlashAfter(lightningDuration - lightningTimer) : 0;
    }

    /// From 0 to 1. One flash each quarter of a second, each fainter than the last.
    internal static float FlashAfter(float seconds)
    {
        float strength = MathF.Max(0, MathF.Sin(flickers * seconds)) * MathF.Exp(-fades * seconds);
        return seconds * flickers < brightFlashes * MathF.Tau ? strength : strength * faint;
    }
}
