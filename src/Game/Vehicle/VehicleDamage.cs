namespace Roadmirth.Game.Vehicle;

/// What slides along something hard scrapes, where they touch, and the louder the faster. On the object of a body.
public sealed class VehicleDamage : Component
{
    const int most = 4; // contacts
    const float slides = .01f, soft = .3f;

    public SoundClip? scratchClip { get; init; } = SoundClip.Get("sounds/scrape");
    /// m/s along the other's surface.
    public float minScratchSpeed { get; init; } = 1.5f;
    public float maxScratchSpeed { get; init; } = 8;
    public float minInterval { get; init; } = .12f;
    public float minVolume { get; init; } = .2f;
    public float maxVolume { get; init; } = .8f;
    /// What bounces doesn't scrape.
    public bool hardSurfaceOnly { get; init; } = true;

    readonly SoundSource source = new() { Spatial = 1, Near = 6, Far = 160, Group = SoundGroup.Vehicle };
    Body rb { get => field.IfAlive!; set; } = null!;
    double lastScratchTime = -999;

    protected override void OnCreated()
    {
        rb = Thing.Get<Body>()!;
        Thing.Add(new Thing("Scrape", source));
    }

    protected override void OnContact(Collision hit)
    {
        if (scratchClip == null || Clock.Now - lastScratchTime < minInterval || hardSurfaceOnly && hit.Other.Bounce > soft) return;
        int count = Math.Min(hit.Points.Length, most), sliding = 0;
        float sum = 0;
        Vector3 place = default;
        foreach (var (point, normal) in hit.Points[..count])
        {
            var velocity = rb.VelocityAt(point) - (hit.Other.Body?.VelocityAt(point) ?? default);
            if (normal.LengthSquared() > .5f) velocity -= normal * Vector3.Dot(velocity, normal);
            if (velocity.Length() is not (> slides and var speed)) continue;
            (sum, place, sliding) = (sum + speed, place + point, sliding + 1);
        }
        if (sliding == 0 || sum / count < minScratchSpeed) return;
        lastScratchTime = Clock.Now;
        source.Thing.WorldPosition = place / sliding;
        source.PlayOnce(scratchClip, Volume(sum / count), Game.Random.Between(.92f, 1.08f));
    }

    public float Volume(float speed) => minScratchSpeed == maxScratchSpeed ? minVolume
        : Wave.Between(minVolume, maxVolume, Math.Clamp((speed - minScratchSpeed) / (maxScratchSpeed - minScratchSpeed), 0, 1));
}
