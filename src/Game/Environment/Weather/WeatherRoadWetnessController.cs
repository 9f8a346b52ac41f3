/*
 * Turns rain into values for road materials. The base class times the checks and runs the fades;
 * this one answers whether roads should be wet, where a fade starts and where its values go. Write
 * sends them to the materials and to WeatherManager, from which Begin takes them up again on
 * start. A developer's override outranks the weather until DebugReturnRoadsToWeather ends it.
 */
namespace Roadmirth.Game.Environment;

public enum DebugWetnessOverride { None, ForceWet, ForceDry }

/// Makes roads dark and shiny when it rains. The weather remembers how wet they are, for regions that come later.
public sealed class WeatherRoadWetnessController : WeatherWetness
{
    const string name = "[WeatherRoadWetnessController]";
    DebugWetnessOverride debugWetnessOverride;

    public IReadOnlyList<WetMaterial> roadPuddleMaterials { get; init; } = [WetMaterial.Road];
    /// A rain weather is enough, even while no drop falls.
    public bool wetRoadsOnRainWeather { get; init; } = true;

    static WeatherManager? Weather => WeatherManager.Instance;
    static float RainIntensity => Weather?.RainIntensity ?? 0;

    /// <summary>
    /// With wetRoadsOnRainWeather off, a rain weather isn't enough: its intensity must also pass
    /// the threshold, so roads stay dry until it really rains.
    /// </summary>
    protected override bool ShouldBeWet => Weather is { } weather && WeatherProfileResolver.IsRain(weather.currentWeather)
        && (wetRoadsOnRainWeather || RainIntensity > rainIntensityThreshold);

    protected override RoadWater? Now
    {
        get
        {
            // The first material speaks for the whole list, as Write gives them the same water.
            // What it lacks starts from the dry value: WetMaterial.Road, for one, has no puddles
            // or ripples to read.
            if (roadPuddleMaterials.Count == 0) return null;
            var first = roadPuddleMaterials[0];
            return new(first[WetMaterial.Metallic] ?? dryMetallic, first[WetMaterial.RoadSmoothness] ?? dryRoadSmoothness,
                first[WetMaterial.PuddleSmoothness] ?? dryPuddleSmoothness, first[WetMaterial.RippleStrength] ?? dryRippleStrength);
        }
    }

    protected override void Write(in RoadWater water)
    {
        foreach (var material in roadPuddleMaterials) material.Set(water);
        Weather?.SetRoadWetnessValues(water.Metallic, water.RoadSmoothness, water.PuddleSmoothness);
    }

    protected override void Begin()
    {
        const float same = .001f;
        // The manager keeps no ripples, so they start dry.
        var left = Weather is { } weather ? new(weather.RoadWetnessMetallic, weather.RoadWetnessRoadSmoothness, weather.RoadWetnessPuddleSmoothness, dryRippleStrength) : Dry;
        bool isStored = Math.Abs(left.Metallic - dryMetallic) > same || Math.Abs(left.RoadSmoothness - dryRoadSmoothness) > same || Math.Abs(left.PuddleSmoothness - dryPuddleSmoothness) > same;
        Write(left);
        // Where water is left over, this is the opposite of what the weather wants, so that the
        // Evaluate after Begin sees a change. In dry weather the road then waits and dries; in
        // rain it goes on to the wettest instead of stopping half wet.
        IsWet = isStored && !ShouldBeWet;
    }

    protected override void Evaluate()
    {
        // Without an override or a manager nothing turns, and the roads stay as they are.
        if (debugWetnessOverride != DebugWetnessOverride.None) Turn(debugWetnessOverride == DebugWetnessOverride.ForceWet);
        else if (Weather != null) Turn(ShouldBeWet);
    }

    /// The air outlives the drive.
    protected override void OnDisabled()
    {
        // Not through Write, which would also overwrite the wetness that the manager keeps for the
        // next region.
        foreach (var material in roadPuddleMaterials) material.Set(Dry);
    }

    // ---- For developers ----

    public void DebugForceWetRoads()
    {
        (debugWetnessOverride, IsWet) = (DebugWetnessOverride.ForceWet, true);
        // Takes the tops of the ranges, not the target shares that Wettest uses. IsWet is already
        // true, so later checks find no change and leave these values alone.
        Jump(new(metallicRange.Most, roadSmoothnessRange.Most, puddleSmoothnessRange.Most, Math.Clamp(Math.Max(rippleStrengthRange.Most, setTargetRippleStrength), 0, 1)));
        Game.Log.Info($"{name} Forced wet road values. {GetDebugWetnessStatus()}");
    }

    public void DebugForceDryRoads()
    {
        (debugWetnessOverride, IsWet) = (DebugWetnessOverride.ForceDry, false);
        // IsWet is already false, so the drying delay doesn't apply.
        Jump(Dry);
        Game.Log.Info($"{name} Forced dry road values. {GetDebugWetnessStatus()}");
    }

    public void DebugReturnRoadsToWeather()
    {
        debugWetnessOverride = DebugWetnessOverride.None;
        // Doesn't wait for the next check. From forced wet to dry weather, the usual delay and
        // fade still follow.
        Evaluate();
        Game.Log.Info($"{name} Returned road wetness to weather control. {GetDebugWetnessStatus()}");
    }

    public void DebugLogWetnessStatus() => Game.Log.Info($"{name} {GetDebugWetnessStatus()}");

    public string GetDebugWetnessStatus() => FormattableString.Invariant($"Override={debugWetnessOverride} | RoadsAreWet={IsWet} | ")
        + FormattableString.Invariant($"WeatherManager={Weather != null} | Weather={Weather?.currentWeather ?? WeatherType.Sunny} | RainIntensity={RainIntensity:0.###} | ")
        + (Weather is { } stored ? FormattableString.Invariant($"ManagerValues=M:{stored.RoadWetnessMetallic:0.###} R:{stored.RoadWetnessRoadSmoothness:0.###} P:{stored.RoadWetnessPuddleSmoothness:0.###}") : "ManagerValues=None")
        + FormattableString.Invariant($" | Threshold={rainIntensityThreshold:0.###} | WetOnRainWeather={wetRoadsOnRainWeather} | ")
        + FormattableString.Invariant($"DryDelay={dryDelaySeconds:0.###} | RuntimeShouldBeWet={ShouldBeWet} | ")
        + $"Materials={roadPuddleMaterials.Count} | FirstMaterial={roadPuddleMaterials.FirstOrDefault()?.ToString() ?? "None"}";
}
