/*
 * Moves a surface between dry and wet by fading four values. On start, at intervals and when the
 * weather changes, Evaluate passes the wanted state to Turn, which ignores repeats, holds back
 * drying for a while and starts Fade. Fade reads Now once, then calls Write frame by frame until
 * the target is reached. Subclasses supply ShouldBeWet, Now and Write; Begin, Changes and Dried
 * are optional hooks.
 */
namespace Roadmirth.Game.Environment;

/// What roads and puddles have in common: they turn wet when it rains, wait a while once it ends, then dry. Wet targets are
/// shares of a range, dry values are written as they are.
public abstract class WeatherWetness : Component
{
    const float leastInterval = .05f;
    /// <summary>
    /// A dryCandidateStartTime below zero means that no wait for drying is running.
    /// </summary>
    float checkTimer, dryCandidateStartTime = -1;
    Routine fade;

    public float setTargetMetallic { get; init; } = 1;
    public float setTargetRoadSmoothness { get; init; } = .5f;
    public float setTargetPuddleSmoothness { get; init; } = 3.5f;
    public float setTargetRippleStrength { get; init; } = .2f;
    public float dryMetallic { get; init; }
    public float dryRoadSmoothness { get; init; }
    public float dryPuddleSmoothness { get; init; }
    public float dryRippleStrength { get; init; }
    public (float Least, float Most) metallicRange { get; init; } = (.1f, 1);
    public (float Least, float Most) roadSmoothnessRange { get; init; } = (.1f, 1);
    public (float Least, float Most) puddleSmoothnessRange { get; init; } = (.1f, 1);
    public (float Least, float Most) rippleStrengthRange { get; init; } = (.1f, 1);
    /// Share of the way that is done each second.
    public float fadeInSpeed { get; init; } = 5;
    public float fadeOutSpeed { get; init; } = 20;
    public float rainIntensityThreshold { get; init; } = .01f;
    public float rainStateCheckInterval { get; init; } = .25f;
    public float dryDelaySeconds { get; init; } = 2;

    /// <summary>
    /// Where the surface is heading, not how wet it is: Turn flips it before the fade begins.
    /// </summary>
    protected bool IsWet { get; set; }
    protected abstract bool ShouldBeWet { get; }
    /// Where a fade begins; without a material there is none.
    protected abstract RoadWater? Now { get; }
    protected abstract void Write(in RoadWater water);
    protected virtual void Dried() { }

    protected RoadWater Dry => new(dryMetallic, dryRoadSmoothness, dryPuddleSmoothness, dryRippleStrength);
    protected RoadWater Wettest => new(In(metallicRange, setTargetMetallic), In(roadSmoothnessRange, setTargetRoadSmoothness),
        In(puddleSmoothnessRange, setTargetPuddleSmoothness), In(rippleStrengthRange, setTargetRippleStrength));

    /// <summary>
    /// Shares above 1 count as 1: 3.5 for puddles gives the top of the range, while .2 for ripples
    /// gives .1 + .9 * .2 = .28.
    /// </summary>
    static float In((float Least, float Most) range, float share) => float.Lerp(range.Least, range.Most, Math.Clamp(share, 0, 1));

    protected override void OnStart()
    {
        WeatherManager.Instance?.OnWeatherChange.Listen(this, Evaluate);
        // Has to come before Evaluate, which compares with the IsWet and fades from the values
        // that Begin leaves.
        Begin();
        Evaluate();
    }

    protected virtual void Begin() { }

    protected override void OnUpdate()
    {
        checkTimer += Clock.Delta;
        if (checkTimer < Math.Max(rainStateCheckInterval, leastInterval)) return;
        checkTimer = 0;
        Evaluate();
    }

    protected virtual void Evaluate() => Turn(ShouldBeWet);

    protected void Turn(bool toWet)
    {
        // Rain during the wait cancels it, so the next dry spell counts from its own start.
        if (toWet) dryCandidateStartTime = -1;
        else if (IsWet && dryDelaySeconds > 0)
        {
            if (dryCandidateStartTime < 0) dryCandidateStartTime = (float)Clock.Now;
            if (Clock.Now - dryCandidateStartTime < dryDelaySeconds) return;
        }
        // Checks keep repeating the same answer; without this, each would restart the fade.
        if (IsWet == toWet) return;
        IsWet = toWet;
        Changes(toWet);
        // Two fades at once would both write. The new one starts from the present values, so it
        // can take over halfway.
        fade.Stop();
        fade = Fade(toWet ? Wettest : Dry, toWet ? fadeInSpeed : fadeOutSpeed);
    }

    protected virtual void Changes(bool toWet) { }

    /// At once, as developers want it, or behind a loading screen.
    protected void Jump(in RoadWater to)
    {
        fade.Stop();
        Write(to);
    }

    async Routine Fade(RoadWater to, float speed)
    {
        if (Now is not { } from) return;
        for (float share = 0; share < 1;)
        {
            // A speed of 1/15 takes 15 seconds; behind a loading screen one step does it all.
            share = Game.Stage.IsLoading ? 1 : Math.Min(1, share + Clock.Delta * speed);
            Write(RoadWater.Mix(from, to, share));
            await NextFrame;
        }
        // Ends on the exact target, free of the rounding and the ripple limit in Mix.
        Write(to);
        if (to == Dry) Dried();
    }
}
