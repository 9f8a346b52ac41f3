namespace Roadmirth.Game.Vehicle;

/// A truck that runs into something is heard: a post rattles, a wall bangs.
public sealed class CrashSound : Component
{
    const float softest = 50, loudest = 1e5f, quiet = .15f, pause = .25f; // newton seconds; volume; seconds
    static readonly SoundClip clip = SoundClip.Get("sounds/crash");
    readonly SoundSource source = new() { Group = SoundGroup.Vehicle, Spatial = 1 };
    double last = double.MinValue;

    public required VehicleEvent vehicleEvents { get; init; }

    protected override void OnCreated()
    {
        Thing.Add(source);
        vehicleEvents.onCollisionHappened.Listen(this, hit =>
        {
            if (Volume(hit.Impulse) is not (> 0 and var volume) || Clock.Now - last < pause) return;
            last = Clock.Now;
            source.PlayOnce(clip, volume, pitch: 1.3f - .4f * volume); // what is light sounds higher
        });
    }

    /// Ears count in powers.
    public static float Volume(float impulse) =>
        impulse < softest ? 0 : quiet + (1 - quiet) * Math.Clamp(MathF.Log(impulse / softest) / MathF.Log(loudest / softest), 0, 1);
}
