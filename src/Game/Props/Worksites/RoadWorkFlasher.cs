namespace Roadmirth.Game.Props;

/// The blinking lamps of arrow boards and beacons. No two are in step.
public sealed class RoadWorkFlasher : Component
{
    const float looksEvery = .5f, quickest = .05f; // seconds
    static readonly Vector3 offColour = new(.08f, .07f, .06f);
    float phase, check;
    bool on = true, asleep;

    /// Empty: every model on this object and below it.
    public Group<ModelView> lamps { get; init; } = new();
    /// Seconds from flash to flash.
    [Setting(0, 10)] public float period { get; init; } = 1.6f;
    /// The share of them that is bright.
    [Setting(.05, .95)] public float duty { get; init; } = .5f;
    [Setting(0, 2000)] public float sleepDistance { get; init; } = 700;
    /// What of the models blinks; nothing: the whole of them, which then come and go.
    public Slot? materialSlot { get; init; }

    protected override void OnCreated()
    {
        if (lamps.IsEmpty) foreach (var view in Thing.All<ModelView>()) lamps.Add(view);
        phase = Game.Random.Between(0, 1) * period;
    }

    protected override void OnUpdate()
    {
        if ((check -= Clock.Delta) <= 0)
        {
            check = looksEvery;
            asleep = Game.Stage.Eye is { } eye && Vector3.Distance(eye.Thing.WorldPosition, Thing.WorldPosition) > sleepDistance;
            if (asleep) Set(false);
        }
        if (!asleep) Set(Cycle.Wrap((float)(Clock.Now % 3600) + phase, Math.Max(period, quickest)) < period * duty);
    }

    void Set(bool value)
    {
        if (value == on) return;
        on = value;
        foreach (var lamp in lamps)
            if (materialSlot is not { } slot) lamp.Enabled = on;
            else lamp[slot] = lamp[slot] with { Colour = on ? lamp.Model.Finishes.GetValueOrDefault(slot).Colour : offColour, Glow = on ? 1 : 0 };
    }
}
