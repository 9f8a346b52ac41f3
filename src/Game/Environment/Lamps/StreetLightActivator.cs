/*
 * Fades one Beam between darkness and the strength it was built with. Being enabled registers the
 * lamp with StreetLightManager, which tells it through SetLightActiveFromManager whether it is the
 * chosen one and calls UpdateFade each frame while the lights are on. Switching sets a target, and
 * the fade does the rest.
 */
namespace Roadmirth.Game.Environment;

/// A lamp post whose light reaches vehicles. It is lit only while it is the one nearest to the player.
public sealed class StreetLightActivator : Component
{
    const float least = .001f, same = 1e-6f;
    float originalIntensity, targetIntensity;
    bool isOn, initialized, warnedMissingLight;

    public Beam? streetLight { get => field.IfAlive; set; }
    /// Metres.
    public float enableDistance { get; init; } = 40;
    public float disableDistance { get; init; } = 50;
    public bool smoothFade { get; init; } = true;
    /// Intensity for each second.
    public float fadeSpeed { get; init; } = 2;
    public float fallbackIntensity { get; init; } = 1;

    protected override void OnEnabled()
    {
        Initialise();
        StreetLightManager.Register(this);
    }

    protected override void OnDisabled()
    {
        StreetLightManager.Unregister(this);
        Off();
    }

    /// <summary>
    /// Full strength is read once, before Off sets it to 0; a later reading would find 0 and take
    /// fallbackIntensity instead. A beam built with 2.2 thus keeps 2.2 through every disabling.
    /// Without a beam it warns once and is tried again at the next call.
    /// </summary>
    bool Initialise()
    {
        if (initialized) return true;
        if ((streetLight ??= Thing.Down<Beam>()) is not { } light)
        {
            if (!warnedMissingLight) Game.Log.Warn($"StreetLightActivator missing Light component on {Thing.Name}");
            warnedMissingLight = true;
            return false;
        }
        originalIntensity = light.Strength > least ? light.Strength : fallbackIntensity;
        initialized = true;
        Off();
        return true;
    }

    void Off()
    {
        (isOn, targetIntensity) = (false, 0);
        if (streetLight is not { } light) return;
        (light.Strength, light.Enabled) = (0, false);
    }

    public void SetLightActiveFromManager(bool active)
    {
        if (Initialise()) SetLightActive(active);
    }

    void SetLightActive(bool active)
    {
        float wanted = active ? originalIntensity : 0;
        // Nothing to do if the state and target already agree, within a tolerance that grows with
        // the target.
        if (streetLight is not { } light || active == isOn && Math.Abs(targetIntensity - wanted) <= same * Math.Max(1, wanted)) return;
        (isOn, targetIntensity) = (active, wanted);
        // Going dark leaves the beam enabled, since UpdateFade skips a disabled one and could not
        // fade it.
        if (active) light.Enabled = true;
    }

    public void DisableLight()
    {
        SetLightActive(false);
        Off();
    }

    /// <summary>
    /// At 2.6 a second, a lamp of 2.2 takes about 0.85 seconds to fade.
    /// </summary>
    public void UpdateFade(float deltaTime)
    {
        if (streetLight is not { Enabled: true } light) return;
        light.Strength = smoothFade ? Approach.Steadily(light.Strength, targetIntensity, fadeSpeed * deltaTime) : targetIntensity;
        // isOn is asked too, because a lamp just switched on also starts at 0 and must stay
        // enabled.
        if (!isOn && light.Strength <= least) light.Enabled = false;
    }

    public float GetSqrDistance(Vector3 position) => Vector3.DistanceSquared(Thing.WorldPosition, position);
    public bool IsInsideEnableDistance(Vector3 position) => GetSqrDistance(position) <= Square(Math.Max(0, enableDistance));
    /// <summary>
    /// The outer radius is at least the inner one, even if disableDistance is set smaller.
    /// </summary>
    public bool IsInsideDisableDistance(Vector3 position) => GetSqrDistance(position) <= Square(Math.Max(Math.Max(0, enableDistance), disableDistance));
    static float Square(float value) => value * value;
}
