using Roadmirth.Models;

namespace Roadmirth.Game.Environment;

/// Shows a bolt where its object stands, and lets its thunder follow as late as the distance says.
public sealed class LightningBoltSpawner : Component
{
    const float speedOfSound = 343, lasts = .6f;

    public IReadOnlyList<Model> bolts { get; init; } = Bolts.All;
    public SoundSource? thunderSfx { get => field.IfAlive; init; }
    public IReadOnlyList<SoundClip> thunderClips { get; init; } = [SoundClip.Get("sounds/thunder-near"), SoundClip.Get("sounds/thunder-crack"), SoundClip.Get("sounds/thunder-long")];
    /// Seconds.
    public float thunderDelayMin { get; init; } = .5f;
    public float thunderDelayMax { get; init; } = 2.5f;
    public float randomPitchRange { get; init; } = .1f;

    public static Thing New()
    {
        var source = new SoundSource { Group = SoundGroup.World };
        return new("Lightning", source, new LightningBoltSpawner { thunderSfx = source }) { Active = false };
    }

    /// A clap still waiting is dropped with the storm.
    protected override void OnDisabled() => StopRoutines();

    public void SpawnThunderEffect(float distance)
    {
        if (bolts.Count == 0) Game.Log.Warn("[LightningBoltSpawner] No bolts are assigned.");
        else
        {
            var bolt = new ModelView(Game.Random.Pick(bolts)) { CastsShadow = false, Reach = 3000 };
            Game.Add(new Thing("Bolt", bolt, new LightningBolt { view = bolt }, new LightningEffectDestructor { Timer = lasts })
            {
                Position = Thing.WorldPosition, Angles = new(0, Game.Random.Between(0, 360), 0),
            });
        }
        PlayThunderSFX(distance);
    }

    public void PlayThunderSFX(float distance)
    {
        if (thunderSfx != null && thunderClips.Count > 0) Clap(Math.Clamp(distance / speedOfSound, thunderDelayMin, thunderDelayMax));
    }

    async Routine Clap(float after)
    {
        await Seconds(after);
        if (thunderSfx is not { } source) return;
        source.Pitch = Game.Random.Between(1 - randomPitchRange, 1 + randomPitchRange);
        source.PlayOnce(Game.Random.Pick(thunderClips));
    }
}

/// Glows as the sky around it flickers.
public sealed class LightningBolt : Component
{
    const float glow = 6;
    float age;

    public required ModelView view { get; init; }

    protected override void OnEnabled() => Shine();

    protected override void OnUpdate()
    {
        age += Clock.Delta;
        Shine();
    }

    void Shine() => view[Slot.Paint].Glow = glow * Math.Max(age < .05f ? 1 : .04f, WeatherManager.FlashAfter(age));
}
