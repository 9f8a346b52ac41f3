using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// Steers the water on the truck's windows: how much falls, whether weight or wind moves it, and where the blades passed.
[Order(16)]
public sealed class VehicleRainController : Component
{
    /// How drops behave from a speed on.
    public sealed record RainPreset(float speedKmh, float rainIntensity = 1, float rainSpeed = 1);

    public sealed record WiperRainSettings(float strengthPerSweep = .4f, float maxStrength = 1, float waterReturnDuration = 3, float clearSmoothingSpeed = 8, float holdCleanDuration = .2f);

    const float windBuilds = .8f, dialScale = 2.5f, slows = .7f;

    public required VehicleController vc { get => field; init; }
    public required Thing interior { get => field; init; }
    public required WiperController wiperController { get => field; init; }
    public IReadOnlyList<RainPreset> presets { get; init; } = [new(0), new(20, 1, 1.2f), new(60, 1, 1.8f), new(120, 1, 3)];
    public WiperRainSettings wiperRain { get; init; } = new();
    public bool enableWipers { get; set; } = true;
    public float transitionSpeed { get; init; } = 3;
    /// Seconds until a wiped place is wet again, without rain and in the heaviest.
    public (float Dry, float Full) rewetSeconds { get; init; } = (8, 5);
    /// The blade's inner end, as a share of its reach.
    public float bladeStart { get; init; } = .2f;
    /// Between these speeds, in km/h, wind takes over from gravity.
    public (float From, float To) windTakeoverKmh { get; init; } = (25, 75);
    public float gravitySlideRate { get; init; } = .9f;
    public float windSlideRate { get; init; } = .75f;
    public float speedRainBoost { get; init; } = .3f;

    readonly List<BladeTrack> blades = [];
    float maxRainIntensity, rain, rainSpeed = 1, windBlend, wipeClock, wiperStrength, targetStrength, cleanHold;
    /// What the washers spray onto a dirty windscreen before the blades.
    float washes;
    bool isMeasured;
    (float All, float Wiped) soiled;
    ScreenFilms? dirt, water;

    CabGlass? Glass => interior.Get<CabinView>()?.Glass;

    public void SetMaxRainIntensity(float intensity) => maxRainIntensity = Math.Clamp(intensity, 0, 1);

    /// The windscreen, and the part of it where the blades pass; from 0 to 1.
    public void SetDirt(float windshield, float wiped) => soiled = (windshield, wiped);

    protected override void OnStart()
    {
        wiperController.OnWiperReachedTop.Listen(this, HandleWiperReachedTop);
        if (presets.Count > 0) return;
        Game.Log.Error("No rain presets assigned.");
        Enabled = false;
    }

    void HandleWiperReachedTop(WiperController.Wiper wiper)
    {
        if (!enableWipers || wiperController.CurrentState == 0) return;
        targetStrength = Math.Clamp(targetStrength + wiperRain.strengthPerSweep, 0, wiperRain.maxStrength);
        cleanHold = Math.Max(cleanHold, wiperRain.holdCleanDuration);
    }

    protected override void OnLateUpdate()
    {
        float seconds = Clock.Delta, kmh = vc.Speed * 3.6f;
        var preset = presets[0];
        for (int i = 1; i < presets.Count && presets[i].speedKmh <= vc.Speed * dialScale; i++) preset = presets[i];
        float share = Approach.Share(transitionSpeed, seconds);
        rain += Math.Min(1, 2 * share) * (preset.rainIntensity * maxRainIntensity - rain);
        rainSpeed = Approach.Steadily(rainSpeed, preset.rainSpeed, 4 * share);
        windBlend = Approach.Steadily(windBlend, Ease.Smooth(windTakeoverKmh.From, windTakeoverKmh.To, kmh), windBuilds * seconds);
        Clear(seconds);
        if (Glass is not { } glass) return;
        foreach (var pane in glass.Panes)
        {
            pane.Rain = Math.Clamp((1 + speedRainBoost * windBlend) * rain, 0, 1) * Game.Stage.Air.Open;
            (pane.Gravity, pane.Wind) = (gravitySlideRate * (1 - slows * windBlend), windSlideRate * windBlend * (pane == glass.Windscreen ? 1 : rainSpeed));
        }
        if (!interior.ActiveInScene) return;
        if (!isMeasured) Measure(glass);
        if (dirt != null || soiled.All > .02f && glass.Windscreen != null) (dirt ??= WindscreenDirt.On(glass.Windscreen!, blades)).Show(soiled.All, soiled.Wiped);
        wipeClock += seconds;
        float wiped = float.NegativeInfinity; // when a blade moved last
        foreach (var blade in blades)
        {
            blade.Follow(On(glass.Windscreen!, blade.arm.ToWorld(blade.tipLocal)), wipeClock, enableWipers);
            wiped = Math.Max(wiped, blade.lastMove);
        }
        const float least = .04f, sprays = 3; // share of dirt; times a second
        washes = Approach.Steadily(washes, wiperController.CurrentState > 0 && soiled.All > least ? 1 : 0, sprays * seconds);
        float falls = Math.Max(rain * Game.Stage.Air.Open, washes);
        if (glass.Windscreen != null && (water != null || falls > 0)) (water ??= WindscreenWater.On(glass.Windscreen, blades)).Show(falls, falls * Rewet(wiped));
    }

    void Clear(float seconds)
    {
        if (!enableWipers) targetStrength = 0;
        else if (cleanHold > 0) cleanHold -= seconds;
        else targetStrength = Math.Max(0, targetStrength - seconds / wiperRain.waterReturnDuration);
        wiperStrength = Approach.Steadily(wiperStrength, targetStrength, seconds * wiperRain.clearSmoothingSpeed);
    }

    // ---- The blades on the glass ----

    static Vector2 On(WetGlass glass, Vector3 place)
    {
        var p = glass.Thing.ToLocal(place);
        return new(p.X, p.Y);
    }

    void Measure(CabGlass glass)
    {
        isMeasured = true;
        if (glass.Windscreen is not { } screen) return;
        var model = interior.Get<CabinView>()!.Own.Model;
        foreach (var (wiper, side) in new[] { (wiperController.leftWiper, "left"), (wiperController.rightWiper, "right") })
        {
            if (wiper.arm is not { } arm) continue;
            var (tip, now) = (WiperBlades.Tip(model, side), arm.Angles);
            var pivot = On(screen, arm.WorldPosition);
            arm.Angles = wiper.startRotation;
            var start = On(screen, arm.ToWorld(tip)) - pivot;
            arm.Angles = wiper.endRotation;
            var end = On(screen, arm.ToWorld(tip)) - pivot;
            arm.Angles = now;
            blades.Add(new()
            {
                arm = arm, tipLocal = tip, pivot = pivot, angleStart = MathF.Atan2(start.Y, start.X), angleEnd = MathF.Atan2(end.Y, end.X),
                reachOuter = start.Length() * 1.03f, reachInner = start.Length() * bladeStart,
            });
        }
        screen.Dryness = Dryness;
    }

    /// 1 where a blade passes at this moment, then less until the place is wet again.
    float Dryness(Vector2 place)
    {
        float last = float.MinValue;
        foreach (var blade in blades) last = Math.Max(last, blade.LastAt(place));
        return 1 - Rewet(last);
    }

    /// From 0 right after a blade to 1.
    float Rewet(float last) => Math.Clamp((wipeClock - last) / float.Lerp(rewetSeconds.Dry, rewetSeconds.Full, rain), 0, 1);
}
