using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Rain reaches the truck here. What comes before there is one is kept for it.
public sealed partial class VehicleHandler
{
    const float wetSurfaceIntensityThreshold = .01f;

    bool? pendingRainState;
    (float Intensity, float Rate)? pendingRain;
    bool warnedDeferredWeatherApply;

    void ApplyPendingWeatherState()
    {
        warnedDeferredWeatherApply = false;
        if (pendingRainState is { } isRaining) SetRain(isRaining);
        if (pendingRain is var (intensity, rate)) SetRainIntensity(intensity, rate);
    }

    public void SetRain(bool isRaining)
    {
        pendingRainState = isRaining;
        if (vc is not { } truck) { Defer("rain state"); return; }
        truck.IsRainedOn = isRaining;
        ve?.ToggleRainEffect(isRaining);
        if (isRaining) return; // how wet the road is, its intensity says
        vgd?.isRaining = false;
        truck.Ground.Preset = SurfacePreset.Dry;
    }

    public void SetRainIntensity(float intensity, float emmisionRate)
    {
        intensity = Math.Clamp(intensity, 0, 1);
        pendingRain = (intensity, emmisionRate);
        if (vc is not { } truck) { Defer("rain intensity"); return; }
        truck.Rain = intensity;
        bool isWet = intensity > wetSurfaceIntensityThreshold;
        truck.Ground.Preset = isWet ? SurfacePreset.Wet : SurfacePreset.Dry;
        vgd?.isRaining = isWet;
        if (ve is { } effects) effects.SetRainEffect(intensity, emmisionRate);
        else Game.Log.Warn("[VehicleHandler] No VehicleEffects handler found. Cannot set rain intensity.");
    }

    void Defer(string what)
    {
        if (!warnedDeferredWeatherApply) Game.Log.Warn($"[VehicleHandler] Vehicle is not initialized yet. Deferring {what}.");
        warnedDeferredWeatherApply = true;
    }
}
